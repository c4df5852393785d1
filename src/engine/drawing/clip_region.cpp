/*
 * Holds a convex area and cuts shapes to it. The corners run counterclockwise, so that inside is
 * to the left of every edge; no corners at all means that nothing shows. measure must follow each
 * change of the corners, since shownPart decides by the bounds it derives. clip cuts a shape at
 * one edge after the other, and cut uses the same way to nest regions.
 */
#include "engine/drawing/clip_region.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

float cross(Vec2 a, Vec2 b) {
  return a.x * b.y - a.y * b.x;
}

// Twice the area, positive when counterclockwise: a unit square gives 2. Callers need only the
// sign and whether it is 0.
float areaOf(const std::vector<Vec2>& corners) {
  float area = 0;
  for (size_t i = 0; i < corners.size(); ++i)
    area += cross(corners[i] - corners[0], corners[(i + 1) % corners.size()] - corners[0]);
  return area;
}

uint32_t mixColors(uint32_t from, uint32_t to, float part) {
  uint32_t mixed = 0;
  for (int shift = 0; shift < 32; shift += 8) {
    const auto low = static_cast<float>(from >> shift & 0xFF), high = static_cast<float>(to >> shift & 0xFF);
    // Each byte is mixed by itself, so nothing carries into its neighbour. Halfway from 0 to 255
    // is 127.5, rounded to 128.
    mixed |= static_cast<uint32_t>(std::lround(low + (high - low) * part)) << shift;
  }
  return mixed;
}

Corner mixCorners(const Corner& from, const Corner& to, float part) {
  return {from.place + (to.place - from.place) * part, from.u + (to.u - from.u) * part,
          from.v + (to.v - from.v) * part,
          from.color == to.color ? from.color : mixColors(from.color, to.color, part)};
}

// Keeps what lies to the left of the edge.
void cutAtEdge(std::vector<Corner>& shape, Vec2 from, Vec2 to) {
  // Swapped with the shape at the end, so both buffers are reused; for one thread at a time.
  static std::vector<Corner> kept;
  kept.clear();
  // Above 0 to the left, 0 on the line, below 0 to the right, in proportion to the distance.
  const auto side = [&](const Corner& corner) { return cross(to - from, corner.place - from); };
  for (size_t i = 0; i < shape.size(); ++i) {
    const Corner &one = shape[i], &next = shape[(i + 1) % shape.size()];
    const float here = side(one), there = side(next);
    if (here >= 0) kept.push_back(one);
    // Sides of 3 and -1 cross at 3 / 4 of the way. A corner exactly on the line is kept above and
    // adds no crossing, and opposite signs keep the divisor from being 0.
    if ((here > 0 && there < 0) || (here < 0 && there > 0))
      kept.push_back(mixCorners(one, next, here / (here - there)));
  }
  shape.swap(kept);
}

}  // namespace

ClipRegion::ClipRegion(const std::vector<Vec2>& convex) : corners_(convex) {
  const float area = areaOf(corners_);
  if (area < 0) std::reverse(corners_.begin(), corners_.end());  // mirrored
  // An area of no extent, or with places that are not finite, has no usable edges and becomes
  // empty.
  if (area == 0 || !std::isfinite(area)) corners_.clear();
  measure();
}

void ClipRegion::measure() {
  bounds_ = {};
  // Stays true only for four corners whose edges all run along the axes; then the bounds are the
  // region itself.
  isUpright_ = corners_.size() == 4;
  if (corners_.empty()) return;
  Vec2 low = corners_[0], high = corners_[0];
  for (size_t i = 0; i < corners_.size(); ++i) {
    const Vec2 corner = corners_[i], next = corners_[(i + 1) % corners_.size()];
    low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
    high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
    isUpright_ = isUpright_ && (corner.x == next.x || corner.y == next.y);
  }
  bounds_ = {low.x, low.y, high.x - low.x, high.y - low.y};
}

void ClipRegion::cut(const ClipRegion& outer) {
  std::vector<Corner> shape;
  // Only the places matter here; picture spots and colour are fillers for clip.
  for (const Vec2 corner : corners_) shape.push_back({corner, 0, 0, 0});
  outer.clip(shape);
  corners_.clear();
  // Cutting may leave the same corner twice. Repeats would spoil the count of four that an upright
  // region needs.
  for (const Corner& corner : shape)
    if (corners_.empty() || corner.place != corners_.back()) corners_.push_back(corner.place);
  while (corners_.size() > 1 && corners_.back() == corners_.front()) corners_.pop_back();
  if (corners_.size() < 3) corners_.clear();
  measure();
}

ClipRegion::Part ClipRegion::shownPart(const Corner* corners, size_t count) const {
  if (corners_.empty()) return Part::none;
  Vec2 low = corners[0].place, high = low;
  for (size_t i = 1; i < count; ++i) {
    const Vec2 place = corners[i].place;
    low = {std::min(low.x, place.x), std::min(low.y, place.y)};
    high = {std::max(high.x, place.x), std::max(high.y, place.y)};
  }
  const Vec2 end{bounds_.x + bounds_.width, bounds_.y + bounds_.height};
  // Merely touching the bounds counts as outside: a quad from 100 to 150 shows nothing in a region
  // ending at 100.
  if (high.x <= bounds_.x || high.y <= bounds_.y || low.x >= end.x || low.y >= end.y) return Part::none;
  const bool isWithin = low.x >= bounds_.x && low.y >= bounds_.y && high.x <= end.x && high.y <= end.y;
  // Within the bounds of a turned region a quad may still cross its edges, so it has to be cut.
  return isWithin && isUpright_ ? Part::all : Part::some;
}

void ClipRegion::clip(std::vector<Corner>& shape) const {
  // Without this the loop would not run and an empty region would let the whole shape through.
  if (corners_.empty()) shape.clear();
  for (size_t i = 0; i < corners_.size() && !shape.empty(); ++i)
    cutAtEdge(shape, corners_[i], corners_[(i + 1) % corners_.size()]);
}

}  // namespace engine
