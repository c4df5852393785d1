/*
 * Moves an inner area behind a clipped view by finger, by glide and by jump. Touches come in
 * through innerPress: drag follows the finger and keeps its speed, letGo hands that speed to a
 * timer, and glide runs until the area rests inside its bounds. These bounds come from allowed.
 * Moves by drag and glide go through moveInner, which tells onScroll_, while a timed jump moves
 * the area by an action and tells it once at the end.
 */
#include <algorithm>
#include <cmath>

#include "engine/canvas.h"
#include "engine/clock.h"
#include "engine/scrolling.h"
#include "engine/timers.h"

namespace engine {

// The inner area; it tells the view when a child leaves by itself.
class ScrolledArea : public Node {
 public:
  // The view hears of it after the removal, so it finds the child already gone. Without a parent,
  // or under another kind of node, the cast gives null and nobody is told.
  void removeChild(Node& child) override {
    Node::removeChild(child);
    if (auto* view = dynamic_cast<ScrollView*>(parent())) view->innerChanged();
  }

 protected:
  // Keeps a clone of this type, by which ScrollView::copyFrom recognises it among the copied
  // children.
  std::shared_ptr<Node> blank() const override { return std::make_shared<ScrolledArea>(); }
};

namespace {

constexpr float kTakesOver = 10;  // points a finger moves before the view takes a press over
constexpr double kRest = 0.1;     // seconds without a move after which a finger has stopped
constexpr float kSlowest = 20;    // points a second at which gliding ends
constexpr float kBrake = 3;       // of the speed is lost in a second, as a rate
constexpr float kPullBack = 10;   // the same of the way beyond the edge
const std::string kGlide = "glide";

}  // namespace

ScrollView::ScrollView() : inner_(std::make_shared<ScrolledArea>()) {
  Node::add(inner_);
  setClipping(true);
  setTouchable(true);
}

Size ScrollView::innerSize() const {
  return inner_->size();
}

void ScrollView::setInnerSize(Size wanted) {
  const Size view = size(), before = inner_->size();
  // The area never gets smaller than the view on either axis.
  const Size now{std::max(wanted.width, view.width), std::max(wanted.height, view.height)};
  if (now == before) return;
  inner_->setSize(now);
  const Vec2 at = inner_->position();  // what is seen stays: the distance from the top left corner
  // Growing from 500 to 800 high moves y from -100 to -400, so the top edge stays at 400.
  moveInner(allowed({at.x, at.y + before.height - now.height}));
}

void ScrollView::onSizeChanged() {
  Panel::onSizeChanged();
  const Size before = inner_->size();
  inner_->setSize({std::max(before.width, size().width), std::max(before.height, size().height)});
  // After a resize the view shows the top left corner again, whatever was seen before.
  moveInner(allowed({0, size().height - inner_->size().height}));
}

void ScrollView::setDirection(Direction direction) {
  direction_ = direction;
}
void ScrollView::setScrollBar(bool on) {
  scrollBar_ = on;
}
bool ScrollView::isScrolling() const {
  return dragging_ || isScheduled(*this, kGlide) || inner_->hasActions();
}

// Where the area covers the whole view.
Vec2 ScrollView::allowed(Vec2 position) const {
  // With a view 400 high and an area of 1000, y runs from -600 (top seen) to 0 (bottom seen). The
  // min with 0 keeps the lower bound from passing the upper one, which std::clamp requires.
  const Size view = size(), area = inner_->size();
  return {std::clamp(position.x, std::min(view.width - area.width, 0.0f), 0.0f),
          std::clamp(position.y, std::min(view.height - area.height, 0.0f), 0.0f)};
}

void ScrollView::moveInner(Vec2 position) {
  // Setting the same place again is no scroll, so a resting area doesn't call the listener.
  if (position == inner_->position()) return;
  inner_->setPosition(position);
  if (onScroll_) onScroll_();
}

void ScrollView::jumpTo(float percentage, double seconds) {
  const float part = std::clamp(percentage, 0.0f, 100.0f) / 100;
  const Size view = size(), area = inner_->size();
  Vec2 target = inner_->position();
  if (direction_ != Direction::vertical) target.x = (view.width - area.width) * part;
  // Positions count from the bottom while percentages count from the top, hence 1 - part: 25 with
  // a view of 400 and an area of 1000 gives -600 * 0.75 = -450.
  if (direction_ != Direction::horizontal) target.y = (view.height - area.height) * (1 - part);
  // Both kinds of movement must end first, or the glide timer and the new action would each set
  // the position.
  cancel(*this, kGlide);
  inner_->stopActions();
  if (seconds <= 0) return moveInner(target);
  inner_->run(act::sequence({act::easeOut(act::moveTo(seconds, target)), act::call([this] {
                               if (onScroll_) onScroll_();
                             })}));
}

float ScrollView::percentage() const {
  const Size view = size(), area = inner_->size();
  const bool across = direction_ == Direction::horizontal;
  const float way = across ? area.width - view.width : area.height - view.height;
  // Nothing to scroll counts as the start, and the division below is spared a zero.
  if (way <= 0) return 0;
  // The reverse of jumpTo: for a way of 600 and y = -450 it gives 150 / 600, or 25. With both
  // directions the vertical one counts.
  return (across ? -inner_->position().x : way + inner_->position().y) / way * 100;
}

void ScrollView::innerPress(Widget& pressed, TouchEvent event, const Touch& touch) {
  switch (event) {
    case kBegan:
      // A new finger catches the area where it is, whether it glides or jumps.
      cancel(*this, kGlide);
      inner_->stopActions();
      dragging_ = false;
      speed_ = {};
      break;
    case kMoved: {
      const Vec2 way = toLocal(touch.position) - toLocal(touch.start);
      const bool far = (direction_ != Direction::horizontal && std::abs(way.y) > kTakesOver) ||
                       (direction_ != Direction::vertical && std::abs(way.x) > kTakesOver);
      if (!dragging_ && far && direction_ != Direction::none) {
        dragging_ = true;
        // drag measures its time from here, so the time the finger rested before taking over
        // doesn't slow the first speed.
        lastMove_ = wallClock();
        pressed.loseTouch();
      }
      // Once dragging, events end here and are not passed on to views further out.
      if (dragging_) return drag(touch);
      break;
    }
    case kEnded:
    case kCancelled:
      if (dragging_) return letGo();
      break;
  }
  Widget::innerPress(pressed, event, touch);  // views may lie in each other
}

void ScrollView::drag(const Touch& touch) {
  Vec2 way = toLocal(touch.position) - toLocal(touch.previous);
  if (direction_ == Direction::vertical) way.x = 0;
  if (direction_ == Direction::horizontal) way.y = 0;
  const int64_t now = wallClock();
  // The clock counts microseconds. Two moves in quick succession would give a huge speed or divide
  // by zero; with this floor, 5 points make at most 1200 points a second.
  const double seconds = std::max(static_cast<double>(now - lastMove_) / 1e6, 1.0 / 240);
  lastMove_ = now;
  speed_ = way * static_cast<float>(1 / seconds);
  const Vec2 target = inner_->position() + way;
  const Vec2 inside = allowed(target);
  // Half of what lies beyond the edge is taken off at each move: a target 20 points outside ends
  // up 10 outside.
  moveInner(bounce_ ? inside + (target - inside) * 0.5f : inside);
}

void ScrollView::letGo() {
  dragging_ = false;
  // A finger that stopped before lifting sends no moves, so speed_ still holds its last movement
  // and must be cleared.
  if (static_cast<double>(wallClock() - lastMove_) / 1e6 > kRest) speed_ = {};
  every(*this, kGlide, 0, [this](double seconds) { glide(seconds); });
}

void ScrollView::glide(double seconds) {
  const auto time = static_cast<float>(seconds);
  const Vec2 at = inner_->position(), inside = allowed(at);
  const bool beyond = !(at == inside);
  Vec2 next = at + speed_ * time;
  // The exponential makes the loss depend on the time passed, not on how many steps it was cut
  // into.
  speed_ = speed_ * std::exp(-kBrake * time);
  if (beyond) {
    speed_ = {};
    // Outside the bounds only the pull back acts: 20 points beyond shrink to about 7.4 in 0.1
    // seconds. The exponential alone would never arrive, so the last half point is jumped.
    next = inside + (at - inside) * std::exp(-kPullBack * time);
    if (next.distance(inside) < 0.5f) next = inside;
  } else if (!bounce_) {
    next = allowed(next);
  }
  moveInner(next);
  // Both must hold: an area let go slowly beyond the edge has to keep its timer until it is back.
  if (speed_.length() < kSlowest && next == allowed(next)) cancel(*this, kGlide);
}

void ScrollView::onExit() {
  dragging_ = false;
  Panel::onExit();
}

void ScrollView::draw(Canvas& canvas, const Look& look) {
  Panel::draw(canvas, look);
  const float whole = inner_->size().height, view = size().height;
  if (!scrollBar_ || direction_ != Direction::vertical || whole <= view) return;
  constexpr float kWidth = 4;
  // For a view of 400 and an area of 1000 the bar is 160 long and has 240 to travel; at 25 percent
  // its lower end is at 180.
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
  const auto* view = dynamic_cast<const ScrollView*>(&source);
  if (!view) return Panel::copyFrom(source);
  Node::removeChild(*inner_);  // the copy of the source's own takes its place
  Panel::copyFrom(source);
  for (const auto& child : children())
    if (auto area = std::dynamic_pointer_cast<ScrolledArea>(child)) inner_ = area;
  // Set on the area directly, so copying doesn't call onScroll_.
  inner_->setSize(view->inner_->size());
  inner_->setPosition(view->inner_->position());
  direction_ = view->direction_;
  bounce_ = view->bounce_;
  scrollBar_ = view->scrollBar_;
}

}  // namespace engine
