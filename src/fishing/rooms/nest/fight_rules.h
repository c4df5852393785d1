// Rules of a fight in the dragon nest: whom an attack meets, whom a dragged skill meets, how long the skills
// of the team rest.
#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <optional>
#include <vector>

#include "engine/geometry.h"
#include "fishing/world/seat_map.h"
#include "net/protocol/dragon_desk.h"

namespace fight {

// What a fish attacks: a seat, or one of these, or a fish from kFirstFish on.
enum : std::uint32_t { kAllPlayers = 4, kAllFish = 5, kNobody = 6, kFirstFish = 0x10000 };

constexpr bool isSeen(std::uint32_t target) {  // the fish strikes, whether it hurts or not
  return target <= kNobody || target >= kFirstFish;
}

struct Attack {
  int skillId = 0;
  std::uint32_t target = kNobody;
  std::uint32_t fish = 0;  // the attacker
};
std::vector<int> seatsHitBy(const Attack& attack);

// Who is meant when the player lets go of a skill there.
// Cannons come before fish, lower seats before higher ones.
struct Aim {
  bool isFish = false;
  std::int32_t id = 0;  // a seat, or a fish
};
struct FishPlace {
  std::uint32_t uid;
  engine::Vec2 place;
};
using CannonPlaces = std::array<std::optional<engine::Vec2>, kSeats>;
std::optional<Aim> aimAt(engine::Vec2 point, const CannonPlaces& cannons, const std::vector<FishPlace>& fish);

// The skills of the team share one clock, but each rests for a time of its own. Nothing: it is ready.
struct Rest {
  float seconds, startPercent;
};
std::optional<Rest> restOf(const mtDragonSkillUser& skill, float secondsSinceUse);

}  // namespace fight
