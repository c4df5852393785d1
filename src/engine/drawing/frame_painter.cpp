/*
 * Translates between three spaces: pixels of a frame's full picture, counted down from its top
 * left; pixels of the sheet, where the frame may lie trimmed and turned by a quarter; and local
 * points of a box, counted up. packedArea() tells which part of the full picture the sheet holds,
 * and corners() cuts a request down to that part. place() then gives each corner its position and
 * its spot in the texture, for rectangles and convex shapes alike.
 */
#include "engine/drawing/frame_painter.h"

#include <algorithm>

#include "engine/drawing/clip_region.h"

namespace engine {

// A turned frame lies in the sheet with its sides swapped, and the offset counts up from the
// middle. With a size of 100 by 80, a turned area of 40 by 60 and an offset of (5, 10), the result
// begins at (25, 10) and is 60 by 40.
Rect packedArea(const Frame& frame) {
  const Rect& area = frame.area;
  const float width = frame.rotated ? area.height : area.width;
  const float height = frame.rotated ? area.width : area.height;
  return {(frame.size.width - width) / 2 + frame.offset.x, (frame.size.height - height) / 2 - frame.offset.y,
          width, height};
}

FramePtr partOf(const Frame& frame, const Rect& area) {
  const Rect packed = packedArea(frame), shown = packed.cut(area);
  const Vec2 corner{shown.x - packed.x, shown.y - packed.y};
  auto part = std::make_shared<Frame>(frame);
  part->size = {area.width, area.height};
  // Chosen so that packedArea() of the part gives the shown area again, counted from the corner of
  // the part.
  part->offset = {shown.x + shown.width / 2 - area.x - area.width / 2,
                  area.y + area.height / 2 - shown.y - shown.height / 2};
  // In a turned frame the picture's x runs along the sheet's y, and its y runs against the sheet's
  // x. The lower edge of the part is therefore where its area begins in the sheet.
  part->area = frame.rotated
                   ? Rect{frame.area.x + packed.height - corner.y - shown.height, frame.area.y + corner.x,
                          shown.height, shown.width}
                   : Rect{frame.area.x + corner.x, frame.area.y + corner.y, shown.width, shown.height};
  return part;
}

// The frame and the transform are kept as references, so both must outlive the painter, and the
// frame must not be null.
FramePainter::FramePainter(const FramePtr& frame, const Transform& place, uint32_t color, Size box,
                           bool flipX, bool flipY)
    : frame_(frame),
      place_(place),
      color_(color),
      box_(box),
      flipX_(flipX),
      flipY_(flipY),
      packed_(packedArea(*frame)),
      perWidth_(1 / frame->picture->size().width),
      perHeight_(1 / frame->picture->size().height) {}

Corner FramePainter::place(Vec2 pixel, Vec2 local) const {
  const Rect& area = frame_->area;
  const Vec2 inPacked{pixel.x - packed_.x, pixel.y - packed_.y};
  const Vec2 spot = frame_->rotated ? Vec2{area.x + packed_.height - inPacked.y, area.y + inPacked.x}
                                    : Vec2{area.x + inPacked.x, area.y + inPacked.y};
  // Only the position is mirrored; the spot in the texture stays. In a box 100 wide, x = 10 goes
  // to 90.
  if (flipX_) local.x = box_.width - local.x;
  if (flipY_) local.y = box_.height - local.y;
  return {place_(local), spot.x * perWidth_, spot.y * perHeight_, color_};
}

bool FramePainter::corners(const Rect& source, const Rect& target, Corner (&quad)[4]) const {
  const float left = std::max(source.x, packed_.x), top = std::max(source.y, packed_.y);
  const float right = std::min(source.x + source.width, packed_.x + packed_.width);
  const float bottom = std::min(source.y + source.height, packed_.y + packed_.height);
  // An empty source ends here as well, before its size would be a divisor below.
  if (!(left < right) || !(top < bottom)) return false;

  const float across = target.width / source.width, up = target.height / source.height;
  const float targetTop = target.y + target.height;
  // What was trimmed away leaves a gap in the target. If 100 pixels cover 200 points and packing
  // begins at pixel 25, x0 lies 50 points in.
  const float x0 = target.x + (left - source.x) * across, x1 = target.x + (right - source.x) * across;
  // Pixels count down and points count up, so the source's bottom becomes the lower y.
  const float y0 = targetTop - (bottom - source.y) * up, y1 = targetTop - (top - source.y) * up;
  quad[0] = place({left, bottom}, {x0, y0});
  quad[1] = place({right, bottom}, {x1, y0});
  quad[2] = place({left, top}, {x0, y1});
  quad[3] = place({right, top}, {x1, y1});
  return true;
}

void FramePainter::draw(Canvas& canvas, const Rect& source, const Rect& target, const DrawMode& mode) const {
  Corner quad[4];
  if (corners(source, target, quad)) canvas.quad(frame_->picture, quad, mode);
}

void FramePainter::draw(Canvas& canvas, const DrawMode& mode) const {
  draw(canvas, {0, 0, frame_->size.width, frame_->size.height}, {0, 0, box_.width, box_.height}, mode);
}

Corner FramePainter::corner(Vec2 local) const {
  if (flipX_) local.x = box_.width - local.x;  // the picture is mirrored, not the shape
  if (flipY_) local.y = box_.height - local.y;
  const Size size = frame_->size;
  // place() mirrors the point a second time, which brings the position back to the one asked for
  // while the pixel stays mirrored. Neither side of the box may be 0.
  return place({local.x / box_.width * size.width, size.height - local.y / box_.height * size.height}, local);
}

void FramePainter::drawShape(Canvas& canvas, const std::vector<Corner>& convex, const DrawMode& mode) const {
  std::vector<Corner> shape = convex;
  Corner packed[4];
  if (!corners({0, 0, size().width, size().height}, {0, 0, box_.width, box_.height}, packed)) return;
  // corners() fills its quad row by row; the last two are swapped here to walk around the outline.
  ClipRegion({packed[0].place, packed[1].place, packed[3].place, packed[2].place}).clip(shape);
  std::vector<Corner> triangles;
  // A fan from the first corner, which fits because a clipped convex shape stays convex. Five
  // corners give three triangles, fewer than three give none.
  for (size_t i = 1; i + 1 < shape.size(); ++i)
    triangles.insert(triangles.end(), {shape[0], shape[i], shape[i + 1]});
  canvas.triangles(frame_->picture, triangles, mode);
}

}  // namespace engine
