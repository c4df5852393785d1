/*
 * Aims the barrel and fires: a shot by point or by angle first turns the barrel, then both meet in
 * `fire`, which makes the bullet and plays recoil, flash and sound. Angles are degrees clockwise
 * from straight up. Place, size and looks of the barrel are read from the cannon's look at each
 * shot. The caller gets the bullet and has to put it into a layer, or null if there is none.
 */
#include "fishing/world/cannon/cannon_firing.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "core/format.h"
#include "core/music_mgr.h"
#include "engine/animation.h"
#include "fishing/world/cannon/pao_tai.h"
#include "fishing/world/skill_ids.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

constexpr float kRadians = std::numbers::pi_v<float> / 180;
constexpr std::size_t kMostFlashes = 3;

// Sine gives x and cosine y because the angle counts from up: 0 is (0, 1), 90 is (1, 0).
Vec2 directionOf(float degrees) {
  return {std::sin(degrees * kRadians), std::cos(degrees * kRadians)};
}

std::string flashName(std::size_t index) {
  return "effectnode_" + std::to_string(index);
}

std::string flashFrames(int effect) {
  // Effects from 1200 to 1399 share one set of frames. Others have their own: 5 becomes
  // "cannon_effect_5_%d.png", where the doubled percent sign has kept the place for the frame
  // number.
  const bool isOfRage = 1200 <= effect && effect < 1400;
  return isOfRage ? "rage_effect2_%d.png" : formatText("cannon_effect_%d_%%d.png", effect);
}

}  // namespace

// Where the barrel rests, also while it recoils.
Vec2 CannonFiring::pivot() const {
  return cannon_.toDesign(cannon_.look.barrelPlace());
}

// The barrel never turns below the horizon.
float CannonFiring::angleTo(Vec2 target) const {
  constexpr float kLeastHeight = 10;
  const Vec2 way = target - pivot();
  // A target 100 to the right and 50 below counts as 10 above: atan2(10, 100) is about 5.7
  // degrees, so the barrel turns to 84.3. Straight above gives 0.
  return 90 - std::atan2(std::max(way.y, kLeastHeight), way.x) / kRadians;
}

int CannonFiring::getAngleByPos(Vec2 target) const {
  // The cast cuts towards zero: 84.3 becomes 84 and -84.3 becomes -84.
  return static_cast<int>(angleTo(target));
}

std::shared_ptr<Bullet> CannonFiring::shotOneBulletToPoint(Vec2 target, const CannonShot& shot) {
  const float angle = angleTo(target);
  turnBarrel(angle);
  return fire(angle, shot);
}

std::shared_ptr<Bullet> CannonFiring::shotOneBulletByAngle(float angle, const CannonShot& shot) {
  turnBarrel(angle);
  // The barrel turns within its cannon, and cannons at the top are themselves turned by 180. An
  // angle of 30 there means a flight at 210 on the screen.
  return fire(isTop(cannon_.getUserSeat()) ? angle + 180 : angle, shot);
}

// Bullet and show are independent: either can be had without the other. An unpaid shot still
// recoils and sounds but has no flash. The barrel has already turned when a locked level stops the
// shot.
std::shared_ptr<Bullet> CannonFiring::fire(float flight, const CannonShot& shot) {
  if (cannon_.buttons.isUnlock()) return nullptr;  // a level that he doesn't have
  auto bullet = shot.makeBullet ? makeBullet(flight, shot.skillId) : nullptr;
  if (shot.showShot) {
    recoil();
    if (shot.isPaid) flash();
    playshotOneBulletMusic(shot);
  }
  return bullet;
}

std::shared_ptr<Bullet> CannonFiring::makeBullet(float flight, int skillId) const {
  // A copy, so the torpedo's picture, count and scale change this bullet only and not the cannon's
  // row.
  stCannonInfo look = cannon_.look.row();
  if (skills::isAnyTorpedo(skillId)) {
    look.BULLET_RES = CannonModes::getTorpedoShotId(cannon_.modes.torpedoType());
    look.BULLET_RES_NUM = 1;
    look.BULLET_SCALE = 1;
  }
  auto bullet = Bullet::create(
      {cannon_.serverSeat(), cannon_.look.levelRow(), std::move(look), cannon_.isOwn(), skillId});
  bullet->setRunAngle(flight);
  // Starts from the resting pivot, so a recoil under way doesn't shift the bullet. With an offset
  // of 60 and a flight of 90 it begins 60 to the right of the pivot.
  bullet->setPosition(pivot() + directionOf(flight) * getPaoShotOffsetY());
  return bullet;
}

float CannonFiring::getPaoShotOffsetY() const {
  return cannon_.look.barrel()->size().height / 2 + static_cast<float>(cannon_.look.row().SHOT_OFFSETY);
}

void CannonFiring::turnBarrel(float degrees) {
  cannon_.look.barrel()->setRotation(degrees);
}

void CannonFiring::recoil() {
  constexpr int kRecoil = 1;
  engine::Sprite& barrel = *cannon_.look.barrel();
  const Vec2 back = directionOf(barrel.rotation()) * -15, rest = cannon_.look.barrelPlace();
  const auto size = static_cast<float>(cannon_.look.row().GUN_RES_SCALE);
  barrel.stopAction(kRecoil);
  // The moves are relative, so a recoil that was cut short must first be set back to rest;
  // otherwise quick shots would push the barrel further and further away.
  barrel.setPosition(rest);
  barrel.run(act::sequence(
                 {act::together({act::scaleTo(0.07, size, size * 0.9f), act::moveBy(0.07, back)}),
                  act::together({act::scaleTo(0.02, size), act::moveBy(0.02, back * -1)}),
                  act::callWith([this](engine::Node& gun) { gun.setPosition(cannon_.look.barrelPlace()); })}),
             kRecoil);
}

void CannonFiring::flash() {
  const stCannonInfo& look = cannon_.look.row();
  engine::Sprite& barrel = *cannon_.look.barrel();
  // A count of 0 is taken as 1, so frame 0 is still tried.
  const auto frames =
      engine::makeAnimation(flashFrames(look.SHOOT_EFFECT), 0, std::max(look.SHOOT_EFFECT_NUM, 1) - 1, 0.04);
  if (frames->steps.empty()) return;
  // A single frame has no running time of its own and is held for 0.15 seconds.
  const engine::Action burn = frames->steps.size() > 1 ? act::animate(frames) : act::wait(0.15);
  const Vec2 muzzle{barrel.size().width / 2, barrel.size().height};
  for (std::size_t i = 0; i < std::min(look.FIRE_POSITION.size(), kMostFlashes); ++i) {
    // Flashes stay on the barrel as hidden, named children and are used again by later shots. As
    // children they turn with it.
    auto* fire = barrel.child<engine::Sprite>(flashName(i));
    if (!fire) {
      const auto made = engine::make<engine::Sprite>(frames->steps.front().frame);
      made->setName(flashName(i));
      barrel.add(made, -1);
      fire = made.get();
    }
    fire->setPosition(muzzle + look.FIRE_POSITION[i]);
    fire->stopActions();
    fire->run(act::sequence({act::show(), burn, act::hide()}));
  }
}

// A flash with a single frame keeps the picture it was made with. Once the flashes are removed,
// the next paid shot makes them from the current look.
void CannonFiring::removeShotEffect() {
  for (std::size_t i = 0; i < kMostFlashes; ++i)
    if (engine::Node* const fire = cannon_.look.barrel()->child(flashName(i))) fire->removeSelf();
}

void CannonFiring::playshotOneBulletMusic(const CannonShot& shot) const {
  constexpr int kLastPlainSkin = 1;
  if (!cannon_.isOwn()) return;
  // Skins up to 1 have the plain sound. An unpaid shot has its own sound whatever the skin.
  const bool isPlain = cannon_.look.getCannnonEquipId() <= kLastPlainSkin;
  MusicMgr::getInstance().playSoundEffet2(!shot.isPaid ? "shot_none.ogg"
                                          : isPlain    ? "shot.ogg"
                                                       : "shot_vip.ogg");
}
