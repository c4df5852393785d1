/*
 * Checks two pure rules about a catch: which rewards of a broadcast belong to one killed fish, and
 * how many shots a sum of gold is worth. Both are fed values outside the usual range.
 */
#include "fishing/rooms/catch_rules.h"

#include "tests/fishing/world/sea_test.h"

namespace {

struct CatchRules : SeaTest {};

// Twelve kinds of goods come with the fish; the one beside it has others.
TEST_F(CatchRules, ShowsTheGoldThoughThereAreMoreGoodsThanRoom) {
  mtDeskSIFishing caught{.ucSeatId = 2, .ucNumKilled = 2, .ucRewardsNum = 13, .ucHasMulti = 1};
  caught.puiGold[0][1] = 4'000'000'000;
  caught.aucMulti[1] = 7;
  // This one belongs to fish 0 and must not show up among those of fish 1.
  caught.kRewards[0] = {0, 50, 1};
  for (std::uint16_t i = 1; i < caught.ucRewardsNum; ++i) caught.kRewards[i] = {1, i, 3};

  const stFishDeadInfo info = rewardOf(caught, 1, 0);
  EXPECT_EQ(info.seat, 2u);
  // Ten places for twelve goods and the gold: goods 1 to 9 stay, and the last place is kept for
  // the gold, capped at the largest int.
  ASSERT_EQ(info.count, 10);
  EXPECT_EQ(info.entries[0].kind, 1);
  EXPECT_EQ(info.entries[8].kind, 9);
  EXPECT_EQ(info.entries[9].kind, stFishDeadInfo::kGold);
  EXPECT_EQ(info.entries[9].value, 2'147'483'647);
  EXPECT_EQ(info.entries[9].critical, 7);
}

TEST_F(CatchRules, CountsGoldInShotsOfTheCannonLevel) {
  table("cannon_multiple.conf", "[1]\nGOLD_VALE = 10\n[2]\nGOLD_VALE = 0\n[3]\nGOLD_VALE = 300\n");
  loadTables();
  // 1000 / 300 gives 3 whole shots. Level 0 counts like level 1; a multiple of 0 or a missing row
  // leaves the 1000 undivided.
  const struct {
    unsigned level;
    int shots;
  } cases[] = {{0, 100}, {1, 100}, {2, 1000}, {3, 3}, {200, 1000}};
  for (const auto& [level, shots] : cases) EXPECT_EQ(getGoldMulti(1000, level), shots) << level;
}

}  // namespace
