// The wait layer: who keeps it over the screen, and what takes it off.
#include "core/scene/waits.h"

#include "net/protocol/charge.h"
#include "net/protocol/hall.h"
#include "tests/core/scene/scene_test.h"

namespace {

// Checks when the wait layer lies over a scene and what takes it off. A wait belongs either to a
// view, through waits().begin, or to an answer that the core has asked for, through sendAndWait or
// enterGame. The first ends when that view hears its answer or leaves, the second when the reply
// arrives; a lost line, the background and a scene change can end both.
constexpr int kBoard = 43;

class WaitsTest : public SceneTest {
 protected:
  WaitsTest() { enter(kGoldDiamondHall); }

  bool isWaiting() { return scene().isWaiting; }
  Waits& waits() { return manager.waits(); }

  const std::shared_ptr<StandInView> window = std::make_shared<StandInView>(),
                                     other = std::make_shared<StandInView>();
  peer::GameServer server;
};

}  // namespace

TEST_F(WaitsTest, TheLayerStaysUntilTheLastViewHasHeardItsAnswerOrLeft) {
  waits().begin(*window);
  waits().begin(*other);
  // Beginning twice does not count twice: a single left() ends the wait of this view below.
  waits().begin(*other);
  waits().heard(view());
  EXPECT_TRUE(isWaiting()) << "the hall's own answers are nobody else's";
  waits().heard(*window);
  EXPECT_TRUE(isWaiting());
  waits().left(*other);
  EXPECT_FALSE(isWaiting());

  manager.showWait(true);
  waits().left(*window);
  EXPECT_TRUE(isWaiting()) << "it had not waited";
  waits().heard(*window);
  EXPECT_FALSE(isWaiting()) << "nobody in particular waits for any answer";
}

TEST_F(WaitsTest, WhatTheCoreHasAskedForIsWaitedForWhateverElseComes) {
  connectTo(server);
  manager.sendAndWait(Request{kBoard});
  waits().heard(view());
  // A reply has the id of its request plus 0x8000. This one answers 133, so the wait for 0x8000 +
  // 43 goes on.
  receive(0x8000 + kAnyRequest);
  EXPECT_TRUE(isWaiting());
  receive(0x8000 + kBoard);
  EXPECT_FALSE(isWaiting());

  manager.enterGame(7);
  waits().heard(view());
  EXPECT_TRUE(isWaiting()) << "nobody chooses another game meanwhile";
  // A refusal ends the wait too, or the player would be stuck under the layer.
  receive(mtGetGameAddr_resp{.sResult = FAIL_SYSTEM});
  EXPECT_FALSE(isWaiting());
}

// The line may break any time, and nobody answers what was asked for over the old one.
TEST_F(WaitsTest, ALossEndsTheWaitsOfThoseWhoHadAskedBefore) {
  connectTo(server);
  waits().begin(*window);
  breakConnection();
  // Asked after the line broke but before the news of it is handled. The news ends the older wait
  // of the window and must leave this one alone.
  manager.sendAndWait(Request{kBoard});
  stage.frames();
  EXPECT_TRUE(view().dialogs.empty());
  EXPECT_TRUE(until([&] { return server.received(kBoard) == 1; }));
  EXPECT_TRUE(isWaiting()) << "the answer is still to come";
  receive(0x8000 + kBoard);
  EXPECT_FALSE(isWaiting());

  waits().begin(*window);
  hearOfLoss();
  EXPECT_TRUE(isWaiting()) << "old news: the connection of now will bring its answer";
  receive(mtPtclReconnect_resp{.sResult = OK, .iSessionKey = 7});
  EXPECT_FALSE(isWaiting()) << "a new connection has taken the place of one that nobody had told of";

  waits().begin(*window);
  // Here the line really is cut before the news comes, so the wait ends and the player is told.
  SocketThread::getInstance().net_error(-1);
  loseConnection();
  EXPECT_FALSE(isWaiting());
  EXPECT_EQ(view().text(), texts::get("WARN_NET_RETRY"));
}

// It keeps the layer until its new connection is there, or until it gives up.
TEST_F(WaitsTest, AGameThatConnectsItselfLetsNobodyWaitForWhatIsLost) {
  enter(kHoldem);
  view().server = 7;
  view().connectsItself = true;
  connectTo(server, 7);
  waits().begin(*window);
  SocketThread::getInstance().net_error(-1);
  loseConnection();
  EXPECT_TRUE(isWaiting());
  // The game now waits on its own account, so the layer outlasts the reconnecting and goes only
  // when this view has heard its answer.
  waits().begin(view());
  manager.send(Request{kBoard});
  EXPECT_TRUE(until([&] { return server.received(kBoard) == 1; }));
  EXPECT_TRUE(isWaiting()) << "for the table";
  waits().heard(view());
  EXPECT_FALSE(isWaiting());
}

TEST_F(WaitsTest, WhatWasDroppedInTheBackgroundIsNotWaitedFor) {
  enter(kFishingRoom);
  waits().begin(*window);
  manager.sendAndWait(Request{kBoard});
  // A fishing room drops the messages that came in the background, so neither wait could count on
  // its answer. Both end on the return, before any frame passes.
  manager.enterBackGroud();
  manager.enterForeGroud();
  EXPECT_FALSE(isWaiting());
}

TEST_F(WaitsTest, ASceneBeginsWithoutTheWaitsOfTheLastOne) {
  waits().begin(*window);
  manager.UISwitchTo(kMainHall);
  EXPECT_FALSE(isWaiting());
  waits().begin(*other);  // a message of the same frame: it leaves with the old scene
  waits().left(*other);
  EXPECT_FALSE(isWaiting());
}
