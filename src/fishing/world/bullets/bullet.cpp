/*
 * Shows one bullet and moves it on each frame. The node's position is copied into flight_, which
 * works out the step, and the result is copied back, so the node may be moved from outside between
 * two steps. The same position and rotation serve the hit tests and the place of the nets.
 */
#include "fishing/world/bullets/bullet.h"

#include <algorithm>
#include <numbers>

#include "core/format.h"
#include "engine/animation.h"
#include "engine/timers.h"
#include "fishing/world/bullets/bullet_nets.h"
#include "fishing/world/fish_picking.h"
#include "fishing/world/shapes.h"
#include "fishing/world/skill_ids.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

// The counter holds the id given out last, so the first call of getBulletId answers 2 unless
// setBulletId came before. The step from 255 to 1 leaves out 0.
std::uint8_t lastId = 1;

// The two torpedoes of a double barrel fly as one.
std::vector<Vec2> middleOf(const std::vector<Vec2>& places) {
  // Starting with the first place keeps the result exact for one or two: x = 10 and x = 30 give
  // 10, then 20. An empty list gives the origin, so a torpedo still gets a picture.
  Vec2 middle = places.empty() ? Vec2{} : places.front();
  for (const Vec2 place : places) middle = (middle + place) * 0.5f;
  return {middle};
}

}  // namespace

std::uint8_t Bullet::getBulletId() {
  lastId = lastId == 255 ? 1 : static_cast<std::uint8_t>(lastId + 1);
  return lastId;
}

void Bullet::setBulletId(std::uint8_t id) {
  lastId = id;
}

std::shared_ptr<Bullet> Bullet::create(const Shot& shot) {
  return std::make_shared<Bullet>(shot);
}

Bullet::Bullet(const Shot& shot) : shot_(shot), impact_(shapes::impactSize(shot.cannon.BULLTET_IMPACT)) {
  // A speed of 0 in the table keeps the default of BulletFlight.
  if (shot.cannon.BULLTET_SPEED != 0) flight_.speed = static_cast<float>(shot.cannon.BULLTET_SPEED);
  addPictures();
}

void Bullet::addPictures() {
  const stCannonInfo& look = shot_.cannon;
  const std::vector<Vec2> places = isTorpedo() ? middleOf(look.SHOOT_POSITION) : look.SHOOT_POSITION;
  if (places.empty()) return;
  const auto frames = engine::makeAnimation(formatText("shot_%d_%%d.png", look.BULLET_RES), 0,
                                            std::max(look.BULLET_RES_NUM, 1) - 1, 0.04);
  if (frames->steps.empty()) return;
  for (const Vec2 place : places) {
    const auto picture = engine::make<engine::Sprite>(frames->steps.front().frame);
    picture->setAnchor(0.5f, 1);
    picture->setPosition(place);
    picture->setScale(look.BULLET_SCALE);
    if (frames->steps.size() > 1) picture->run(act::forever(act::animate(frames)));
    add(picture);
  }
}

void Bullet::onEnter() {
  Node::onEnter();
  engine::everyFrame(*this, 0, [this](double) {
    // The clock is read even while the bullet is held, so that the held time is used up and does
    // not become a jump on release.
    const auto seconds = static_cast<float>(elapsed_.seconds());
    if (!isHeld_) runTime(seconds);
  });
}

bool Bullet::isTorpedo() const {
  return skills::isAnyTorpedo(shot_.skillId);
}

void Bullet::setRunAngle(float degrees) {
  flight_.setRunAngle(degrees);
  setRotation(degrees);
}

// A new fish clears hasArrived; otherwise the next step would put the bullet straight onto it
// instead of flying there. Setting the same fish again keeps the arrival.
void Bullet::setLockedFish(const FishPtr& fish) {
  if (fish == locked_) return;
  locked_ = fish;
  flight_.hasArrived = false;
}

int Bullet::getEffectType() const {
  return flight_.fixedPoint == BulletFlight::kNowhere ? 0 : shot_.cannon.effects_type;
}

void Bullet::runTime(float seconds) {
  const Vec2 target = isLocked() ? locked_->position() : Vec2{};
  flight_.position = position();
  if (!flight_.runTime(seconds, isLocked() ? &target : nullptr, isTorpedo())) setLockedFish(nullptr);
  setPosition(flight_.position);
  setRotation(flight_.rotation);
}

bool Bullet::isCollisionFixedPoint() {
  flight_.position = position();
  const bool isThere = flight_.reachFixedPoint();
  setPosition(flight_.position);
  return isThere;
}

bool Bullet::ifHurtCircle(float radius, Vec2 point) const {
  return shapes::circleCrossPoint(position(), radius, point) <= 0;
}

bool Bullet::ifHurted(const Fish& fish) const {
  // Rotation runs clockwise in degrees, and the shape is turned the other way in radians: 90
  // becomes 270 degrees, about 4.71.
  const float radians = (360 - rotation()) * std::numbers::pi_v<float> / 180;
  return shapes::polygonCrossPolygon(shapes::ratePosByAngle(shot_.cannon.BULLTET_IMPACT, position(), radians),
                                     fish.outline());
}

bool Bullet::ifNetsHurted(const Fish& fish) const {
  return meetsCircle(fish, position(), static_cast<float>(shot_.cannon.NET_RAD));
}

void Bullet::showNets(bool shieldHit, float angle) {
  if (isTorpedo())
    nets::explode(isLocked() ? locked_->position() : position());
  else if (shieldHit)
    nets::openOnShield(*this, shot_.cannon, angle - 90);
  else
    nets::open(*this, shot_.cannon);
}
