/*
 * Keeps the shape that a Clip cuts its children to and puts it on the canvas around their drawing.
 * beginChildren pushes exactly one clip and endChildren pops it, so the two must come in pairs.
 * showsChildrenAt answers for single points from the same shape.
 */
#include "engine/drawing/canvas.h"
#include "engine/sprite.h"

namespace engine {

void Clip::setRectangle() {
  shape_ = Shape::rectangle;
}

void Clip::setCircle(Vec2 centre, float radius) {
  shape_ = Shape::circle;
  centre_ = centre;
  radius_ = radius;
}

void Clip::setStencil(FramePtr frame, Vec2 centre, float threshold) {
  shape_ = Shape::picture;
  stencil_ = std::move(frame);
  centre_ = centre;
  threshold_ = threshold;
}

Rect Clip::area() const {
  if (shape_ == Shape::rectangle) return {0, 0, size().width, size().height};
  // A 100 by 60 picture centred at 50, 30 covers 0, 0 to 100, 60. Without a picture the area is
  // empty, so nothing shows unless inverted.
  const Size half = shape_ == Shape::circle ? Size{radius_, radius_}
                    : stencil_              ? Size{stencil_->size.width / 2, stencil_->size.height / 2}
                                            : Size{};
  return {centre_.x - half.width, centre_.y - half.height, half.width * 2, half.height * 2};
}

void Clip::beginChildren(Canvas& canvas, const Look& look) {
  // A rectangle goes in as a stencil without a frame, which the canvas turns into a plain clip
  // unless it is inverted.
  if (shape_ == Shape::circle)
    canvas.pushCircle(look.place, centre_, radius_, inverted_);
  else
    canvas.pushStencil(look.place, shape_ == Shape::picture ? stencil_ : nullptr, area(), threshold_,
                       inverted_);
}

void Clip::endChildren(Canvas& canvas) {
  canvas.popClip();
}

bool Clip::showsChildrenAt(Vec2 local) const {
  // A picture is judged by its box alone; its transparent spots count as inside.
  const bool isInside =
      area().contains(local) && (shape_ != Shape::circle || local.distance(centre_) <= radius_);
  return isInside != inverted_;
}

std::shared_ptr<Node> Clip::blank() const {
  return std::make_shared<Clip>();
}

void Clip::copyFrom(const Node& source) {
  Node::copyFrom(source);
  const auto* clip = dynamic_cast<const Clip*>(&source);
  // A source of another type passes on only its Node part.
  if (!clip) return;
  shape_ = clip->shape_;
  centre_ = clip->centre_;
  radius_ = clip->radius_;
  threshold_ = clip->threshold_;
  inverted_ = clip->inverted_;
  stencil_ = clip->stencil_;
}

}  // namespace engine
