/*
 * Draws the part of a sprite that a hand turning about its middle has swept. The percentage
 * becomes a range of angles, and the range a fan of triangles between the middle and the edges of
 * the box. A full sweep is drawn like a plain sprite, without grey or flip being lost, as both
 * ways use the same painter and mode.
 */
#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/drawing/canvas.h"
#include "engine/drawing/frame_painter.h"
#include "engine/sprite.h"

namespace engine {
namespace {

// Where a ray from the middle, turned clockwise from the top, leaves the box.
Vec2 edgePoint(Vec2 middle, Size box, float angle) {
  // Sine for x and cosine for y make 0 point up and a quarter turn point right.
  const Vec2 ray{std::sin(angle), std::cos(angle)};
  const auto reach = [](float from, float length, float speed) {
    // A ray along one axis does not meet the sides across the other; infinity leaves the choice to
    // the other axis.
    if (std::abs(speed) < 1e-6f) return INFINITY;
    return (speed > 0 ? length - from : -from) / speed;
  };
  return middle + ray * std::min(reach(middle.x, box.width, ray.x), reach(middle.y, box.height, ray.y));
}

// The corners of the box with their angles from the top, clockwise as seen from the middle.
std::vector<float> cornerAngles(Vec2 middle, Size box) {
  std::vector<float> angles;
  for (const Vec2 corner :
       {Vec2{box.width, box.height}, Vec2{box.width, 0}, Vec2{0, 0}, Vec2{0, box.height}}) {
    // The arguments are x before y to match edgePoint. Angles left of the middle come out negative
    // and get a full turn added: −45° becomes 315°.
    const float angle = std::atan2(corner.x - middle.x, corner.y - middle.y);
    angles.push_back(angle < 0 ? angle + 2 * std::numbers::pi_v<float> : angle);
  }
  std::sort(angles.begin(), angles.end());
  return angles;
}

}  // namespace

void Sweep::setPercentage(float percentage) {
  // What is not above 0, NaN included, becomes 0; the cap makes the test for exactly 100 in draw()
  // dependable.
  percentage_ = percentage > 0 ? std::min(percentage, 100.0f) : 0;
}

void Sweep::draw(Canvas& canvas, const Look& look) {
  if (!frame() || percentage_ == 0 || !(size().width > 0) || !(size().height > 0)) return;
  const FramePainter painter(frame(), look.place, packColor(look.color, look.opacity), size(), flipX(),
                             flipY());
  percentage_ == 100 ? painter.draw(canvas, mode()) : drawPart(canvas, painter);
}

void Sweep::drawPart(Canvas& canvas, const FramePainter& painter) const {
  constexpr float kTurn = 2 * std::numbers::pi_v<float>;
  const Size box = size();
  const Vec2 middle{box.width / 2, box.height / 2};
  const float swept = kTurn * percentage_ / 100;
  // Reversed, the range ends at the top instead of starting there: 25 percent covers 270° to 360°.
  const float from = reversed_ ? kTurn - swept : 0, to = reversed_ ? kTurn : swept;

  // Corners within the range become points of the fan, else a triangle's straight side would cut
  // them off. Half of a square gives 0°, 45°, 135°, 180°, thus three triangles.
  std::vector<float> angles{from};
  for (const float corner : cornerAngles(middle, box))
    if (corner > from && corner < to) angles.push_back(corner);
  angles.push_back(to);
  for (size_t i = 0; i + 1 < angles.size(); ++i) {
    const Vec2 first = edgePoint(middle, box, angles[i]), second = edgePoint(middle, box, angles[i + 1]);
    painter.drawShape(canvas, {painter.corner(middle), painter.corner(first), painter.corner(second)},
                      mode());
  }
}

std::shared_ptr<Node> Sweep::blank() const {
  return std::make_shared<Sweep>();
}

void Sweep::copyFrom(const Node& source) {
  Sprite::copyFrom(source);
  const auto* sweep = dynamic_cast<const Sweep*>(&source);
  if (!sweep) return;
  reversed_ = sweep->reversed_;
  percentage_ = sweep->percentage_;
}

}  // namespace engine
