// The way from a hall to a game server, and what the player sees when it is closed to him or breaks off.
#include "net/protocol/hall.h"
#include "tests/core/scene/scene_test.h"

namespace {

// Drives the scene manager along the ways to a game server and back, and checks where the player
// ends up, which dialog he reads and which messages the peer servers received. Some tests let hall
// and game answer over a connection; others hand a reply straight in with receive, which fixes the
// order of events. The entry to a room is tracked in session().g_enterRoomProgress: it decides
// which replies count and what is resumed after a loss. A dialog usually stands between a failure
// and the change of scene, so the tests confirm or cancel it before they look at the scene.
enum : int { kGetAddress = 109, kConnectGame = 110 };

class GameServersTest : public SceneTest {
 protected:
  // The room is handed over after the scene has been entered and is shared with the caller, who
  // sets its flags before an event and reads its calls afterwards. A new one is made per call, so
  // what an earlier case recorded does not leak into the next.
  std::shared_ptr<StandInRoom> enterRoomScene() {
    enter(kFishingRoom, kMainHall);
    auto room = std::make_shared<StandInRoom>(view());
    manager.setFishingRoom(room);
    return room;
  }

  peer::GameServer hall, game;
};

}  // namespace

TEST(ServerTypes, EveryRoomHasItsServer) {
  // The pairs sit at the edges of ranges: 1 and 10 both give 15, while 11 already gives 3. Ids
  // beyond the last range, such as 68, and negative ones give 0, the type under which the hall's
  // address is set further below.
  const std::pair<int, int> cases[] = {{0, 0},   {1, 15},  {10, 15}, {11, 3},  {12, 2}, {21, 2},
                                       {22, 16}, {25, 5},  {27, 13}, {29, 14}, {30, 2}, {38, 2},
                                       {39, 17}, {47, 17}, {48, 18}, {67, 18}, {68, 0}, {-1, 0}};
  for (const auto& [room, server] : cases) EXPECT_EQ(SceneMgr::getServerTypeByRoomId(room), server) << room;
}

TEST_F(GameServersTest, ASideGameIsEnteredOverTheServerThatTheHallNames) {
  enter(kMainHall);
  connectTo(hall);
  game.acceptLogins(1001, 9);
  mtGetGameAddr_resp address{.sResult = OK, .usPort = game.port(), .pcHost = "127.0.0.1", .iGameType = 9};
  // A reply has the number of its request plus 0x8000: 109 is 0x6D, so this one is 0x806D, which
  // other tests hand in directly.
  hall.on(kGetAddress,
          [&](peer::Client& client, const Message&) { client.send(0x8000 + kGetAddress, address); });
  manager.enterGame(9);
  EXPECT_TRUE(scene().isWaiting);
  EXPECT_TRUE(until([&] { return manager.getCurSceneType() == kBullPoker; }));
  EXPECT_EQ(hall.last<mtGetGameAddr_invoke>(kGetAddress).iGameType, 9);
  EXPECT_EQ(game.received(), Ids{kConnectGame});
  EXPECT_EQ(manager.getServerType(), 9);
  EXPECT_EQ(UserData::getInstance().sessionKey, 9);
  receive(0x8000 + kGetAddress, address);  // of a second tap
  // This request takes the same connection, so once it has arrived, a second login caused by the
  // repeated address would have been received as well.
  manager.send(Request{kAnyRequest});
  EXPECT_TRUE(game.waitFor(kAnyRequest));
  EXPECT_EQ(game.received(), (Ids{kConnectGame, kAnyRequest})) << "he is there already";
}

TEST_F(GameServersTest, WhoIsNotLetIntoASideGameAsItsServerIsGoneIsToldSo) {
  enter(kMainHall);
  connectTo(hall);
  // None of the peer servers listens on port 1, so the address is accepted but the connection to
  // it fails. Confirming the dialog must lead back to the hall, which shows in a second refresh
  // request there.
  hall.answer(mtGetGameAddr_resp{.sResult = OK, .usPort = 1, .pcHost = "127.0.0.1", .iGameType = 9});
  manager.enterGame(9);
  ASSERT_TRUE(until([&] { return view().text() == texts::get("WARN_NET_RETRY"); }));
  view().confirm();
  EXPECT_TRUE(until([&] { return hall.received(mtPtclHallRefresh_body::kId) == 2; }));
}

TEST_F(GameServersTest, TheRoomLogsInOnceItsServerHasLetThePlayerIn) {
  enter(kMainHall);
  // Room 28 lies on server 14. enterRoom only notes that target; the steps that follow are driven
  // by the replies below, without a server that could change their timing.
  manager.enterRoom(28, 4);
  stage.frames();
  EXPECT_EQ(manager.getUISwitchToServerType(), 14);
  session().g_enterRoomProgress = kAskedForAddress;
  EXPECT_EQ(manager.getServerTypeByScene(), 0);                        // the hall still has to be asked
  // Type 9 is not the awaited 14, so the progress has to stay where it is. Otherwise the room
  // would go on with the address of another game.
  receive(0x806D, mtGetGameAddr_resp{.sResult = OK, .iGameType = 9});  // of a side game, asked for before
  EXPECT_EQ(session().g_enterRoomProgress, kAskedForAddress);
  receive(0x806D, mtGetGameAddr_resp{.sResult = OK, .iDeskId = 6, .iGameType = 14, .iRoomId = 28});
  EXPECT_EQ(session().g_enterRoomProgress, kConnecting);
  // The address named desk 6 and the login names 77. The desk of the login is the one that is
  // kept.
  receive(0x806E, mtConnectGame_resp{.iResult = OK, .iSessionKey = 8, .iDeskId = 77});
  EXPECT_EQ(session().g_enterRoomProgress, kConnected);
  EXPECT_EQ(UserData::getInstance().deskId, 77);
  EXPECT_EQ(manager.getCurSceneType(), kFishingRoom);
}

// Without one nobody could log in again after the next loss.
TEST_F(GameServersTest, AReplyWithoutASessionKeyLeavesTheOldOne) {
  enter(kMainHall);
  UserData::getInstance().sessionKey = 7;
  // Both replies that can bring a key are tried, and both report OK: success alone does not make 0
  // or -1 a key worth storing.
  for (const int key : {0, -1}) {
    receive(mtConnectGame_resp{.iResult = OK, .iSessionKey = key});
    receive(mtPtclReconnect_resp{.sResult = OK, .iSessionKey = key});
    EXPECT_EQ(UserData::getInstance().sessionKey, 7) << key;
  }
}

TEST_F(GameServersTest, ARefusedPlayerReturnsToTheHallHeCameFrom) {
  // An ordinary failure leads back to the scene he came from. The main hall takes its place if he
  // came from the login or is refused in the main hall itself, as in the last two cases. An
  // expired session key overrides this column and leads to the login.
  struct {
    int from, at, to;
  } const cases[] = {{kDragonNestHall, kFishingRoom, kDragonNestHall},
                     {kMainHall, kFishingRoom, kMainHall},
                     {kLoginScene, kHoldem, kMainHall},
                     {kDragonNestHall, kMainHall, kMainHall}};
  for (const auto& [from, at, to] : cases)
    for (const int reply : {0x806D, 0x806E})
      for (const int result : {FAIL_SYSTEM, FAIL_SESSION_KEY}) {
        if (reply == 0x806D && at == kHoldem) continue;  // nobody asks there
        // enter takes the current scene first and the previous one second, the reverse of the
        // order in the table.
        enter(at, from);
        session().g_enterRoomProgress = kAskedForAddress;
        // The address reply keeps its result in 16 bits, and braces do not allow an int to be
        // narrowed silently, hence the cast on this side alone.
        reply == 0x806D ? receive(reply, mtGetGameAddr_resp{.sResult = static_cast<std::int16_t>(result)})
                        : receive(reply, mtConnectGame_resp{.iResult = result});
        EXPECT_EQ(view().text(), texts::failure(result));
        view().confirm();
        const bool isExpired = result == FAIL_SESSION_KEY;
        EXPECT_EQ(manager.getCurSceneType(), isExpired ? kLoginScene : to) << from << " " << at;
      }
}

TEST_F(GameServersTest, WhoeverSaysThatTheRoomsHaveChangedTheLoginLoadsThemAnew) {
  const std::function<void()> cases[] = {
      [this] { receive(mtPtclReconnect_resp{.sResult = FAIL_ROOM_CFG}); },
      [this] { receive(mtGetGameAddr_resp{.sResult = FAIL_ROOM_CFG, .iGameType = 9}); },
      [this] { receive(mtConnectGame_resp{.iResult = FAIL_ROOM_CFG}); },
  };
  for (const auto& refuse : cases) {
    enter(kMainHall);
    // Cleared for each case, so that a flag left by the previous refusal cannot make this one
    // pass.
    UserData::getInstance().reloadRooms = false;
    refuse();
    EXPECT_EQ(view().text(), texts::failure(FAIL_ROOM_CFG));
    view().confirm();
    EXPECT_EQ(manager.getCurSceneType(), kLoginScene);
    EXPECT_TRUE(UserData::getInstance().reloadRooms);
  }
}

TEST_F(GameServersTest, MaintenanceWithoutAWordIsPutIntoWords) {
  enter(kMainHall);
  // The broadcast carries no notice, so the general text for this failure has to stand in. When
  // there is a notice, that is what the player reads, as the next test expects.
  receive(mtPtclServerMaintenace_bc{});
  EXPECT_EQ(view().text(), texts::failure(FAIL_SERVER_MAINTENACE));
}

// Whatever the servers, the line and he himself do until he has read it.
TEST_F(GameServersTest, WhyThePlayerIsSentAwayIsTheLastWord) {
  const mtPtclServerMaintenace_bc closed{.pcNotice = "Closed until noon"};
  const auto hearNotice = [&] { receive(closed); };
  const auto beRefused = [&] { receive(mtConnectGame_resp{.iResult = FAIL_GAME_CLOSE}); };
  const auto beReplaced = [&] { receive(mtConnectGame_resp{.iResult = FAIL_REPLACE}); };
  const auto giveUp = [&] { manager.sendAway("Nobody answers"); };
  struct {
    int at;
    std::function<void()> beSentAway;
    std::string text;
    int to;
  } const cases[] = {
      {kMainHall, hearNotice, closed.pcNotice, kLoginScene},
      {kGoldDiamondHall, beReplaced, texts::failure(FAIL_REPLACE), kLoginScene},
      {kFishingRoom, hearNotice, closed.pcNotice, kLoginScene},
      {kFishingRoom, beRefused, texts::failure(FAIL_GAME_CLOSE), kMainHall},
      {kBullPoker, beReplaced, texts::failure(FAIL_REPLACE), kLoginScene},
      {kBullPoker, giveUp, "Nobody answers", kMainHall},
  };
  for (const auto& [at, beSentAway, text, to] : cases) {
    SCOPED_TRACE(testing::Message() << text << " in " << at);
    enter(at, kMainHall);
    // A marker: an attempt to connect would change the value, so finding 1 again after all the
    // events below shows that none was started.
    LoginStatus = 1;
    beSentAway();
    // From here on everything competes with the first reason: a wait sign, a request, a loss, two
    // more refusals and a trip to the background. None may add a dialog, replace the text or
    // change where the confirmation leads.
    manager.showWait(true);
    manager.send(Request{kAnyRequest});
    hearOfLoss();
    beRefused();
    receive(mtGetGameAddr_resp{.sResult = FAIL_GAME_CLOSE, .iGameType = 9});
    manager.enterBackGroud();
    manager.enterForeGroud();
    EXPECT_EQ(LoginStatus, 1) << "nothing connects";
    EXPECT_FALSE(scene().isWaiting);
    ASSERT_EQ(view().dialogs.size(), 1u);
    EXPECT_EQ(view().text(), text);
    view().confirm();
    EXPECT_EQ(manager.getCurSceneType(), to);
  }
}

// His duel begins while he reads, or has begun in this very frame.
TEST_F(GameServersTest, WhoHasToLogInReadsSoAlsoInTheRoomThatOpensMeanwhile) {
  // Queued rather than received at once, so the refusal is handled in a later frame. Without a
  // frame in between, it meets the change of scene in the same one, and the dialog must still be
  // readable in the room.
  const auto refuse = [this] { queue(0x801C, mtPtclReconnect_resp{.sResult = FAIL_SESSION_KEY}); };
  for (const bool isInTheSameFrame : {false, true}) {
    enter(kGoldDiamondHall);
    refuse();
    if (!isInTheSameFrame) stage.frames();
    manager.enterRoom(30);
    stage.frames(3);
    EXPECT_EQ(manager.getCurSceneType(), kFishingRoom);
    ASSERT_EQ(view().text(), texts::failure(FAIL_SESSION_KEY));
    view().confirm();
    EXPECT_EQ(manager.getCurSceneType(), kLoginScene);
  }
}

TEST_F(GameServersTest, ASideGameThatAnswersLateLeavesThePlayerInHisRoom) {
  for (const int result : {OK, FAIL_GAME_CLOSE}) {
    enter(kMainHall);
    connectTo(hall);
    // The servers live through both rounds and keep counting, so each round compares with the
    // numbers it found at its start.
    const int asked = game.received(kConnectGame), before = hall.received(kGetAddress);
    game.answer(mtConnectGame_resp{.iResult = result});
    // Must come before the address is handed in, since that address sets off the login whose
    // answer is to be late.
    game.keepBack(kConnectGame);
    receive(mtGetGameAddr_resp{.sResult = OK, .usPort = game.port(), .pcHost = "127.0.0.1", .iGameType = 9});
    ASSERT_TRUE(game.waitFor(kConnectGame, asked + 1));
    manager.enterRoom(1);
    stage.frames();
    session().g_enterRoomProgress = kAskedForAddress;
    // Room 1 lies on server 15, so this is the room's own question. It has to reach the hall even
    // though the side game's answer comes in between, be it a welcome or a refusal.
    manager.sendGetGameAddr(15, 1, 0);
    receive(mtGetGameAddr_resp{.sResult = FAIL_GAME_CLOSE, .iGameType = 9});  // of a second tap
    game.release();
    EXPECT_TRUE(until([&] { return hall.received(kGetAddress) > before; }));
    EXPECT_EQ(manager.getCurSceneType(), kFishingRoom);
    EXPECT_TRUE(view().dialogs.empty());
    // Breaks off what this round has connected before the next one enters the hall.
    SocketThread::getInstance().net_error(-1);
  }
}

TEST_F(GameServersTest, ARoomThatIsClosedToThePlayerTellsHimWhy) {
  enter(kMainHall);
  view().checkingRoom = true;
  // Too little gold is explained with the minimum of room 1, and the mark set above is taken off
  // again. The second refusal brings its own notice, which replaces the standard text, and as
  // maintenance it sends him to the login.
  receive(0x8031, mtPtclCheckRoom_resp{.sResult = FAIL_GOLD_NOT_ENOUGH, .sRoomId = 1});
  EXPECT_EQ(view().text(), texts::get("LROOM_ERR_2", FishData::getInstance().getRoomReqGoldMin(1)));
  EXPECT_FALSE(view().checkingRoom);
  receive(0x8031, mtPtclCheckRoom_resp{.sResult = FAIL_SERVER_MAINTENACE, .sRoomId = 1, .pcNotice = "Full"});
  EXPECT_EQ(view().text(), "Full");
  view().confirm();
  EXPECT_EQ(manager.getCurSceneType(), kLoginScene);
}

// What a scene that waits for an answer offers when the connection is lost.
TEST_F(GameServersTest, EachSceneOffersItsOwnWayOutOfALostConnection) {
  // mayRetry says whether the dialog is a question that can also be cancelled. Where it is not,
  // the 0 under cancelled is a filler that is not compared, as the loop skips that round.
  struct {
    int at;
    bool mayRetry;
    int confirmed, cancelled;
  } const cases[] = {
      {kLoginScene, false, kLoginScene, 0},
      {kMainHall, true, kMainHall, kLoginScene},
      {kDragonNestHall, true, kDragonNestHall, kMainHall},
      {kGoldDiamondHall, true, kGoldDiamondHall, kMainHall},
      {kSlotMachine, false, kMainHall, 0},
      {kFruitMachine, false, kMainHall, 0},
  };
  for (const auto& [at, mayRetry, confirmed, cancelled] : cases)
    for (const bool isConfirmed : {true, false}) {
      if (!isConfirmed && !mayRetry) continue;
      enter(at, kMainHall);
      loseConnection();
      EXPECT_TRUE(view().dialogs.empty()) << "nobody waits in " << at;
      // The same loss has just passed in silence. The wait sign alone makes the difference between
      // a loss nobody notices and one that needs a dialog.
      manager.showWait(true);
      loseConnection();
      ASSERT_EQ(view().text(), texts::get("WARN_NET_RETRY")) << at;
      EXPECT_EQ(view().dialogs.back().isQuestion, mayRetry);
      if (mayRetry) {  // something else connects meanwhile, and is cut off, too
        manager.showWait(true);
        loseConnection();
        EXPECT_EQ(view().dialogs.size(), 1u) << at;
      }
      EXPECT_FALSE(scene().isWaiting);
      isConfirmed ? view().confirm() : view().cancel();
      EXPECT_EQ(manager.getCurSceneType(), isConfirmed ? confirmed : cancelled) << at;
      // Retrying repeats what he was waiting for, so the sign comes back. After the other ways out
      // nothing is pending.
      EXPECT_EQ(scene().isWaiting, isConfirmed && mayRetry) << "asked again in " << at;
    }
}

TEST_F(GameServersTest, AGameThatConnectsItselfIsLeftToIt) {
  enter(kLandlord);
  // The view is told of the loss by onLinkError and deals with it alone; the manager must not put
  // its own dialog on top.
  view().connectsItself = true;
  loseConnection();
  EXPECT_EQ(view().calls, Calls{"onLinkError"});
  EXPECT_TRUE(view().dialogs.empty());
}

TEST_F(GameServersTest, ALostRoomGoesOnFromWhereItWas) {
  // If the player was in the room and it needs a restore, he is told first and the restore follows
  // his confirmation. A room that is ready but not entered logs in again without a word, and one
  // that is not ready only drops its user data. A contest is not resumed: he goes to the main
  // hall.
  struct {
    bool entered, ready, needsRestore;
    int isContest;
    std::string text;
    Calls calls;  // after the confirmation
  } const cases[] = {
      {true, true, true, 0, texts::get("LOGIN_OVERTIME"), {"clearUserInfoArray", "restore"}},
      {true, true, false, 0, "", {"clearUserInfoArray"}},
      {false, true, true, 0, "", {"clearUserInfoArray", "sendLoginRoom"}},
      {false, false, true, 0, "", {"clearUserInfoArray"}},
      {true, true, true, 1, texts::get("WARN_NET_RETRY"), {"clearUserInfoArray"}},
  };
  for (const auto& [entered, ready, needsRestore, isContest, text, calls] : cases) {
    const auto room = enterRoomScene();
    room->entered = entered;
    room->ready = ready;
    room->needsRestore = needsRestore;
    session().g_norFishingToComp = isContest;
    loseConnection();
    EXPECT_EQ(view().text(), text);
    if (!text.empty()) view().confirm();
    EXPECT_EQ(room->calls, calls);
    EXPECT_EQ(manager.getCurSceneType(), isContest ? kMainHall : kFishingRoom);
  }
}

TEST_F(GameServersTest, ABrokenEntryToARoomGoesOnWithTheStepThatWasReached) {
  UserData::getInstance().sessionKey = 7;
  game.acceptLogins();
  hall.acceptLogins();
  // Both addresses are given in advance, under 0 for the hall and 15 for the room's server, so
  // that a retry can connect to either one.
  manager.setConnectInfo(0, "127.0.0.1", "", hall.port());
  manager.setConnectInfo(15, "127.0.0.1", "", game.port());
  manager.setUISwitchToServerType(15);

  const auto room = enterRoomScene();
  room->ready = true;
  // The progress is written after the connection has ended and before the loss is handled, so the
  // handling finds exactly the step under test.
  const auto breakOffAt = [&](int progress) {
    SocketThread::getInstance().net_error(-1);
    session().g_enterRoomProgress = progress;
    loseConnection();
    view().confirm();
  };
  // While the address is still unknown, the hall is asked again. Once it is known, the retry goes
  // straight to the game server, which gets nothing but the login. After that login only the
  // room's own login is left to repeat.
  breakOffAt(kAskedForAddress);
  EXPECT_TRUE(until([&] { return hall.received(kGetAddress) == 1; }));
  breakOffAt(kAddressKnown);
  EXPECT_TRUE(until([&] { return session().g_enterRoomProgress == kConnected; }));
  EXPECT_EQ(game.received(), Ids{kConnectGame});
  breakOffAt(kConnected);
  EXPECT_EQ(room->calls.back(), "sendLoginRoom");

  // The room is already connecting elsewhere, so the end of an older connection is no reason for a
  // dialog.
  session().g_enterRoomProgress = kConnecting;
  LoginStatus = 2;
  hearOfLoss();  // of the hall's connection, which was left
  EXPECT_TRUE(view().dialogs.empty());

  // Cancelling ends the entry in both cases, so the progress is reset; only the destination
  // depends on the step that was reached.
  for (const auto& [progress, otherwise] :
       {std::pair{kAskedForAddress, kLoginScene}, {kConnecting, kMainHall}}) {
    enterRoomScene();
    session().g_enterRoomProgress = progress;
    loseConnection();
    view().cancel();
    EXPECT_EQ(session().g_enterRoomProgress, kNotEntering);
    EXPECT_EQ(manager.getCurSceneType(), otherwise) << "only the login asks where the hall is";
  }
}
