/*
 * Switches the room between its peaceful and its fighting look. isFight_ says which one holds, and
 * the groups, the ground, the cannons and the music are all derived from it, so it is set before
 * they are touched. show() changes the look during play, with slides; seaCame() takes the state
 * from the sea and puts all in place at once.
 */
#include "fishing/rooms/nest/nest_look.h"

#include <utility>

#include "core/scene/scene_mgr.h"
#include "engine/timers.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/fish_mgr.h"
#include "fishing/world/fish_scene.h"
#include "fishing/world/room.h"
#include "net/protocol/hall_goods.h"

namespace {

struct Group {
  const char* name;
  engine::Vec2 away;
  bool isOfFight;
};
constexpr Group kAll[] = {
    {"Peace_top", {0, 200}, false},    {"Peace_left", {-560, 0}, false}, {"Peace_bottom", {0, -200}, false},
    {"Fight_bottom", {0, -200}, true}, {"Fight_left", {-200, 0}, true},
};

}  // namespace

void NestLook::build(engine::Node& layout) {
  static_assert(std::size(kAll) == kGroups);
  for (int i = 0; i < kGroups; ++i) groups_[i].take(layout.find(kAll[i].name), kAll[i].away);
}

void NestLook::seaCame() {
  // The old value is kept: if a fight ended while the player was away, isFight_ is now false, yet
  // the music still has to change.
  const bool wasFight = std::exchange(isFight_, FishMgr::isDragonNestState());
  place(false);
  for (int seat = 0; seat < kSeats; ++seat) changeCannon(seat, false);
  if (wasFight || isFight_) playMusic();  // a restore has begun with that of the room
}

void NestLook::seated(const mtDeskSIUserInfo& user) {
  changeCannon(user.ucSeatId, false);
}

void NestLook::show(bool fight, bool slides) {
  // A repeated call must not end skills or clear effects again.
  if (isFight_ == fight) return;
  isFight_ = fight;
  if (EffectLayer* const effects = FishMgr::getInstance().effectLayer()) effects->clearNodeAndUnschdule();
  endSkills();
  if (fight) SceneMgr::getInstance().send(kAllGoods);  // what was armed has been given back
  room().clearUserInfoArray();
  for (int seat = 0; seat < kSeats; ++seat) changeCannon(seat, true);
  place(slides);
  playMusic();
  changed();
}

void NestLook::endSkills() {
  skills_.bar.clear();
  skills_.locking.clear();
  skills_.locking.forgetLastFish();
  skills_.sea.clear();
  skills_.torpedoes.disarm();
  for (int seat = 0; seat < kSeats; ++seat)
    if (PaoTai* const cannon = seats_.cannon(seat)) {
      cannon->clear();
      cannon->modes.removePaoLocking();
      cannon->modes.removePaoRaging();
      cannon->modes.removePaoTorpedo();
    }
}

// First the one goes, then the other comes. The counters belong to both, on another ground.
void NestLook::place(bool slides) {
  constexpr double kAfter = 1;
  for (int i = 0; i < kGroups; ++i) {
    // In a fight Peace_top is not in and leaves at once, while Fight_left is in and comes after
    // one second. Back in peace it is the other way round.
    const bool isIn = kAll[i].isOfFight == isFight_;
    if (slides)
      groups_[i].slide(isIn, isIn ? kAfter : 0);
    else
      groups_[i].place(isIn);
  }
  seats_.changeGround(isFight_ ? "dn_userinfo_bg.png" : "nor_userinfo_bg.png", slides);
  if (slides)
    engine::once(view(), "NEST_MENU", kAfter, [this] {
      if (!menu_.isOpen()) menu_.popMenuTips();
    });
}

void NestLook::changeCannon(int seat, bool popRow) {
  PaoTai* const cannon = seats_.cannon(seat);
  if (!cannon) return;
  // Only a cannon of the wrong kind is changed, so this may be called again for the same seat, as
  // seaCame() and seated() do.
  if (cannon->isDragonNest() != isFight_) {
    if (isFight_) {
      cannon->changePaoNormalToDragonNest(popRow);
    } else {
      cannon->buffs.clearBuffState();
      cannon->buffs.removeBuffEffect();
      cannon->changePaoDragonNestToNormal(popRow);
    }
  }
  // A maximum of 0 does not count as dead. Out of a fight the answer is false, which also takes
  // back an earlier death.
  cannon->health.judgeIsDead(isFight_ && cannon->health.maximum() > 0 && cannon->health.current() == 0);
}

void NestLook::playMusic() const {
  const auto scene = FishMgr::getInstance().scene();
  if (!scene) return;
  if (isFight_)
    scene->playDragonBgm();
  else
    scene->playBackGroudMusic();
}
