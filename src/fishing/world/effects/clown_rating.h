// The reward items of the clown boss: four of four kinds make a set, and are rated like a hand of cards.
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/geometry.h"

namespace clown {

using Kinds = std::array<std::uint8_t, 4>;  // 1 to 4, anything else: an empty place

struct Rating {
  std::array<int, 4> counts{};  // by kind
  int distinct = 0, repeated = 0;
};
Rating calculateClownBossRewardType(const Kinds& kinds);
std::string ratingPicture(const Rating& rating);  // empty: none

// The middles of n equally wide things in a row; empty for a number outside 1 to 4.
std::vector<engine::Vec2> calculatePosByNum(int n, float width, engine::Vec2 middle, float scale);
// The place of each of the first n items in the row, so that equal kinds stand together.
std::vector<int> calculatePosIdx(int n, const Kinds& kinds);

}  // namespace clown
