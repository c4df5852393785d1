// The hall of the dragon nest: its rooms, the desks of one of them, and the way to a desk.
#include <array>

#include "core/scene/windows.h"
#include "engine/scrolling.h"
#include "hall/dragon/dragon_nest_hall.h"
#include "hall/dragon/nest_rules.h"
#include "net/protocol/hall_goods.h"
#include "tests/core/scene/scene_test.h"
#include "tests/hall/web_test.h"

namespace {

using Players = std::vector<std::uint8_t>;

// Plays the dragon nest hall against a test server: the fixture enters the scene, a test hands it
// replies with receive(), and then compares what the hall shows with what the server was asked.
// Opening sends requests 80, 82 and 84; the answer to 80 names the rooms, and only then does
// request 81 ask for the desks of one, answered by 0x8051 and built here. Requests arrive with a
// delay, so tests count them through deskRequests(), which waits for a marker sent after them.
mtPtclSelectionDeskList_resp desks(int roomId, const Players& players) {
  mtPtclSelectionDeskList_resp reply{};
  reply.sResult = OK;
  reply.ucRoomId = static_cast<std::uint8_t>(roomId);
  for (const std::uint8_t count : players) {
    // Ids follow the order of the counts, so {2, 1, 1, 4} becomes desks 700 to 703 and a test can
    // tell from 701 that the second was chosen.
    reply.puiDeskId[reply.ucNum] = 700u + reply.ucNum;
    reply.pucUserCnt[reply.ucNum++] = count;
  }
  return reply;
}

class DragonHall : public SceneTest {
 protected:
  DragonHall() {
    engine::files::setSearchPaths({"", "config", "Hall", "Image"});
    FishData::getInstance().loadFishConfig();
    scenes::add(kDragonNestHall, DragonNestHall::createScene);
    connectTo(server);
    // The limits stay zero, so both open rooms admit anyone until a test sets its own. Room 22 is
    // stored at index 0 and room 23 at index 1.
    mtRoomInfo room{};
    room.ucIsOpen = 1;
    for (const int id : {22, 23}) {
      room.ucRoomId = static_cast<std::uint8_t>(id);
      user.setRoomInfo(id - 22, room);
    }
  }

  void open() {
    // Some tests enter the hall several times on one server, so a new request 84 has to come; an
    // old one would end the wait too early.
    const int before = server.received(84);
    enter(kDragonNestHall, kFishingRoom);
    EXPECT_TRUE(until([&] { return server.received(84) > before; }));
    stage.seconds(0.6);  // the loading layer closes
  }
  void openWithRooms() {
    open();
    receive(rooms());
  }
  // The 5000 gold is what the limits test is built around: a room that wants 5001 refuses, one
  // that wants 5000 admits.
  static mtPtclDragonHall_resp rooms() {
    return {.sResult = OK,
            .iGoldNum = 5000,
            .iDiamondNum = 40,
            .usProgressName = 2,
            .ucValidRoomNum = 2,
            .pucRoomId = {22, 23},
            .pucRoomState = {1, 2}};
  }

  DragonNestHall& hall() const { return dynamic_cast<DragonNestHall&>(*manager.getCurView()); }
  engine::List& deskList() const { return *hall().find<engine::List>("ListView_SelectDesk"); }
  bool isShown(const std::string& widget) const { return hall().find(widget)->isShown(); }
  std::string number(const std::string& label) const {
    return hall().find<engine::NumberLabel>(label)->text();
  }
  // Gives an empty string while no dialog is open. The text must be the first child of the scroll
  // view, or the cast throws.
  std::string dialog() const {
    auto* scroll = hall().find<engine::ScrollView>("Text_ScrollView");
    return scroll ? dynamic_cast<engine::Text&>(*scroll->inner().children().front()).text() : "";
  }
  // The players at every desk, row by row.
  std::string shownDesks() const {
    std::string all;
    for (int i = 0; i < deskList().count(); ++i) {
      // Hidden places in a row are skipped, so a last row with one desk reads "4/4 | ", and a list
      // without rows gives an empty string.
      for (const auto& desk : deskList().item(i)->children())
        if (desk->isVisible()) all += desk->find<engine::NumberLabel>("AtlasLabel_PlayerNum")->text() + " ";
      all += "| ";
    }
    return all;
  }
  // All that was sent has arrived when one more request has.
  int deskRequests() {
    const int before = server.received(kAnyRequest);
    manager.send(Request{kAnyRequest});
    EXPECT_TRUE(server.waitFor(kAnyRequest, before + 1));
    return server.received(81);
  }
  void tapRoom(int roomId) {
    engine::Node* button = hall().find<engine::List>("ListView_SelectRoom")->item(roomId - 22);
    // The tap goes to the middle of the button, turned from its own coordinates into those of the
    // design.
    stage.tap(button->toDesign({button->size().width / 2, button->size().height / 2}));
    // Long enough for the next press to count; one that follows after 0.1 seconds is ignored.
    stage.seconds(0.3);
  }

  UserData& user = UserData::getInstance();
  peer::GameServer server;
};

}  // namespace

// The result is an index, not a desk id, and four players fill a desk. In {2, 1, 1, 4} the lowest
// count stands at 1 and 2, and the first wins; in {4, 3} the desk with one seat left is taken;
// without a free seat, or without desks, it is -1.
TEST(NestRules, TheQuickestDeskIsTheFirstOfTheEmptiest) {
  EXPECT_EQ(nest_rules::quickestDesk(Players{2, 1, 1, 4}), 1);
  EXPECT_EQ(nest_rules::quickestDesk(Players{4, 3}), 1);
  EXPECT_EQ(nest_rules::quickestDesk(Players{4, 4}), -1);
  EXPECT_EQ(nest_rules::quickestDesk({}), -1);
}

TEST(NestRules, BoxesWaitWhenOneCanBeOpenedOrPutIntoASocket) {
  const BoxSockInfo locked{}, free{.ucState = 1},
      busy{.ucState = 2, .ucBoxNum = 1, .usBoxType = 51, .uiLeftTimeToOpen = 5};
  // A ready box differs from a busy one only in the time left; its state stays 2.
  BoxSockInfo ready = busy;
  ready.uiLeftTimeToOpen = 0;
  const auto waits = [](std::uint32_t boxes, const BoxSockInfo& first, const BoxSockInfo& second) {
    return nest_rules::boxesWait(
        {.ucNumBoxGoods = 1, .kBoxGoods = {{51, boxes}}, .ucSockNum = 2, .pkSockInfo = {first, second}});
  };
  // The four calls, in order: a finished box is enough without any in the bag; one box and a free
  // socket are enough; a free socket is no use without a box; three boxes are no use when the
  // sockets are busy or locked.
  EXPECT_TRUE(waits(0, busy, ready));
  EXPECT_TRUE(waits(1, busy, free));
  EXPECT_FALSE(waits(0, busy, free));
  EXPECT_FALSE(waits(3, busy, locked));
}

TEST_F(DragonHall, ItAsksForEverythingAndShowsTheDesksOfTheFirstRoom) {
  open();
  for (const int request : {80, 82, 84}) EXPECT_EQ(server.received(request), 1) << request;
  EXPECT_TRUE(isShown("Sprite_Tips"));

  auto noRooms = rooms();
  // The room ids stay filled in, so the hall has to go by the count. It still shows the gold but
  // asks for no desks, and the quick button refuses.
  noRooms.ucValidRoomNum = 0;
  receive(noRooms);
  EXPECT_EQ(number("AtlasLabel_CoinNum"), "5000");
  EXPECT_EQ(deskRequests(), 0);
  stage.tap("Image_Quick");
  EXPECT_EQ(dialog(), texts::failure(FAIL_ROOM_NO_OPEN));
  hall().removeAllSecondPop(false);

  receive(rooms());
  EXPECT_EQ(deskRequests(), 1);
  EXPECT_EQ(server.last<mtPtclSelectionDeskList_invoke>(81).ucRoomId, 22);
  receive(0x8051, desks(23, {1, 1}));  // the answer for another room
  EXPECT_TRUE(isShown("Sprite_Tips"));
  receive(0x8051, desks(22, {1, 1}));
  EXPECT_FALSE(isShown("Sprite_Tips"));
  EXPECT_EQ(shownDesks(), "1/4 1/4 | ");
}

TEST_F(DragonHall, ItAsksAgainForWhateverIsMissing) {
  const auto asked = [this] {
    deskRequests();  // by then all others have come, too
    return std::array{server.received(80), server.received(82), server.received(84)};
  };
  open();
  receive(rooms());
  receive(mtPtclGetPackage_resp{.sResult = FAIL_SYSTEM});  // ends the questions after a visit to a room
  const auto before = asked();
  server.closeAll();
  EXPECT_TRUE(until([&] { return server.received(82) > before[1] && server.received(84) > before[2]; }));
  // Only open questions are repeated: rooms() has answered 80, while 82 and 84 were still waiting
  // when the connection went.
  EXPECT_EQ(asked()[0], before[0]);
  receive(mtPtclDragonUserInfo_resp{.sResult = OK});
  // A failure is an answer, too, and ends the asking. With all three answered, the new connection
  // below brings no question.
  receive(mtPtclDragonBox_resp{.sResult = FAIL_SYSTEM});
  const auto all = asked();
  connectTo(server);
  EXPECT_EQ(asked(), all);
}

TEST_F(DragonHall, ItAsksWhatThePlayerHasWhenNobodyElseHearsOfIt) {
  openWithRooms();
  // The gold on show may be out of date after this event. The hall asks for the bag with request
  // 4, and the gold in its reply replaces the 5000.
  engine::send(events::kAnswerMissed);
  EXPECT_TRUE(server.waitFor(4));
  receive(mtPtclGetPackage_resp{.sResult = OK, .usTotal = 1, .usNumGoods = 1, .kGoods = {{kGold, 0, 7000}}});
  EXPECT_EQ(number("AtlasLabel_CoinNum"), "7000");
}

// Two desks share a row: five and six desks both take three rows, one desk takes one. The replies
// fill a half-empty row, keep the length, and shrink the list, after which nothing of the longer
// one may be left.
TEST_F(DragonHall, AnyNumberOfDesksMayFollowAnyOther) {
  openWithRooms();
  receive(0x8051, desks(22, {0, 1, 2, 3, 4}));
  EXPECT_EQ(shownDesks(), "0/4 1/4 | 2/4 3/4 | 4/4 | ");
  receive(0x8051, desks(22, {0, 1, 2, 3, 4, 1}));
  EXPECT_EQ(shownDesks(), "0/4 1/4 | 2/4 3/4 | 4/4 1/4 | ");
  const engine::Node* row = deskList().item(0);
  receive(0x8051, desks(22, {1, 1, 2, 3, 4, 0}));
  EXPECT_EQ(shownDesks(), "1/4 1/4 | 2/4 3/4 | 4/4 0/4 | ");
  EXPECT_EQ(deskList().item(0), row) << "brought up to date in place";
  receive(0x8051, desks(22, {2}));
  EXPECT_EQ(shownDesks(), "2/4 | ");
}

TEST_F(DragonHall, TheListStaysUnderTheFingerWhateverNumberOfDesksFollows) {
  openWithRooms();
  // From 21 desks in eleven rows, the list keeps its rows with 21 and 22, grows to twelve with 23
  // and thirteen with 25, and shrinks to ten with 19.
  for (const std::size_t following : {21, 22, 23, 25, 19}) {
    SCOPED_TRACE(following);
    receive(0x8051, desks(22, Players(21, 1)));
    // The round before has left the list scrolled.
    deskList().jumpToStart();
    const auto height = [this] { return deskList().item(0)->toDesign({}).y; };
    const engine::Vec2 finger = deskList().item(0)->toDesign({40, 20}), up{0, 40};
    stage.press(finger);
    stage.drag(finger + up);
    const float before = height();
    receive(0x8051, desks(22, Players(following, 2)));
    // The reply arrives in mid-drag and must not move the rows. The next 40 units of the finger
    // must then move them by 40, which fails if the list forgets where the drag began.
    EXPECT_EQ(height(), before);
    stage.drag(finger + up * 2);
    EXPECT_NEAR(height(), before + up.y, 1);
    stage.release();
    stage.seconds(3);
  }
}

TEST_F(DragonHall, TheDesksAreAskedForEveryTenSecondsUntilThatFails) {
  openWithRooms();
  receive(0x8051, desks(22, {1, 1}));
  // The first request went out with the rooms. At 9.8 seconds it is still the only one, at 10.1
  // the second has gone, and 10.1 seconds later the third, though the second had no answer.
  stage.seconds(9.8);
  EXPECT_EQ(deskRequests(), 1);
  stage.seconds(0.3);
  EXPECT_EQ(deskRequests(), 2);
  stage.seconds(10.1);
  EXPECT_EQ(deskRequests(), 3) << "also when an answer is lost";
  receive(0x8051, desks(22, {1, 1}));  // two were on their way
  // This failure answers the newest request and ends the asking; otherwise the eleven seconds
  // below would bring a fourth.
  receive(0x8051, mtPtclSelectionDeskList_resp{.sResult = FAIL_SYSTEM});
  EXPECT_EQ(dialog(), texts::failure(FAIL_SYSTEM));
  stage.seconds(11);
  EXPECT_EQ(deskRequests(), 3);
}

TEST_F(DragonHall, ChoosingARoomAsksForItsDesksOnce) {
  openWithRooms();
  receive(0x8051, desks(22, {1, 1}));
  tapRoom(22);
  EXPECT_EQ(deskRequests(), 1) << "they are there";
  tapRoom(23);
  EXPECT_EQ(deskRequests(), 2);
  EXPECT_EQ(server.last<mtPtclSelectionDeskList_invoke>(81).ucRoomId, 23);
  EXPECT_TRUE(manager.isShowWait());
  // The desks of room 22 go before the answer comes, so that no tap can pick a desk of the room
  // just left.
  EXPECT_EQ(shownDesks(), "");
  // A failure ends the wait but leaves the tip in place of the desks.
  receive(0x8051, mtPtclSelectionDeskList_resp{.sResult = FAIL_SYSTEM});
  EXPECT_FALSE(manager.isShowWait());
  EXPECT_TRUE(isShown("Sprite_Tips"));
}

TEST_F(DragonHall, WhoCannotPlayNowIsToldOrAsksAgain) {
  open();  // the server was away
  // Each press finds the hall further on: without rooms it asks for them again, with rooms but no
  // desks it asks for the desks, and with two full desks it says that there is no seat.
  stage.tap("Image_Quick");
  ASSERT_TRUE(server.waitFor(80, 2));
  EXPECT_TRUE(manager.isShowWait());
  receive(rooms());
  EXPECT_FALSE(manager.isShowWait());
  // Counted after rooms(), which itself sends a request for desks.
  const int asked = deskRequests();
  stage.seconds(0.3);
  stage.tap("Image_Quick");
  EXPECT_EQ(deskRequests(), asked + 1);
  EXPECT_TRUE(manager.isShowWait());
  receive(0x8051, desks(22, {4, 4}));
  stage.seconds(0.3);
  stage.tap("Image_Quick");
  EXPECT_EQ(dialog(), texts::failure(FAIL_NO_SEAT));
}

TEST_F(DragonHall, AnIdleHallDoesNotConnectToLookAtItsDesks) {
  openWithRooms();
  receive(mtPtclGetPackage_resp{.sResult = FAIL_SYSTEM});  // ends the questions after a visit to a room
  // Every question needs its answer before the connection goes, because the hall would connect
  // again to repeat an open one.
  receive(mtPtclDragonUserInfo_resp{.sResult = OK});
  receive(mtPtclDragonBox_resp{.sResult = OK});
  receive(0x8051, desks(22, {1, 1}));
  server.closeAll();
  EXPECT_TRUE(until([] { return ServerSocket <= 0; }));
  // Read straight from the server, since deskRequests() sends a request and would itself open the
  // connection that has to stay closed.
  const int before = server.received(81);
  // Time for two turns of the ten-second request.
  stage.seconds(25);
  EXPECT_LE(ServerSocket, 0);
  tapRoom(23);
  EXPECT_TRUE(until([&] { return server.received(81) > before; })) << "as soon as the player does something";
}

TEST_F(DragonHall, DesksThatNobodyWaitsForLeaveTheWaitOfAWindowAlone) {
  openWithRooms();
  // This wait is not for the desks, so their reply must not end it. The reply about the boxes
  // does, because the window that wanted it can no longer do so.
  manager.showWait(true);
  receive(0x8051, desks(22, {1, 1}));
  EXPECT_TRUE(manager.isShowWait());
  receive(mtPtclDragonBox_resp{.sResult = OK});  // a window has asked for it and closed
  EXPECT_FALSE(manager.isShowWait());
}

TEST_F(DragonHall, TheQuickWayAvoidsADeskThatHasFilledUp) {
  openWithRooms();
  receive(0x8051, desks(22, {1, 2}));
  // By the first list the way would lead to desk 700; that one is full now, so the choice has to
  // be made from the newest counts.
  receive(0x8051, desks(22, {4, 2}));
  stage.tap("Image_Quick");
  EXPECT_EQ(user.deskId, 701);
}

TEST_F(DragonHall, ADeskLeadsToItsFishingRoom) {
  // With {2, 1, 1, 4} the quick way and the second desk's own button both lead to desk 701, so the
  // same checks fit both.
  for (const char* button : {"Image_Quick", "Image_SelectDesk_2"}) {
    openWithRooms();
    receive(0x8051, desks(22, {2, 1, 1, 4}));
    EXPECT_TRUE(stage.tap(button));
    EXPECT_EQ(manager.getCurSceneType(), kFishingRoom);
    EXPECT_EQ(manager.getUISwitchToServerType(), manager.getServerTypeByRoomId(22));
    EXPECT_EQ(user.roomId, 22);
    EXPECT_EQ(user.deskId, 701);
    EXPECT_EQ(user.roomNumber, 2);
  }
}

TEST_F(DragonHall, OnlyWhoMeetsTheLimitsOfAnOpenRoomEnters) {
  struct Case {
    std::uint32_t leastGold;
    std::uint8_t leastGun, open;
    std::string refusal;
  };
  const auto lacking = [](const std::string& what) {
    return texts::get("LOGIN_ROOM_TIPS_START") + what + texts::get("LOGIN_ROOM_TIPS_END");
  };
  const std::string gold = texts::get("LOGIN_ROOM_TIPS_2", 5001);
  // The refusal names the gold value of cannon 11, not its level.
  const std::string gun =
      texts::get("LOGIN_ROOM_TIPS_1", FishData::getInstance().getCannonMuliInfo(11).GOLD_VALE);
  user.gunLevel = 10;
  // A closed room is reported before any limit is looked at. Having exactly what is asked for is
  // enough, and who lacks both reads about the gold first, then the gun.
  for (const Case& c :
       {Case{0, 0, 0, texts::failure(FAIL_ROOM_NO_OPEN)}, Case{5001, 10, 1, lacking(gold)},
        Case{5000, 11, 1, lacking(gun)}, Case{5001, 11, 1, lacking(gold + gun)}, Case{5000, 10, 1, ""}}) {
    mtRoomInfo room{};
    room.ucRoomId = 22;
    room.ucIsOpen = c.open;
    room.uiGoldMin = c.leastGold;
    room.ucGunLevelMin = c.leastGun;
    user.setRoomInfo(0, room);
    openWithRooms();
    receive(0x8051, desks(22, {0}));
    stage.tap("Image_Quick");
    const bool entered = manager.getCurSceneType() == kFishingRoom;
    // After entering, the current view is no longer this hall, and the cast in hall() would throw.
    EXPECT_EQ(entered ? "" : dialog(), c.refusal);
  }
}

TEST_F(DragonHall, TwoQuickPressesOpenOneWindow) {
  std::vector<int> opened;
  windows::add(windows::kPopDragonLvUp, [&](int progress) {
    opened.push_back(progress);
    // No window opens, so nothing covers the buttons for the next press.
    return nullptr;
  });
  openWithRooms();
  stage.tap("Image_BtnLevelUp");
  stage.seconds(0.1);
  stage.tap("Image_BtnLevelUp");
  EXPECT_EQ(opened, Ids{2});
  stage.seconds(0.3);
  stage.tap("Image_SkillHeal");
  EXPECT_EQ(opened, (Ids{2, 2}));
  // The first function refers to the local vector and stays registered after the test, so it is
  // replaced before the vector is gone.
  windows::add(windows::kPopDragonLvUp, [](int) { return nullptr; });
}

TEST_F(DragonHall, ATipPointsAtItsButtonUntilThatIsPressed) {
  // Tag 20 belongs to Image_BtnHelp and 18 to Image_BtnBox; the tips are shown one at a time, in
  // this order.
  const mtTipsInfo tips[]{{.uiId = 1, .sBtnTag = 20, .pcTips = "Read this"},
                          {.uiId = 2, .sBtnTag = 18, .pcTips = "Open your boxes"}};
  user.addBtnTips(tips, 2, 0);
  open();
  const auto place = [&](const char* widget) { return hall().find(widget)->position(); };
  engine::Vec2 help = place("Image_BtnHelp");
  for (int frame = 0; frame < 300; ++frame) {  // it may be in the air
    stage.frames();
    // The lowest place seen in 300 frames is where the button rests between hops.
    if (place("Image_BtnHelp").y < help.y) help = place("Image_BtnHelp");
  }
  EXPECT_TRUE(isShown("Image_ActivityTips"));
  EXPECT_EQ(place("Image_ActivityTips"), help + engine::Vec2(0, 90));
  for (int frame = 0; frame < 300 && place("Image_BtnHelp") == help; ++frame) stage.frames();
  EXPECT_NE(place("Image_BtnHelp"), help) << "it hops";
  stage.tap("Image_BtnHelp");
  // The press puts the button down at once, even in mid-hop, and the tip moves on to the next
  // button.
  EXPECT_EQ(place("Image_BtnHelp"), help);
  EXPECT_EQ(place("Image_ActivityTips"), place("Image_BtnBox") + engine::Vec2(0, 90));
}

TEST_F(DragonHall, WithoutItsInformationTheHallIsLeft) {
  open();
  receive(mtPtclDragonHall_resp{.sResult = FAIL_SYSTEM});
  EXPECT_EQ(dialog(), texts::failure(FAIL_SYSTEM));
  // The dialog needs this time before its button can be pressed.
  stage.seconds(0.6);
  stage.tap("tips_confirm");
  EXPECT_EQ(manager.getCurSceneType(), kMainHall);
}

using DragonHallUpdate = WebTest;

TEST_F(DragonHallUpdate, TheHallIsBuiltWhenItsResourcesAreUpToDate) {
  offer(7, 1, "");
  SceneMgr::getInstance().UISwitchTo(kDragonNestHall, DragonNestHall::createScene());
  // The scene is there, but the check for updates is still open, so its widgets must not exist
  // yet; run() lets the check finish.
  stage.frames(2);
  EXPECT_FALSE(view().find("Image_Quick"));
  run();
  EXPECT_EQ(peer::parameter(web.last(peer::kCheckPath), "Type"), "7");
  EXPECT_TRUE(view().find("Image_Quick"));
}
