#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/clock.h"
#include "engine/drawing/canvas.h"
#include "engine/graph/loop.h"
#include "engine/scrolling.h"
#include "engine/stage.h"
#include "engine/timers.h"

namespace engine {
namespace {

constexpr double kRest = 0.1;     // seconds without a move after which a finger has stopped
constexpr float kFastest = 4000;  // points a second
constexpr float kSlowest = 20;    // at which gliding ends
constexpr float kCaught = 100;    // from which on a finger only stops it
constexpr float kBrake = 3;       // of the speed is lost in a second, as a rate
constexpr float kPullBack = 10;   // the same of the way beyond the edge
constexpr float kStretch = 0.5f;  // how much of its way the area follows a finger beyond the edge
const std::string kGlide = "glide";

}  // namespace

Size ScrollView::innerSize() const {
  return inner().size();
}

void ScrollView::setInnerSize(Size wanted) {
  const Size view = size(), before = innerSize();
  const Size now{std::max(wanted.width, view.width), std::max(wanted.height, view.height)};
  if (now == before) return;
  inner().setSize(now);
  const Vec2 at = inner().position();  // what is seen stays: the distance from the top left corner
  moveInner(allowed({at.x, at.y + before.height - now.height}));
}

void ScrollView::onSizeChanged() {
  DragView::onSizeChanged();
  const Size before = innerSize();
  inner().setSize({std::max(before.width, size().width), std::max(before.height, size().height)});
  moveInner(allowed({0, size().height - innerSize().height}));
}

void ScrollView::setDirection(Direction direction) {
  direction_ = direction;
  innerChanged();
}
void ScrollView::setScrollBar(bool on) {
  scrollBar_ = on;
}
bool ScrollView::isScrolling() const {
  return isDragged() || isScheduled(*this, kGlide) || inner().hasActions();
}

// Where the area covers the whole view.
Vec2 ScrollView::allowed(Vec2 position) const {
  const Size view = size(), area = innerSize();
  return {std::clamp(position.x, std::min(view.width - area.width, 0.0f), 0.0f),
          std::clamp(position.y, std::min(view.height - area.height, 0.0f), 0.0f)};
}

void ScrollView::moveInner(Vec2 position) {
  inner().setPosition(position);
}

void ScrollView::jumpTo(float percentage, double seconds) {
  const float part = std::clamp(percentage, 0.0f, 100.0f) / 100;
  const Size view = size(), area = innerSize();
  Vec2 target = inner().position();
  if (direction_ != Direction::vertical) target.x = (view.width - area.width) * part;
  if (direction_ != Direction::horizontal) target.y = (view.height - area.height) * (1 - part);
  cancel(*this, kGlide);
  inner().stopActions();
  if (seconds <= 0) return moveInner(target);
  inner().run(act::easeOut(act::moveTo(seconds, target)));
}

float ScrollView::percentage() const {
  const Size view = size(), area = innerSize();
  const bool across = direction_ == Direction::horizontal;
  const float way = across ? area.width - view.width : area.height - view.height;
  if (way <= 0) return 0;
  const float gone = across ? -inner().position().x : way + inner().position().y;
  return std::clamp(gone / way * 100, 0.0f, 100.0f);
}

// What glides stops under the finger; what lies beyond the edge goes on coming back.
bool ScrollView::fingerCame() {
  const bool isCaught = isScheduled(*this, kGlide) && speed_.length() > kCaught;
  speed_ = {};
  inner().stopActions();
  return isCaught;
}

// A view that shows all of its area leaves the finger to the one around it.
bool ScrollView::canFollow(Vec2 way) const {
  const Size view = size(), area = innerSize();
  const bool down = direction_ == Direction::vertical || direction_ == Direction::both;
  const bool across = direction_ == Direction::horizontal || direction_ == Direction::both;
  return (down && std::abs(way.y) > kTakesOver && (bounce_ || area.height > view.height)) ||
         (across && std::abs(way.x) > kTakesOver && (bounce_ || area.width > view.width));
}

void ScrollView::dragBegan() {
  cancel(*this, kGlide);
  speed_ = speedBefore_ = way_ = {};
  frame_ = loop::frame();
  lastMove_ = wallClock();
  since_ = stage::kFrame;
}

// A mouse may tell of many moves at once, when the frame begins: they count together.
void ScrollView::follow(Vec2 way) {
  if (frame_ != loop::frame()) {
    frame_ = loop::frame();
    const int64_t now = wallClock();
    since_ = std::max(static_cast<double>(now - std::exchange(lastMove_, now)) / 1e6, 1.0 / 240);
    speedBefore_ = since_ > kRest ? Vec2{} : speed_;
    way_ = {};
  }
  way_ = way_ + way;
  speed_ = way_ * static_cast<float>(1 / since_);
  if (const float speed = speed_.length(); speed > kFastest) speed_ = speed_ * (kFastest / speed);
}

void ScrollView::dragged(const Touch& touch) {
  Vec2 way = toLocal(touch.position) - toLocal(touch.previous);
  if (direction_ == Direction::vertical) way.x = 0;
  if (direction_ == Direction::horizontal) way.y = 0;
  follow(way);
  const Vec2 target = inner().position() + way, inside = allowed(target);
  moveInner(target == inside || !bounce_ ? inside : inner().position() + way * kStretch);
}

void ScrollView::dragEnded(const Touch&) {
  if (speedBefore_.length() > speed_.length()) speed_ = speedBefore_;  // the last frame is seldom a whole one
  if (static_cast<double>(wallClock() - lastMove_) / 1e6 > kRest) speed_ = {};
  every(*this, kGlide, 0, [this](double seconds) { glide(seconds); });
}

void ScrollView::glide(double seconds) {
  const auto time = static_cast<float>(seconds);
  const Vec2 at = inner().position(), inside = allowed(at);
  const bool beyond = !(at == inside);
  Vec2 next = at + speed_ * time;
  speed_ = speed_ * std::exp(-kBrake * time);
  if (beyond) {
    speed_ = {};
    next = inside + (at - inside) * std::exp(-kPullBack * time);
    if (next.distance(inside) < 0.5f) next = inside;
  } else if (!bounce_) {
    next = allowed(next);
    if (next == at) speed_ = {};  // it stands at its end
  }
  moveInner(next);
  if (speed_.length() < kSlowest && next == allowed(next)) cancel(*this, kGlide);
}

void ScrollView::onExit() {
  speed_ = {};
  inner().setPosition(allowed(inner().position()));  // no timer brings it back when the view is removed
  DragView::onExit();
}

void ScrollView::draw(Canvas& canvas, const Look& look) {
  DragView::draw(canvas, look);
  const float whole = innerSize().height, view = size().height;
  if (!scrollBar_ || direction_ != Direction::vertical || whole <= view) return;
  constexpr float kWidth = 4;
  const float length = view * view / whole, left = size().width - kWidth;
  const float low = (view - length) * (1 - percentage() / 100);
  const uint32_t color = packColor({120, 120, 120}, look.opacity / 2);
  canvas.quad(nullptr,
              {{look.place({left, low}), 0, 0, color},
               {look.place({left + kWidth, low}), 0, 0, color},
               {look.place({left, low + length}), 0, 0, color},
               {look.place({left + kWidth, low + length}), 0, 0, color}},
              {});
}

std::shared_ptr<Node> ScrollView::blank() const {
  return std::make_shared<ScrollView>();
}

void ScrollView::copyFrom(const Node& source) {
  DragView::copyFrom(source);
  const auto* view = dynamic_cast<const ScrollView*>(&source);
  if (!view) return;
  inner().setSize(view->innerSize());
  inner().setPosition(view->inner().position());
  direction_ = view->direction_;
  bounce_ = view->bounce_;
  scrollBar_ = view->scrollBar_;
}

}  // namespace engine
