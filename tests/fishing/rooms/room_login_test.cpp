// Into the room and out of it, and what becomes of a silent or lost server.
#include "core/md5.h"
#include "engine/sound.h"
#include "fishing/rooms/room_restore.h"
#include "net/protocol/account.h"
#include "tests/fishing/rooms/room_test.h"

namespace {

constexpr int kLogin = mtPtclLoginRoom_body::kId, kLeave = mtPtclLeaveRoom_body::kId, kDeskCommand = 25;

class RoomLoginTest : public RoomTest {
 protected:
  static int scene() { return SceneMgr::getInstance().getCurSceneType(); }
  bool isCovered() { return room().isHeldUp(); }  // by the loading layer
  bool isWaitShown() { return room().child("NET_TIPS"); }
  // The pause lets the dialog come in before the tap; the two frames after it let a change of
  // scene take place.
  void confirm(const char* button = "tips_confirm") {
    stage.seconds(0.6);
    stage.tap(button);
    stage.frames(2);
  }
  // The answer to who has a seat in that room.
  static mtPtclLoginRoom_resp alreadyIn(int roomId, int seat = 0) {
    // Built on a welcome, so that everything but the result and the room looks like a granted
    // entry.
    auto reply = welcome(seat);
    reply.sResult = FAIL_ENTER_ROOM_ALREADY;
    reply.sRoomId = static_cast<std::int16_t>(roomId);
    return reply;
  }
  // As `go`, but the game remembers where he was.
  void goOnTo(int roomId) {
    // A copy and not a reference: go() changes the session, and what was remembered before it is
    // put back afterwards.
    const Session then = session();
    go(roomId);
    session() = then;
  }
  // A reply with nothing filled in is enough, as a refusal also counts as an answer to a shot.
  void refuseShot() { reply(E_CMD_FL_DESK_BULLET_ADD, mtDeskCRBulletAdd{}); }
};

}  // namespace

TEST_F(RoomLoginTest, AsksOnceWhenItIsLoadedAndConnected) {
  const int before = requests(kLogin);
  approach(1);
  load();
  stage.seconds(3);
  EXPECT_EQ(requests(kLogin), before) << "not connected yet";
  // Loading is finished already, so the connection is the last thing missing. The request has to
  // follow within 0.55 seconds and must not be repeated in the next 1.4.
  session().g_enterRoomProgress = kConnected;
  stage.seconds(0.55);
  EXPECT_EQ(requests(kLogin), before + 1);
  stage.seconds(1.4);
  EXPECT_EQ(requests(kLogin), before + 1);
}

TEST_F(RoomLoginTest, AsksForNothingAfterThePlayerHasLeftWhileItLoaded) {
  const int before = requests(kLogin);
  approach(1);
  session().g_enterRoomProgress = kConnected;
  // He leaves before the room has loaded. The frames after it give a request that was still
  // waiting the chance to slip out.
  SceneMgr::getInstance().UISwitchTo(kMainHall);
  for (int frame = 0; frame < 20; ++frame) stage.settle();
  EXPECT_EQ(server.received(kLogin), before);
}

TEST_F(RoomLoginTest, ARoomWithoutItsLayoutLeadsBackToTheHall) {
  struct Bare : FishAlternateNormal {
    Bare() : FishAlternateNormal({.layout = "missing.csb"}) {}
  };
  use<Bare>(RoomType::normal);
  approach(1);
  session().g_enterRoomProgress = kConnected;
  // Stops as soon as the scene changes; 100 frames are the limit, and the check below tells the
  // two ends apart.
  for (int frame = 0; frame < 100 && scene() == kFishingRoom; ++frame) stage.settle();
  EXPECT_EQ(scene(), kMainHall);
}

TEST_F(RoomLoginTest, SaysWhatItKnowsOfTheTables) {
  // The length of 10 keeps the zero byte inside the text. The digest expected below is that of
  // "known", so the table counts up to its first zero.
  table("100.dat", std::string("known\0rest", 10));
  UserData::getInstance().roomConfigVersion = 77;
  UserData::getInstance().deskId = 5;
  UserData::getInstance().unionId = 6;
  go(1);
  const auto body = server.last<mtPtclLoginRoom_body>(kLogin);
  EXPECT_EQ(body.sRoomId, 1);
  EXPECT_EQ(body.usHallCfgVer, 77);
  EXPECT_EQ(body.uiDeskId, 5u);
  EXPECT_EQ(body.iUnionId, 6);
  // The order is that of pcDataMd5: the digest at index i belongs to the text at index i.
  const std::string texts[] = {"known",
                               engine::files::read(FishData::getInstance().getTimeLineConfig(1)),
                               engine::files::read("300.dat"),
                               engine::files::read("a.dat"),
                               "[0]",
                               "[0]",
                               "[0]"};
  for (std::size_t i = 0; i < std::size(texts); ++i)
    EXPECT_TRUE(std::ranges::equal(body.pcDataMd5[i], CMD5(texts[i]).digest())) << i;
}

TEST_F(RoomLoginTest, TheFirstStateOfTheSeaLiftsTheCurtain) {
  // A sea that comes before the welcome must not count. The same message after it lifts the
  // curtain, so both are needed, in this order.
  push(mtDeskSIFishCur{});
  EXPECT_EQ(worldMarks().g_EnterRoomInitUI, 0) << "nobody has let him in";
  receive(welcome());
  EXPECT_TRUE(room().hasEntered());
  EXPECT_TRUE(isCovered());
  push(mtDeskSIFishCur{});
  EXPECT_FALSE(isCovered());
  EXPECT_EQ(worldMarks().g_EnterRoomInitUI, 1);
}

// What the reply says, and where the player is after he has confirmed what he reads.
TEST_F(RoomLoginTest, TheServerMayRefuse) {
  // He has asked for room 1, so a granted room 2 leads back to the hall without a word, as do
  // seats 4 and 9. The notice of a closed server is shown as it was sent, while the other texts
  // are keys.
  struct {
    int result, room, seat;
    const char* text;  // a key; empty: he reads nothing
    int scene;
  } const cases[] = {
      {OK, 2, 0, "", kMainHall},
      {OK, 1, 4, "", kMainHall},
      {FAIL_ENTER_ROOM_ALREADY, 1, 9, "", kMainHall},
      {FAIL_ENTER_ROOM_ALREADY, 25, 0, "DN_LROOM_OTHER_TIP", kMainHall},
      {FAIL_SERVER_MAINTENACE, 1, 0, "closed", kLoginScene},
      {FAIL_ROOM_CFG, 1, 0, "E_RESULT_FAIL_170", kLoginScene},
      {FAIL_PWD, 1, 0, "E_RESULT_FAIL_5", kMainHall},
  };
  for (const auto& refused : cases) {
    SCOPED_TRACE(testing::Message() << refused.result << ", room " << refused.room << ", seat "
                                    << refused.seat);
    go(1);
    // Counted before the answer, to show below that a refused player sends nothing to the desk.
    const int said = server.received(kDeskCommand);
    auto reply = welcome(refused.seat);
    reply.sResult = static_cast<std::int16_t>(refused.result);
    reply.sRoomId = static_cast<std::int16_t>(refused.room);
    std::strcpy(reply.pcNotice, "closed");
    receive(reply);
    if (*refused.text) {
      EXPECT_EQ(dialog(), refused.result == FAIL_SERVER_MAINTENACE ? refused.text : texts::get(refused.text));
      EXPECT_FALSE(room().hasEntered());
      confirm();
    }
    EXPECT_EQ(scene(), refused.scene);
    EXPECT_EQ(UserData::getInstance().reloadRooms, refused.result == FAIL_ROOM_CFG);
    EXPECT_EQ(server.received(kDeskCommand), said);
    // The flag outlives the room and would spoil the check of the next case.
    UserData::getInstance().reloadRooms = false;
  }
}

TEST_F(RoomLoginTest, WhoIsSeatedStillGoesOnWithTheWholeSea) {
  receive(alreadyIn(2, 2));
  EXPECT_TRUE(room().hasEntered());
  EXPECT_EQ(UserData::getInstance().roomId, 2);
  // The first thing he says must be the request to restore: he joins a game that is under way and
  // lacks the state of its sea.
  EXPECT_EQ(commands().front().ucCMDId, E_CMD_FL_DESK_RESTORE);
}

// His farewell is still on its way when he asks for the next one.
TEST_F(RoomLoginTest, WhoHasLeftByHimselfIsLetIntoTheNextRoom) {
  login();
  room().confirmLeaveRoom();
  goOnTo(2);
  // The server still has him in room 1, which he has left. The first such answer makes the game
  // say farewell and ask once more; when the same answer comes again, it takes the old seat
  // instead of going round in circles.
  const auto reply = alreadyIn(1);
  const int left = requests(kLeave), asked = requests(kLogin);
  receive(reply);
  EXPECT_EQ(requests(kLeave), left + 1);
  EXPECT_EQ(requests(kLogin), asked + 1);
  EXPECT_FALSE(room().hasEntered());
  receive(reply);
  EXPECT_EQ(requests(kLeave), left + 1);
  EXPECT_TRUE(room().hasEntered()) << "in the old one";
}

// The answer to his way back has been lost: he has paid for that seat.
TEST_F(RoomLoginTest, WhoHasComeBackSinceKeepsHisSeat) {
  login();
  room().confirmLeaveRoom();
  const int left = session().leftRoomId;
  go(1);
  // go() starts with a session of its own, so the mark of the room he left is put back by hand.
  // Asking for room 1 again must cancel that mark.
  session().leftRoomId = left;
  room().sendLoginRoom();
  goOnTo(2);
  const int farewells = requests(kLeave);
  receive(alreadyIn(1));
  // Without that, the answer would be taken for a late farewell and the seat in room 1 given up.
  EXPECT_EQ(requests(kLeave), farewells);
  EXPECT_TRUE(room().hasEntered());
}

TEST_F(RoomLoginTest, WhoIsSeatedInARoomOfAnotherKindIsLedThere) {
  receive(alreadyIn(11));
  // The room on the screen cannot serve room 11, so he does not enter here: the scene stays a
  // fishing room, but its number becomes 11.
  EXPECT_FALSE(room().hasEntered());
  EXPECT_EQ(scene(), kFishingRoom);
  EXPECT_EQ(sea.getRoomId(), 11);
}

TEST_F(RoomLoginTest, AGapInTheNewsIsFilledBehindTheCurtain) {
  login();
  // A lock on touches that was set before the gap must not survive the restore, or the player
  // could do nothing afterwards.
  room().setTouchEnableLayer(false);
  room().restoreBehindLoading();
  EXPECT_TRUE(isCovered());
  EXPECT_FALSE(room().child("SET_TOUCH_ENABLE_LAYER"));
  EXPECT_EQ(commands().front().ucCMDId, E_CMD_FL_DESK_RESTORE);
  mtDeskCRRestore granted{};
  granted.sResult = OK;
  reply(granted);
  stage.seconds(1);
  // The granted restore is just the permission; the curtain waits for the state of the sea that
  // follows it.
  EXPECT_TRUE(isCovered()) << "the sea is still to come";
  push(mtDeskSIFishCur{});
  stage.frames(2);
  EXPECT_FALSE(isCovered());

  room().restoreBehindLoading();
  // A restore that fails leaves no state to go on with, so he reads the reason and is led to the
  // hall.
  granted.sResult = -12345;
  reply(granted);
  EXPECT_EQ(dialog(), texts::get("LOGIN_RECONNECT_FAIL"));
  confirm();
  EXPECT_EQ(scene(), kMainHall);
}

TEST(RoomRestore, TellsADriftFromADelay) {
  // With now at 200 and the client at 100, a server at 110 lies between them and is merely late.
  // At 90 it is behind the client and at 201 ahead of now: both are drifts. A client that is at
  // 200 itself accepts 90.
  struct {
    int now;
    std::uint16_t client, server;
    bool drifted;
  } const cases[] = {
      {200, 100, 0, false},  // the server has no frame
      {200, 200, 90, false}, {200, 100, 90, true}, {200, 100, 110, false}, {200, 100, 201, true},
  };
  for (const auto& each : cases)
    EXPECT_EQ(hasDrifted(each.now, each.client, each.server), each.drifted) << each.server;
}

TEST_F(RoomLoginTest, ASilentServerSendsThePlayerBackToTheHall) {
  // The waiting sign comes between 1.9 and 2.1 seconds, and the way back to the hall between 11.9
  // and 12.2, counted from the start of the test.
  stage.seconds(1.9);
  EXPECT_FALSE(isWaitShown());
  stage.seconds(0.2);
  EXPECT_TRUE(isWaitShown());
  stage.seconds(9.8);
  EXPECT_EQ(scene(), kFishingRoom);
  stage.seconds(0.3);
  EXPECT_EQ(scene(), kMainHall);
}

TEST_F(RoomLoginTest, ALostConnectionLeavesTheDecisionToThePlayer) {
  stage.seconds(2.1);
  ASSERT_TRUE(isWaitShown());
  engine::send(events::kNetState, -1);
  EXPECT_FALSE(isWaitShown());
  // That makes more than 15 seconds, well past the 12 after which mere silence would have sent him
  // to the hall.
  stage.seconds(13);
  EXPECT_EQ(scene(), kFishingRoom);
}

TEST_F(RoomLoginTest, NoShotsWhileTheServerAnswersNone) {
  login();
  room().onStartShootForAuto();
  stage.seconds(4);
  EXPECT_TRUE(isWaitShown());
  const auto unanswered = commands<mtDeskCIBulletAdd>().size();
  EXPECT_EQ(unanswered, 10u) << "the tenth finds nine without an answer";
  stage.seconds(1);
  EXPECT_TRUE(commands<mtDeskCIBulletAdd>().empty());
  room().onCancelledShootForAuto();
  // Seven refusals bring ten open shots down to three, and the sign stays. The eighth leaves two,
  // and it goes.
  for (std::size_t waiting = unanswered; waiting > 3; --waiting) refuseShot();
  EXPECT_TRUE(isWaitShown());
  refuseShot();
  EXPECT_FALSE(isWaitShown());
}

TEST_F(RoomLoginTest, LeavingIsAQuestionAndThenTakesTheWinningsAlong) {
  login();
  room().showLeaveRoom();
  EXPECT_EQ(dialog(), texts::get("LEAVE_NORMAL_REMAIN_ONLINE"));
  // Asking while the question is open must not put a second one behind it: a single cancel below
  // leaves no dialog.
  room().showLeaveRoom();
  confirm("tips_cancle");
  stage.seconds(0.3);
  EXPECT_EQ(dialog(), "");
  EXPECT_EQ(scene(), kFishingRoom);

  room().showLeaveRoom();
  confirm();
  EXPECT_EQ(scene(), kMainHall);
  EXPECT_TRUE(server.waitFor(kLeave));
  EXPECT_EQ(server.last<mtPtclLeaveRoom_body>(kLeave).sRoomId, 1);
}

TEST_F(RoomLoginTest, TheServerTellsWhyItSendsThePlayerAway) {
  struct {
    int result, hasValue;
    std::string text;
  } const cases[] = {
      {FAIL_USER_NOT_RECORD, 0, texts::get("KICK_OFF_NONE_SHOT")},
      {FAIL_DESK_NO_TIME, 0, texts::get("SEAMAP1_AUTO_LEAVE")},
      {FAIL_DESK_TIME_REFRESH, 1, texts::get("SEAMAP2_AUTO_LEAVE", "30")},
  };
  for (const auto& [result, hasValue, text] : cases) {
    go(1);
    login();
    // The value arrives as -30 and is read as 30: the sign does not belong in the text.
    push(mtDeskSIAutoLeave{.sResult = static_cast<std::int16_t>(result),
                           .ucHasValue = static_cast<std::uint8_t>(hasValue),
                           .iValue = -30});
    EXPECT_EQ(dialog(), text);
  }
}

// Whatever the line and he himself do meanwhile.
TEST_F(RoomLoginTest, WhoIsSentAwayReadsWhyUntilHeGoes) {
  // Puts the last message through a lost line, a given-up connection and a stay in the background.
  // The 13 seconds also outlast the limit for a silent server. The text must stay the same until
  // he confirms it, and `next` is where he lands.
  const auto expectLastWord = [this](const std::string& text, int next) {
    EXPECT_EQ(dialog(), text);
    SocketThread::getInstance().net_error(-1);
    engine::send(events::kNetState, -1);
    SceneMgr::getInstance().giveUpConnection();
    stage.seconds(1);
    EXPECT_EQ(dialog(), text);
    SceneMgr::getInstance().enterBackGroud();
    SceneMgr::getInstance().enterForeGroud();
    stage.seconds(13);
    EXPECT_EQ(dialog(), text);
    confirm();
    EXPECT_EQ(scene(), next);
  };
  login();
  room().onStartShootForAuto();
  push(mtDeskSIAutoLeave{.sResult = FAIL_USER_NOT_RECORD});
  expectLastWord(texts::get("KICK_OFF_NONE_SHOT"), kMainHall);

  go(1);
  login();
  push(mtDeskSIAutoLeave{.sResult = FAIL_USER_NOT_RECORD});
  // The later news replaces the earlier text and also its way out: confirming now leads to the
  // login scene instead of the hall.
  receive(mtPtclServerMaintenace_bc{.pcNotice = "Closed until noon"});  // the hall is no way out any more
  expectLastWord("Closed until noon", kLoginScene);

  approach(1);  // still on his way in
  session().g_enterRoomProgress = kConnected;
  const int before = requests(kLogin);
  // The notice comes before the room is loaded. Loading and connection are then both complete,
  // which would otherwise send the request to enter; it must not go out any more.
  receive(mtPtclServerMaintenace_bc{.pcNotice = "Closed until noon"});
  load();
  stage.seconds(1);
  EXPECT_EQ(server.received(kLogin), before);
  expectLastWord("Closed until noon", kLoginScene);
}

TEST_F(RoomLoginTest, AnAnswerDuringANewLoadIsNotYetTheWayIn) {
  room().removeLoading();
  // The room is covered by a fresh load when the welcome comes, so the answer may not let him in
  // yet.
  room().showLoadingLayer();  // back from another app
  receive(welcome());
  EXPECT_FALSE(room().hasEntered());
}
