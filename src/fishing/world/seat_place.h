// Where an effect of a seat belongs. Heights count from the edge of the screen at which the cannon stands: at
// the top edge they go down.
#pragma once

#include <optional>

#include "fishing/world/cannon/pao_tai.h"
#include "fishing/world/fish_mgr.h"

struct SeatPlace {
  PaoTai* cannon;
  engine::Vec2 position;  // of the cannon
  bool isOwn;

  bool isTop() const { return position.y > engine::kDesign.height / 2; }
  engine::Vec2 above(float height) const { return {position.x, position.y + (isTop() ? -height : height)}; }
};
inline constexpr int kOwnSeat = -1;  // the local player's
// Nothing for a seat without a cannon. Seats are those of the server, or kOwnSeat.
std::optional<SeatPlace> seatPlace(int seat);
// Where what a skill sends off begins: at the player's own button of the skill, else at the cannon.
engine::Vec2 skillPlace(const SeatPlace& seat, int skillId);
