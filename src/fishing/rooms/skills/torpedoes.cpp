#include "fishing/rooms/skills/torpedoes.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

#include "core/player/user_data.h"
#include "core/session.h"
#include "core/tables/fish_data.h"
#include "engine/timers.h"
#include "fishing/rooms/skills/torpedo_curve.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/fish_layer.h"
#include "fishing/world/fish_mgr.h"
#include "fishing/world/room.h"
#include "ui/kit/effects.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

constexpr char kCancelMark[] = "cancel_mark", kAnswer[] = "answer to a torpedo";

void showTip(int id) {
  if (EffectLayer* const effects = FishMgr::getInstance().effectLayer()) effects->tips.addSkillTips(id);
}
void removeTip(int id) {
  if (EffectLayer* const effects = FishMgr::getInstance().effectLayer()) effects->tips.removeSkillTips(id);
}

// A torpedo of that seat. Until it arrives, its launcher takes no other one.
bool isFlying(int seat) {
  const FishLayer* const layer = FishMgr::getInstance().fishLayer();
  return layer && std::ranges::any_of(layer->bullets(), [seat](const auto& bullet) {
           return bullet->getUserSeatId() == seat && bullet->isTorpedo();
         });
}

}  // namespace

Torpedoes::Torpedoes(RoomFrame& frame, Seats& seats, SkillBar& skillBar, Shots& shots, Locking& locking)
    : RoomPart(frame), seats_(seats), skillBar_(skillBar), shots_(shots), locking_(locking) {
  view().onReply<mtDeskCRFishSkill>([this](const auto& refused) { dealDeskCRFishSkill(refused); });
  view().onReply<mtDeskCRFishLock>([this](const auto& refused) { dealDeskCRFishLock(refused); });
  view().onReply<mtDeskCRBulletAdd>(mtDeskCIBulletAdd::kId,
                                    [this](const auto& refused) { dealDeskCRBulletAdd(refused); });
  view().onPush<mtDeskSIFishLock>([this](const auto& lock) { dealDeskSIFishLock(lock); });
}

void Torpedoes::reset() {
  clear();
  held_ = 0;
}

// Nothing is given back before the record of the own seat tells what is armed, unless he leaves sooner.
void Torpedoes::clear() {
  const int held = std::exchange(held_, 0);
  disarm();
  held_ = held != 0 ? held : session().leftTorpedo;  // nobody may have heard that he has given it back
  isAfterGap_ = true;
}

// At his old seat what he has left there may still be armed.
void Torpedoes::loggedIn(const mtPtclLoginRoom_resp& login) {
  const int left = std::exchange(session().leftTorpedo, 0);
  if (login.sResult != OK && held_ == 0) held_ = left;
}

void Torpedoes::disarm() {
  settle();
  isNbombArmed_ = false;
  sent_ = 0;
  refuseTorpedo();
}

// The bar.

void Torpedoes::setTorpedoBulletBtnVisible(bool visible) {
  isBarShown_ = visible;
  for (int id = skills::kFirst; id <= skills::kLast; ++id)
    if (engine::Widget* const button = skillBar_.button(id);
        button && (id == E_SKILL_NBOMB || skills::isTorpedo(id)))
      button->setVisible(visible);
}

void Torpedoes::popTorpedoBulletBtn() {
  if (skillBar_.isLoaded()) setTorpedoBulletBtnVisible(!isBarShown_);
}

void Torpedoes::setTorpedoBulletBtnCancelTip(bool show) {
  engine::Widget* const bar = skillBar_.button(skills::kTorpedoBar);
  if (!bar) return;
  SkillBar::updateShaderProgram(bar, show);
  if (engine::Node* const mark = bar->child(kCancelMark)) mark->removeSelf();
  if (show)
    effects::addPicture(*bar, {bar->size().width / 2, bar->size().height / 2}, "nor_skill_cancel_ico.png")
        ->setName(kCancelMark);
}

// On the skill's button.

void Torpedoes::nbombBeTouchedInActive(int id) {
  if (skillBar_.isActive(id)) skillBar_.skillInActive(id);
}

void Torpedoes::nbombBeTouchedInCancel(int id) {
  removeTip(id);
  skillBar_.skillActiveNone(id);
  skillBar_.skillOutActive(id);
  skillBar_.skillInComplete(id);
}

void Torpedoes::nbombBeTouchedInRelese(int id) {
  removeTip(id);
  skillBar_.skillInCdTime(id, FishData::getInstance().getSkillInfo(id).cool_down, 0);
}

// The bomb.

void Torpedoes::useNbombSkill(int buy) {
  isNbombArmed_ = true;
  nbombBuy_ = buy;
  showTip(E_SKILL_NBOMB);
  nbombBeTouchedInActive(E_SKILL_NBOMB);
  setTorpedoBulletBtnCancelTip(true);
}

// It stays armed while no shot is accepted: one that the server refuses would be paid for nothing.
void Torpedoes::touchToUserBomb(Vec2 point) {
  constexpr float kReach = 240;
  if (!Shots::isCanShotByFishState()) return;
  const FishLayer* const layer = FishMgr::getInstance().fishLayer();
  const bool hasTask = room().hasDeskTask();
  if (hasTask || room().isCompRoom()) {
    seats_.showUserSelfPaoOnTips(hasTask ? "SKILL_TASK_FOBBID" : "SKILL_COMP_FOBBID");
    return cancelSkillForBeActived(E_SKILL_NBOMB);
  }
  skillBar_.sendUserSkill(E_SKILL_NBOMB, 0, nbombBuy_, 0, 0);
  isNbombArmed_ = false;
  nbombBeTouchedInRelese(E_SKILL_NBOMB);
  setTorpedoBulletBtnCancelTip(false);
  const std::uint8_t bomb = Bullet::getBulletId();
  shots_.sendAddBullet(point, 0, E_SKILL_NBOMB, bomb);
  const Shots::Fishes hit = layer ? layer->nbombHurtFishes(point, kReach) : Shots::Fishes();
  shots_.sendFishing(bomb, hit);
  shots_.bulletFishing(bomb, hit);
}

void Torpedoes::cancelSkillForBeActived(int skillId) {
  if (skillId == E_SKILL_NBOMB && isNbombArmed_) cancelNbomb();
}

void Torpedoes::cancelNbomb() {
  isNbombArmed_ = false;
  nbombBeTouchedInCancel(E_SKILL_NBOMB);
  setTorpedoBulletBtnCancelTip(false);
}

// Torpedoes.

void Torpedoes::askForTorpedo(int id, int buy) {
  isTorpedoAsked_ = true;
  held_ = id;
  skillBar_.sendUserSkill(id, 0, buy, 0, 0);
}

// The server may never hear it.
void Torpedoes::giveBack(int id) {
  session().leftTorpedo = id;
  held_ = 0;
  skillBar_.sendUserSkill(id, 1, 0, 0, 0);
}

// One that is under way hits its fish now: nobody will see it arrive. The others come back, but for that of a duel.
void Torpedoes::settle() {
  const PaoTai* const cannon = seats_.ownCannon();
  if (!room().isConnected()) return;
  if (sent_ != 0 && cannon) shots_.sendFishing(std::exchange(sent_, 0), {cannon->modes.getLockedFish()});
  if (skills::isTorpedo(held_)) giveBack(held_);
}

void Torpedoes::beLeft() {
  if (skills::isTorpedo(held_)) session().leftTorpedo = held_;
  settle();
}

bool Torpedoes::isTorpedoInUse() const {
  const PaoTai* const cannon = seats_.ownCannon();
  return isTorpedoAsked_ || isTorpedoArmed_ || (cannon && cannon->modes.isTorpedo());
}

void Torpedoes::useTorpedoSkill(int seat, int id) {
  PaoTai* const cannon = seats_.cannon(seat);
  if (!cannon) return;
  cannon->modes.displayPaoTorpedo(id);
  if (!seats_.isOwn(seat)) return;
  isTorpedoAsked_ = false;
  isTorpedoArmed_ = true;
  held_ = id;
  showTip(id);
  nbombBeTouchedInActive(id);
  setTorpedoBulletBtnCancelTip(true);
  locking_.forgetLastFish();
  locking_.onCancleLocking();
}

// An own one that was armed before a gap is asked back. That of a duel waits for its target again.
void Torpedoes::restoreTorpedo(int seat, int id) {
  PaoTai* const cannon = seats_.cannon(seat);
  if (!cannon) return;
  const bool isOwn = seats_.isOwn(seat), wasArmed = isOwn && std::exchange(isAfterGap_, false);
  if (wasArmed && !isTorpedoInUse()) held_ = 0;
  if (!skills::isAnyTorpedo(id)) {
    if (cannon->modes.isTorpedo() && !isFlying(seat)) cannon->modes.removePaoTorpedo();
    if (isOwn && isTorpedoArmed_) refuseTorpedo();
  } else if (!isOwn) {
    if (cannon->modes.torpedoType() != id) cannon->modes.displayPaoTorpedo(id);
  } else if (wasArmed && !cannon->modes.isTorpedo()) {
    skills::isTorpedo(id) ? giveBack(id) : useTorpedoSkill(seat, id);
  }
}

FishPtr Torpedoes::selectBonusFish() const {
  constexpr float kReach = 70;
  const FishLayer* const layer = FishMgr::getInstance().fishLayer();
  if (!layer) return nullptr;
  const Shots::Fishes near = layer->selectFish(shots_.aim(), kReach);
  const auto found = std::ranges::find_if(near, [](const FishPtr& fish) {
    return !fish->isDead() && fish->fish().getDeadTrigger() == DeadTrigger::torpedoTarget;
  });
  return found == near.end() ? nullptr : *found;
}

// The server may pass over it, as when the sea changes.
void Torpedoes::touchShotTorpedo(const FishPtr& fish) {
  constexpr double kPatience = 10;
  const PaoTai* const cannon = seats_.ownCannon();
  if (!cannon) return;
  isTorpedoArmed_ = false;
  engine::once(view(), kAnswer, kPatience, [this] { stay(); });
  locking_.sendFishLock(fish->uid(), cannon->modes.torpedoType());
}

// It is still in its launcher, unless he has given it back meanwhile.
void Torpedoes::stay() {
  const PaoTai* const cannon = seats_.ownCannon();
  sent_ = 0;
  isTorpedoArmed_ = cannon && cannon->modes.isTorpedo();
  if (isTorpedoArmed_) showTip(cannon->modes.torpedoType());
}

// One that stays in its launcher can be asked back again.
void Torpedoes::dealDeskCRFishSkill(const mtDeskCRFishSkill& refused) {
  if (refused.ucIsCancel && isTorpedoInUse())
    held_ = refused.usSkillId;
  else if (held_ == refused.usSkillId && !isTorpedoArmed_)
    held_ = 0;
}

void Torpedoes::dealDeskCRFishLock(const mtDeskCRFishLock& refused) {
  if (!skills::isAnyTorpedo(refused.usSkillId)) return;
  refused.sResult == FAIL_BULLET_NOEQUIP ? cancelTorpedo(seats_.own(), refused.usSkillId) : stay();
}

void Torpedoes::dealDeskCRBulletAdd(const mtDeskCRBulletAdd& refused) {
  if (sent_ != 0 && refused.ucBulletId == sent_) stay();
}

void Torpedoes::dealDeskSIFishLock(const mtDeskSIFishLock& lock) {
  const FishLayer* const layer = FishMgr::getInstance().fishLayer();
  if (layer && skills::isAnyTorpedo(lock.usSkillId))
    onShotTorpedo(lock.ucSeatId, layer->getFishObject(lock.uiFishID));
}

void Torpedoes::onShotTorpedo(int seat, const FishPtr& fish) {
  PaoTai* const cannon = seats_.cannon(seat);
  if (!cannon) return;
  cannon->modes.setLockedFish(fish);
  if (!seats_.isOwn(seat) || !cannon->modes.isTorpedo()) return;
  const int type = cannon->modes.torpedoType();
  sent_ = Bullet::getBulletId();
  shots_.sendAddBullet(shots_.aim(), shots_.getAngle(shots_.aim()), type, sent_);
  removeTip(type);
}

void Torpedoes::refuseTorpedo() {
  PaoTai* const cannon = seats_.ownCannon();
  if (cannon && cannon->modes.isTorpedo()) cannon->modes.removePaoTorpedo();
  isTorpedoAsked_ = isTorpedoArmed_ = false;
  setTorpedoBulletBtnCancelTip(false);
}

void Torpedoes::cancelTorpedo(int seat, int id) {
  PaoTai* const cannon = seats_.cannon(seat);
  if (cannon && cannon->modes.isTorpedo()) cannon->modes.removePaoTorpedo();
  if (!seats_.isOwn(seat) || isTorpedoAsked_) return;  // he has asked for the next one meanwhile
  held_ = 0;
  refuseTorpedo();
  nbombBeTouchedInCancel(id);
}

void Torpedoes::unlEquipTorpedo(int id) {
  if (!holdsNext()) isTorpedoArmed_ = false;
  UserData::getInstance().earnProp(FishData::getInstance().getSkillInfo(id).item_need, 1);
  view().updateUserInfo();
  seats_.showUserSelfPaoOnTips("SKILL_NOCATCH_FISH");
}

// Their flight. Nobody sees them until they dive.

void Torpedoes::torpedoRunBezier(int seat, const std::shared_ptr<Bullet>& torpedo, const FishPtr& fish) {
  constexpr double kClimb = 0.5833333;
  constexpr Vec2 kMiddle{568, 320};
  if (seats_.isOwn(seat)) {
    held_ = 0;
    engine::cancel(view(), kAnswer);
  }
  if (fish) fish->runLockedAt();
  torpedo->setHeld(true);
  torpedo->setVisible(false);
  torpedo->setCanHurt(false);
  const Vec2 target = fish && !fish->isDead() ? fish->position() : kMiddle;
  const TorpedoCurve curve(seats_.getPaoPosBySeatID(seat), target, isTop(seats_.map().onScreen(seat)));
  if (PaoTai* const cannon = seats_.cannon(seat)) cannon->modes.playShotTorpedo(curve.isMirrored);
  const auto dives = [this, fish, target](engine::Node& bullet) {
    dive(static_cast<Bullet&>(bullet), fish && !fish->isDead() ? fish->position() : target);
  };
  torpedo->run(
      act::sequence({act::curveTo(kClimb, curve.control1, curve.control2, curve.end), act::callWith(dives)}));
}

void Torpedoes::dive(Bullet& torpedo, Vec2 target) {
  constexpr double kSeconds = 0.2;
  const Vec2 way = target - torpedo.position();
  torpedo.setVisible(true);
  torpedo.setCanHurt(true);
  torpedo.setRunAngle(90 - std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>);
  torpedo.run(act::sequence({act::moveTo(kSeconds, target), act::callWith([this](engine::Node& bullet) {
                               arrive(static_cast<Bullet&>(bullet));
                             })}));
}

// An own one goes on unseen until the fish layer has found what it hits.
void Torpedoes::arrive(Bullet& torpedo) {
  const int seat = torpedo.getUserSeatId();
  if (seats_.isOwn(seat)) {
    isTorpedoArmed_ = false;
    torpedo.setVisible(false);
    torpedo.setHeld(false);
    nbombBeTouchedInRelese(torpedo.getSkillId());
    setTorpedoBulletBtnCancelTip(false);
  } else if (FishLayer* const layer = FishMgr::getInstance().fishLayer()) {
    layer->showBulletHurt(torpedo);
    layer->removeBullet(std::static_pointer_cast<Bullet>(torpedo.shared_from_this()));
  }
  if (PaoTai* const cannon = seats_.cannon(seat)) cannon->modes.removePaoTorpedo();
}
