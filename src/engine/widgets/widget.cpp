/*
 * Turns the touches of one finger into a press that the widget shows and reports to its handlers.
 * listenToTouches() registers the callbacks; begin(), move() and end() or breakOff() then follow
 * the finger kept in finger_, where −1 means none. The steps go first to the widgets above through
 * innerPress(), and since they or a handler may take the press away, the state is looked at again
 * after such calls. lost_ marks a press taken away, told_ one whose start was reported.
 */
#include "engine/widget.h"

#include <utility>

#include "engine/graph/touch_places.h"

namespace engine {

Widget::Widget() {
  setPassesOpacity(true);
  setPassesColor(true);
}

void Widget::setTouchable(bool on) {
  if (std::exchange(touchable_, on) != on) listenToTouches();
}

void Widget::setSwallowing(bool on) {
  if (std::exchange(swallowing_, on) != on) listenToTouches();
}

void Widget::setEnabled(bool on) {
  if (std::exchange(enabled_, on) == on) return;
  listenToTouches();
  showState();
}

void Widget::setTouchMargin(Size margin) {
  if (std::exchange(touchMargin_, margin) != margin) listenToTouches();
}

void Widget::listenToTouches() {
  if (!touchable_ || !enabled_) return stopListening(*this);
  // Margin and swallowing are handed over on registering, so a change of either has to come
  // through here again. A second finger is accepted too, but it begins nothing, and the other
  // callbacks drop it by its number.
  listenInside(*this,
               {[this](const Touch& touch) {
                  if (finger_ < 0) begin(touch);
                  return true;
                },
                [this](const Touch& touch) { move(touch); }, [this](const Touch& touch) { end(touch); },
                [this](const Touch& touch) { breakOff(touch); }, swallowing_},
               touchMargin_);
}

void Widget::begin(const Touch& touch) {
  finger_ = touch.finger;
  lost_ = told_ = false;
  touchStart_ = touchNow_ = touch.position;
  innerPress(*this, kBegan, touch);
  if (!isHeldBy(touch)) return;  // it stopped a list, or the handler of one has taken the widget away
  setPressed(true);
  pressBegan(touch);
  if (!isHeldBy(touch)) return;
  // Set before the report, so that a press lost inside the handler is still answered with
  // kCancelled.
  told_ = true;
  report(WidgetEventKind::touch, kBegan);
}

void Widget::move(const Touch& touch) {
  if (touch.finger != finger_) return;
  touchNow_ = touch.position;
  innerPress(*this, kMoved, touch);
  if (!isHeldBy(touch)) return;
  setPressed(isUnder(touch));
  pressMoved(touch);
  if (isHeldBy(touch)) report(WidgetEventKind::touch, kMoved);
}

void Widget::end(const Touch& touch) {
  if (touch.finger != finger_) return;
  touchNow_ = touch.position;
  // This has to come while finger_ still holds the finger: breakOff() would otherwise take the
  // touch for a stranger's and drop it.
  if (isBlocked(*this)) return breakOff(touch);  // a window has come over it since
  finger_ = -1;
  const bool inside = isUnder(touch);  // as it lies now: a list's handler may take it away
  innerPress(*this, kEnded, touch);
  if (lost_) return;
  setPressed(false);
  pressEnded(touch, inside);
  report(WidgetEventKind::touch, inside ? kEnded : kCancelled);
  if (inside) report(WidgetEventKind::click, kEnded);
}

void Widget::breakOff(const Touch& touch) {
  if (touch.finger != finger_) return;
  finger_ = -1;
  innerPress(*this, kCancelled, touch);
  if (!lost_) loseTouch();
}

void Widget::loseTouch() {
  // finger_ stays set, so move() and end() still pass the finger on to the widgets above. A touch
  // handler that was not told of kBegan gets no kCancelled either.
  if (std::exchange(lost_, true)) return;
  setPressed(false);
  if (told_) report(WidgetEventKind::touch, kCancelled);
}

bool Widget::canBeTapped() const {
  return touchable_ && enabled_ && isShown() && !isBlocked(*this) &&
         !TouchPlaces::isClipped(*this, TouchPlaces::middle(*this));
}

void Widget::tap() {
  constexpr int kNoFinger = 1000;
  if (finger_ >= 0 || !canBeTapped()) return;
  const Vec2 middle = TouchPlaces::middle(*this);
  // Start and position are one point, so end() finds a distance of 0 and counts the finger as
  // inside. If a handler removes the widget during begin(), onExit() sets finger_ to −1 and end()
  // does nothing.
  const Touch touch{kNoFinger, middle, middle, middle};
  begin(touch);
  end(touch);
}

void Widget::innerPress(Widget& pressed, TouchEvent event, const Touch& touch) {
  for (Node* above = parent(); above; above = above->parent())
    if (auto* widget = dynamic_cast<Widget*>(above)) return widget->innerPress(pressed, event, touch);
}

void Widget::report(WidgetEventKind kind, int number) {
  const WidgetHandler& chosen = kind == WidgetEventKind::touch   ? onTouch_
                                : kind == WidgetEventKind::click ? onClick_
                                                                 : onEvent_;
  const WidgetHandler handler = chosen;  // it may replace itself
  if (handler) handler(*this, {kind, number});
}

bool Widget::covers(Vec2 design) const {
  return TouchPlaces::isOn(*this, touchMargin_, design);
}

// A button that shrinks takes its edge away from under the finger.
bool Widget::isUnder(const Touch& touch) const {
  constexpr float kStill = 10;  // points
  // Either is enough: a drift of 6 across and 8 down is exactly 10 and still counts, even if the
  // widget no longer lies there.
  return covers(touch.position) || touch.position.distance(touch.start) <= kStill;
}

void Widget::setPressed(bool pressed) {
  if (std::exchange(pressed_, pressed) != pressed) showState();
}

void Widget::onExit() {
  // Removed by its own handler it hears nothing more, but a view that its finger drags does.
  if (const int finger = std::exchange(finger_, -1); finger >= 0)
    innerPress(*this, kCancelled, {finger, touchStart_, touchNow_, touchNow_});
  setPressed(false);
  Node::onExit();
}

std::shared_ptr<Node> Widget::blank() const {
  return std::make_shared<Widget>();
}

void Widget::copyFrom(const Node& source) {
  Node::copyFrom(source);
  const auto* widget = dynamic_cast<const Widget*>(&source);
  if (!widget) return;
  setTouchable(widget->touchable_);
  setSwallowing(widget->swallowing_);
  setEnabled(widget->enabled_);
  setTouchMargin(widget->touchMargin_);
  // The handlers are copied with whatever they have captured; only their first argument tells them
  // which widget reports.
  onTouch_ = widget->onTouch_;
  onClick_ = widget->onClick_;
  onEvent_ = widget->onEvent_;
  callbackName_ = widget->callbackName_;
}

}  // namespace engine
