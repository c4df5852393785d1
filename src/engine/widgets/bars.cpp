// Loading bar and slider.
#include <algorithm>
#include <cmath>

#include "engine/drawing/inner_picture.h"
#include "engine/widgets.h"

namespace engine {
namespace {

// The left or right part of a picture, not squeezed.
void drawPart(const Sprite& picture, Canvas& canvas, Look look, Size size, float part, bool fromRight) {
  // Leaves before the clip is pushed, so that each push below has its pop.
  if (!picture.frame() || part <= 0) return;
  // At width 200 and part 0.25 this shows 0 to 50 from the left, or 150 to 200 from the right. The
  // picture itself is laid out at full size under the clip, so it stays in place while the part
  // grows.
  const Rect shown{fromRight ? size.width * (1 - part) : 0, 0, size.width * part, size.height};
  canvas.pushClip(look.place, shown);
  inner_picture::draw(const_cast<Sprite&>(picture), canvas, look, {0, 0, size.width, size.height});
  canvas.popClip();
}

}  // namespace

bool LoadingBar::init(const std::string& picture, float percentage) {
  // Set first, so the percentage holds even when the picture is not found.
  setPercentage(percentage);
  return setPicture(picture);
}

bool LoadingBar::setPicture(const std::string& name) {
  if (!picture_->setPicture(name)) return false;
  // Only a bar that has no size yet takes the picture's; a later picture is fitted into the size
  // that is there.
  if (size() == Size{}) setSize(inner_picture::size(*picture_));
  return true;
}

void LoadingBar::setNineSlice(bool on, const Rect& middle) {
  inner_picture::slice(*picture_, on, middle);
}
void LoadingBar::setFromRight(bool on) {
  fromRight_ = on;
}

void LoadingBar::setPercentage(float percentage) {
  // Not-a-number needs its own test: clamp compares, each comparison with it is false, and it
  // would come through unchanged.
  percentage_ = std::isnan(percentage) ? 0 : std::clamp(percentage, 0.0f, 100.0f);
}

void LoadingBar::draw(Canvas& canvas, const Look& look) {
  if (picture_->isNineSlice()) {  // its borders stay whole
    // Here the target is narrowed instead of clipped: 25 of a width of 200 gives a picture 50
    // wide, starting at 150 when filled from the right.
    const float width = size().width * percentage_ / 100;
    inner_picture::draw(*picture_, canvas, look,
                        {fromRight_ ? size().width - width : 0, 0, width, size().height});
  } else {
    drawPart(*picture_, canvas, look, size(), percentage_ / 100, fromRight_);
  }
}

std::shared_ptr<Node> LoadingBar::blank() const {
  return std::make_shared<LoadingBar>();
}

void LoadingBar::copyFrom(const Node& source) {
  Widget::copyFrom(source);
  const auto* other = dynamic_cast<const LoadingBar*>(&source);
  if (!other) return;
  picture_ = inner_picture::copy(other->picture_);
  percentage_ = other->percentage_;
  fromRight_ = other->fromRight_;
}

Slider::Slider() {
  // The array starts with null pointers, and setPictures() and ball() dereference its entries
  // untested.
  for (auto& ball : balls_) ball = std::make_shared<Sprite>();
  setAnchor(0.5f, 0.5f);
  setTouchable(true);
}

bool Slider::init(const std::string& bar, const std::string& ball, const std::string& progress) {
  return setPictures(bar, ball, progress);
}

bool Slider::setPictures(const std::string& bar, const std::string& ball, const std::string& progress,
                         const std::string& pressedBall, const std::string& disabledBall) {
  // Both are set before the results are joined, so a missing bar does not keep the ball from being
  // set.
  const bool hasBar = inner_picture::set(*bar_, bar), hasBall = inner_picture::set(*balls_[0], ball);
  inner_picture::set(*progress_, progress);
  inner_picture::set(*balls_[1], pressedBall);
  inner_picture::set(*balls_[2], disabledBall);
  if (size() == Size{}) setSize(inner_picture::size(*bar_));
  const Size knob = inner_picture::size(*balls_[0]);  // at either end half of it lies beside the bar
  setTouchMargin({knob.width / 2, knob.height / 2});
  return hasBar && hasBall;
}

void Slider::setNineSlice(bool on) {
  inner_picture::slice(*bar_, on, {});
  inner_picture::slice(*progress_, on, {});
}

void Slider::setPercentage(int percentage) {
  percentage_ = std::clamp(percentage, 0, 100);
}

void Slider::pressBegan(const Touch& touch) {
  follow(touch);
}
void Slider::pressMoved(const Touch& touch) {
  follow(touch);
}

void Slider::follow(const Touch& touch) {
  // Without a width there is nothing to divide by; the percentage stays.
  if (size().width <= 0) return;
  const int before = percentage_;
  // Clamped before rounding, so a touch in the margin beside the bar counts as its end. On a width
  // of 200, x = 75 gives 37.5 and so 38; x = -20 gives 0.
  setPercentage(
      static_cast<int>(std::lround(std::clamp(toLocal(touch.position).x / size().width, 0.0f, 1.0f) * 100)));
  // Movement within the same percent stays silent.
  if (percentage_ != before) report(WidgetEventKind::slider, kSliderMoved);
}

const Sprite& Slider::ball() const {
  // Disabled goes before pressed; a state without a picture falls back to the plain ball.
  const auto& own = balls_[!isEnabled() ? 2 : isPressed() ? 1 : 0];
  return own->frame() ? *own : *balls_[0];
}

void Slider::draw(Canvas& canvas, const Look& look) {
  const Size area = size();
  inner_picture::draw(*bar_, canvas, look, {0, 0, area.width, area.height});
  const float part = static_cast<float>(percentage_) / 100;
  drawPart(*progress_, canvas, look, area, part, false);
  const Sprite& knob = ball();
  const Size ballSize = inner_picture::size(knob);
  // The ball's middle marks the value: 40 wide on a bar of 200 at 25, it reaches from 30 to 70.
  inner_picture::draw(const_cast<Sprite&>(knob), canvas, look,
                      {area.width * part - ballSize.width / 2, (area.height - ballSize.height) / 2,
                       ballSize.width, ballSize.height});
}

std::shared_ptr<Node> Slider::blank() const {
  return std::make_shared<Slider>();
}

void Slider::copyFrom(const Node& source) {
  Widget::copyFrom(source);
  const auto* other = dynamic_cast<const Slider*>(&source);
  // From another kind of node only the widget's share is taken.
  if (!other) return;
  bar_ = inner_picture::copy(other->bar_);
  progress_ = inner_picture::copy(other->progress_);
  for (size_t i = 0; i < balls_.size(); ++i) balls_[i] = inner_picture::copy(other->balls_[i]);
  percentage_ = other->percentage_;
}

}  // namespace engine
