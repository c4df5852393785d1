/*
 * Decides what a finger on the water does for the player's own seat. A new touch turns the cannon
 * first, and then an armed torpedo, a ready bomb and the ordinary shot get their chance in that
 * order. A moving finger aims anew and keeps the fire going, and a lifted or cancelled one stops
 * it. A press on a widget, a silenced cannon and a room that waits for a cannon target hold
 * shooting back at the start as well as while the finger moves.
 */
#include "fishing/rooms/touches.h"

#include "engine/animation.h"
#include "engine/touch.h"
#include "fishing/world/fish_layer.h"
#include "fishing/world/fish_mgr.h"
#include "fishing/world/room.h"
#include "ui/kit/effects.h"

using engine::Vec2;

Touches::Touches(RoomFrame& frame, Seats& seats, Shots& shots, SkillBar& skillBar, Locking& locking,
                 Torpedoes& torpedoes)
    : RoomPart(frame),
      seats_(seats),
      shots_(shots),
      skillBar_(skillBar),
      locking_(locking),
      torpedoes_(torpedoes) {
  engine::listen(view(), {.began = [this](const auto& touch) { return onTouchBegan(touch.position); },
                          .moved = [this](const auto& touch) { onTouchMoved(touch.position); },
                          .ended = [this](const auto& touch) { onTouchEnded(touch.position); },
                          .cancelled = [this](const auto&) { shots_.onCancelledShoot(); }});
}

bool Touches::onTouchBegan(Vec2 point) {
  if (!frame_.isLoggedIn) return false;
  if (room().waitsForCannonTarget())
    seats_.showUserSelfPaoOnTips("GDH_DESK_SKILL_TIPS_1");
  else
    touchWater(point);
  return true;
}

// The bars close even when a widget is pressed. The aim is set before the silence test, so a
// silenced player still turns his cannon but gets a tip instead of a shot.
void Touches::touchWater(Vec2 point) {
  seats_.showUserPop(kBottomLeft, false);
  torpedoes_.setTorpedoBulletBtnVisible(false);
  if (frame_.isWidgetPressed) return;
  shots_.setAim(point);
  showClickEffect(point);
  if (isSilenced()) return seats_.showUserSelfPaoOnTips("GDH_USER_IS_SILENT");
  if (shootTorpedo()) return;
  if (isBombReady()) return torpedoes_.touchToUserBomb(point);
  touchToAddBullet(point);
}

bool Touches::shootTorpedo() {
  // The fish is chosen at the player's aim, so setAim must have run before. An armed torpedo
  // without a fish answers false, and the same tap goes on to the bomb or the ordinary shot.
  const FishPtr target = torpedoes_.isTorpedoArmed() ? torpedoes_.selectBonusFish() : nullptr;
  if (!target) return false;
  if (PaoTai* const cannon = seats_.ownCannon()) cannon->levels.onPaoLevelUpBack();
  torpedoes_.touchShotTorpedo(target);
  return true;
}

bool Touches::isBombReady() const {
  return skillBar_.isActive(E_SKILL_NBOMB) && torpedoes_.isNbombArmed();
}

void Touches::touchToAddBullet(Vec2 point) {
  PaoTai* const cannon = seats_.ownCannon();
  if (!cannon) return;
  if (cannon->buttons.isUnlock()) return cannon->levels.clickunlockPao();
  const FishLayer* const layer = FishMgr::getInstance().fishLayer();
  const FishPtr fish = layer ? layer->selectFishByTouchPos(point) : nullptr;
  // After a catch a tap picks the next one. A torpedo that is under way keeps its fish.
  const bool picksNext = cannon->modes.isLocking() && !cannon->modes.isTorpedo() && fish;
  if (cannon->modes.isLockFiring() || picksNext) return locking_.sendFishObjForTouchPos(point, aimingSkill());
  // Read before pickFish, so the choice below rests on the state that the tap found. Without
  // waiting, fire starts with or without a fish. While waiting, a tapped fish is enough, and a tap
  // on empty water asks for one and sends a null bullet.
  const bool isWaiting = locking_.isWaitingForFish();
  if (fish) locking_.pickFish(fish);
  if (!isWaiting) return shots_.startTouchFire();
  if (fish) return;
  locking_.askForFish();
  shots_.onShotNullBullet(point, false);
}

// The one that works now.
int Touches::aimingSkill() const {
  // The order is the priority when several of these are active at once. E_SKILL_AIMING is the
  // answer when none is, without a test of its own.
  constexpr int kFirst[] = {skills::kDuelRage, E_SKILL_RAGE2, E_SKILL_RAGE, E_SKILL_AIMING2};
  for (const int skill : kFirst)
    if (skillBar_.isActive(skill)) return skill;
  return E_SKILL_AIMING;
}

// Whoever has been stopped behind a window puts his finger down anew.
void Touches::onTouchMoved(Vec2 point) {
  const bool isAiming = torpedoes_.isTorpedoArmed() || isBombReady() || room().waitsForCannonTarget();
  if (frame_.isWidgetPressed || isAiming || isSilenced()) return;
  shots_.setAim(point);
  const PaoTai* const cannon = seats_.ownCannon();
  if (!cannon || cannon->buttons.isUnlock()) return;
  // A lock that has its fish needs nothing beyond the new aim. Without lock firing or waiting the
  // finger keeps firing, unless a popup is open; in the remaining cases a null bullet goes towards
  // the finger.
  const bool hasTarget = cannon->modes.isLockFiring() && cannon->modes.getLockedFish();
  if (!cannon->modes.isLockFiring() && !locking_.isWaitingForFish()) {
    if (!view().getNowHasPops()) shots_.keepFiring();
  } else if (!hasTarget)
    shots_.onShotNullBullet(point, true);
}

// Also while another finger holds a button: nobody shoots without a finger on the water.
void Touches::onTouchEnded(Vec2 point) {
  if (!frame_.isWidgetPressed) shots_.setAim(point);
  shots_.onCancelledShoot();
}

bool Touches::isSilenced() const {
  const PaoTai* const cannon = seats_.ownCannon();
  return FishMgr::getInstance().roomRules().tellsSilence && cannon && cannon->buffs.isSilent();
}

void Touches::showClickEffect(Vec2 point) const {
  constexpr int kAbovePanels = 10;
  effects::playFrames(view(), point, engine::makeAnimation("click_effect_%d.png", 0, 7, 0.04))
      ->setZ(kAbovePanels);
}
