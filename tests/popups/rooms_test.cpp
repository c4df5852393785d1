// The ways from the hall to rooms, desks and side games.
#include "core/scene/events.h"
#include "core/texts.h"
#include "engine/scrolling.h"
#include "net/protocol/account.h"
#include "net/protocol/ranks.h"
#include "tests/popups/popups_test.h"

namespace {

// The player starts with eight pieces of goods 28, which is what the way to the hidden sea takes.
// The test of the cave relies on that number, and the test of the map goes down to seven to be
// refused.
class RoomChoice : public PopupsTest {
 protected:
  RoomChoice() : PopupsTest([](peer::World& world) { world.goods[28] = 8; }) {}

  // A failed ASSERT leaves only this function; the test that called it goes on.
  void expectInRoom(int room) {
    ASSERT_TRUE(until([] { return SceneMgr::getInstance().getCurSceneType() == kFishingRoom; }));
    EXPECT_EQ(user.roomId, room);
  }
  // Looks in the scene that is current at the time of the call, so a result should not be kept
  // over a change of scene.
  static engine::Node* find(const char* name) { return SceneMgr::getInstance().getCurScene()->find(name); }
};

}  // namespace

TEST_F(RoomChoice, ADeskWithAFreeSeatLetsThePlayerIn) {
  open(windows::kPopSelectRoom);
  const auto& rooms = *dynamic_cast<engine::List*>(find("room_listview"));
  // The point is given in the row's own coordinates and turned into those of the stage. Waiting
  // for calm afterwards lets the request counts be checked at once.
  const auto choose = [&](int room) {
    stage.tap(rooms.item(room)->find("roomitem")->toDesign({60, 60}));
    calmDown();
  };
  choose(0);
  ASSERT_EQ(game.server->received(76), 1);
  choose(0);
  EXPECT_EQ(game.server->received(76), 1) << "its desks are shown already";
  const auto& desks = *dynamic_cast<engine::List*>(find("desk_listview"));
  EXPECT_EQ(desks.count(), 6);
  stage.tap(desks.item(1)->child("desk_item_1")->toDesign({40, 40}));  // four sit there
  play("expect tips_confirm\n tap tips_confirm");
  choose(2);  // for VIPs with much gold
  game.server->answer(76, mtPtclSelectionDeskList_resp{.sResult = OK, .ucRoomId = 24, .ucNum = 1});
  // Row 2 has just been chosen, and a row chosen twice in succession asks for nothing. Going by
  // way of row 0 makes it ask again and get the answer set above.
  choose(0);
  choose(2);
  stage.tap(desks.item(0)->child("desk_item_1")->toDesign({40, 40}));
  play("tap tips_confirm\n wait 0.5\n expect tips_confirm gone");  // there is no shop to offer
  EXPECT_EQ(SceneMgr::getInstance().getCurSceneType(), kMainHall);

  // Three players at desk 2207 leave one of its four seats free, so the same tap that brought only
  // a message before now leads into the room. The answer has to be set before the row is chosen.
  game.server->answer(76,
                      mtPtclSelectionDeskList_resp{
                          .sResult = OK, .ucRoomId = 22, .ucNum = 1, .puiDeskId = {2207}, .pucUserCnt = {3}});
  choose(0);
  stage.tap(desks.item(0)->child("desk_item_1")->toDesign({40, 40}));
  expectInRoom(22);
}

// It has filled up meanwhile.
TEST_F(RoomChoice, WhoGetsAnotherDeskThanHisReadsNoNumber) {
  constexpr int kBay = 22, kBays = 16;  // room, kind of server
  game.server->answer(mtGetGameAddr_resp{.sResult = OK,
                                         .usPort = game.server->port(),
                                         .pcHost = "127.0.0.1",
                                         .iDeskId = 2208,
                                         .iGameType = kBays,
                                         .iRoomId = kBay});
  // He asks for desk 2207 but the reply above seats him at 2208, so the 8 passed along here must
  // not end up as his room number.
  SceneMgr::getInstance().enterRoom(kBay, 2207, 8);
  play("expect UserInfo_0\n wait 1");
  EXPECT_EQ(user.roomNumber, 0);
}

TEST_F(RoomChoice, AWholeMapLeadsToTheHiddenSea) {
  // Only the player's own count is lowered; the server still has eight. One piece short, the
  // button brings a message and he stays in the hall.
  UserData::getInstance().setPropNum(28, 7);
  open(windows::kPopSeaMap);
  play("tap Image_BtnLoginRoom\n tap tips_confirm\n expect tips_confirm gone\n tap Image_SeaMapX\n wait 0.5");
  UserData::getInstance().setPropNum(28, 8);
  open(windows::kPopSeaMap);
  play("tap Image_BtnLoginRoom");
  expectInRoom(29);
}

TEST_F(RoomChoice, TheCaveLeadsToTheHiddenSeaToo) {
  // Nothing is set here, as the eight pieces of the fixture suffice. This way and the map both end
  // in room 29.
  play("room 28\n tap Image_EnterSeam\n tap Image_BtnLoginRoom\n expect Node_SeaMap");
  EXPECT_EQ(user.roomId, 29);
}

TEST_F(RoomChoice, RoomsAreKeptUpToDateAfterALossToo) {
  constexpr int kRooms = 75;
  open(windows::kPopSelectRoom);
  play("expect roomitem");
  // With the reply held back, the second request is still open when the connection goes. The reply
  // is released only after the loss.
  game.server->keepBack(kRooms);
  ASSERT_TRUE(until([&] { return game.server->received(kRooms) == 2; }));
  game.server->closeAll();
  game.server->release();
  play("tap tips_confirm");  // connect again?
  // A third request alone could be the one that comes with the new connection. The fourth shows
  // that the regular asking goes on.
  EXPECT_TRUE(until([&] { return game.server->received(kRooms) == 4; }));
}

TEST_F(RoomChoice, SideGamesStandInTheServersOrder) {
  UserData& player = UserData::getInstance();
  // The escapes are octal, so \11 is the single byte 9. The 3 stands twice and gives two doors.
  player.sideGameOrder = "\3\11\1\3\7";  // an unknown one, and one twice
  player.sideGameOpen[kDrawPoker] = 0;
  player.sideGameLeastGold[kSlotMachine] = 25'000;
  open(windows::kPopMiniGame);
  const auto doors = [](const char* name) {
    int count = 0;
    // Counts the siblings of the close button by name, since find() would yield one node at most
    // and hide a double.
    for (const auto& child : find("pop_close")->parent()->children()) count += child->name() == name;
    return count;
  };
  EXPECT_EQ(doors("EXTEND_SGJ"), 2);
  EXPECT_EQ(doors("EXTEND_SHZ"), 1);
  EXPECT_EQ(doors("EXTEND_SC"), 0);
  EXPECT_EQ(find("EXTEND_SHZ")->position().x, 378);
  // The least gold shows in whole ten thousands: 25,000 / 10,000 is cut to 2. Below that the
  // number stands in full, as with 500 further down.
  EXPECT_EQ(drive::shownText("EXTEND_SHZ/AtlasLabel_Gold"), "2");
  player.setPropNum(kGold, 25'000);
  // Changing the count does not tell the window; this event does. Exactly 25,000 is enough to hide
  // the price, while 499 against 500 later brings it back.
  engine::send(events::kUserInfo);
  EXPECT_FALSE(find("EXTEND_SHZ/AtlasLabel_Gold")->isVisible()) << "he has bought some";
  player.sideGameLeastGold[kSlotMachine] = 500;
  player.setPropNum(kGold, 499);
  engine::send(events::kUserInfo);
  EXPECT_EQ(drive::shownText("EXTEND_SHZ/AtlasLabel_Gold"), "500");
  EXPECT_FALSE(find("EXTEND_SHZ/Image_Tips")->isVisible()) << "no thousands";
  play("tap pop_close");
  EXPECT_EQ(user.returnTarget, 0);
}

TEST_F(RoomChoice, TheSecondTapOnWhatOpensTheSideGamesDoesNotCloseThem) {
  const engine::Vec2 place = find("Panel_Btn_Extend")->toDesign({20, 20});
  stage.tap(place);
  // Six frames later the window has only just opened over the button, and the second tap falls
  // beside its doors. That must not count yet; the same tap after 0.6 seconds closes it.
  stage.frames(6);
  stage.tap(place);
  seconds(0.6);
  EXPECT_TRUE(windows::isOpen(windows::kPopMiniGame));
  stage.tap(place);
  seconds(0.6);
  EXPECT_FALSE(windows::isOpen(windows::kPopMiniGame)) << "a tap beside them";
}
