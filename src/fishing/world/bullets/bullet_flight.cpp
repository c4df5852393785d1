/*
 * Works out where a bullet is after a span of time. A stopped bullet stays at its fixed point, one
 * that reaches its fish sits on it, and the others move a step and are thrown back from the edges.
 * The flags carry over between calls: a bounce, for instance, later decides where reachFixedPoint
 * stops the bullet.
 */
#include "fishing/world/bullets/bullet_flight.h"

#include <cmath>
#include <numbers>

using engine::kDesign;
using engine::Vec2;

namespace {

constexpr float kRadians = std::numbers::pi_v<float> / 180;

float angleOf(Vec2 direction) {
  return 90 - std::atan2(direction.y, direction.x) / kRadians;
}

// Throws a place back from both edges, as often as it takes.
bool bounceWithin(float length, float& place, float& direction) {
  bool bounced = false;
  // With length 100, place 230 becomes -30 and then 30. The direction is turned twice and so ends
  // as it began, yet the answer is still true.
  while (place < 0 || place > length) {
    place = (place < 0 ? 0 : 2 * length) - place;
    direction = -direction;
    bounced = true;
  }
  return bounced;
}

}  // namespace

bool BulletFlight::isOnScreen(Vec2 point) {
  return engine::Rect{0, 0, kDesign.width, kDesign.height}.contains(point);
}

void BulletFlight::setRunAngle(float degrees) {
  direction = {std::sin(degrees * kRadians), std::cos(degrees * kRadians)};
  rotation = degrees;
}

bool BulletFlight::runTime(float seconds, const Vec2* target, bool isTorpedo) {
  if (seconds <= 0) return true;
  if (hasStopped) {
    position = fixedPoint;
    return true;
  }
  const float step = seconds * 60 * speed;
  // There and back again changes nothing, and a long wait makes many of these.
  const Vec2 way{std::fmod(step * direction.x, 2 * kDesign.width),
                 std::fmod(step * direction.y, 2 * kDesign.height)};
  const bool isSteering = target && isOnScreen(*target);
  // A fish nearer than this step is reached at once, so the bullet can't shoot past it. After that
  // it follows the fish for as long as that is on the screen.
  if (isSteering && (hasArrived || position.distance(*target) <= way.length())) {
    hasArrived = true;
    position = *target;
    return true;
  }
  const Vec2 start = position;
  position = position + way;
  // The turn comes after the move and counts from the next step on. It must precede bounce, which
  // may still reverse the new direction.
  if (isSteering) setRunAngle(angleOf(*target - start));
  bounce();
  return !target || isSteering || isTorpedo;
}

void BulletFlight::bounce() {
  const bool acrossBounced = bounceWithin(kDesign.width, position.x, direction.x);
  const bool upBounced = bounceWithin(kDesign.height, position.y, direction.y);
  if (!acrossBounced && !upBounced) return;
  hasBounced = true;
  rotation = angleOf(direction);
}

bool BulletFlight::reachFixedPoint() {
  constexpr float kNear = 50;
  if (hasBounced) fixedPoint = position;
  if (isOnScreen(fixedPoint) && position.distance(fixedPoint) >= kNear) return false;
  hasStopped = true;
  position = fixedPoint;
  return true;
}
