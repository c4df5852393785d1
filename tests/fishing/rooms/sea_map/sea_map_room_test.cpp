// The sea-map rooms: time that runs only while the room does, and bullets besides.
#include "engine/clock.h"
#include "fishing/rooms/sea_map/fish_alternate_sea_map.h"
#include "tests/fishing/rooms/room_test.h"

namespace {

// Rooms 28 and 29 are played by the same room class. What differs comes with the login answer:
// iRoomArgH holds the seconds left and iRoomArgG the extra bullets.
class SeaMapRoomTest : public RoomTest {
 protected:
  SeaMapRoomTest() { use<FishAlternateSeaMap>(RoomType::seaMap); }

  void enter(int roomId, int seconds, int extraBullets = 0) {
    go(roomId);
    mtPtclLoginRoom_resp login = welcome();
    login.iRoomArgG = extraBullets;
    login.iRoomArgH = seconds;
    receive(login);
    calmSea();
    push(player(0));
  }
  void calmSea() {
    mtDeskSIFishCur calm{};
    calm.ucState = 1;
    calm.usRefreshNorId = 999;
    push(calm);
  }
};

}  // namespace

TEST_F(SeaMapRoomTest, OnlyTimeInTheRoomIsSpent) {
  enter(28, 3725);
  // 3725 s are 1 h, 2 min and 5 s.
  EXPECT_EQ(text("Image_BtnSeaMap/NumTimer"), "01/02/05");
  stage.seconds(5.2);
  EXPECT_EQ(text("Image_BtnSeaMap/NumTimer"), "01/02/00");
  // The wall clock jumps 60 s ahead while the stage stands still. Only the 5.2 + 1.1 s that the
  // room itself has run may count, so 3725 - 6 = 3719 are left.
  engine::setWallClock(engine::wallClock() + 60'000'000);  // he was away
  stage.seconds(1.1);
  EXPECT_EQ(user().room28Seconds, 3719);

  // The server's figure in iReserve replaces the room's own count: 61 s become 00/01/01.
  reply(mtDeskCRRestore{.sResult = OK, .iReserve = 61});
  calmSea();
  EXPECT_EQ(text("Image_BtnSeaMap/NumTimer"), "00/01/01");
  // One second more than he has: the count must stop at zero and not run below it.
  stage.seconds(62);
  EXPECT_EQ(text("Image_BtnSeaMap/NumTimer"), "00/00/00");
  EXPECT_EQ(user().room28Seconds, 0);
  EXPECT_EQ(SceneMgr::getInstance().getCurSceneType(), kFishingRoom) << "the server sends him out";
}

TEST_F(SeaMapRoomTest, TimeThatIsBoughtInTheCaveCounts) {
  // Changes the shared figure and sends the event. No stage time passes before the label is read,
  // so the event alone has to refresh it.
  const auto buy = [this](int seconds) {
    user().room28Seconds += seconds;
    engine::send(events::kUserInfo);
    return text("Image_BtnSeaMap/NumTimer");
  };
  enter(28, 2);
  // 0.6 s already counts as a second, so 2 + 3 - 1 = 4 are shown.
  stage.seconds(0.6);
  EXPECT_EQ(buy(3), "00/00/04");
  // Longer than the 4 s left. The excess is no debt: the 1800 s bought next count in full.
  stage.seconds(5);
  EXPECT_EQ(buy(1800), "00/30/00") << "he had none left";
  stage.seconds(0.7);
  EXPECT_EQ(user().room28Seconds, 1799);
}

TEST_F(SeaMapRoomTest, OnlyTheSecondRoomHasExtraBullets) {
  enter(29, 600, 20);
  stage.seconds(1.1);
  EXPECT_TRUE(room().find("Node_SeaMap")->isVisible());
  EXPECT_FALSE(room().find("Image_EnterSeam")->isVisible());
  EXPECT_EQ(text("Node_SeaMap/AtlasLabel_BulletNum"), "20");
  // The echo of his own shot tells both the bullets left and his gold. The echo for seat 1 has a
  // count of its own, which must not replace his.
  push(mtDeskCIBulletAdd{.usCompBulletCnt = 19, .iGold = 4000});
  push(mtDeskCIBulletAdd{.ucSeatId = 1, .usCompBulletCnt = 7});
  EXPECT_EQ(text("Node_SeaMap/AtlasLabel_BulletNum"), "19");
  EXPECT_EQ(ownedGold(), 4000);
  // A catch with ucFishingFlag 1 adds one extra bullet, but just for the seat it names: two such
  // messages take the label from 19 to 20, not 21.
  for (const int seat : {0, 1}) {
    mtDeskSIFishing caught{};
    caught.ucSeatId = static_cast<std::uint8_t>(seat);
    caught.ucFishingFlag = 1;
    push(caught);
  }
  EXPECT_EQ(text("Node_SeaMap/AtlasLabel_BulletNum"), "20");
}

// The hall may not have been told yet when he wants to go on.
TEST_F(SeaMapRoomTest, AVisitToTheSecondRoomCanBeContinuedUntilItsTimeIsOver) {
  user().seaMapVisit = {};
  enter(29, 3, 20);
  stage.seconds(1.1);
  // The minimum is checked here and the maximum below: while time is left no entry may be zero,
  // and after 4.1 of the 3 s no entry may remain.
  EXPECT_GT(std::ranges::min(user().seaMapVisit), 0);
  stage.seconds(3);
  EXPECT_EQ(std::ranges::max(user().seaMapVisit), 0);
}

// The gold pays for exactly 0 or 2 shots, so with 3 extra bullets 3 or 5 can be fired. Shots
// without an answer must be counted as spent at once, or holding the finger down would fire more.
TEST_F(SeaMapRoomTest, ExtraBulletsCostNothing) {
  for (const int paid : {0, 2}) {
    enter(29, 600, 3);
    const PaoTai& cannon = *room().getPaoByUserSeat(UserSeat{0});
    push(player(0, paid * cannon.look.getMuliteByLevel()));
    stage.seconds(1.2);
    EXPECT_FALSE(cannon.levels.isBankRupt());
    user().setPropNum(FishData::getInstance().getSkillInfo(E_SKILL_AIMING).item_need, 1);
    // With a single aiming item and perhaps no gold, the first tap turns the skill on and the
    // second turns it off again.
    for (const bool aims : {true, false}) {
      stage.tap("Image_skill_pos_2");
      EXPECT_EQ(room().isActiveLockedSkill(), aims);
    }
    commands();
    stage.press(engine::Vec2{568, 400});
    stage.seconds(1.5);
    stage.release();
    EXPECT_EQ(commands<mtDeskCIBulletAdd>().size(), 3u + static_cast<unsigned>(paid))
        << "none has been answered yet";
  }
}

// Extra bullets normally keep a player without gold from being bankrupt. A refusal for want of
// gold while he still has some shows that the server charges gold, so the room asks for relief
// once and stops firing, though the label still says 3.
TEST_F(SeaMapRoomTest, WhoIsChargedForExtraBulletsAllTheSameGetsFreeGold) {
  enter(29, 600, 3);
  const PaoTai& cannon = *room().getPaoByUserSeat(UserSeat{0});
  user().reliefClaimsLeft = 3;
  push(player(0, 0));
  stage.seconds(1.2);
  commands();
  stage.tap(engine::Vec2{568, 400});
  const auto shots = commands<mtDeskCIBulletAdd>();
  ASSERT_EQ(shots.size(), 1u);
  reply(mtDeskCIBulletAdd::kId,
        mtDeskCRBulletAdd{.ucBulletId = shots[0].ucBulletId, .sResult = FAIL_GOLD_NOT_ENOUGH});
  EXPECT_TRUE(cannon.levels.isBankRupt());
  stage.seconds(1.2);
  EXPECT_EQ(commands<mtDeskCIGiveGold>().size(), 1u);
  stage.tap(engine::Vec2{568, 400});
  EXPECT_TRUE(commands<mtDeskCIBulletAdd>().empty());
  EXPECT_EQ(text("Node_SeaMap/AtlasLabel_BulletNum"), "3");
}

// The server had taken the last one for a shot of which it told late.
TEST_F(SeaMapRoomTest, WhoIsRefusedWithoutExtraBulletsMayFireThoseThatComeLater) {
  enter(29, 600, 1);
  push(player(0, 0));
  const auto fires = [this] {
    stage.seconds(1);
    stage.tap(engine::Vec2{568, 400});
    return commands<mtDeskCIBulletAdd>();
  };
  const auto first = fires();
  ASSERT_EQ(first.size(), 1u);
  // After ten seconds without an answer the first shot is given up and its bullet can be fired
  // again.
  stage.seconds(10);
  const auto second = fires();
  ASSERT_EQ(second.size(), 1u);
  // This late echo has usCompBulletCnt 0, so no extra bullet is left when the refusal arrives. The
  // refusal then doesn't rule out extra bullets won later.
  push(mtDeskCIBulletAdd{.ucBulletId = first[0].ucBulletId});
  reply(mtDeskCIBulletAdd::kId,
        mtDeskCRBulletAdd{.ucBulletId = second[0].ucBulletId, .sResult = FAIL_GOLD_NOT_ENOUGH});
  EXPECT_TRUE(fires().empty());
  push(mtDeskSIFishing{.ucFishingFlag = 1});
  EXPECT_EQ(fires().size(), 1u);
}
