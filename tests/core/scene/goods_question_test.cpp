// What the player owns is asked for anew when nobody in the game can know it any more.
#include "net/protocol/hall_goods.h"
#include "tests/core/scene/scene_test.h"

class GoodsQuestionTest : public SceneTest {
 protected:
  static constexpr int kAsked = mtPtclGetPackage_body::kId;

  // And nothing is on its way.
  int asked() {
    const int before = server.received(kAnyRequest);
    manager.send(Request{kAnyRequest});
    EXPECT_TRUE(server.waitFor(kAnyRequest, before + 1));
    return server.received(kAsked);
  }

  peer::GameServer server;
};

TEST_F(GoodsQuestionTest, AHallAsksUntilItHasTheWholeList) {
  enter(kDragonNestHall);
  connectTo(server);
  engine::send(events::kAnswerMissed);
  EXPECT_EQ(asked(), 1);
  receive(mtPtclGetPackage_resp{.sResult = OK, .usTotal = 300, .usNumGoods = 200});
  EXPECT_EQ(asked(), 2);
  EXPECT_EQ(server.last<mtPtclGetPackage_body>(kAsked).usIdxBeg, 200);
  breakConnection();
  EXPECT_TRUE(until([&] { return server.received(kAsked) == 3; })) << "the second page was lost";
  receive(mtPtclGetPackage_resp{.sResult = OK, .usIdxBeg = 200, .usTotal = 300, .usNumGoods = 100});
  connectTo(server);
  EXPECT_EQ(asked(), 3);
}

TEST_F(GoodsQuestionTest, WhoComesFromAGameAsksAFewTimesUntilHeIsRefused) {
  for (const bool isRefused : {false, true}) {
    enter(kDragonNestHall, kHoldem);
    connectTo(server);
    const int before = asked();
    stage.seconds(3.1);
    if (isRefused) receive(mtPtclGetPackage_resp{.sResult = FAIL_SYSTEM});
    stage.seconds(20);
    EXPECT_EQ(asked() - before, isRefused ? 1 : 4);
  }
}

TEST_F(GoodsQuestionTest, ARoomAsksOnlyWhilePlayersAreInIt) {
  enter(kFishingRoom, kMainHall);
  connectTo(server);
  const auto room = std::make_shared<StandInRoom>(view());
  manager.setFishingRoom(room);
  engine::send(events::kAnswerMissed);
  EXPECT_EQ(asked(), 0) << "the login will ask";
  room->entered = true;
  engine::send(events::kAnswerMissed);
  EXPECT_EQ(asked(), 1);
  room->needsRestore = false;  // the competition is over
  engine::send(events::kAnswerMissed);
  EXPECT_EQ(asked(), 1);
}

TEST_F(GoodsQuestionTest, ASideGameSaysWhenAndItsQuestionConnectsOnce) {
  constexpr int kItsServer = 10;
  enter(kLandlord, kMainHall);
  view().server = kItsServer;
  engine::send(events::kAnswerMissed);
  EXPECT_FALSE(manager.isKept(kAsked));
  manager.askForGoods();
  EXPECT_TRUE(manager.isKept(kAsked));
  loseConnection();
  manager.askForGoods();
  EXPECT_FALSE(manager.isKept(kAsked)) << "the game decides how often it tries";
  connectTo(server, kItsServer);
  EXPECT_EQ(asked(), 0);
  receive(MessageKey::kReply + kAnyRequest);  // it has taken him back
  EXPECT_EQ(asked(), 1);
  manager.askForGoods();
  EXPECT_EQ(asked(), 1);
}
