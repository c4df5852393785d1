/*
 * Tests whether circles, segments and polygons meet, and builds turned outlines and beams. The
 * polygon tests rest on `lineCrossLine`, which tells where two lines meet as parts of each
 * segment; the callers decide which parts count. Outlines close from the last corner to the first,
 * so corners must be listed in order around the shape.
 */
#include "fishing/world/shapes.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace shapes {
namespace {

float dot(Vec2 a, Vec2 b) {
  return a.x * b.x + a.y * b.y;
}

float cross(Vec2 a, Vec2 b) {
  return a.x * b.y - a.y * b.x;
}

bool isOnSegment(float part) {
  return part >= 0 && part <= 1;
}

Vec2 nextCorner(std::span<const Vec2> polygon, std::size_t corner) {
  return polygon[(corner + 1) % polygon.size()];
}

// The cross product is 0 on the line through both ends; the dot product is not positive between
// them, ends included.
bool liesOn(Vec2 point, Vec2 from, Vec2 to) {
  return cross(to - from, point - from) == 0 && dot(from - point, to - point) <= 0;
}

// Seen from the first corner there is an edge beyond the point.
bool isInside(Vec2 point, std::span<const Vec2> polygon) {
  // Edges at the first corner are left out, since each line from there meets them at once. In a
  // square from (0,0) to (10,10), the line to (5,4) meets the right edge at part 2, beyond the
  // point. This relies on a convex outline.
  for (std::size_t i = 1; i + 1 < polygon.size(); ++i) {
    const auto crossing = lineCrossLine(polygon[0], point, polygon[i], polygon[i + 1]);
    if (crossing && isOnSegment(crossing->second) && crossing->first > 1) return true;
  }
  return false;
}

// Whether an edge reaches into the polygon: it crosses the outline, or lies inside, where the line through it
// leaves the polygon once on either side.
bool lineCrossPolygon(Vec2 from, Vec2 to, std::span<const Vec2> polygon) {
  int before = 0, beyond = 0;
  for (std::size_t i = 0; i < polygon.size(); ++i) {
    const auto crossing = lineCrossLine(from, to, polygon[i], nextCorner(polygon, i));
    if (!crossing || !isOnSegment(crossing->second)) continue;
    // Ends count, so touching is enough. Parallel edges that share a point arrive here as 0 and 0.
    if (isOnSegment(crossing->first)) return true;
    ++(crossing->first < 0 ? before : beyond);
  }
  // In a square from 0 to 10, the edge from (4,5) to (6,5) meets the sides at parts −2 and 3: one
  // before, one beyond, so it lies inside.
  return before == 1 && beyond == 1;
}

}  // namespace

// A corner (10,0) turned by a quarter about (100,50) lands at (100,60).
Outline ratePosByAngle(std::span<const Vec2> points, Vec2 centre, float radians) {
  const float sine = std::sin(radians), cosine = std::cos(radians);
  Outline turned;
  turned.reserve(points.size());
  for (const Vec2 p : points)
    turned.push_back(centre + Vec2{p.x * cosine - p.y * sine, p.x * sine + p.y * cosine});
  return turned;
}

int circleCrossPoint(Vec2 centre, float radius, Vec2 point) {
  const float distance = centre.distance(point);
  return distance > radius ? 1 : distance < radius ? -1 : 0;
}

bool circleCrossLine(Vec2 centre, float radius, Vec2 from, Vec2 to) {
  if (circleCrossPoint(centre, radius, from) <= 0 || circleCrossPoint(centre, radius, to) <= 0) return true;
  // Without a length there is no direction, and the division below would be by 0.
  if (from == to) return false;
  const Vec2 way = to - from;
  // The part of the way at which the centre is nearest. From (0,0) to (10,0) with centre (4,3) it
  // is 0.4, at distance 3: radius 4 meets the segment, radius 3 only touches it and does not
  // count.
  const float nearest = dot(way, centre - from) / dot(way, way);
  return isOnSegment(nearest) && circleCrossPoint(centre, radius, from + way * nearest) < 0;
}

bool circleCrossPolygon(Vec2 centre, float radius, std::span<const Vec2> polygon) {
  for (std::size_t i = 0; i < polygon.size(); ++i)
    if (circleCrossLine(centre, radius, polygon[i], nextCorner(polygon, i))) return true;
  // No edge comes near a small circle deep inside, so its centre decides.
  return isInside(centre, polygon);
}

std::optional<Crossing> lineCrossLine(Vec2 a1, Vec2 a2, Vec2 b1, Vec2 b2) {
  const Vec2 a = a2 - a1, b = b2 - b1;
  const float slant = cross(a, b);
  // For (0,0)–(4,0) and (1,−1)–(1,1) the slant is 8 and the parts are 0.25 and 0.5: they meet at
  // (1,0).
  if (slant != 0) return Crossing{cross(b1 - a1, b) / slant, cross(b1 - a1, a) / slant};
  // Three ends suffice: if the last end of b lies on a, then another of the ends lies on the other
  // segment too.
  if (liesOn(a1, b1, b2) || liesOn(a2, b1, b2) || liesOn(b1, a1, a2)) return Crossing{};
  return std::nullopt;
}

bool polygonCrossPolygon(std::span<const Vec2> a, std::span<const Vec2> b) {
  for (std::size_t i = 0; i < a.size(); ++i)
    if (lineCrossPolygon(a[i], nextCorner(a, i), b)) return true;
  return false;
}

engine::Size impactSize(std::span<const Vec2> points) {
  // These starting values suit corners on both sides of the origin: x from −30 to 30 gives a width
  // of 60.
  float left = engine::kDesign.width, bottom = engine::kDesign.height, right = 0, top = 0;
  for (const Vec2 p : points) {
    left = std::min(left, p.x);
    bottom = std::min(bottom, p.y);
    right = std::max(right, p.x);
    top = std::max(top, p.y);
  }
  return {right - left, top - bottom};
}

Outline beam(Vec2 origin, float width, float length, float degrees) {
  const float radians = degrees * std::numbers::pi_v<float> / 180;
  const Vec2 forward{std::sin(radians), std::cos(radians)};
  const Vec2 side = Vec2{forward.y, -forward.x} * (width / 2);
  const Vec2 left = origin - side, right = origin + side;
  // The corners go around the beam, as the polygon tests need. Width 20 and length 100 at 0
  // degrees from (0,0) give (−10,0), (10,0), (10,100), (−10,100).
  return {left, right, right + forward * length, left + forward * length};
}

}  // namespace shapes
