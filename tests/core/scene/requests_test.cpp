// Requests with and without a connection, against a game server.
#include "core/scene/pending_request.h"
#include "net/protocol/charge.h"
#include "net/protocol/desk_commands.h"
#include "net/protocol/hall.h"
#include "tests/core/scene/scene_test.h"
#include "tests/stage/other_threads.h"

namespace {

enum : int {
  kHallRefresh = 3,
  kMailList = 12,
  kCharge = 20,
  kDeskCommand = 25,
  kReconnect = 28,
  kBoard = 43,
  kConnectGame = 110,
};

// The session key of 7 is set so that the tests can see which key a login sends. netStates
// collects what is told of the connection: 1 for a new one, -1 for a loss.
class RequestsTest : public SceneTest {
 protected:
  RequestsTest() {
    UserData::getInstance().userId = 1001;
    UserData::getInstance().sessionKey = 7;
    engine::subscribe(listener, events::kNetState,
                      [this](const engine::Event& event) { netStates.push_back(*event.as<int>()); });
  }

  // Makes a server available without connecting to it: the connection is opened by the first
  // request that needs one. The server has to accept logins before its port is handed over.
  void openServer(int serverType) {
    server.acceptLogins();
    manager.setConnectInfo(serverType, "127.0.0.1", "", server.port());
    LoginStatus = 1;
  }

  // The using declaration makes goOut callable from the tests, which claim a request without a
  // real screen behind it.
  struct Claim : PendingRequest {
    using PendingRequest::goOut;
  } claim;
  engine::Owner listener;
  std::vector<int> netStates;
  peer::GameServer server;
};

}  // namespace

// The login goes first, then the refresh of the hall, then what was kept, in the order in which it
// was sent. Anything sent before the login would reach a server that does not know the player yet.
TEST_F(RequestsTest, WithoutAConnectionTheyFollowANewLoginInOrder) {
  enter(kMainHall);
  openServer(0);
  manager.send(Request{kAnyRequest});
  manager.send(Request{kBoard});
  EXPECT_TRUE(until([&] { return !netStates.empty(); }));
  ASSERT_TRUE(server.waitFor(kBoard));
  EXPECT_EQ(server.received(), (Ids{kReconnect, kHallRefresh, kAnyRequest, kBoard}));
  EXPECT_EQ(netStates, Ids{1});
  EXPECT_EQ(server.last<mtPtclReconnect_body>(kReconnect).iSessionKey, 7);
  EXPECT_TRUE(scene().isWaiting);  // for the refresh
}

// Each dialog stands for one failed login and each tap allows one more, so 100 taps make 101
// logins. A login that repeated itself would raise the count.
TEST_F(RequestsTest, AServerThatHangsUpOnWhomItLetsInIsAskedAgainOnlyWhenThePlayerWantsIt) {
  constexpr int kTimes = 100;
  enter(kMainHall);
  openServer(0);
  server.on(kReconnect, [](peer::Client& client, const Message&) {
    client.send(mtPtclReconnect_resp{.sResult = OK, .iSessionKey = 8});
    client.close();
  });
  manager.send(Request{kAnyRequest});
  for (int i = 0; i < kTimes; ++i) {
    ASSERT_TRUE(until([this] { return !view().dialogs.empty(); }));
    view().confirm();
  }
  EXPECT_TRUE(until([this] { return !view().dialogs.empty(); }));
  EXPECT_EQ(server.received(kReconnect), kTimes + 1);
}

// The new connection asks for the refresh by itself, and one is already kept. They have to become
// one, ahead of kBoard.
TEST_F(RequestsTest, AHallRefreshThatWaitsIsNotAskedForTwice) {
  enter(kMainHall);
  openServer(0);
  manager.send(kHallRefresh, mtPtclHallRefresh_body{});
  manager.send(Request{kBoard});
  EXPECT_TRUE(until([&] { return server.received(kBoard) == 1; }));
  EXPECT_EQ(server.received(), (Ids{kReconnect, kHallRefresh, kBoard}));
}

TEST_F(RequestsTest, ASideGameConnectsToItsOwnServer) {
  enter(kHoldem);
  view().server = 7;
  openServer(7);
  manager.send(Request{kAnyRequest});
  EXPECT_TRUE(until([&] { return server.received(kAnyRequest) == 1; }));
  EXPECT_EQ(server.received(), (Ids{kConnectGame, kAnyRequest}));
  EXPECT_EQ(manager.getCurSceneType(), kHoldem);
}

// The late reply (0x8000 + 28) makes the manager send what it has kept, though there is no
// connection. Both requests must be kept once more, in order, and the new login uses the key 8
// from that reply.
TEST_F(RequestsTest, WhatIsLostAgainWhileItIsSentIsKeptAnew) {
  enter(kDragonNestHall);
  manager.send(Request{kAnyRequest});
  manager.send(Request{kBoard});
  openServer(0);
  receive(0x801C, mtPtclReconnect_resp{.sResult = OK, .iSessionKey = 8});  // of a connection that is gone
  EXPECT_TRUE(until([&] { return server.received(kBoard) == 1; }));
  EXPECT_EQ(server.received(), (Ids{kReconnect, kAnyRequest, kBoard}));
  EXPECT_EQ(server.last<mtPtclReconnect_body>(kReconnect).iSessionKey, 8);
}

// The network thread tells of a loss a frame later; whoever presses a button in between starts a new attempt.
TEST_F(RequestsTest, TheNewsOfAnOldLossLeavesAloneWhatWaitsForTheNewConnection) {
  // If he was waiting before the loss, the wait ends with a dialog, since no answer can come. If
  // the wait began after it, it belongs to the new connection and must go on without a dialog.
  // kBoard arrives once in both cases.
  for (const bool waitsFromBefore : {false, true}) {
    enter(kGoldDiamondHall);
    connectTo(server);
    const int before = server.received(kBoard);
    if (waitsFromBefore) manager.sendAndWait(Request{kAnyRequest});
    breakConnection();
    waitsFromBefore ? manager.send(Request{kBoard}) : manager.sendAndWait(Request{kBoard});
    stage.frames();
    EXPECT_EQ(scene().isWaiting, !waitsFromBefore);
    EXPECT_EQ(view().dialogs.empty(), !waitsFromBefore) << "nobody answers what was asked before";
    EXPECT_TRUE(until([&] { return server.received(kBoard) == before + 1; }));
  }
}

TEST_F(RequestsTest, ANewConnectionRefreshesTheMainHallWithoutAQuestion) {
  constexpr int kHallRefresh = 3;
  enter(kMainHall);
  connectTo(server);
  ASSERT_TRUE(server.waitFor(kHallRefresh));
  manager.showWait(true);
  breakConnection();
  manager.send(Request{kBoard});
  stage.frames();
  EXPECT_TRUE(scene().isWaiting);
  EXPECT_TRUE(view().dialogs.empty());
  EXPECT_TRUE(until([&] { return server.received(kHallRefresh) == 2; }));
}

// The app was away: the new connection has waited for it in vain, and both are heard of only now.
TEST_F(RequestsTest, WhatTheNextConnectionWillBringIsNotLostWithAnOlderOne) {
  enter(kMainHall);
  claim.goOut(kBoard);
  manager.send(Request{kBoard});
  receive(mtPtclReconnect_resp{.sResult = OK, .iSessionKey = 7});
  hearOfLoss();
  EXPECT_TRUE(manager.isKept(kBoard));
  EXPECT_TRUE(claim.isOut()) << "a second press would claim it twice";
}

// Pings are answered, other replies come: only this one is missing.
TEST_F(RequestsTest, WhatIsLeftUnansweredForAMinuteEndsTheConnection) {
  enter(kGoldDiamondHall);
  claim.goOut(kBoard);
  stage.seconds(100);
  connectTo(server);
  stage.seconds(58);
  EXPECT_TRUE(claim.isOut()) << "without a connection nobody could answer";
  manager.showWait(true);
  stage.seconds(4);
  EXPECT_TRUE(claim.isOut()) << "the wait layer decides";
  EXPECT_GT(ServerSocket, 0);
  manager.showWait(false);
  stage.seconds(1.1);
  EXPECT_FALSE(claim.isOut());
  EXPECT_EQ(ServerSocket, 0);
  EXPECT_EQ(netStates, (Ids{1, -1}));
}

// The claim was made to the hall's server. After 61 seconds it is released, but the connection now
// belongs to the game and has to stay.
TEST_F(RequestsTest, AGameIsNotCutOffForWhatTheHallHasLeftUnanswered) {
  enter(kGoldDiamondHall);
  connectTo(server);
  claim.goOut(kBoard);
  enter(kHoldem, kGoldDiamondHall);
  view().server = 7;
  connectTo(server, 7);
  stage.seconds(61);
  EXPECT_FALSE(claim.isOut());
  EXPECT_GT(ServerSocket, 0);
}

// Of what was kept in the game only the payment report goes on to the hall, ahead of the hall's
// own request. By way of the login scene even that is dropped, as another player may log in there.
TEST_F(RequestsTest, WhatAGameHasAskedForIsNotSentToTheHall) {
  struct {
    int to;
    Ids sent;
  } const cases[] = {{kGoldDiamondHall, {kReconnect, kCharge, kBoard}}, {kLoginScene, {kReconnect, kBoard}}};
  for (const auto& [to, sent] : cases) {
    peer::GameServer hall;
    enter(kHoldem);
    LoginStatus = 2;  // its server doesn't answer
    manager.send(Request{kAnyRequest});
    manager.send(mtPctlCharge_body{});
    LoginStatus = 1;
    manager.UISwitchTo(to);
    hall.acceptLogins();
    manager.setConnectInfo(0, "127.0.0.1", "", hall.port());
    manager.send(Request{kBoard});
    EXPECT_TRUE(until([&] { return hall.received(kBoard) == 1; }));
    EXPECT_EQ(hall.received(), sent);
    // Each round has its own server, so the connection is ended before that one goes out of scope.
    SocketThread::getInstance().net_error(-1);
  }
}

TEST_F(RequestsTest, ARefusedLoginLeadsToTheLoginScene) {
  struct {
    Result result;
    std::string text;
  } const cases[] = {{FAIL_PWD, texts::failure(FAIL_PWD)},
                     {FAIL_SERVER_MAINTENACE, "Closed today"},
                     {FAIL_CHARGE_VER, "Closed today"}};
  for (const auto& [result, text] : cases) {
    enter(kGoldDiamondHall);
    openServer(0);
    UserData::getInstance().sessionKey = 7;
    server.answer(kReconnect, mtPtclReconnect_resp{.sResult = result, .pcNotice = "Closed today"});
    manager.sendAndWait(Request{kAnyRequest});
    EXPECT_TRUE(until([&] { return !view().dialogs.empty(); }));
    EXPECT_EQ(view().text(), text);
    EXPECT_FALSE(scene().isWaiting);
    EXPECT_EQ(ServerSocket, 0);
    // A timer's request must not start another login behind the dialog. The final count shows it:
    // three rounds, three logins.
    manager.ask(Request{kAnyRequest});  // by a timer, while he reads
    for (int i = 0; i < 4; ++i) stage.seconds(1), awaitOtherThreads();
    view().confirm();
    EXPECT_EQ(manager.getCurSceneType(), kLoginScene);
  }
  EXPECT_EQ(server.received(), Ids(std::size(cases), kReconnect));
}

// 4088 bytes is the longest body that is sent; 4089 and -1 are dropped, and so is a desk command
// while g_norFishingToComp is set. The last request is the one that fits, so its arrival shows
// that nothing came before it.
TEST_F(RequestsTest, BodiesThatDoNotFitAndCommandsToADeskThatIsLeftAreNotSent) {
  enter(kFishingRoom);
  connectTo(server);
  const std::vector<char> body(5000);
  manager.send_withhead(kMailList, body.data(), 4089);
  manager.send_withhead(kMailList, body.data(), -1);
  session().g_norFishingToComp = 1;
  manager.send(E_CMD_FL_DESK_RESTORE);
  session().g_norFishingToComp = 0;
  manager.send_withhead(kMailList, body.data(), 4088);
  EXPECT_TRUE(server.waitFor(kMailList));
  EXPECT_EQ(server.received(kMailList), 1);
  EXPECT_EQ(server.received(kDeskCommand), 0);
}
