/*
 * Answers whom an attack or a dropped skill meets and how long a skill still rests, from its
 * arguments alone.
 */
#include "fishing/rooms/nest/fight_rules.h"

namespace fight {

std::vector<int> seatsHitBy(const Attack& attack) {
  if (attack.target < kSeats) return {static_cast<int>(attack.target)};
  if (attack.target == kAllPlayers) return {0, 1, 2, 3};
  return {};
}

std::optional<Aim> aimAt(engine::Vec2 point, const CannonPlaces& cannons,
                         const std::vector<FishPlace>& fish) {
  constexpr float kReach = 100;
  // The first in reach wins, not the nearest.
  for (int seat = 0; seat < kSeats; ++seat)
    if (cannons[seat] && cannons[seat]->distance(point) <= kReach) return Aim{false, seat};
  for (const FishPlace& each : fish)
    if (each.place.distance(point) <= kReach) return Aim{true, static_cast<std::int32_t>(each.uid)};
  return std::nullopt;
}

std::optional<Rest> restOf(const mtDragonSkillUser& skill, float secondsSinceUse) {
  // usCdTotal counts tenths: 300, used 12 seconds ago, leaves 18 seconds and starts at 40 percent.
  const float whole = static_cast<float>(skill.usCdTotal) / 10, left = whole - secondsSinceUse;
  if (left < 0) return std::nullopt;
  return Rest{left, whole > 0 ? secondsSinceUse * 100 / whole : 0};
}

}  // namespace fight
