// What is said in passing reaches the server, and its answer the game, over as many connections as that takes.
#include "core/scene/contest_farewell.h"
#include "net/protocol/hall.h"
#include "tests/core/scene/scene_test.h"
#include "tests/stage/other_threads.h"

namespace {

// Asks questions, breaks the connection at chosen moments and counts how often they reach the
// server before a reply is handed in. A hall connects again for the sake of an open question, a
// game repeats it once it is connected by other means, and a farewell does not wait as long as
// other questions do. The stage moves the game's time while the sockets work on other threads, so
// the tests wait for both.
constexpr int kBoard = 43;

class OpenQuestionsTest : public SceneTest {
 protected:
  void ask() { manager.ask(Request{kBoard}); }
  // The reply's number is that of the question plus kReply, which ties it to the question it
  // settles.
  void answer() { receive(MessageKey::kReply + kBoard); }
  bool arrives(int count) {
    return until([&] { return server.received(kBoard) >= count; });
  }
  // The server is there again, though nobody asks it for anything.
  void lose() {
    server.closeAll();
    EXPECT_TRUE(awaitLoss());
  }

  peer::GameServer server;
};

}  // namespace

TEST_F(OpenQuestionsTest, InAHallTheyConnectAgainUntilTheyAreAnswered) {
  enter(kGoldDiamondHall);
  connectTo(server);
  ask();
  for (const int count : {1, 2, 3}) {
    ASSERT_TRUE(arrives(count));
    // The third connection is left standing, so that the answer comes while it is up and the loss
    // after it finds nothing open.
    if (count < 3) lose();
    stage.seconds(3);
  }
  answer();
  lose();
  stage.seconds(4);
  EXPECT_EQ(ServerSocket, 0) << "nobody wants to know anything";
  EXPECT_EQ(server.received(kBoard), 3);
}

// He sees nothing there as long as it has no answer.
TEST_F(OpenQuestionsTest, WhatASceneAsksFirstConnectsAtOnce) {
  for (const int from : {kFishingRoom, kMainHall}) {
    enter(from);
    connectTo(server);
    // The two rounds differ in what the new scene finds: a change from the room, or a hall whose
    // connection has just been lost.
    if (from == kMainHall) lose();
    const int before = server.received(kBoard);
    manager.UISwitchTo(kDragonNestHall);
    stage.frames();
    ask();
    // Six frames are the limit for "at once". Waiting for the other threads in each one keeps the
    // speed of the machine out of the count.
    for (int frames = 0; frames < 6 && server.received(kBoard) == before; ++frames) {
      awaitOtherThreads();
      stage.frames();
    }
    EXPECT_EQ(server.received(kBoard), before + 1) << from;
    answer();
  }
}

TEST_F(OpenQuestionsTest, WhatWaitsForAConnectionIsNotAskedAgain) {
  enter(kMainHall);
  LoginStatus = 2;  // the attempt takes a while
  // Asked three times while no connection is up, the question must still go out just once.
  for (int i = 0; i < 3; ++i) ask();
  connectTo(server);
  const int others = server.received(kAnyRequest);
  // A reply to something else shows that the connection works. It must not make the question go
  // out a second time.
  receive(MessageKey::kReply + kAnyRequest);
  manager.send(Request{kAnyRequest});
  ASSERT_TRUE(server.waitFor(kAnyRequest, others + 1));
  EXPECT_EQ(server.received(kBoard), 1);
}

TEST_F(OpenQuestionsTest, AGameConnectsByItselfAndThenHearsThem) {
  enter(kHoldem);
  view().server = 7;
  connectTo(server, 7);
  ask();
  ASSERT_TRUE(arrives(1));
  lose();
  // Long enough for a hall to have connected again; here the socket has to stay 0.
  stage.seconds(4);
  EXPECT_EQ(ServerSocket, 0);
  connectTo(server, 7);
  receive(MessageKey::kReply + kAnyRequest);
  EXPECT_TRUE(arrives(2));
}

TEST_F(OpenQuestionsTest, WhatAHallWantedToKnowIsNotAskedInARoom) {
  enter(kGoldDiamondHall);
  connectTo(server);
  ask();
  ASSERT_TRUE(arrives(1));
  manager.UISwitchTo(kFishingRoom);
  stage.frames();
  connectTo(server, 15);
  // In a game such a reply brings out the open questions. Here the count must stay at 1, since the
  // question belonged to the hall he has left.
  receive(MessageKey::kReply + kAnyRequest);
  stage.seconds(4);
  EXPECT_EQ(server.received(kBoard), 1);
}

TEST_F(OpenQuestionsTest, AServerThatEndsEachConnectionIsNotStormed) {
  enter(kMainHall);
  connectTo(server);
  server.on(kBoard, [](peer::Client& client, const Message&) { client.close(); });
  ask();
  // 60 steps of half a second make 30 seconds. More than 2 arrivals show that it keeps trying;
  // fewer than 11 show pauses of about three seconds on average.
  for (int i = 0; i < 60; ++i) {
    stage.seconds(0.5);
    manager.ask(Request{kBoard + 1});  // a hall that has heard of the loss
    awaitOtherThreads();
  }
  EXPECT_GT(server.received(kBoard), 2);
  EXPECT_LT(server.received(kBoard), 11);
}

// The contest may begin any moment, and he pays.
TEST_F(OpenQuestionsTest, AFarewellIsHeardAtOnceThoughTheLineHasBrokenTwice) {
  constexpr int kFarewell = ContestFarewell::kRequest;
  const auto isHeardWithin = [&](double seconds) {
    const int before = server.received(kFarewell);
    // At 60 frames a second, 0.1 seconds are 6 frames and 1.1 seconds are 66.
    for (int frames = 0; frames < 60 * seconds && server.received(kFarewell) == before; ++frames) {
      stage.frames();
      awaitOtherThreads();
    }
    return server.received(kFarewell) > before;
  };
  enter(kGoldDiamondHall);
  connectTo(server);
  ask();
  for (const int count : {1, 2}) {
    ASSERT_TRUE(arrives(count));
    lose();
  }
  // Two losses lie behind, after which an ordinary question would have to wait. The farewell must
  // go out within 6 frames, and be repeated soon after yet another loss.
  manager.contestFarewell().leave(30, 0);
  EXPECT_TRUE(isHeardWithin(0.1));
  server.closeAll();
  EXPECT_TRUE(isHeardWithin(1.1));
}

TEST_F(OpenQuestionsTest, AFarewellIsHeardOnTheWayIntoARoom) {
  constexpr int kFarewell = ContestFarewell::kRequest;
  enter(kGoldDiamondHall);
  connectTo(server);
  lose();
  LoginStatus = 2;  // the next attempt is under way, and fails
  manager.contestFarewell().leave(30, 0);
  manager.UISwitchTo(kFishingRoom);
  view().server = 15;
  session().g_enterRoomProgress = kAskedForAddress;
  loseConnection();
  // The failed attempt has not carried it, and it must not be forgotten either: the next
  // connection delivers it, once.
  EXPECT_EQ(server.received(kFarewell), 0);
  connectTo(server);
  EXPECT_TRUE(until([&] { return server.received(kFarewell) == 1; }));
}
