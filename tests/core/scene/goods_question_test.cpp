// What the player owns is asked for anew when nobody in the game can know it any more.
#include "net/protocol/hall_goods.h"
#include "tests/core/scene/scene_test.h"

// Counts how often the question for the player's goods reaches the server, depending on the scene
// he is in and the one he comes from. A missed answer, a lost connection or a return from a game
// can raise the question; a package reply settles it, or leads to the next page if the list is
// longer. The tests compare counts at the server, which hold over several connections because the
// same server object is used throughout a test.
class GoodsQuestionTest : public SceneTest {
 protected:
  static constexpr int kAsked = mtPtclGetPackage_body::kId;

  // And nothing is on its way.
  int asked() {
    // The extra request is sent last. When it has arrived, so has any question sent before it on
    // this connection, and the count is final.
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
  // Of 300 goods this page brings 200, so the next question has to begin at index 200.
  receive(mtPtclGetPackage_resp{.sResult = OK, .usTotal = 300, .usNumGoods = 200});
  EXPECT_EQ(asked(), 2);
  EXPECT_EQ(server.last<mtPtclGetPackage_body>(kAsked).usIdxBeg, 200);
  breakConnection();
  EXPECT_TRUE(until([&] { return server.received(kAsked) == 3; })) << "the second page was lost";
  // 200 and 100 make the 300 that were announced. The list is complete, and a new connection asks
  // nothing more.
  receive(mtPtclGetPackage_resp{.sResult = OK, .usIdxBeg = 200, .usTotal = 300, .usNumGoods = 100});
  connectTo(server);
  EXPECT_EQ(asked(), 3);
}

TEST_F(GoodsQuestionTest, WhoComesFromAGameAsksAFewTimesUntilHeIsRefused) {
  // asked counts the questions that reach the server, hallToo how often the hall is told of a
  // missed answer. A refusal stops the questions for someone from the room, but makes no
  // difference after kHoldem.
  struct {
    int from;
    bool isRefused;
    int asked, hallToo;
  } const cases[] = {
      {kFishingRoom, false, 2, 1}, {kHoldem, false, 3, 2}, {kFishingRoom, true, 1, 0}, {kHoldem, true, 3, 2}};
  for (const auto& [from, isRefused, times, hallToo] : cases) {
    int toldHall = 0;
    // Declared after toldHall and therefore destroyed before it, which matters because the handler
    // holds that counter by reference.
    const engine::Owner hall;
    engine::subscribe(hall, events::kAnswerMissed, [&](const engine::Event&) { ++toldHall; });
    enter(kDragonNestHall, from);
    connectTo(server);
    // Whatever was sent on entering falls into this number, so the difference below covers only
    // what follows.
    const int before = asked();
    stage.seconds(3.1);
    receive(mtPtclGetPackage_resp{.sResult = isRefused ? FAIL_SYSTEM : OK});
    manager.UISwitchTo(kMainHall);
    // A whole minute, to show that the questions come to an end by themselves.
    stage.seconds(60);
    EXPECT_EQ(asked() - before, times) << from;
    EXPECT_EQ(toldHall, hallToo) << from << ": the list may lack his gold";
  }
}

TEST_F(GoodsQuestionTest, ARoomAsksOnlyWhilePlayersAreInIt) {
  enter(kFishingRoom, kMainHall);
  connectTo(server);
  const auto room = std::make_shared<StandInRoom>(view());
  manager.setFishingRoom(room);
  engine::send(events::kAnswerMissed);
  EXPECT_EQ(asked(), 0) << "the login will ask";
  // The same event now leads to a question, as there is no login ahead that would ask anyway.
  room->entered = true;
  engine::send(events::kAnswerMissed);
  EXPECT_EQ(asked(), 1);
  room->needsRestore = false;  // the competition is over
  engine::send(events::kAnswerMissed);
  EXPECT_EQ(asked(), 1);
}

// Its server may know nothing of this question.
TEST_F(GoodsQuestionTest, ASideGameAsksAFewTimesUntilItHasAnAnswer) {
  constexpr int kItsServer = 10;
  const auto enterGame = [&](int from) {
    enter(kLandlord, from);
    view().server = kItsServer;
    connectTo(server, kItsServer);
  };
  // Returns the running total of the whole test, not the questions of one step, so an unchanged
  // number means that nothing was asked.
  const auto askedAfter = [&](const char* event) {
    if (event) engine::send(event);
    manager.askForGoods();
    return asked();
  };
  enterGame(kMainHall);
  EXPECT_EQ(askedAfter(nullptr), 0) << "the hall has told him";
  EXPECT_EQ(askedAfter(events::kAnswerMissed), 1);
  // The first two losses bring one more question each, the third none: the tries are used up.
  for (const int tries : {2, 3, 3}) {
    breakConnection();
    engine::send(events::kNetState, -1);
    connectTo(server, kItsServer);
    EXPECT_EQ(askedAfter(nullptr), tries);
  }
  // This answer does not settle the matter yet, and the total rises from 3 to 4. After the next
  // one it stays there.
  receive(mtPtclGetPackage_resp{.sResult = OK});
  EXPECT_EQ(askedAfter(nullptr), 4) << "the last loss came later than that question";
  receive(mtPtclGetPackage_resp{.sResult = OK});
  EXPECT_EQ(askedAfter(nullptr), 4);
  manager.UISwitchTo(kMainHall);
  stage.frames();
  enterGame(kMainHall);
  EXPECT_EQ(askedAfter(nullptr), 5) << "the last game may still be settled";
  // A new visit has raised the question again, and two losses repeat it: 5, 6, 7.
  for (const int tries : {6, 7}) {
    breakConnection();
    engine::send(events::kNetState, -1);
    connectTo(server, kItsServer);
    EXPECT_EQ(askedAfter(nullptr), tries);
  }
  manager.UISwitchTo(kMainHall);
  stage.frames();
  receive(mtPtclGetPackage_resp{.sResult = OK});
  enterGame(kMainHall);
  EXPECT_EQ(askedAfter(nullptr), 7) << "this server has hung up on each question";
}

// Each time it takes along what he has asked of the game.
TEST_F(GoodsQuestionTest, ASideGameThatHangsUpAtOnceIsAskedAFewTimesHoweverOftenHeComes) {
  constexpr int kItsServer = 6;
  int before = 0;
  const auto visit = [&](int game) {
    enter(game, kMainHall);
    view().server = kItsServer;
    connectTo(server, kItsServer);
    engine::send(events::kAnswerMissed);
    before = asked();
    manager.askForGoods();
    const int times = asked() - before;
    breakConnection();
    manager.UISwitchTo(kMainHall);
    stage.frames();
    // The hall's answer settles the goods for now, but must not give the side game new tries: it
    // is asked on three visits and then left alone, while kFruitMachine still has its own.
    receive(mtPtclGetPackage_resp{.sResult = OK});
    return times;
  };
  for (const int times : {1, 1, 1, 0, 0}) EXPECT_EQ(visit(kSlotMachine), times);
  EXPECT_EQ(visit(kFruitMachine), 1) << "that is another server";
}
