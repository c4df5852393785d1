// Where the coins of a caught fish lie before they fly off, in the order in which they are made.
#pragma once

#include <vector>

#include "core/random.h"
#include "engine/geometry.h"

namespace coin_places {

inline constexpr int kMostCoins = 500;  // of one fish, whatever the tables say

// Rows and columns around `middle`, column by column. The last column is whole,
// so there may be more than `count`.
struct Grid {
  int rows = 1;
  std::vector<engine::Vec2> places;
};
Grid grid(engine::Vec2 middle, int count, int perRow);
// One in the middle and `count` rings around it, each with coins straight up, right, down and left.
std::vector<engine::Vec2> rings(engine::Vec2 middle, int count);
// At least `baseOffset` away on both axes, and the farther the more there are.
std::vector<engine::Vec2> scatter(engine::Vec2 middle, int count, int baseOffset, int spreadStep,
                                  Random& random);

}  // namespace coin_places
