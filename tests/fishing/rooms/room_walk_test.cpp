// From the hall into a room and back.
#include "tests/fishing/rooms/room_walk.h"

#include "core/session.h"
#include "net/protocol/hall_goods.h"

TEST_F(RoomWalk, FromTheHallToTheDeskThroughEveryGapAndBackWithTheWinnings) {
  play(R"(
      expect Image_quick_start
      wait 1
      room 1
      expect UserInfo_0)");
  seconds(3);
  ASSERT_TRUE(desk->hasDesk());
  EXPECT_GT(fish(), 0);

  // The line is cut while he plays. Confirming the notice must bring him back to the same desk,
  // with fish and a matching clock.
  game.server->closeAll();
  play("wait 1\ntap tips_confirm\nwait 3");
  EXPECT_TRUE(isPlaying());
  EXPECT_GT(fish(), 0);

  engine::stage::enterBackground();
  // Only the desk moves on, so the room comes back 20 seconds behind and must catch up to within
  // the few frames that isPlaying allows.
  advance(20);
  engine::stage::enterForeground();
  seconds(2);
  EXPECT_TRUE(isPlaying());
  EXPECT_GT(fish(), 0);

  // Read before he leaves, so that the check in the hall shows that leaving neither adds nor takes
  // gold.
  const std::uint32_t won = book(kGold);
  EXPECT_EQ(UserData::getInstance().getPropNum(kGold), won);
  sea.room()->showLeaveRoom();
  play(R"(
      wait 1
      tap Image_awardexit_leave
      expect Image_quick_start)");
  seconds(1);
  EXPECT_EQ(UserData::getInstance().getPropNum(kGold), won);
  EXPECT_FALSE(desk->hasDesk());
  EXPECT_EQ(session().leftGame, 0);  // nothing is left that could pay him
}

TEST_F(RoomWalk, WhoIsCutOffAtAWheelKnowsInTheHallWhatItHasPaidHim) {
  play("expect Image_quick_start\nwait 1\nroom 1\nexpect UserInfo_0\nwait 1");
  desk->with([](peer::Desk& desk) { desk.offerWheel(); });
  seconds(1);
  game.server->closeAll();
  // He declines to reconnect. The wait outlasts the minute for which his seat is kept, so the
  // wheel is paid into the book while the hall still shows the old sum; opening the free gold
  // brings it up to date.
  play("wait 1\ntap tips_cancle\nexpect Image_quick_start\nwait 90");  // his seat is kept for a minute
  EXPECT_LT(user.getPropNum(kGold), book(kGold));
  play("tap Image_FreeGold\nwait 1");
  EXPECT_EQ(user.getPropNum(kGold), book(kGold));
}

TEST_F(RoomWalk, ANewLevelBringsItsGoodsOnceThoughTheirListComesFirst) {
  // So close to level 6 that the one forced catch is enough; the end of the test checks the level.
  constexpr int kAlmostSix = 2549;
  const auto expectBook = [this] {
    for (int goods = 1; goods <= kLastGoods; ++goods) EXPECT_EQ(user.getPropNum(goods), book(goods)) << goods;
  };
  play("expect Image_quick_start\nroom 1\nexpect UserInfo_0");
  seconds(3);
  const std::uint32_t diamonds = book(kDiamond);
  // Holding back the request to open the goods lets the full list, asked for below, overtake it.
  // Goods counted from both the list and the opening would then differ from the book.
  game.server->keepBack(mtPtclOpenGoods_body::kId);
  desk->with([this](peer::Desk& desk) {
    game.world.experience = kAlmostSix;
    desk.forceCatch();
  });
  stage.press({568, 400});
  ASSERT_TRUE(arrives(mtPtclOpenGoods_body::kId));
  stage.release();
  SceneMgr::getInstance().send(kAllGoods);
  seconds(1);
  game.server->release();
  play("expect getgoods_confirm\nwait 1");
  expectBook();
  EXPECT_GE(book(kDiamond), diamonds + 20);
  play("tap getgoods_confirm\nwait 1");
  sea.room()->showLeaveRoom();
  play("wait 1\ntap Image_awardexit_leave\nexpect Image_quick_start\ntap Image_bag\nexpect exp_level = 6");
  expectBook();
}

// They are his once the server has been asked to open them; the first time that is lost.
TEST_F(RoomWalk, TheGoodsOfANewLevelAreOpenedAlsoForWhoDoesNotComeBackAfterALoss) {
  constexpr int kBomb = 5, kUntilNextLevel = 700;
  // The first request gets no answer and leaves the book alone, so the 4 bombs can come only from
  // a second one, sent after he is back in the hall. The count must rise by exactly 4.
  openAtSecondRequest({kBomb, 4});
  play("expect Image_quick_start\nwait 1\nroom 2\nexpect UserInfo_0\nwait 2");
  const std::uint32_t count = book(kBomb);
  desk->with([](peer::Desk& desk) { desk.learn(kUntilNextLevel); });
  ASSERT_TRUE(arrives(mtPtclOpenGoods_body::kId));
  game.server->closeAll();
  play("wait 1\ntap tips_cancle\nexpect Image_quick_start\nwait 5");
  EXPECT_EQ(book(kBomb), count + 4);
  EXPECT_EQ(user.getPropNum(kBomb), count + 4);
}

TEST_F(RoomWalk, WhoseServerHangsUpOnTheGoodsOfANewLevelPlaysOn) {
  constexpr int kUntilNextLevel = 700;
  play("expect Image_quick_start\nwait 1\nroom 2\nexpect UserInfo_0");
  // Each request ends the connection, so the goods are never opened. The loop reconnects whenever
  // the notice can be tapped, and the room must settle in the end rather than stay in a circle of
  // losses.
  game.server->on<mtPtclOpenGoods_body>([](peer::Client& client, const auto&) { client.close(); });
  desk->with([](peer::Desk& desk) { desk.learn(kUntilNextLevel); });
  for (int i = 0; i < 10; ++i) {
    seconds(2);
    if (engine::testing::findTarget("tips_confirm").problem.empty()) stage.tap("tips_confirm");
  }
  seconds(3);
  EXPECT_TRUE(isPlaying());
}
