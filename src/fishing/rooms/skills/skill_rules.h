// Which skills there are, in which order the room refuses one, and what a use costs.
#pragma once

#include <cstdint>

#include "fishing/world/fish_state.h"

enum ESkillType : int {
  E_SKILL_FREEZE = 1,
  E_SKILL_AIMING = 2,
  E_SKILL_NBOMB = 3,
  E_SKILL_FREEZE2 = 4,
  E_SKILL_AIMING2 = 5,  // slows the fish, too
  E_SKILL_RAGE = 6,     // aims at double cost
  E_SKILL_RAGE2 = 7,
  E_SKILL_ALADIN = 8,
  E_SKILL_BAIT = 9,
  E_SKILL_NAVIGATION = 10,
  E_SKILL_SHIELD = 11,  // 11 to 13: of the team in the dragon nest
  E_SKILL_CLEAN = 12,
  E_SKILL_HEAL = 13,
};

namespace skills {

enum : int {
  kFirst = 1,
  kFirstTorpedo = 14,
  kLastTorpedo = 17,
  kTorpedoBar = 18,  // no skill: the button that opens the bar of bomb and torpedoes
  kDuelRage = 19,
  kDuelTarget = 20,  // aimed at another player's cannon
  kDuelTorpedo = 21,
  kLast = 21,
  kIds = 22,  // of an array by id
};

constexpr bool exists(int id) {
  return kFirst <= id && id <= kLast;
}
constexpr bool isTorpedo(int id) {  // of the bar
  return kFirstTorpedo <= id && id <= kLastTorpedo;
}
constexpr bool isAnyTorpedo(int id) {
  return isTorpedo(id) || id == kDuelTorpedo;
}
constexpr bool isFreeze(int id) {
  return id == E_SKILL_FREEZE || id == E_SKILL_FREEZE2;
}
constexpr bool isAiming(int id) {
  return id == E_SKILL_AIMING || id == E_SKILL_AIMING2;
}
constexpr bool isRage(int id) {
  return id == E_SKILL_RAGE || id == E_SKILL_RAGE2;
}
constexpr bool isOfTeam(int id) {  // in the dragon nest, for others
  return E_SKILL_SHIELD <= id && id <= E_SKILL_HEAL;
}
constexpr bool isLock(int id) {  // shoots at the fish that the player has picked
  return isAiming(id) || isRage(id) || id == kDuelRage;
}
constexpr bool isSkillForNormal(int id) {  // of every room
  return (E_SKILL_FREEZE <= id && id <= E_SKILL_NAVIGATION) || isTorpedo(id);
}
const char* getSkillNameFromId(int id);

// What around the player speaks against a skill.
struct Surroundings {
  FishState sea = FishState::normal;
  bool isSelectionRoom = false;
  bool isCompRoom = false;
  bool hasTask = false;  // of the desk, shown or running
  bool hasFishBoss = false;
  bool hasClownBoss = false;  // or it is about to come
  bool isTorpedoArmed = false;
};
struct Refusal {
  enum Form { kNone, kSilent, kTip, kDialog } form = kNone;
  const char* text = "";        // its key
  bool disarmsTheBomb = false;  // it can't be dropped either
  explicit operator bool() const { return form != kNone; }
};
Refusal refusalOf(int id, const Surroundings& around);

// What the next use takes, and what the player has.
struct Offer {
  std::uint32_t count = 0;  // of its item
  int price = 0;            // diamonds; not above 0: it can't be bought in a room
  std::uint32_t diamonds = 0;
  int highestCannon = 1;
  int vip = 0, vipNeeded = 0;  // to buy it
  bool asksFirst = true;
};
enum class Purchase { none, notForSale, cannonTooWeak, vipTooLow, ask, tooDear, buy };
Purchase purchaseOf(const Offer& offer);

}  // namespace skills
