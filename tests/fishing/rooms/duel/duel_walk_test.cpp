// Duels, a poker hand and the sea cave from the hall to their end: with a lost connection, with a while in
// the background, and with prizes that are paid once.
#include <gmock/gmock.h>

#include "fishing/rooms/poker/poker_rules.h"
#include "tests/fishing/rooms/room_walk.h"

namespace {

// Drives whole visits through scripts of taps and waits, with the player at seat 2 of a desk whose
// course is planned beforehand. The tests change the desk directly, by points or forced catches,
// and cut the line or let time pass in the background. Then they compare what the widgets show
// with the desk, and what the player owns with the server's book. Each visit has to start in the
// hall, because enter() first looks for its quick start button.
class DuelWalk : public RoomWalk {
 protected:
  void enter(int roomId, int seconds) {
    desk->plan({.seed = 5,
                .seat = 2,
                .rivals = roomId == 33 ? 3 : 1,
                .events = false,
                .bullets = 200,
                .seconds = seconds});
    play("expect Image_quick_start\nwait 1\nroom " + std::to_string(roomId) + "\nexpect Node_menu");
    // The parameter hides the method of the same name, hence the this.
    this->seconds(4);  // until it has begun
  }
  peer::DeskPlayer player(bool isOwn = true) {
    return desk->with([=](peer::Desk& desk) {
      int seat = desk.own();
      // Starts at the own seat and goes round to the next one with a user. For isOwn = false
      // somebody else must sit at the desk, or the search finds no end.
      while (!isOwn && (seat == desk.own() || desk.player(seat).userId == 0))
        seat = (seat + 1) % peer::kAllSeats;
      return desk.player(seat);
    });
  }
  void earnPoints(int seat, int points) {
    desk->with([=](peer::Desk& desk) { desk.earnPoints(seat, points); });
  }
  // Two gaps in a row: first the connection is cut and its notice confirmed, then the game spends
  // five seconds in the background. The room must still be playing after each.
  void breakAndReturn() {
    game.server->closeAll();
    play("wait 1\ntap tips_confirm\nwait 3");
    EXPECT_TRUE(isPlaying());
    leaveAndReturn();
    EXPECT_TRUE(isPlaying());
  }
  void leaveAndReturn() {
    engine::stage::enterBackground();
    advance(5);
    engine::stage::enterForeground();
    seconds(2);
  }
  std::string text(const std::string& widget) { return drive::shownText(widget); }
  // The hall's refresh brings what the book says.
  void expectSameChips(std::uint32_t chips) {
    seconds(1);
    // The player's own count and the server's must both match; a prize that was added twice on one
    // side would show here.
    EXPECT_EQ(UserData::getInstance().getPropNum(kChips), chips);
    EXPECT_EQ(game.world.goods[kChips], chips);
  }
};

}  // namespace

TEST_F(DuelWalk, OneDuelIsWonAndOneIsLost) {
  const std::uint32_t chips = game.world.goods[kChips];
  enter(30, 40);
  // Shots are fired before the gap so that the bullets differ from the 200 at the start, and a
  // display that was merely reset would be noticed.
  play("press 500 300\nwait 2\nlift");
  breakAndReturn();
  EXPECT_EQ(text("UserInfo_0/user_gold_num"), std::to_string(player().points));
  EXPECT_EQ(text("UserInfo_0/user_diamond_num"), std::to_string(player().bullets));
  earnPoints(2, 100'000);
  play("expect PkBackHall");
  // The line breaks while the result is already on the screen. The way back to the hall must still
  // work, and the prize of 1800 must not be added again.
  game.server->closeAll();
  leaveAndReturn();
  play("wait 1\ntap PkBackHall\nexpect Image_quick_start");
  expectSameChips(chips + 1800);

  enter(30, 20);
  // The points go to seats 0, 1 and 3, so the rival gets them wherever among these he sits. The
  // chips then stay at the sum after the first duel.
  earnPoints(0, 50'000);
  earnPoints(1, 50'000);
  earnPoints(3, 50'000);
  play("expect PkBackHall\nwait 1\ntap PkBackHall\nexpect Image_quick_start");
  expectSameChips(chips + 1800);
}

TEST_F(DuelWalk, WhoWasAwayWhenTheDuelEndedSeesTheResult) {
  const std::uint32_t chips = game.world.goods[kChips];
  enter(30, 15);
  earnPoints(2, 100'000);
  game.server->closeAll();
  // The duel was planned for 15 seconds, so it ends long before the player is back.
  advance(100);
  play(
      "wait 1\ntap tips_confirm\nexpect ResultGoodsNum = 1800\nwait 1\ntap PkBackHall\nexpect "
      "Image_quick_start");
  expectSameChips(chips + 1800);
}

TEST_F(DuelWalk, ADuelGoesOnWithoutWhoLeavesItAndTakesHimBack) {
  const std::uint32_t chips = game.world.goods[kChips];
  enter(30, 60);
  earnPoints(2, 100'000);
  play("press 500 300\nwait 1\nlift\nwait 1");
  sea.room()->confirmLeaveRoom();
  play("expect Image_quick_start\nwait 1\nroom 30\nexpect Node_menu\nwait 4");
  // He left with at least 100000 points and fewer than 200 bullets. A fresh start would show
  // neither.
  EXPECT_GE(player().points, 100'000);
  EXPECT_LT(player().bullets, 200);
  EXPECT_EQ(text("UserInfo_0/user_diamond_num"), std::to_string(player().bullets));
  sea.room()->confirmLeaveRoom();
  play("expect Image_quick_start");
  // The duel runs out while he is in the hall, and the prize must reach the book without him.
  seconds(60);
  EXPECT_EQ(game.world.goods[kChips], chips + 1800);
}

TEST_F(DuelWalk, WhoLeavesADuelReadsInItsHallWhatItHasPaidHim) {
  play("expect Image_quick_start\nwait 1");
  SceneMgr::getInstance().UISwitchTo(kGoldDiamondHall);
  play("tap Panel_PK\nwait 1\ntap Image_PkMatching\nexpect Node_menu\nwait 5");
  // Read after the room was entered, so that whatever the way in has cost is already gone and the
  // difference is the prize alone.
  const std::uint32_t chips = book(kChips);
  desk->with([](peer::Desk& desk) { desk.earnPoints(desk.own(), 100'000); });
  sea.room()->confirmLeaveRoom();
  play("expect Panel_PK\nwait 190");
  EXPECT_EQ(book(kChips), chips + 1800);
  EXPECT_EQ(user.getPropNum(kChips), chips + 1800);
}

TEST_F(DuelWalk, WhoComesBackTooLateSeesTheResultAndBeginsNoOther) {
  const std::uint32_t chips = game.world.goods[kChips];
  enter(30, 20);
  earnPoints(2, 100'000);
  sea.room()->confirmLeaveRoom();
  play("expect Image_quick_start");
  seconds(60);
  play("room 30\nexpect ResultGoodsNum = 1800\nwait 1\ntap PkBackHall\nexpect Image_quick_start");
  expectSameChips(chips + 1800);
}

TEST_F(DuelWalk, FishFillAHandThatSurvivesEveryGap) {
  enter(33, 170);
  // Catches until the hand holds that many cards, with 40 tries at most so that a hand that
  // doesn't grow can't hang the test. Cards already held count, so the second call adds just the
  // missing ones.
  const auto rounds = [this](std::size_t cards) {
    for (int i = 0; i < 40 && player().hand.size() < cards; ++i) {
      desk->with([](peer::Desk& desk) { desk.forceCatch(); });
      play("press 568 420\nwait 1.5\nlift\nwait 1.5\ntap 474 150\nwait 0.2");
    }
  };
  rounds(2);
  ASSERT_GE(player().hand.size(), 2u);
  breakAndReturn();
  play("expect Image_MyPokerPool/pokerpos1");
  EXPECT_EQ(text("PokerUser_0/bulletnum"), std::to_string(player().bullets));
  rounds(poker::kHand);
  play(
      "expect pokerstips\npatience 170\nexpect Image_PokerResultConfirm\nwait 1\ntap "
      "Image_PokerResultConfirm\n"
      "expect Image_quick_start");
}

TEST_F(DuelWalk, TheSeaCaveKeepsTheTimeAndSendsThePlayerOut) {
  game.world.caveSeconds = 20;
  enter(28, 0);
  sea.room()->confirmLeaveRoom();
  play("expect Image_quick_start\nwait 1");
  const int left = UserData::getInstance().room28Seconds;
  EXPECT_NEAR(left, game.world.caveSeconds, 1);
  // The visit lasts at least four seconds, which leaves about 16 of 20. The bound of 18 proves
  // that the cave's clock ran, which the comparison above would not.
  EXPECT_LT(left, 18);
  enter(28, 0);
  play("expect tips_confirm\nwait 0.5\ntap tips_confirm\nexpect Image_quick_start");
  EXPECT_EQ(game.world.caveSeconds, 0);
}

TEST_F(DuelWalk, WhoWasAwayWhenHisVisitEndedIsToldAndPaysForNoOther) {
  constexpr std::size_t kMapPiece = 28;
  // Enough for two visits at 8 pieces each: 16, then 8, then 0.
  game.world.goods[kMapPiece] = 16;
  enter(29, 15);
  engine::stage::enterBackground();
  advance(20);
  engine::stage::enterForeground();
  play("expect tips_confirm\nwait 0.5\ntap tips_confirm\nexpect Image_quick_start");
  EXPECT_EQ(game.world.goods[kMapPiece], 8u);

  enter(29, 15);
  game.server->closeAll();
  advance(20);
  // Two notices follow each other here: the first is for the lost connection, the second for the
  // visit that has ended.
  play("wait 1\ntap tips_confirm\nwait 2\ntap tips_confirm\nexpect Image_quick_start");
  EXPECT_EQ(game.world.goods[kMapPiece], 0u);
}
