/*
 * Computes the points where coins lie: a grid, rings or a random scatter. The functions keep no
 * state, and each bounds its input so that it yields at least one point and never an unlimited
 * number.
 */
#include "fishing/world/effects/coin_places.h"

#include <algorithm>
#include <cmath>
#include <numbers>

using engine::Vec2;

namespace coin_places {

Grid grid(Vec2 middle, int count, int perRow) {
  constexpr float kSpacing = 40;
  // Also keeps perRow from being 0 in the division below.
  count = std::clamp(count, 1, kMostCoins);
  perRow = std::clamp(perRow, 1, kMostCoins);
  const float across = count > 1 ? kSpacing : 0;
  const float down = perRow > 1 && perRow < count ? kSpacing : 0;
  Grid grid{(count + perRow - 1) / perRow, {}};
  const Vec2 corner =
      middle + Vec2{static_cast<float>(perRow) * -across / 2, static_cast<float>(grid.rows) * down / 2};
  // 10 coins at 4 a row need 3 rows; whole columns are added until 10 is reached, which makes 4
  // columns and 12 places.
  for (int column = 0; static_cast<int>(grid.places.size()) < count; ++column)
    for (int row = 0; row < grid.rows; ++row)
      grid.places.push_back(corner +
                            Vec2{static_cast<float>(column) * across, static_cast<float>(row) * -down});
  return grid;
}

std::vector<Vec2> rings(Vec2 middle, int count) {
  constexpr float kSpacing = 30;
  constexpr int kMostRings = 14;  // 477 coins
  std::vector places{middle};
  for (int ring = 1; ring <= std::min(count, kMostRings); ++ring) {
    // 8 on the first ring, 12 on the second: a multiple of four puts coins on both axes.
    const int coins = 4 * (ring + 1);
    for (int i = 0; i < coins; ++i) {
      const float fromTop = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / static_cast<float>(coins);
      places.push_back(middle +
                       Vec2{std::sin(fromTop), std::cos(fromTop)} * (kSpacing * static_cast<float>(ring)));
    }
  }
  return places;
}

std::vector<Vec2> scatter(Vec2 middle, int count, int baseOffset, int spreadStep, Random& random) {
  count = std::clamp(count, 1, kMostCoins);
  const auto base = static_cast<float>(baseOffset);
  // 25 coins with base 20 and step 30 give 5 * 30 - 20 = 130, so each offset lies between 20 and
  // 150.
  const float spread = std::sqrt(static_cast<float>(count)) * static_cast<float>(spreadStep) - base;
  std::vector<Vec2> places;
  for (int i = 0; i < count; ++i) {
    const float right = random.between(0, 1) > 0.5f ? 1.0f : -1.0f;
    const float up = random.between(0, 1) < 0.5f ? 1.0f : -1.0f;
    const float x = (spread * random.between(0, 1) + base) * right;
    const float y = (spread * random.between(0, 1) + base) * up;
    places.push_back(middle + Vec2{x, y});
  }
  return places;
}

}  // namespace coin_places
