// Circles, lines and outlines, and whether they meet. An outline is a list of corners.
#pragma once

#include <optional>
#include <span>
#include <vector>

#include "engine/geometry.h"

namespace shapes {

using engine::Vec2;
using Outline = std::vector<Vec2>;

// Corners relative to `centre`, turned about it counter-clockwise.
Outline ratePosByAngle(std::span<const Vec2> points, Vec2 centre, float radians);

int circleCrossPoint(Vec2 centre, float radius, Vec2 point);  // 1 outside, 0 on the line, −1 inside
bool circleCrossLine(Vec2 centre, float radius, Vec2 from, Vec2 to);
bool circleCrossPolygon(Vec2 centre, float radius, std::span<const Vec2> polygon);

// Where the straight lines through two segments meet, as parts of the segments: within 0 to 1 the point lies
// on the segment itself. Parallel ones meet, at 0 and 0, only where the segments share a point.
struct Crossing {
  float first = 0, second = 0;
};
std::optional<Crossing> lineCrossLine(Vec2 a1, Vec2 a2, Vec2 b1, Vec2 b2);
// A small outline inside a large one counts only as the first argument.
bool polygonCrossPolygon(std::span<const Vec2> a, std::span<const Vec2> b);

// The box around an outline that lies about the origin.
engine::Size impactSize(std::span<const Vec2> points);
// A beam from `origin`, that long and wide, clockwise degrees from straight up.
Outline beam(Vec2 origin, float width, float length, float degrees);

}  // namespace shapes
