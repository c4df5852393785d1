// In which order the room refuses a skill, and what a use costs.
#pragma once

#include <cstdint>

#include "fishing/world/fish_state.h"
#include "fishing/world/skill_ids.h"

namespace skills {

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
