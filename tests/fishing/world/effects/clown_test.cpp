// The reward items of the clown boss.
#include "engine/text.h"
#include "tests/fishing/world/sea_test.h"

using clown::Kinds;

// The order does not matter: four alike are perfect, three are great, two pairs are good and four
// different ones are the joker. A single pair earns no picture. Neither does {0, 9, 0, 0}, so its
// three zeros do not count as three alike.
TEST(ClownRating, FourItemsAreRatedLikeAHand) {
  struct Case {
    Kinds kinds;
    const char* picture;
  };
  for (const Case& c : {Case{{3, 3, 3, 3}, "clown_perfect.png"}, Case{{2, 1, 1, 2}, "clown_good.png"},
                        Case{{4, 4, 1, 4}, "clown_great.png"}, Case{{1, 1, 2, 3}, ""},
                        Case{{1, 2, 3, 4}, "clown_joker.png"}, Case{{0, 9, 0, 0}, ""}})
    EXPECT_EQ(clown::ratingPicture(clown::calculateClownBossRewardType(c.kinds)), c.picture);
}

// The entry at an item's index is the place where that item stands. For {1, 2, 1} the result {1,
// 2, 0} puts both items of kind 1 on places 0 and 1 and kind 2 on place 2; within a kind the later
// item stands first. A count of 9 is cut to the four items there are, and −1 gives none.
TEST(ClownRating, EqualKindsStandTogetherAndEachItemHasItsOwnPlace) {
  struct Case {
    int count;
    Kinds kinds;
    std::vector<int> places;
  };
  for (const Case& c : {Case{4, {2, 2, 1, 1}, {1, 0, 3, 2}}, Case{3, {1, 2, 1, 0}, {1, 2, 0}},
                        Case{4, {1, 2, 3, 4}, {0, 1, 2, 3}}, Case{1, {3, 0, 0, 0}, {0}},
                        Case{9, {0, 0, 0, 0}, {3, 2, 1, 0}}, Case{-1, {}, {}}})
    EXPECT_EQ(clown::calculatePosIdx(c.count, c.kinds), c.places);
  // Scaled by a half, 60 becomes a distance of 30, and the row is centred on 100: 55, 85, 115,
  // 145. More than four items get no places.
  EXPECT_EQ(clown::calculatePosByNum(4, 60, {100, 10}, 0.5f),
            (std::vector<engine::Vec2>{{55, 10}, {85, 10}, {115, 10}, {145, 10}}));
  EXPECT_TRUE(clown::calculatePosByNum(5, 60, {}, 1).empty());
}

namespace {

class ClownRewardsTest : public SeaTest {
 protected:
  // Gives the origin when there is no such item, which fails against the places expected below.
  // The 7 in the name is the number that the tests pass along with the rewards.
  engine::Vec2 item(int seat, int index) {
    const engine::Node* const node =
        effects().clownRewards().child("clown_rw_" + std::to_string(seat) + "_7_" + std::to_string(index));
    return node ? node->position() : engine::Vec2{};
  }
  // A hidden label reads like an absent one, as an empty string.
  std::string gold() {
    const auto* const label = effects().find<engine::NumberLabel>("Tgoldnum");
    return label && label->isVisible() ? label->text() : "";
  }
};

}  // namespace

// The row is centred on x = 568 with 60 between the items: two stand at 538 and 598. The third
// starts where it was won and, being of the same kind as the first, takes the left place at 508,
// while the others move on to 568 and 628.
TEST_F(ClownRewardsTest, ItemsMakeRoomForANewOne) {
  room().sit(0);
  effects().clown.addCurClownBossReward(0, 7, {1, 2, 0, 0});
  EXPECT_EQ(item(0, 0), (engine::Vec2{538, 490}));
  EXPECT_EQ(item(0, 1), (engine::Vec2{598, 490}));
  effects().clown.addClownBossReward(0, 7, {1, 2, 1, 0}, 1, {800, 100});
  EXPECT_EQ(item(0, 2), (engine::Vec2{800, 100}));
  stage.seconds(2);
  EXPECT_EQ(item(0, 2), (engine::Vec2{508, 490}));
  EXPECT_EQ(item(0, 0), (engine::Vec2{568, 490}));
  EXPECT_EQ(item(0, 1), (engine::Vec2{628, 490}));
  effects().clown.removeClownBossReward(0, 0, {1, 2, 1, 0}, 7);
  // Five containers are always among the children here, so the sixth is the flash, which must be
  // gone a second later.
  EXPECT_EQ(effects().children().size(), 6u) << "one kind came twice and flashes";
  stage.seconds(1);
  EXPECT_TRUE(effects().clownRewards().children().empty());
  EXPECT_EQ(effects().children().size(), 5u);
}

TEST_F(ClownRewardsTest, ASettlementPaysItsOwnerOnce) {
  room().sit(0);
  room().sit(1);
  // Stands for one settlement that is still to come. The payment has to count it down to 0.
  worldMarks().g_CountSelfClownGoldCnt = 1;
  effects().clown.showClownBossTreasures(1, 0, 7, {1, 1, 1, 1}, 500);
  // The settlement at the other seat runs beside the player's own, and its 900 must not reach his
  // counter.
  effects().clown.showClownBossTreasures(1, 1, 7, {1, 1, 1, 1}, 900);
  stage.seconds(0.9);
  EXPECT_EQ(room().landedGold, 0);
  stage.seconds(0.3);
  EXPECT_EQ(room().landedGold, 500);
  EXPECT_EQ(worldMarks().g_CountSelfClownGoldCnt, 0);
  EXPECT_EQ(gold(), "0") << "small amounts never count below 0";
  stage.seconds(1);
  EXPECT_EQ(gold(), "500");
  stage.seconds(2);
  // A settlement without gold hides the label that the one before left with 500, and adds nothing
  // to what has landed.
  effects().clown.showClownBossTreasures(0, 0, 8, {1, 2, 3, 1}, 0);
  stage.frames(2);
  EXPECT_EQ(gold(), "");
  EXPECT_TRUE(effects().find("Sptorbullet")->isVisible());
  EXPECT_FALSE(effects().find("Spjoker")->isVisible());
  EXPECT_EQ(room().landedGold, 500);
}
