/*
 * Brings a seat up to the state that the server reports when its player sits down. seated restores
 * the torpedo, hands a lock in progress to Locking, and then puts back buffs, the duel skill and
 * rapid fire. A seat without a cannon gets none of these last three.
 */
#include "fishing/rooms/skills/running_skills.h"

namespace {

constexpr int kTenths = 10;  // of a second

}  // namespace

void RunningSkills::seated(const mtDeskSIUserInfo& user) {
  const int seat = user.ucSeatId;
  torpedoes_.restoreTorpedo(seat, user.usEquipTorpedoId);
  // The Ex pair wins when both carry a time; with neither, the plain pair goes on with its zero.
  if (user.usLastTimeEx != 0)
    locking_.handleDeskUserSkillLock(seat, user.uiFishIDLocked, user.usSkillIdEx, user.usLastTimeEx);
  else
    locking_.handleDeskUserSkillLock(seat, user.uiFishIDLocked, user.usSkillId, user.usLastTimeLocked);
  handleDeskSkillOB(user);
  if (PaoTai* const cannon = seats_.cannon(seat)) cannon->modes.addRapidFire(user.sRapidFire / kTenths);
}

// What a player in a match does to another one's cannon.
void RunningSkills::handleDeskSkillOB(const mtDeskSIUserInfo& user) {
  constexpr int kSilence = 5;
  PaoTai* const cannon = seats_.cannon(user.ucSeatId);
  if (!cannon) return;
  if (user.sBuffLeftTime > 0) cannon->buffs.addSkillBuff(kSilence, user.sBuffLeftTime / kTenths);
  if (user.sObLeftTime <= 0 || !seats_.isOwn(user.ucSeatId)) return;
  mtDeskSIFishSkill used{};
  used.ucSeatId = user.ucSeatId;
  used.usSkillId = skills::kDuelTarget;
  // Whole seconds: 57 tenths left become 5.
  used.usLastTime = static_cast<std::uint16_t>(user.sObLeftTime / kTenths);
  used.iSkillParam = -1;  // nobody is hit anew
  skillBar_.setActive(skills::kDuelTarget, true);
  skillUse_.useGdhGeneralSkill(used);
  skillBar_.skillInActive(skills::kDuelTarget);
}
