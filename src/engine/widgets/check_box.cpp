/*
 * Draws a box with a mark over it, and flips the mark and reports the change when a press ends
 * inside. Each of the two disabled pictures gives way to its enabled one if it has no frame.
 */
#include "engine/drawing/inner_picture.h"
#include "engine/widgets.h"

namespace engine {

CheckBox::CheckBox() {
  setAnchor(0.5f, 0.5f);
  setTouchable(true);
}

bool CheckBox::init(const std::string& off, const std::string& mark) {
  return setPictures(off, mark);
}

bool CheckBox::setPictures(const std::string& off, const std::string& mark, const std::string& disabled,
                           const std::string& disabledMark) {
  // Both are set before the results are joined, so a missing box doesn't keep the mark from being
  // set.
  const bool hasBox = inner_picture::set(*box_, off), hasMark = inner_picture::set(*mark_, mark);
  inner_picture::set(*disabledBox_, disabled);
  inner_picture::set(*disabledMark_, disabledMark);
  // A size given earlier stays; an unset one comes from the box.
  if (size() == Size{}) setSize(inner_picture::size(*box_));
  return hasBox && hasMark;
}

// Reports nothing, unlike a press.
void CheckBox::setOn(bool on) {
  on_ = on;
}

void CheckBox::pressEnded(const Touch&, bool inside) {
  if (!inside) return;
  // Changed before the report, so a handler that asks gets the new state.
  on_ = !on_;
  report(WidgetEventKind::checkBox, on_ ? kCheckedOn : kCheckedOff);
}

void CheckBox::draw(Canvas& canvas, const Look& look) {
  const Rect area{0, 0, size().width, size().height};
  const bool off = !isEnabled();
  inner_picture::draw(off && disabledBox_->frame() ? *disabledBox_ : *box_, canvas, look, area);
  if (on_) inner_picture::draw(off && disabledMark_->frame() ? *disabledMark_ : *mark_, canvas, look, area);
}

std::shared_ptr<Node> CheckBox::blank() const {
  return std::make_shared<CheckBox>();
}

void CheckBox::copyFrom(const Node& source) {
  Widget::copyFrom(source);
  const auto* other = dynamic_cast<const CheckBox*>(&source);
  if (!other) return;
  box_ = inner_picture::copy(other->box_);
  mark_ = inner_picture::copy(other->mark_);
  disabledBox_ = inner_picture::copy(other->disabledBox_);
  disabledMark_ = inner_picture::copy(other->disabledMark_);
  on_ = other->on_;
}

}  // namespace engine
