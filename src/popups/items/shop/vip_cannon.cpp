/*
 * Looks up how a cannon skin is drawn and makes a gun node shoot in a loop. look() finds the skin
 * of a VIP level and passes it to lookOfSkin(), which loads the picture sheets and returns the row
 * of the table. That row feeds the functions for the pictures and startShooting(), so it has to be
 * fetched first. Each round of the loop lets fire() add flashes and bullets to the gun, which
 * remove themselves when they are done.
 */
#include "popups/items/shop/vip_cannon.h"

#include "core/format.h"
#include "core/resource_mgr.h"
#include "core/tables/fish_data.h"
#include "engine/animation.h"
#include "engine/picture.h"
#include "ui/kit/effects.h"

namespace act = engine::act;
using engine::Vec2;

namespace vip_cannon {
namespace {

constexpr double kFrame = 0.04;  // seconds

std::string pictureOf(const char* pattern, int number) {
  return ResourceMgr::getInstance().getTexSprName(formatText(pattern, number));
}

Vec2 middleOf(const engine::Node& gun) {
  return {gun.size().width / 2, gun.size().height / 2};
}

void flash(engine::Node& gun, Vec2 place, const stCannonInfo& look) {
  constexpr double kShort = 0.15;
  const auto sprite = effects::addPicture(gun, middleOf(gun) + place,
                                          formatText("cannon_effect_%d_0.png", look.SHOOT_EFFECT));
  sprite->setZ(-1);
  // The first number is filled in now, while %%d leaves a %d for the frame: effect 3 gives
  // "cannon_effect_3_%d.png". With 5 pictures the frames run from 0 to 4.
  const auto frames = engine::makeAnimation(formatText("cannon_effect_%d_%%d.png", look.SHOOT_EFFECT), 0,
                                            look.SHOOT_EFFECT_NUM - 1, kFrame);
  const auto show = look.SHOOT_EFFECT_NUM < 2 ? act::wait(kShort) : act::animate(frames);
  sprite->run(act::sequence({show, act::removeSelf()}));
}

void shoot(engine::Node& gun, Vec2 place, const stCannonInfo& look) {
  constexpr Vec2 kMuzzle{0, 60}, kWay{0, 200};
  const auto bullet =
      effects::addPicture(gun, middleOf(gun) + kMuzzle + place, formatText("shot_%d_0.png", look.BULLET_RES));
  bullet->setZ(-1);
  if (look.BULLET_RES_NUM > 1)
    bullet->run(act::forever(act::animate(engine::makeAnimation(
        formatText("shot_%d_%%d.png", look.BULLET_RES), 0, look.BULLET_RES_NUM - 1, kFrame))));
  // Covers 400 units in one second, as long as a cycle of startShooting(). Removing the bullet
  // also ends its endless animation.
  bullet->run(act::sequence({act::repeat(act::moveBy(0.5, kWay), 2), act::removeSelf()}));
}

void fire(engine::Node& gun, const stCannonInfo& look) {
  for (const Vec2 place : look.FIRE_POSITION) flash(gun, place, look);
  for (const Vec2 place : look.SHOOT_POSITION) shoot(gun, place, look);
}

}  // namespace

stCannonInfo look(int vipLevel) {
  stVipItem vip;
  FishData::getInstance().getVipInfo(vipLevel, vip);
  return lookOfSkin(vip.cannon_id);
}

stCannonInfo lookOfSkin(int skin) {
  for (const char* sheet : {"shot_net.plist", "cannon.plist"}) engine::pictures::addSheet(sheet);
  const FishData& tables = FishData::getInstance();
  return tables.getCannonInfo(tables.getCannonEquipInfo(skin).canno_show.front());
}

std::string basePicture(const stCannonInfo& look) {
  return pictureOf("cannonbase_%d.png", look.BASE_RES);
}

std::string gunPicture(const stCannonInfo& look) {
  return pictureOf("cannon_%d.png", look.GUN_RES);
}

void startShooting(engine::Node& gun, const stCannonInfo& look) {
  constexpr double kBack = 0.1, kForth = 0.04, kCycle = 1;
  constexpr Vec2 kRecoil{0, -15};
  // Keeps a second call from running two loops at once. A gun stopped in mid-recoil stays
  // displaced, because the moves are relative, so the caller has to set its position first.
  gun.stopActions();
  // Back takes 0.1 seconds, forth 0.04 and the wait the other 0.86. The row is copied into the
  // callback, because the loop outlives this call.
  gun.run(act::forever(act::sequence({
      act::callWith([look](engine::Node& node) { fire(node, look); }),
      act::together({act::scaleTo(kBack, 1, 0.9f), act::moveBy(kBack, kRecoil)}),
      act::together({act::scaleTo(kForth, 1), act::moveBy(kForth, Vec2{} - kRecoil)}),
      act::wait(kCycle - kBack - kForth),
  })));
}

}  // namespace vip_cannon
