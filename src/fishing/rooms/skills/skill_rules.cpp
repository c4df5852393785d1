#include "fishing/rooms/skills/skill_rules.h"

#include <iterator>

namespace skills {

const char* getSkillNameFromId(int id) {
  static constexpr const char* kNames[] = {
      "SKILL_UNKNOWN",      "E_SKILL_FREEZE", "E_SKILL_AIMING", "E_SKILL_NBOMB",  "E_SKILL_FREEZE2",
      "E_SKILL_AIMING2",    "E_SKILL_RAGE",   "E_SKILL_RAGE2",  "E_SKILL_ALADIN", "E_SKILL_BAIT",
      "E_SKILL_NAVIGATION", "E_SKILL_SHIELD", "E_SKILL_CLEAN",  "E_SKILL_HEAL",
  };
  return kNames[0 < id && id < static_cast<int>(std::size(kNames)) ? id : 0];
}

Refusal refusalOf(int id, const Surroundings& around) {
  const bool isBait = id == E_SKILL_BAIT, isBomb = id == E_SKILL_NBOMB;
  const bool isAimed = isLock(id) || isBomb || isBait || id == E_SKILL_NAVIGATION || isAnyTorpedo(id);
  if (around.sea == FishState::tidePrepare) return {Refusal::kSilent};
  if (isBait && !around.isSelectionRoom) return {Refusal::kDialog, "SKILL_SELECTION"};
  if (around.isCompRoom && (isFreeze(id) || isBomb || id == E_SKILL_ALADIN))
    return {Refusal::kTip, "SKILL_COMP_FOBBID", isBomb};
  if (around.hasTask && (isBomb || isBait)) return {Refusal::kTip, "SKILL_TASK_FOBBID", isBomb};
  if (around.hasFishBoss && (isFreeze(id) || isBait)) return {Refusal::kTip, "SKILL_BOSS_FOBBID"};
  if (around.sea == FishState::tide && isBait) return {Refusal::kTip, "SKILL_TIDE_FOBBID"};
  if (around.isTorpedoArmed && isAimed) return {Refusal::kDialog, "SKILL_USECUR_SKILL"};
  if (around.hasClownBoss && isBait) return {Refusal::kDialog, "SKILL_SELECTION_CLOWN"};
  return {};
}

Purchase purchaseOf(const Offer& offer) {
  constexpr int kWeakestBuyer = 14;
  if (offer.count > 0) return Purchase::none;
  if (offer.price <= 0) return Purchase::notForSale;
  if (offer.highestCannon < kWeakestBuyer) return Purchase::cannonTooWeak;
  if (offer.vip < offer.vipNeeded) return Purchase::vipTooLow;
  if (offer.asksFirst) return Purchase::ask;
  return offer.diamonds < static_cast<std::uint32_t>(offer.price) ? Purchase::tooDear : Purchase::buy;
}

}  // namespace skills
