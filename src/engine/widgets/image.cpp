/*
 * Draws one sprite over the whole area of a widget. While followsPicture_ holds, a new picture
 * also sets the widget's size; slicing ends this, since a sliced picture is there to be stretched.
 */
#include "engine/drawing/inner_picture.h"
#include "engine/widgets.h"

namespace engine {

Image::Image() : picture_(std::make_shared<Sprite>()) {
  setAnchor(0.5f, 0.5f);
}

bool Image::init(const std::string& picture) {
  return setPicture(picture);
}

bool Image::setPicture(const std::string& name) {
  // A name that can't be set leaves the size as it was.
  if (!inner_picture::set(*picture_, name)) return false;
  if (followsPicture_) setSize(inner_picture::size(*picture_));
  return true;
}

void Image::setFollowsPicture(bool on) {
  followsPicture_ = on;
  // Takes the size at once rather than at the next picture; without a frame there is none to take.
  if (on && picture_->frame()) setSize(inner_picture::size(*picture_));
}

void Image::setNineSlice(bool on, const Rect& middle) {
  // Turning slicing off later doesn't turn the following on again.
  if (on) followsPicture_ = false;
  inner_picture::slice(*picture_, on, middle);
}

void Image::setFlip(bool x, bool y) {
  picture_->setFlip(x, y);
}
void Image::setGrey(bool on) {
  picture_->setGrey(on);
}
void Image::setBlend(Blend blend) {
  picture_->setBlend(blend);
}
const FramePtr& Image::frame() const {
  return picture_->frame();
}

void Image::draw(Canvas& canvas, const Look& look) {
  inner_picture::draw(*picture_, canvas, look, {0, 0, size().width, size().height});
}

std::shared_ptr<Node> Image::blank() const {
  return std::make_shared<Image>();
}

void Image::copyFrom(const Node& source) {
  Widget::copyFrom(source);
  const auto* image = dynamic_cast<const Image*>(&source);
  if (!image) return;
  picture_ = inner_picture::copy(image->picture_);
  followsPicture_ = image->followsPicture_;
}

}  // namespace engine
