/*
 * Pushes catches into a room and compares two numbers: the gold the player owns, which rises with
 * the message, and the gold on his label, which rises when the coins land. The tests build a
 * broadcast, add goods or wheel stops to it, push it, and let the stage run to see when the label
 * catches up. Seats and fish that don't exist are mixed in.
 */
#include <algorithm>
#include <initializer_list>

#include "core/scene/events.h"
#include "tests/fishing/rooms/room_test.h"

namespace {

class CatchesTest : public RoomTest {
 protected:
  enum : int { kFish = 1, kKing = 304, kFollower = 305, kLightningFish = 306, kWheels = 323 };

  // The fish share one row, so that their pictures and coins don't differ; 306 alone has a
  // DEAD_TRIGGER.
  CatchesTest() {
    const std::string row =
        "IAMGE_FRAME_NUM = 0-3\nFISH_RES = fish01\nPOINT_INFO = 20,20|20,-20|-20,-20|-20,20\nHALO_RES = -1\n"
        "GOLD_RES = gold_100\nGOLD_RES_NUM = 0-3\nGOLD_DROP_NUM = 1\nNEWLINE_NUM = 1\n";
    table("fish.conf", "[1]\n" + row + "[304]\n" + row + "[305]\n" + row + "[306]\nDEAD_TRIGGER = 1\n" + row +
                           "[323]\n" + row);
    loadTables();
  }

  struct Killed {
    std::uint32_t uid, gold;
  };
  static mtDeskSIFishing caughtBy(int seat, std::initializer_list<Killed> fish) {
    mtDeskSIFishing caught{};
    caught.ucSeatId = static_cast<std::uint8_t>(seat);
    caught.ucBulletId = 7;
    caught.ucGunLevel = 1;
    for (const auto& [uid, gold] : fish) {
      // Id and gold of a fish share one index, so the count goes up with the second line and not
      // before.
      caught.puiIdKilled[caught.ucNumKilled] = uid;
      caught.puiGold[0][caught.ucNumKilled++] = gold;
    }
    return caught;
  }
  // The fish is given by its place among the killed, not by its id: place 4 is the fish with id 5.
  static void reward(mtDeskSIFishing& caught, int fish, int item, int count) {
    caught.kRewards[caught.ucRewardsNum++] = {
        static_cast<std::uint8_t>(fish), static_cast<std::uint16_t>(item), static_cast<std::uint16_t>(count)};
  }
  std::string shownGold() { return text("UserInfo_0/user_gold_num"); }
};

}  // namespace

TEST_F(CatchesTest, OneBroadcastPaysEverythingOnceAndShowsItWhenItsCoinsHaveLanded) {
  login();
  push(player(1));
  std::vector<FishPtr> seen;
  for (const int id : {kLightningFish, kFollower, kKing, kFollower, kFish})
    seen.push_back(fish(static_cast<std::uint32_t>(seen.size() + 1), {300.0f + 100 * seen.size(), 300}, id));

  // The sixth is not here any more; the second extra belongs to no fish.
  mtDeskSIFishing caught = caughtBy(0, {{1, 100}, {2, 20}, {3, 500}, {4, 30}, {5, 10}, {99, 5}});
  reward(caught, 4, 9, 2);
  reward(caught, 5, kDiamond, 3);
  // The first extra's 40 is not part of the expected gold. The second names place 200, where there
  // is no fish, and its 7 is paid all the same.
  caught.ucExNum = 2;
  caught.kEx[0] = {1, 1, 40};
  caught.kEx[1] = {200, 0, 7};
  push(caught);

  // The six fish bring 100 + 20 + 500 + 30 + 10 + 5 = 665, including the one that is no longer in
  // the sea.
  EXPECT_EQ(ownedGold(), 5000 + 665 + 7);
  EXPECT_EQ(user().getPropNum(9), 2u);
  EXPECT_EQ(user().getPropNum(kDiamond), 103u);
  EXPECT_TRUE(std::ranges::all_of(seen, [](const FishPtr& fish) { return fish->isDead(); }));
  // The 7 has no fish for coins to fly from, so it shows at once; the 665 follows with the coins.
  EXPECT_EQ(shownGold(), "5007");
  stage.seconds(10);
  EXPECT_EQ(shownGold(), "5672");
  EXPECT_EQ(ownedGold(), 5672);
}

TEST_F(CatchesTest, WheelsThatStopNowherePayAllTheSame) {
  login();
  fish(1, {300, 300}, kWheels);
  mtDeskSIFishing caught = caughtBy(0, {{1, 700}});
  // 0 and 11 are no places where a wheel can stop. The gold is then shown within a second, without
  // waiting for a spin.
  caught.ucWheelStop1 = 0;
  caught.ucWheelStop2 = 11;
  push(caught);
  stage.seconds(1);
  EXPECT_EQ(shownGold(), "5700");
}

TEST_F(CatchesTest, OtherCoinsDontTellWhatTheWheelsWillBring) {
  login();
  fish(1, {300, 300}, kWheels);
  fish(2, {500, 300}, kFish);
  mtDeskSIFishing caught = caughtBy(0, {{1, 700}});
  caught.ucWheelStop1 = caught.ucWheelStop2 = 3;
  push(caught);
  push(caughtBy(0, {{2, 10}}));
  // The small fish's 10 is on the label while the wheels still hold back 700. Two seconds later it
  // shows 5000 + 10 + 700.
  stage.seconds(9);
  EXPECT_EQ(shownGold(), "5010");
  stage.seconds(2);
  EXPECT_EQ(shownGold(), "5710");
}

// A window was closed before its answer. The list names all his gold, also that whose coins still fly.
TEST_F(CatchesTest, GoodsThatARoomAsksForTellNoWinBeforeItsCoinsLand) {
  login();
  fish(1, {300, 300}, kFish);
  push(caughtBy(0, {{1, 700}}));
  const int before = requests(mtPtclGetPackage_body::kId);
  engine::send(events::kAnswerMissed);
  EXPECT_EQ(requests(mtPtclGetPackage_body::kId), before + 1);
  mtPtclGetPackage_resp page{.sResult = OK, .usTotal = 2, .usNumGoods = 2};
  // The list says 4700, of which 700 is still in the air, so the label goes to 4000 and reaches
  // 4700 when the coins land.
  page.kGoods[0] = {kGold, 0, 5700 - 1000};  // the window has cost 1000
  page.kGoods[1] = {9, 0, 3};
  receive(page);
  EXPECT_EQ(user().getPropNum(9), 3u);
  EXPECT_EQ(shownGold(), "4000");
  stage.seconds(5);
  EXPECT_EQ(shownGold(), "4700");
}

TEST_F(CatchesTest, WhatAnotherSeatCatchesIsHisAndWhatNobodyCatchesIsNobodys) {
  login();
  push(player(1));
  // Seat 1 is another player, and seat 9 is nobody. The fish dies both times, but 70 gold and 4
  // diamonds are booked once, for seat 1.
  for (const int seat : {1, 9}) {
    const FishPtr swimming = fish(5, {300, 300}, kFish);
    mtDeskSIFishing caught = caughtBy(seat, {{5, 70}});
    reward(caught, 0, kDiamond, 4);
    push(caught);
    EXPECT_TRUE(swimming->isDead()) << seat;
  }
  room().updateUserInfo();
  EXPECT_EQ(text("UserInfo_1/user_gold_num"), "5070");
  EXPECT_EQ(text("UserInfo_1/user_diamond_num"), "104");
  EXPECT_EQ(ownedGold(), 5000);
}

TEST_F(CatchesTest, ARobberTakesNoMoreThanThereIs) {
  login();
  push(player(1, 30));
  mtDeskSIRobberMoney robbed{};
  robbed.ucItemCnt = 3;
  // The amounts are negative. 5000 - 400 leaves 4600; 30 - 90 stops at 0; seat 200 doesn't exist
  // and is passed over.
  robbed.kItem[0] = {0, -400};
  robbed.kItem[1] = {1, -90};
  robbed.kItem[2] = {200, -90};
  push(robbed);
  EXPECT_EQ(ownedGold(), 4600);
  EXPECT_EQ(text("UserInfo_1/user_gold_num"), "0");
}
