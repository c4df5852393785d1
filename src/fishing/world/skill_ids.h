// The players' skills by their ids in "skill.conf".
#pragma once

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
  kFirstTorpedo = 14,  // of bronze
  kSilverTorpedo = 15,
  kGoldTorpedo = 16,
  kPlatinumTorpedo = 17,
  kLastTorpedo = kPlatinumTorpedo,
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

}  // namespace skills
