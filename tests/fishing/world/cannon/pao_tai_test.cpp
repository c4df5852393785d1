// A cannon: what it looks like, where its bullets start, what its buttons do.
#include "core/player/user_data.h"
#include "core/scene/window_names.h"
#include "core/scene/windows.h"
#include "tests/fishing/world/sea_test.h"

using engine::Vec2;

namespace {

// Stands in for the room and writes down what the cannon asks of it, so the tests can tell a
// message to the server from a mere change of the picture.
class CannonRoom : public StandInRoom {
 public:
  using StandInRoom::StandInRoom;
  void handlePreSIGunSwitch(const mtDeskCIGunSwitch& change) override { switches.push_back(change); }
  void showMonthCard() override { ++monthCards; }
  void onStartShootForAuto() override { ++autoFires; }
  void onCancelledShoot() override { ++stops; }
  void popUnlockPao() override { ++unlocks; }
  void offerGold() override { ++offers; }
  void showUserPop(UserSeat seat, bool show) override { opened = show ? seat : kNoSeat; }

  // Takes the messages out while reading them, so each call tells what was sent since the one
  // before, and a test can go on with an empty list.
  std::vector<int> switchedLevels() {
    std::vector<int> levels;
    for (const auto& change : std::exchange(switches, {})) levels.push_back(change.ucDestGunLevel);
    return levels;
  }
  std::vector<mtDeskCIGunSwitch> switches;
  int monthCards = 0, autoFires = 0, stops = 0, unlocks = 0, offers = 0;
  UserSeat opened = kNoSeat;
};

class PaoTaiTest : public SeaTest {
 protected:
  // The pictures must be known before a cannon is seated, since the tests compare the frames of
  // its barrel.
  PaoTaiTest() {
    for (const char* sheet : {"cannon.plist", "shot_net.plist", "cannon_effects.plist"})
      engine::pictures::addSheet(sheet);
  }

  // This initializer runs before the constructor's body, so the room is entered before the sheets
  // are added. Cannons are therefore seated in the tests and not here.
  CannonRoom& desk = enter(std::make_shared<CannonRoom>());
};

}  // namespace

// Angles run clockwise from straight up: 90 points to the right. Seat 3 faces the other way, so
// its barrel keeps its own 30 degrees while the bullet flies at 30 + 180 = 210, which is the
// direction (sin 210, cos 210) = (−0.5, −0.866).
TEST_F(PaoTaiTest, BulletsLeaveTheMuzzleWhereTheBarrelPoints) {
  struct Case {
    int seat;
    float angle, flight;
    Vec2 direction;
  };
  for (const Case& c :
       {Case{0, 0, 0, {0, 1}}, Case{1, 90, 90, {1, 0}}, Case{3, 30, 210, {-0.5f, -0.8660254f}}}) {
    SCOPED_TRACE(c.seat);
    PaoTai& cannon = *desk.sit(c.seat);
    const auto bullet = cannon.firing.shotOneBulletByAngle(c.angle, {});
    ASSERT_TRUE(bullet);
    EXPECT_EQ(bullet->getUserSeatId(), c.seat);
    EXPECT_FLOAT_EQ(cannon.look.barrel()->rotation(), c.angle);
    EXPECT_FLOAT_EQ(bullet->rotation(), c.flight);
    // The bullet starts at the muzzle, one barrel's offset from the pivot along the flight, and
    // not at the pivot itself.
    const Vec2 muzzle = cannon.firing.pivot() + c.direction * cannon.firing.getPaoShotOffsetY();
    EXPECT_NEAR(bullet->position().x, muzzle.x, 0.01);
    EXPECT_NEAR(bullet->position().y, muzzle.y, 0.01);
    // With makeBullet off the call returns no bullet, so callers must check the result.
    EXPECT_FALSE(cannon.firing.shotOneBulletByAngle(c.angle, {.makeBullet = false}));
  }
}

// A touch 10 to the left and 300 below counts as 10 above, and equal distances on both axes give
// −45. Far out at the height of the pivot the angle is −89, just short of lying flat.
TEST_F(PaoTaiTest, TheBarrelNeverTurnsBelowTheHorizon) {
  PaoTai& cannon = *desk.sit(0);
  const Vec2 pivot = cannon.firing.pivot();
  EXPECT_EQ(cannon.firing.getAngleByPos(pivot + Vec2{0, 200}), 0);
  EXPECT_EQ(cannon.firing.getAngleByPos(pivot + Vec2{100, 100}), 45);
  EXPECT_EQ(cannon.firing.getAngleByPos(pivot + Vec2{-10, -300}), -45) << "as if 10 above";
  EXPECT_EQ(cannon.firing.getAngleByPos(pivot + Vec2{-5000, 0}), -89);
  stage.seconds(0.02);
  cannon.firing.shotOneBulletToPoint(pivot + Vec2{100, 100}, {});
  // The look comes in the middle of the recoil. Aiming measures from the pivot, so if it moved
  // with the barrel, the same touch would give another angle during a shot.
  stage.seconds(0.05);
  EXPECT_EQ(cannon.firing.pivot(), pivot) << "also while it recoils";
  stage.seconds(0.2);
  EXPECT_EQ(cannon.look.barrel()->position(), cannon.look.barrelPlace());
  EXPECT_EQ(cannon.look.barrel()->scaleY(), 1);
}

// The second argument stays 1, so the change of the frame comes from the level alone. Going back
// from 14 to 13 must restore the first frame. For a level and skin without an entry the multiple
// is 0, and the cannon can still shoot.
TEST_F(PaoTaiTest, TheBasicSkinChangesAboveLevel13) {
  PaoTai& cannon = *desk.sit(0, 13);
  const auto plain = cannon.look.barrel()->frame();
  cannon.look.updateCannonDisplay(14, 1);
  EXPECT_NE(cannon.look.barrel()->frame(), plain);
  EXPECT_EQ(cannon.look.getMuliteByLevel(), 30);
  cannon.look.updateCannonDisplay(13, 1);
  EXPECT_EQ(cannon.look.barrel()->frame(), plain);
  cannon.look.updateCannonDisplay(255, 200);  // that the tables lack
  EXPECT_EQ(cannon.look.getMuliteByLevel(), 0);
  EXPECT_TRUE(cannon.firing.shotOneBulletByAngle(0, {}));
}

// The room's level is set before the cannon sits down, because the entry already sends one. A step
// to an open level sends it, while the locked level is shown without a message and blocks the shot
// until the player goes back or unlocks it.
TEST_F(PaoTaiTest, TheServerHearsOfTheLevelOnEntryAndWithEachStep) {
  UserData::getInstance().roomGunLevel = 7;
  PaoTai& cannon = *desk.sit(0, 7);
  desk.sit(1);
  EXPECT_EQ(desk.switchedLevels(), std::vector{7}) << "of the own cannon alone";
  cannon.levels.setMaxLevel(8);

  stage.tap("CHANGELEVELBTN/addlevel");
  EXPECT_EQ(desk.switchedLevels(), std::vector{8});
  stage.tap("CHANGELEVELBTN/addlevel");
  EXPECT_TRUE(desk.switches.empty()) << "the locked level is only shown";
  EXPECT_EQ(cannon.look.getCurLevel(), 9);
  EXPECT_FALSE(cannon.firing.shotOneBulletByAngle(0, {}));
  stage.tap("CHANGELEVELBTN/unlock");
  EXPECT_EQ(desk.unlocks, 1);
  // Giving up the unlocking returns from 9 to 8 and sends 8 again, after which shots are allowed.
  cannon.levels.onPaoLevelUpBack();
  EXPECT_EQ(desk.switchedLevels(), std::vector{8});
  EXPECT_TRUE(cannon.firing.shotOneBulletByAngle(0, {}));

  // The step to the locked 9 sends nothing, and the unlocking then raises the highest level and
  // sends 9, so the list holds a single entry.
  cannon.levels.increasePaoLevel();
  cannon.levels.onPaoLevelUp();
  EXPECT_EQ(cannon.levels.getimaxLevel(), 9);
  EXPECT_EQ(desk.switchedLevels(), std::vector{9});
  EXPECT_FALSE(cannon.buttons.isUnlock());
  // The highest level is capped: 60 becomes 54.
  cannon.levels.setMaxLevel(60);
  EXPECT_EQ(cannon.levels.getimaxLevel(), 54);
}

TEST_F(PaoTaiTest, AShotIsRefusedWhileTheLevelDrops) {
  PaoTai& cannon = *desk.sit(0, 24);  // 150 a shot
  cannon.levels.setMaxLevel(24);
  cannon.levels.increasePaoLevel();  // and the locked level is shown
  // Drops what was sent so far, so that the next look finds the fall to level 23 alone.
  desk.switches.clear();
  // 120 gold does not pay the 150 of level 24, so this call lowers the level and refuses the shot.
  // The same question succeeds next time, at 100 a shot. With no gold there is no lower level to
  // try, and the room is told to offer some.
  EXPECT_FALSE(cannon.levels.canShot(120));
  EXPECT_EQ(desk.switchedLevels(), std::vector{23});
  EXPECT_EQ(cannon.look.getMuliteByLevel(), 100);
  EXPECT_TRUE(cannon.levels.canShot(120));
  EXPECT_TRUE(cannon.firing.shotOneBulletByAngle(0, {})) << "no locked level is shown any more";
  EXPECT_FALSE(cannon.levels.canShot(0));
  EXPECT_EQ(desk.offers, 1);
}

// Each wait gives the row time to open or close before the next tap. The automatic fire needs the
// month card: without it the button leads to the card's window, with it the fire starts. While it
// runs, a tap on the cannon stops it, and only the tap after that opens the row again.
TEST_F(PaoTaiTest, TheRowOverTheCannonOpensAndCloses) {
  desk.sit(0);
  desk.sit(1);
  const Vec2 own = seatAnchor(kBottomLeft) + Vec2{0, 60}, other = seatAnchor(kBottomRight) + Vec2{0, 60};
  stage.tap(own);
  stage.seconds(0.4);
  stage.tap("autoshootbtn");
  EXPECT_EQ(desk.monthCards, 1);
  EXPECT_FALSE(effects().child("tips_my_position")) << "it would lie over the window that has opened";
  stage.seconds(0.3);
  UserData::getInstance().monthCardActive = true;
  stage.tap(own);
  stage.seconds(0.4);
  stage.tap("autoshootbtn");
  EXPECT_EQ(desk.autoFires, 1);
  stage.seconds(0.3);
  stage.tap(own);
  EXPECT_EQ(desk.stops, 1) << "the cannon ends its fire instead of opening the row";

  stage.tap(own);
  stage.seconds(0.4);
  stage.tap(Vec2{600, 400});
  stage.seconds(0.3);
  // A problem reported for the button means that it cannot be tapped, which is how the test sees
  // that the row is closed.
  EXPECT_NE(engine::testing::findTarget("infobtn").problem, "") << "a touch elsewhere closes it";
  EXPECT_TRUE(effects().child("tips_my_position"));
  stage.tap(other);
  EXPECT_EQ(desk.opened, kBottomRight);
}

// The mark for the player's place is held back by an open window and then by a skill tip. It is
// not lost: the first touch after the tip's time shows it.
TEST_F(PaoTaiTest, WhereThePlayerIsCanWait) {
  desk.sit(0);
  {
    // Lives until the closing brace, so just the first touch meets an open window.
    const windows::OpenMark captain(windows::kPopNewGuide);
    stage.tap(Vec2{600, 400});
  }
  effects().tips.addSkillTips(1);
  stage.tap(Vec2{600, 400});
  // Looked at after both touches, so it covers the window as well as the tip.
  EXPECT_FALSE(effects().child(SkillTips::kMyPosition));
  stage.seconds(3);
  stage.tap(Vec2{600, 400});
  EXPECT_TRUE(effects().child(SkillTips::kMyPosition));
}

// The three minutes count from the last change of level. At the second look 100 + 170 = 270
// seconds have passed since the first shot, but 170 since the step to level 6, which is short of
// 180. Fifteen more make 185, and the hint appears. It goes by itself within six seconds.
TEST_F(PaoTaiTest, AHintComesAfterThreeMinutesAtALowLevel) {
  PaoTai& cannon = *desk.sit(0, 5);
  cannon.levels.setMaxLevel(9);
  const auto isShown = [&] { return effects().child("tips_click_add_paolevel_animation") != nullptr; };
  cannon.levels.canShot(10000);
  stage.seconds(100);
  cannon.levels.increasePaoLevel();
  cannon.levels.canShot(10000);
  stage.seconds(170);
  cannon.levels.canShot(10000);
  EXPECT_FALSE(isShown()) << "the level has changed meanwhile";
  stage.seconds(15);
  cannon.levels.canShot(10000);
  EXPECT_TRUE(isShown());
  stage.seconds(6);
  EXPECT_FALSE(isShown());
}

TEST_F(PaoTaiTest, BankruptcyComesAndGoesOnce) {
  PaoTai& cannon = *desk.sit(0, 9);
  cannon.levels.setMaxLevel(9);
  desk.switches.clear();
  // The number of parts before the sign goes up is the measure: two calls to show it may add one
  // part, and two calls to hide it must bring the number back.
  const auto parts = cannon.children().size();
  for (int i = 0; i < 2; ++i) cannon.levels.showBankRupt(true);
  EXPECT_EQ(cannon.children().size(), parts + 1);
  UserData::getInstance().setPropNum(1, 100);
  for (int i = 0; i < 2; ++i) cannon.levels.showBankRupt(false);
  EXPECT_EQ(cannon.children().size(), parts);
  // Hiding twice sends one level, since the second call finds nothing to end.
  EXPECT_EQ(desk.switchedLevels(), std::vector{1}) << "a level that lasts";
}

// The cannon enters the nest while the locked level 10 is on show. The change must return it to
// level 9, or its shots would stay blocked. On the way out the frame has to be the very one from
// before.
TEST_F(PaoTaiTest, TheDragonNestChangesTheLookAndLeavesThePreview) {
  PaoTai& cannon = *desk.sit(0, 9);
  cannon.levels.setMaxLevel(9);
  const auto plain = cannon.look.barrel()->frame();
  cannon.levels.increasePaoLevel();
  cannon.changePaoNormalToDragonNest(true);
  EXPECT_NE(cannon.look.barrel()->frame(), plain);
  EXPECT_EQ(cannon.look.getCurLevel(), 9);
  EXPECT_TRUE(cannon.firing.shotOneBulletByAngle(0, {}));
  cannon.changePaoDragonNestToNormal(false);
  EXPECT_EQ(cannon.look.barrel()->frame(), plain);
}
