/*
 * Draws one of three sprites, chosen at each draw by whether the button is enabled and pressed,
 * with the plain one standing in where a state has no picture. The button's size follows the plain
 * picture until slicing or setFollowsPicture(false) ends that. The title is a child made on first
 * use and held weakly, so the tree owns it and a copied button has to find its own again.
 */
#include "engine/drawing/inner_picture.h"
#include "engine/widgets.h"

namespace engine {
namespace {

// A child without a name: a search for a node of the layout must not find it.
class Title final : public Text {
 protected:
  // Keeps a copied title a Title, the type by which Button::copyFrom finds it.
  std::shared_ptr<Node> blank() const override { return std::make_shared<Title>(); }
};

}  // namespace

Button::Button() {
  for (auto& picture : pictures_) picture = std::make_shared<Sprite>();
  setAnchor(0.5f, 0.5f);
  setTouchable(true);
}

bool Button::init(const std::string& normal, const std::string& pressed, const std::string& disabled) {
  return setPictures(normal, pressed, disabled);
}

bool Button::setPictures(const std::string& normal, const std::string& pressed, const std::string& disabled) {
  // An empty name leaves the plain picture as it is and counts as found; the other two pictures
  // don't affect the result.
  const bool found = normal.empty() || setPicture(kPlain, normal);
  inner_picture::set(*pictures_[kPressed], pressed);
  inner_picture::set(*pictures_[kDisabled], disabled);
  return found;
}

bool Button::setPicture(State state, const std::string& name) {
  if (!pictures_[state]->setPicture(name)) return false;
  if (state == kPlain && followsPicture_) setSize(inner_picture::size(*pictures_[kPlain]));
  return true;
}

void Button::setNineSlice(bool on, const Rect& middle) {
  // A sliced picture stretches to the button, so the size can't come from the picture; switching
  // slicing off doesn't bring the following back.
  if (on) followsPicture_ = false;
  for (auto& picture : pictures_) inner_picture::slice(*picture, on, middle);
}

void Button::setFollowsPicture(bool on) {
  followsPicture_ = on;
  if (on && pictures_[kPlain]->frame()) setSize(inner_picture::size(*pictures_[kPlain]));
}

void Button::setPressScale(float scale) {
  pressScale_ = scale;
}

Text& Button::titleText() {
  if (const auto title = title_.lock()) return *title;
  const auto title = make<Title>();
  title->setAlign(Align::middle, Align::middle);
  title->setPositionPart({0.5f, 0.5f});
  // title_ is weak, so being a child is what keeps the text alive once this returns a reference to
  // it.
  add(title);
  title_ = title;
  return *title;
}

void Button::setTitle(const std::string& text) {
  titleText().setText(text);
}

std::string Button::title() const {
  const auto title = title_.lock();
  return title ? title->text() : "";
}

Button::State Button::state() const {
  return !isEnabled() ? kDisabled : isPressed() ? kPressed : kPlain;
}

void Button::draw(Canvas& canvas, const Look& look) {
  const State now = state();
  const bool hasOwn = pictures_[now]->frame() != nullptr;
  Sprite& picture = *pictures_[hasOwn ? now : kPlain];
  Rect area{0, 0, size().width, size().height};
  // Shrinking stands in for a missing pressed picture. The offsets come from the full size, before
  // it is scaled: 100 wide at 0.9 gives x 5 and width 90.
  if (now == kPressed && !hasOwn && pressScale_ != 1) {
    area.x = area.width * (1 - pressScale_) / 2;
    area.y = area.height * (1 - pressScale_) / 2;
    area.width *= pressScale_;
    area.height *= pressScale_;
  }
  inner_picture::draw(picture, canvas, look, area);
}

std::shared_ptr<Node> Button::blank() const {
  return std::make_shared<Button>();
}

void Button::copyFrom(const Node& source) {
  const auto* button = dynamic_cast<const Button*>(&source);
  const auto old = title_.lock();
  if (old && button && !button->title_.expired()) removeChild(*old);  // the copied one takes its place
  Widget::copyFrom(source);
  if (!button) return;
  for (size_t i = 0; i < pictures_.size(); ++i) pictures_[i] = inner_picture::copy(button->pictures_[i]);
  for (const auto& child : children())
    if (auto title = std::dynamic_pointer_cast<Title>(child)) title_ = title;
  pressScale_ = button->pressScale_;
  followsPicture_ = button->followsPicture_;
}

}  // namespace engine
