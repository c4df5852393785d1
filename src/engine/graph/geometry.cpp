/*
 * Cuts rectangles and carries them through 2D affine transforms. A transform takes a point to (a *
 * x + c * y + tx, b * x + d * y + ty), and product, inverse and bounds rest on that layout.
 */
#include "engine/geometry.h"

#include <algorithm>
#include <cmath>

namespace engine {

float Vec2::length() const {
  return std::hypot(x, y);
}

// Rectangles that do not meet give size 0, not a negative one: 0 to 10 cut with 15 to 20 has width
// max(0, 10 - 15) = 0.
Rect Rect::cut(const Rect& other) const {
  const float left = std::max(x, other.x), bottom = std::max(y, other.y);
  const float right = std::min(x + width, other.x + other.width);
  const float top = std::min(y + height, other.y + other.height);
  return {left, bottom, std::max(0.0f, right - left), std::max(0.0f, top - bottom)};
}

Transform operator*(const Transform& outer, const Transform& inner) {
  return {outer.a * inner.a + outer.c * inner.b,
          outer.b * inner.a + outer.d * inner.b,
          outer.a * inner.c + outer.c * inner.d,
          outer.b * inner.c + outer.d * inner.d,
          outer.a * inner.tx + outer.c * inner.ty + outer.tx,
          outer.b * inner.tx + outer.d * inner.ty + outer.ty};
}

Transform Transform::inverse() const {
  const float area = a * d - b * c;
  // A transform that flattens the plane cannot be undone; zeros come back instead of infinities.
  if (area == 0 || !std::isfinite(area)) return {0, 0, 0, 0, 0, 0};
  const Transform turned{d / area, -b / area, -c / area, a / area, 0, 0};
  // Scale 2 with tx 10 gives a scale of 0.5 and an origin of 5, so the new tx is -5 and 10 goes
  // back to 0.
  const Vec2 origin = turned({tx, ty});
  return {turned.a, turned.b, turned.c, turned.d, -origin.x, -origin.y};
}

Rect Transform::bounds(const Rect& r) const {
  const Vec2 corners[] = {(*this)({r.x, r.y}), (*this)({r.x + r.width, r.y}), (*this)({r.x, r.y + r.height}),
                          (*this)({r.x + r.width, r.y + r.height})};
  Vec2 low = corners[0], high = corners[0];
  for (const Vec2 corner : corners) {
    low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
    high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

}  // namespace engine
