// What a player did last in his room arrives after he has gone: the next server that he meets has a connection of
// its own, and hears him first.
#include "fishing/world/cannon/pao_tai.h"
#include "tests/fishing/rooms/room_walk.h"

namespace {

class SlowLine : public RoomWalk {
 protected:
  static constexpr int kCalmBay = 22;

  SlowLine() { game.useLine({.roundTrip = 0.3}); }

  void enter(int roomId) {
    play("expect Image_quick_start\nwait 1\nroom " + std::to_string(roomId) + "\nexpect UserInfo_0\nwait 2");
  }
  // The old connection is held before the first tap, so neither the five shots nor the goodbye get
  // through until the caller uses letGo().
  void shootAndLeave() {
    game.line->holdOldConnections();
    for (int shot = 0; shot < 5; ++shot) {
      stage.tap(engine::Vec2{568, 400});
      seconds(0.3);
    }
    sea.room()->confirmLeaveRoom();
  }
};

}  // namespace

TEST_F(SlowLine, TheHallLearnsOfACannonThatWasUnlockedOnTheWayOut) {
  game.world.gunLevel = 5;
  enter(1);
  sea.room()->popUnlockPao();
  play("wait 1");
  // Held when the window is already open but before the tap in it, so that tap and the goodbye are
  // what comes late. The hall reads 5 until letGo(), and 6 afterwards.
  game.line->holdOldConnections();
  stage.tap("Node_2/Image_itembg");
  sea.room()->confirmLeaveRoom();
  play("expect Image_quick_start\nwait 2");
  EXPECT_EQ(user.gunLevel, 5);
  game.line->letGo();
  seconds(11);
  EXPECT_EQ(user.gunLevel, 6);
  for (const int goods : {kGold, kDiamond}) EXPECT_EQ(user.getPropNum(goods), book(goods));
}

TEST_F(SlowLine, EveryHallLearnsOfTheLastShotsWhicheverWayLeadsThere) {
  // The way itself must not change the gold, the late news must, and the new sum must be the
  // server's. Without the EXPECT_NE, a round in which the shots changed nothing would pass as
  // well.
  const auto learns = [&](const std::string& way) {
    const auto before = user.getPropNum(kGold);
    play(way);
    EXPECT_EQ(user.getPropNum(kGold), before) << "nobody knows yet\n" << way;
    game.line->letGo();
    seconds(9);
    EXPECT_NE(user.getPropNum(kGold), before) << way;
    EXPECT_EQ(user.getPropNum(kGold), book(kGold)) << way;
  };
  for (const char* const way : {"expect Image_quick_start\nwait 4",
                                "tap Panel_Btn_YRCX\nexpect Image_DnHallClose\nwait 1\ntap "
                                "Image_DnHallClose\nexpect Image_quick_start",
                                "tap Panel_Btn_Comp\ntap Image_comp_gdh_start\nwait 1\ntap "
                                "Image_BackHall\nexpect Image_quick_start"}) {
    enter(1);
    shootAndLeave();
    learns(way);
  }
  // Here he sets out from the other hall and is put back there, so enter(), which waits for
  // Image_quick_start, doesn't fit.
  play("tap Panel_Btn_YRCX\nwait 1\ntap Image_Quick\nexpect UserInfo_0\nwait 5");
  shootAndLeave();
  learns("expect Image_DnHallClose\nwait 0.5");
}

TEST_F(SlowLine, WhoHasChosenAnotherRoomComesThere) {
  enter(2);
  game.line->holdOldConnections();
  sea.room()->confirmLeaveRoom();
  enter(3);
  // The goodbye to room 2 comes through while he sits in room 3. It must not take him out of
  // there, neither in the game nor at the server's desk.
  game.line->letGo();
  seconds(1);
  EXPECT_TRUE(isPlaying());
  EXPECT_EQ(sea.getRoomId(), 3);
  EXPECT_EQ(desk->with([](peer::Desk& there) { return there.roomId(); }), 3);
}

// 0: at any. Then he comes back to the seat that he has.
TEST_F(SlowLine, WhoHasChosenAnotherTableOfTheSameRoomSitsThere) {
  play("expect Image_quick_start\nwait 1");
  // A table's number is the room times 100 plus the place, so 2201 is place 1 of room 22, and 2200
  // is place 0, which is not the same as choosing 0. The last argument of enterRoom() counts
  // places from one.
  for (const auto& [chosen, place] : {std::pair{2201, 1}, {2203, 3}, {2203, 3}, {0, 3}, {2200, 0}}) {
    SceneMgr::getInstance().enterRoom(kCalmBay, chosen, place + 1);
    play("expect UserInfo_0\nwait 2");
    EXPECT_TRUE(isPlaying());
    EXPECT_EQ(desk->with([](peer::Desk& there) { return there.place(); }), place) << chosen;
    game.line->holdOldConnections();
    sea.room()->confirmLeaveRoom();
    play("expect Image_quick_start");
  }
}

TEST_F(SlowLine, WhoChoosesAnotherTableAfterALossSitsThere) {
  play("expect Image_quick_start\nwait 1");
  for (const int place : {1, 3}) {
    SceneMgr::getInstance().enterRoom(kCalmBay, kCalmBay * 100 + place, place + 1);
    play("expect UserInfo_0\nwait 2");
    EXPECT_TRUE(isPlaying());
    EXPECT_EQ(desk->with([](peer::Desk& there) { return there.place(); }), place);
    // The server cuts the line, so he comes back to the hall without having said goodbye through
    // confirmLeaveRoom().
    game.server->closeAll();
    play("wait 1\ntap tips_cancle\nexpect Image_quick_start");
  }
}

TEST_F(SlowLine, WhoGoesOnAtHisOldTableReadsItsNumber) {
  play("expect Image_quick_start\nwait 1");
  SceneMgr::getInstance().enterRoom(kCalmBay, kCalmBay * 100 + 1, 2);
  play("expect UserInfo_0\nwait 2");
  game.server->closeAll();
  play("wait 1\ntap tips_cancle\nexpect Image_quick_start");
  const int wideBay = kCalmBay + 1;
  SceneMgr::getInstance().enterRoom(wideBay, wideBay * 100 + 3, 4);
  play("expect UserInfo_0\nwait 2");
  EXPECT_EQ(sea.getRoomId(), kCalmBay);
  EXPECT_EQ(desk->with([](peer::Desk& there) { return there.place(); }), 1);
  // He asked for table 2303 with number 4 but is back at 2201, so the number must be that of place
  // 1 counted from one: 2, not 4.
  EXPECT_EQ(UserData::getInstance().roomNumber, 2);
}
