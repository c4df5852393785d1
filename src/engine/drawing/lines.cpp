/*
 * Keeps a list of filled polygons, each with its own colour, and draws them as triangles without a
 * picture. Segments and dots become polygons as soon as they are added, so draw() knows one kind
 * of shape only.
 */
#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/drawing/canvas.h"
#include "engine/sprite.h"

namespace engine {

void Lines::segment(Vec2 from, Vec2 to, float width, Color color, int opacity) {
  const Vec2 way = to - from;
  const float length = way.length();
  // A segment without length has no direction, and its length is a divisor below.
  if (!(length > 0)) return;
  // Half the width, at right angles to the way: from (0, 0) to (10, 0) with width 4 it is (0, 2).
  const Vec2 side = Vec2{-way.y, way.x} * (width / 2 / length);
  polygon({from - side, to - side, to + side, from + side}, color, opacity);
}

void Lines::polygon(std::vector<Vec2> corners, Color color, int opacity) {
  // Fewer than three corners enclose nothing and are dropped.
  if (corners.size() >= 3)
    shapes_.push_back({std::move(corners), color, static_cast<uint8_t>(std::clamp(opacity, 0, 255))});
}

void Lines::dot(Vec2 centre, float radius, Color color, int opacity) {
  constexpr int kCorners = 32;
  std::vector<Vec2> corners;
  for (int i = 0; i < kCorners; ++i) {
    const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / kCorners;
    corners.push_back(centre + Vec2{std::cos(angle), std::sin(angle)} * radius);
  }
  polygon(std::move(corners), color, opacity);
}

void Lines::clear() {
  shapes_.clear();
}

void Lines::draw(Canvas& canvas, const Look& look) {
  std::vector<Corner> triangles;
  for (const Shape& shape : shapes_) {
    // The two opacities multiply: 128 under 128 gives 64.
    const uint32_t color = packColor(shape.color, shape.opacity * look.opacity / 255);
    const auto corner = [&](size_t i) { return Corner{look.place(shape.corners[i]), 0, 0, color}; };
    triangles.clear();
    // A fan from the first corner, which covers exactly the shape only if it is convex. Four
    // corners give two triangles.
    for (size_t i = 1; i + 1 < shape.corners.size(); ++i)
      triangles.insert(triangles.end(), {corner(0), corner(i), corner(i + 1)});
    canvas.triangles(nullptr, triangles, {});
  }
}

std::shared_ptr<Node> Lines::blank() const {
  return std::make_shared<Lines>();
}

void Lines::copyFrom(const Node& source) {
  Node::copyFrom(source);
  if (const auto* lines = dynamic_cast<const Lines*>(&source)) shapes_ = lines->shapes_;
}

}  // namespace engine
