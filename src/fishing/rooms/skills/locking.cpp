/*
 * Binds the own cannon to a fish for the aiming and rage skills and fires at it by timer. A skill
 * asked for without a fish in sight waits in wait_ until one is picked; then it goes to the
 * server, whose answer starts the effect through the use functions. Those send a lock for the last
 * fish, and the cannon turns to it before the reply comes. Pushes and refusals are matched with
 * asked_, the locks requested so far. onLockingShot then shares the gold check, clock and launch
 * of Shots, so both kinds of fire obey the same limits.
 */
#include "fishing/rooms/skills/locking.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "core/music_mgr.h"
#include "core/resource_mgr.h"
#include "engine/timers.h"
#include "fishing/rooms/unanswered.h"
#include "fishing/world/desk_command.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/fish_layer.h"
#include "fishing/world/fish_mgr.h"

using engine::Vec2;

namespace {

constexpr char kShooting[] = "onLockingShot";
constexpr float kFramesASecond = 20;

FishPtr findFish(std::uint32_t uid) {
  const FishLayer* const layer = FishMgr::getInstance().fishLayer();
  return layer ? layer->getFishObject(uid) : nullptr;
}

// On the fish that can be picked.
void showMarks(bool on) {
  // The two flags are always set as opposites, so ending the choice also clears the marks.
  FishLayer* const layer = FishMgr::getInstance().fishLayer();
  if (!layer) return;
  layer->setCanCheckFishsLocked(on);
  layer->setClearFishsLocked(!on);
}

bool isInSight(const FishPtr& fish) {
  return fish && !fish->isDead() && !fish->isOutScreen();
}

// By the better kinds of aiming and rage.
void slow(const FishPtr& fish, int seat, int skillId, unsigned frames) {
  if (!fish || (skillId != E_SKILL_AIMING2 && skillId != E_SKILL_RAGE2)) return;
  fish->setSlowState(seat, frames);
  FishMgr::getInstance().fishLayer()->addSlowFish(fish);
}

}  // namespace

Locking::Locking(RoomFrame& frame, NetWaits& waits, Seats& seats, SkillBar& skillBar, Shots& shots)
    : RoomPart(frame), waits_(waits), seats_(seats), skillBar_(skillBar), shots_(shots) {
  view().onReply<mtDeskCRFishLock>([this](const auto& refused) { dealDeskCRFishLock(refused); });
  view().onPush<mtDeskSIFishLock>([this](const auto& lock) { dealDeskSIFishLock(lock); });
}

// Unlike clear, this also forgets the last fish and the last id that the server named, so no later
// lock can fall back on them.
void Locking::reset() {
  clear();
  forgetLastFish();
  lastLockFishId_ = 0;
}

void Locking::clear() {
  wait_ = {};
  sent_ = 0;
  asked_.clear();
  showMarks(false);
  onCancleLocking();
}

// The player asks.

void Locking::calculateLockSkillState(int skillId, int cancel, int buy) {
  if (!isLockSkillBeUsedForGold(skillId)) return;
  // Set before anything is sent, because sendWaitingSkill takes its values from here. Without a
  // fish in sight it stays set until pickFish or sendFishLock provides one.
  wait_ = {skillId, cancel, buy};
  const bool hasFish = isInSight(lastFish_.lock());
  activeSkillForLock(skillId);
  if (hasFish) {
    sendWaitingSkill();
  } else {
    forgetLastFish();
    showMarks(true);
    askForFish();
  }
  if (!skills::isAiming(skillId)) MusicMgr::getInstance().playSoundEffet("skill_rage.ogg");
}

// Rage needs gold for shots at double cost, and leaves no room for mere aiming.
bool Locking::isLockSkillBeUsedForGold(int id) {
  PaoTai* const cannon = seats_.ownCannon();
  if (!cannon) return false;
  const bool isRage = skills::isRage(id);
  // Rage shots cost double, so half the gold is tested against the plain price: 150 gold passes
  // for aiming at 100 a shot, but rage is tested with 75.
  const int gold = shots_.goldFor(*cannon) / (isRage ? 2 : 1);
  const bool canPay = cannon->levels.canShot(gold);
  if (canPay && !(skills::isAiming(id) && skillBar_.isRageActive())) return true;
  skillBar_.setActive(id, false);
  // The gold is already halved for rage, so the shop is offered with 0 to 3 pieces; for aiming
  // only with none. Anyone who has more but too little is just refused.
  if (!canPay && gold <= (isRage ? 1 : 0)) shots_.offerGold();
  return false;
}

// Rage takes over from aiming.
void Locking::activeSkillForLock(int id) {
  const int aiming = skillBar_.aimingKind();
  // Aiming that is running has to end on the cannon too, not only on its button, before rage takes
  // its place.
  if (skills::isRage(id) && (skillBar_.isActive(E_SKILL_AIMING) || skillBar_.isActive(E_SKILL_AIMING2))) {
    if (PaoTai* const cannon = seats_.ownCannon()) cannon->modes.completePaoLocking();
    skillBar_.skillInCdTime(aiming, 0, 0);
  } else if (skills::isRage(id)) {
    skillBar_.skillInActive(aiming);
  }
  skillBar_.skillInActive(id);
}

void Locking::askForFish() const {
  EffectLayer* const effects = FishMgr::getInstance().effectLayer();
  if (effects && isWaitingForFish()) effects->tips.addSkillTips(wait_.skillId);
}

void Locking::pickFish(const FishPtr& fish) {
  // Stored before the skill is sent: when the server grants it, useSkillForLock locks this fish.
  if (isWaitingForFish() || skillBar_.isActive(sent_)) lastFish_ = fish;
  if (isWaitingForFish()) sendWaitingSkill();
}

void Locking::sendWaitingSkill() {
  // Emptied first, so the skill goes out once and nothing called below finds it still waiting.
  // sent_ remembers it until the server's answer is used, so another fish can be picked meanwhile.
  const Wait wait = std::exchange(wait_, {});
  showMarks(false);
  sent_ = wait.skillId;
  skillBar_.awaitAnswer(sent_);
  skillBar_.sendUserSkill(wait.skillId, wait.cancel, wait.buy, 0, 0);
}

void Locking::cancelLockWait(int skillId) {
  // Only a skill that has not been sent yet can be called off. Aiming is left as it is while rage
  // is active.
  if (!isWaitingForFish() || (skills::isAiming(skillId) && skillBar_.isRageActive())) return;
  wait_ = {};
  showMarks(false);
  skillBar_.skillActiveNone(skillId);
  skillBar_.skillOutActive(skillId);
}

// Players use them.

void Locking::useLockingSkill(int seat, int id, float time, float coolDown, bool isNew) {
  PaoTai* const cannon = seats_.cannon(seat);
  if (!cannon) return;
  cannon->modes.displayPaoLocking(time);
  // For other seats only the cannon's look changes; the button, the lock and the firing belong to
  // the own seat.
  if (!seats_.isOwn(seat)) return;
  skillBar_.skillInCdTime(id, coolDown, skillBar_.startPercent(id, time));
  useSkillForLock(id, isNew);
  startShooting();
}

void Locking::useRageSkill(int seat, int id, float time, float coolDown, bool isNew) {
  PaoTai* const cannon = seats_.cannon(seat);
  if (!cannon) return;
  cannon->modes.displayPaoRaging(time);
  if (!seats_.isOwn(seat)) return;
  // Rage includes aiming, so both aiming kinds count as active while it runs. That is why
  // getSkillIdForLockShot asks for rage first.
  for (const int aiming : {E_SKILL_AIMING, E_SKILL_AIMING2}) skillBar_.setActive(aiming, true);
  // The aiming button runs down together with that of rage, and so uses the percentage of rage for
  // both.
  for (const int shown : {skillBar_.aimingKind(), id})
    skillBar_.skillInCdTime(shown, coolDown, skillBar_.startPercent(id, time));
  useSkillForLock(id, isNew);
  startShooting();
}

// Has no aiming beside it that it takes over from.
void Locking::useRage3Skill(int seat, float time, float coolDown, bool isNew) {
  constexpr int kId = skills::kDuelRage;
  PaoTai* const cannon = seats_.cannon(seat);
  if (!cannon) return;
  cannon->modes.displayPaoRaging(time);
  if (!seats_.isOwn(seat)) return;
  skillBar_.setActive(kId, true);
  skillBar_.skillInCdTime(kId, coolDown, skillBar_.startPercent(kId, time));
  useSkillForLock(kId, isNew);
  startShooting();
}

void Locking::useSkillForLock(int id, bool isNew) {
  if (id == sent_) sent_ = 0;
  const FishPtr fish = lastFish_.lock();
  // A fish in sight is locked. If the fish no longer exists and the skill is new, whatever swims
  // at the aim is tried. A fish that is dead or off the screen, or a resumed skill without one,
  // leaves the lock open.
  if (isInSight(fish))
    sendFishLock(fish->uid(), id);
  else if (!fish && isNew)
    sendFishObjForTouchPos(shots_.aim(), id);
  else
    forgetLastFish();
}

// The server may name no fish for the own cannon; then it is the last one.
void Locking::handleDeskUserSkillLock(int seat, std::uint32_t fishId, int id, unsigned frames) {
  PaoTai* const cannon = seats_.cannon(seat);
  if (!cannon || !skills::isLock(id) || frames == 0) return;
  const bool isOwn = seats_.isOwn(seat);
  const bool hasPicked = isOwn && !asked_.empty();  // another one, of which the server has not heard
  // The player's own newer pick wins over the server's word. Otherwise id 0 for the own seat means
  // the fish that the server named last.
  const FishPtr fish =
      hasPicked ? lastFish_.lock() : findFish(fishId == 0 && isOwn ? lastLockFishId_ : fishId);
  // 100 frames are 5 seconds.
  const float seconds = static_cast<float>(frames) / kFramesASecond;
  slow(fish, seat, id, frames);
  if (skills::isAiming(id))
    cannon->modes.displayPaoLocking(seconds);
  else
    cannon->modes.displayPaoRaging(seconds);
  cannon->modes.setLockedFish(fish);
  if (!isOwn) return;
  // Has to be set before the use functions below, since useSkillForLock sends the lock for this
  // fish.
  lastFish_ = fish;
  skillBar_.setActive(id, true);
  // These calls pass false for a new skill, so a missing fish is not replaced by one at the aim.
  if (skills::isAiming(id)) useLockingSkill(seat, id, seconds, seconds, false);
  if (id == skills::kDuelRage) useRage3Skill(seat, seconds, seconds, false);
  if (skills::isRage(id)) {
    useRageSkill(seat, id, seconds, seconds, false);
    skillBar_.skillInActive(skillBar_.aimingKind());
  }
  skillBar_.skillInActive(id);
  startShooting();
}

// Which fish.

void Locking::sendFishObjForTouchPos(Vec2 point, int skillId) {
  const FishLayer* const layer = FishMgr::getInstance().fishLayer();
  // Where no fish is hit, the cannon only turns to the point.
  if (const FishPtr fish = layer ? layer->selectFishByTouchPos(point) : nullptr)
    sendFishLock(fish->uid(), skillId);
  else
    shots_.onShotNullBullet(point, false);
}

// The cannon turns to it at once, without waiting for the server; only a fish with a shield may refuse.
void Locking::sendFishLock(std::uint32_t fishId, int skillId) {
  // A provisional time for slowing the fish, 15 seconds at 20 frames a second, as the real one
  // comes only with the push.
  constexpr std::uint16_t kUntilTheServerSays = 300;
  const auto seat = static_cast<std::uint8_t>(seats_.own());
  mtDeskCIFishLock request{};
  request.ucSeatId = seat;
  request.usSkillId = static_cast<std::uint16_t>(skillId);
  request.uiFishID = fishId;
  desk::send(request);
  // Other skills only tell the server; nothing is awaited in asked_, and the cannon keeps its
  // target.
  if (!skills::isLock(skillId)) return;
  asked_.push_back(fishId);
  if (isWaitingForFish()) sendWaitingSkill();  // it takes over at this fish
  const FishPtr fish = findFish(fishId);
  // The request stays in asked_, and the cannon turns only if the push grants it.
  if (fish && !fish->isDead() && fish->fish().buffs.isProtect()) return;
  handleDeskFishLocking(fish, {{}, seat, static_cast<std::uint16_t>(skillId), fishId, kUntilTheServerSays});
}

void Locking::dealDeskSIFishLock(const mtDeskSIFishLock& lock) {
  if (!skills::exists(lock.usSkillId)) return;
  const bool isOwn = seats_.isOwn(lock.ucSeatId);
  // Noted before the checks below, so the id is kept for skills that do not lock and for pushes
  // that are dropped.
  if (isOwn) lastLockFishId_ = lock.uiFishID;
  if (!skills::isLock(lock.usSkillId)) return;
  // The cannon has turned already when the request went out. A push that does not settle it must
  // not pull the cannon back to another fish.
  if (isOwn && !settle(asked_, lock.uiFishID)) return;
  handleDeskFishLocking(findFish(lock.uiFishID), lock);
}

// Used both for the server's word and for the early turn in sendFishLock. A null fish is allowed
// and releases the lock.
void Locking::handleDeskFishLocking(const FishPtr& fish, const mtDeskSIFishLock& lock) {
  PaoTai* const cannon = seats_.cannon(lock.ucSeatId);
  if (!cannon) return;
  slow(fish, lock.ucSeatId, lock.usSkillId, lock.usLastTime);
  cannon->modes.setLockedFish(fish);
  if (!seats_.isOwn(lock.ucSeatId)) return;
  // A new lock ends the interest in a fish that had left the screen; otherwise targetOf could go
  // back to firing at its last place.
  cannon->modes.handleOutLockedFish(nullptr);
  lastFish_ = fish;
  startShooting();
}

// What is granted comes as a push: every reply is a refusal.
void Locking::dealDeskCRFishLock(const mtDeskCRFishLock& refused) {
  if (!skills::exists(refused.usSkillId)) return;
  const int result = refused.sResult;
  // Failure codes may be negative, while the text is looked up by the positive number.
  ResourceMgr::getInstance().postResException("server_resp_error", std::abs(result), "DealDeskCRFishLock");
  if (skills::isLock(refused.usSkillId) && !settle(asked_, refused.uiFishID)) return;
  // The early turn is undone here, so the cannon does not go on firing at a fish that was refused.
  forgetLastFish();
  if (PaoTai* const cannon = seats_.ownCannon()) cannon->modes.setLockedFish(nullptr);
  if (!skills::isAnyTorpedo(refused.usSkillId) &&
      (result == FAIL_SHOOT_DISABLE || result == FAIL_LOCK_DISABLE))
    seats_.showFailureAboveOwn(result);
}

void Locking::clearLockedFish(const FishPtr& fish) {
  // Several cannons can be locked on the same fish, so each seat is looked at.
  for (int seat = 0; seat < kSeats; ++seat)
    if (PaoTai* const cannon = seats_.cannon(seat); cannon && cannon->modes.getLockedFish() == fish)
      cannon->modes.setLockedFish(nullptr);
  if (lastFish_.lock() == fish) forgetLastFish();
}

// Shots.

bool Locking::isActiveLockedSkill() const {
  constexpr int kAll[] = {E_SKILL_AIMING, E_SKILL_AIMING2, E_SKILL_RAGE, E_SKILL_RAGE2, skills::kDuelRage};
  // A skill that still waits for its fish counts as well, although its button has not been granted
  // yet.
  return isWaitingForFish() || std::ranges::any_of(kAll, [this](int id) { return skillBar_.isActive(id); });
}

int Locking::getSkillIdForLockShot() const {
  for (const int rage : {int{E_SKILL_RAGE}, int{E_SKILL_RAGE2}, int{skills::kDuelRage}})
    if (skillBar_.isActive(rage)) return rage;
  // The better aiming counts only when it is active alone. With both active, or neither, the plain
  // one is sent.
  const bool isBetter = skillBar_.isActive(E_SKILL_AIMING2) && !skillBar_.isActive(E_SKILL_AIMING);
  return isBetter ? E_SKILL_AIMING2 : E_SKILL_AIMING;
}

// A locked fish that comes back after the player was sent away is fired at no more.
void Locking::startShooting() {
  // Safe to call on every new lock: a timer that runs is kept, and it reads the target afresh each
  // time.
  if (!frame_.isSentAway && !engine::isScheduled(view(), kShooting))
    engine::every(view(), kShooting, 0, [this](double) { onLockingShot(); });
}

void Locking::onCancleLocking() {
  engine::cancel(view(), kShooting);
  // Automatic fire stands back while this is set, so it has to be cleared along with the timer.
  if (PaoTai* const cannon = seats_.ownCannon()) cannon->modes.setLockFiring(false);
}

void Locking::onLockingShot() {
  PaoTai* const cannon = seats_.ownCannon();
  if (!cannon || waits_.isNetTips()) return;
  const auto target = targetOf(*cannon);
  // The order matters: the gold check may stop automatic fire and report an empty purse, so it is
  // made only when there is a target.
  const bool fires = target && !shots_.isProcGoldNumLimit(*cannon) && !shots_.isCompBulletLimit();
  // Set before leaving, also to false, so automatic fire can take over when this one cannot shoot.
  cannon->modes.setLockFiring(fires);
  if (!fires) return;
  const int angle = shots_.getAngle(*target), skillId = getSkillIdForLockShot();
  // The clock is the same as for touch fire, so the two together shoot no faster than one.
  const bool isTime = shots_.isCanShotForTimeInterval(cannon->getShotScale());
  const auto bullet = cannon->firing.shotOneBulletToPoint(
      *target,
      {.makeBullet = isTime && Shots::isCanShotByFishState(), .showShot = isTime, .skillId = skillId});
  if (!bullet) return;
  // The aim moves along with the fish, so fire that follows the lock starts from its last place.
  shots_.setAim(*target);
  bullet->setFixedPoint(BulletFlight::kNowhere);
  // Null when the cannon fires at the place of a fish that has left; the bullet then follows
  // nothing.
  bullet->setLockedFish(cannon->modes.getLockedFish());
  shots_.launch(bullet, *target, angle, skillId);
}

// A fish that has left the screen may come back: until then the cannon fires where it was seen last.
std::optional<Vec2> Locking::targetOf(PaoTai& cannon) {
  const FishPtr fish = cannon.modes.getLockedFish();
  if (isInSight(fish)) return fish->position();
  // The local pointer keeps the fish for the checks below. The first call after it has left hands
  // it over as the one that is away and fires at its position; later calls find no locked fish and
  // use the stored place.
  cannon.modes.setLockedFish(nullptr);
  if (fish && !fish->isDead()) {
    cannon.modes.handleOutLockedFish(fish);
    return fish->position();
  }
  const FishPtr& away = cannon.modes.getOutLockedFish();
  // Once the fish that left is dead, or none is remembered, there is no target and lock firing
  // ends.
  if (!away || away->isDead()) return std::nullopt;
  return cannon.modes.getLastOutLockedFishPos();
}
