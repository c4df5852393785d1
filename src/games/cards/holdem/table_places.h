// Where things lie on the hold'em table, by seat; the last place is the banker's or the middle of the table.
#pragma once

#include <array>

#include "engine/geometry.h"

namespace table_places {

using Places = std::array<engine::Vec2, 6>;

// Seats 0 to 4 run from right to left, x from 1024 down to 98, and the banker sits across from
// seat 2. at() reads these tables by the same seat number, so they all have to keep this order.
inline constexpr Places kFigures{{{1024, 265}, {834, 102}, {564, 90}, {290, 102}, {98, 265}, {564, 586}}};
inline constexpr Places kWagers{{{794, 354}, {685, 299}, {544, 298}, {403, 311}, {316, 386}, {564, 460}}};
inline constexpr Places kHandsels{{{809, 386}, {721, 309}, {584, 298}, {441, 300}, {333, 354}, {564, 460}}};
inline constexpr Places kAddWagers{{{826, 360}, {716, 278}, {564, 270}, {407, 278}, {299, 360}, {564, 460}}};
inline constexpr Places kWonChips{{{778, 381}, {695, 328}, {564, 328}, {425, 328}, {349, 381}, {0, 0}}};
inline constexpr Places kChipsLeave{{{978, 276}, {820, 140}, {564, 140}, {295, 140}, {149, 276}, {564, 539}}};
// The banker has no result, so the last place merely fills the array.
inline constexpr Places kResults{{{864, 340}, {745, 240}, {564, 240}, {366, 240}, {257, 340}, {0, 0}}};
inline constexpr Places kClocks{{{1060, 380}, {950, 128}, {688, 65}, {418, 65}, {155, 155}, {568, 460}}};
inline constexpr Places kMarks{{{910, 315}, {773, 212}, {560, 206}, {351, 218}, {212, 315}, {568, 460}}};
inline constexpr Places kFirstCards{{{907, 338}, {786, 232}, {590, 218}, {384, 212}, {239, 292}, {590, 468}}};
inline constexpr Places kSecondCards{
    {{889, 292}, {744, 212}, {538, 218}, {342, 232}, {221, 338}, {538, 468}}};

// The sides mirror each other: -68 for seat 0 and 68 for seat 4, while seat 2 and the banker stay
// upright.
inline constexpr std::array<float, 6> kTurns{-68, -25, 0, 25, 68, 0};  // degrees

inline engine::Vec2 at(const Places& places, int seat) {
  // The index isn't checked: a seat has to be 0 to 5.
  return places[static_cast<std::size_t>(seat)];
}
inline float turnOf(int seat) {
  return kTurns[static_cast<std::size_t>(seat)];
}

}  // namespace table_places
