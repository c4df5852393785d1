// Places a frame, or parts of it, on the canvas: packed sheets hold frames turned and trimmed.
#pragma once

#include "engine/drawing/canvas.h"

namespace engine {

// What was packed of a frame, in pixels of the full picture from its top left.
Rect packedArea(const Frame& frame);
// The frame of a part of the full picture, counted in the same way.
FramePtr partOf(const Frame& frame, const Rect& area);

class FramePainter {
 public:
  // The full picture fills `box`, in local points from (0, 0); flips mirror it within.
  FramePainter(const FramePtr& frame, const Transform& place, uint32_t color, Size box, bool flipX = false,
               bool flipY = false);

  // Stretches `source`, in pixels of the full picture from its top left, over `target`, in local points.
  // False: nothing was packed of that part.
  bool corners(const Rect& source, const Rect& target, Corner (&quad)[4]) const;
  void draw(Canvas& canvas, const Rect& source, const Rect& target, const DrawMode& mode) const;
  void draw(Canvas& canvas, const DrawMode& mode) const;  // the whole

  // The corner of a shape at this local point of the box. Such a shape is clipped to what was packed.
  Corner corner(Vec2 local) const;
  void drawShape(Canvas& canvas, const std::vector<Corner>& convex, const DrawMode& mode) const;

  Size size() const { return frame_->size; }
  Size box() const { return box_; }

 private:
  Corner place(Vec2 pixel, Vec2 local) const;

  const FramePtr& frame_;
  const Transform& place_;
  uint32_t color_;
  Size box_;
  bool flipX_, flipY_;
  Rect packed_;
  float perWidth_, perHeight_;
};

}  // namespace engine
