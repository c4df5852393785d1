/*
 * Checks where the coins of a shower are placed, as a grid, as rings or scattered around a point.
 * The grid and the rings are compared with places worked out by hand, the scatter with limits that
 * each coin must keep. Very large requests must end in a bounded number of coins.
 */
#include "fishing/world/effects/coin_places.h"

#include <gmock/gmock.h>

#include <cmath>

using engine::Vec2;
using testing::ElementsAre;

// Six coins at three per row make two rows, 40 apart, and each column is filled from the top down
// before the next one starts.
TEST(CoinPlaces, AGridIsFilledColumnByColumn) {
  const auto grid = coin_places::grid({500, 300}, 6, 3);
  EXPECT_EQ(grid.rows, 2);
  EXPECT_THAT(grid.places, ElementsAre(Vec2{440, 340}, Vec2{440, 300}, Vec2{480, 340}, Vec2{480, 300},
                                       Vec2{520, 340}, Vec2{520, 300}));

  struct Case {
    int count, perRow, rows;
    size_t coins;
  };
  // Rows are filled up: five coins at three per row become six. Counts below 1 are taken as 1, and
  // a huge count ends at 50 rows of 10.
  for (const Case& c :
       {Case{1, 1, 1, 1}, Case{4, 4, 1, 4}, Case{4, 9, 1, 4}, Case{5, 3, 2, 6}, Case{3, 0, 3, 3},
        Case{0, 0, 1, 1}, Case{-5, -5, 1, 1}, Case{2'000'000'000, 10, 50, 500}}) {
    const auto made = coin_places::grid({}, c.count, c.perRow);
    EXPECT_EQ(made.rows, c.rows) << c.count << " by " << c.perRow;
    EXPECT_EQ(made.places.size(), c.coins) << c.count << " by " << c.perRow;
  }
  EXPECT_THAT(coin_places::grid({500, 300}, 1, 1).places, ElementsAre(Vec2{500, 300}));
}

// Two rings give 1 + 8 + 12 = 21 places, at distances 0, 30 and 60. The first ring starts at the
// top in steps of 45 degrees, so index 3 is two steps on, at the right.
TEST(CoinPlaces, RingsGrowAroundTheMiddle) {
  const Vec2 middle{100, 100};
  const auto places = coin_places::rings(middle, 2);
  ASSERT_EQ(places.size(), 21u);
  for (size_t i = 0; i < places.size(); ++i)
    EXPECT_NEAR(places[i].distance(middle), i == 0 ? 0 : i <= 8 ? 30 : 60, 0.01) << i;
  EXPECT_NEAR(places[3].x, 130, 0.01) << "a quarter round from the top";
  EXPECT_LE(coin_places::rings(middle, 1'000'000).size(), static_cast<size_t>(coin_places::kMostCoins));
}

TEST(CoinPlaces, AScatterKeepsItsDistanceOnBothAxes) {
  Random random(7);
  const auto places = coin_places::scatter({}, 16, 10, 20, random);
  ASSERT_EQ(places.size(), 16u);
  // Both axes are checked apart, so no coin may lie straight above, below or beside the middle.
  for (const Vec2 place : places)
    for (const float way : {std::abs(place.x), std::abs(place.y)}) {
      EXPECT_GE(way, 10);
      EXPECT_LE(way, 80);
    }
}
