// Shots of the player and of the others, and what becomes of them.
#include <gmock/gmock.h>

#include "tests/core/host_stand_in.h"
#include "tests/fishing/rooms/room_test.h"

using engine::Vec2;

namespace {

// Here the test plays the server: it takes the shots that the room has sent and answers them late,
// out of order, with a refusal or not at all. What the room may fire next shows how it counts the
// gold of unanswered shots.
class ShotsTest : public RoomTest {
 protected:
  static constexpr Vec2 kWater{400, 400};

  int flying(int seat = 0) { return fishLayer().getBulletNumBySeat(seat); }
  // Takes the server's seat number and turns it into the place on the screen.
  PaoTai& cannon(int seat = 0) { return *room().getPaoByUserSeat(room().seats().onScreen(seat)); }
  // The server sends each accepted shot to the whole table in the form of the shot command itself,
  // with the gold left to the shooter.
  static mtDeskCIBulletAdd echo(int seat, int bullet, int gold, int skill = 0) {
    mtDeskCIBulletAdd shot{};
    shot.ucSeatId = static_cast<std::uint8_t>(seat);
    shot.ucBulletId = static_cast<std::uint8_t>(bullet);
    shot.usSkillId = static_cast<std::uint16_t>(skill);
    shot.iGold = gold;
    return shot;
  }
};

}  // namespace

TEST_F(ShotsTest, TheEchoTellsWhatIsLeftAndShowsTheBulletsOfOthers) {
  login(2);
  push(player(0));
  room().onStartShootForAuto();
  stage.frames(4);
  room().onCancelledShootForAuto();
  const auto shots = commands<mtDeskCIBulletAdd>();
  ASSERT_EQ(shots.size(), 1u);
  EXPECT_EQ(shots[0].ucSeatId, 2);
  EXPECT_EQ(shots[0].cAngle, 0) << "straight up while nothing has been touched";
  ASSERT_EQ(flying(2), 1);
  // Firing alone doesn't change the gold shown; the echo does. That echo must not add a second
  // bullet for the shot already flying.
  EXPECT_EQ(ownedGold(), 5000);

  push(echo(2, shots[0].ucBulletId, 4900));
  EXPECT_EQ(flying(2), 1);
  EXPECT_EQ(ownedGold(), 4900);

  mtDeskCIBulletAdd other = echo(0, 9, 70);
  other.cAngle = -30;
  push(other);
  // There is no seat 9, so two bullets remain in all.
  push(echo(9, 9, 70));
  ASSERT_EQ(flying(0), 1);
  EXPECT_EQ(fishLayer().bullets().size(), 2u);
  EXPECT_FLOAT_EQ(cannon(0).look.barrel()->rotation(), -30);
  EXPECT_EQ(ownedGold(), 4900);
  EXPECT_EQ(text("UserInfo_2/user_gold_num"), "70");
}

TEST_F(ShotsTest, GoldForANewLevelIsLeftAloneWhileItsCoinsLand) {
  login();
  worldMarks().g_PaoIsLevelUpGivenGold = 1;
  push(echo(0, 1, 9999));
  // The echo's 9999 is not taken over while the mark is set; the price of the shot is subtracted
  // instead.
  EXPECT_EQ(ownedGold(), 5000 - cannon().look.getMuliteByLevel());
  worldMarks().g_PaoIsLevelUpGivenGold = 0;
  push(echo(0, 2, 9999));
  EXPECT_EQ(ownedGold(), 9999);
}

TEST_F(ShotsTest, AnOwnShotCostsWhatItCostWhenItWasFired) {
  login();
  const int price = cannon().look.getMuliteByLevel();
  worldMarks().g_PaoIsLevelUpGivenGold = 1;  // the server's gold doesn't mend it
  stage.tap(kWater);
  const auto shots = commands<mtDeskCIBulletAdd>();
  ASSERT_EQ(shots.size(), 1u);
  // The cannon becomes dearer between shot and echo. The price has to be remembered with the shot,
  // not read when the answer comes.
  cannon().look.changeGunLevel(12);
  ASSERT_NE(cannon().look.getMuliteByLevel(), price);
  push(echo(0, shots[0].ucBulletId, 9999));
  EXPECT_EQ(ownedGold(), 5000 - price);
}

TEST_F(ShotsTest, TheLastGoldIsSpentOnce) {
  login();
  const int price = cannon().look.getMuliteByLevel();
  // Enough for three shots, and the finger stays down longer than these need.
  push(player(0, 3 * price));
  stage.press(kWater);
  stage.seconds(1.5);
  stage.release();
  const auto shots = commands<mtDeskCIBulletAdd>();
  ASSERT_EQ(shots.size(), 3u) << "none has been answered yet";
  // An answer to the second shot also settles the first. One price is left, still bound to the
  // third shot; its refusal sets it free, so exactly one more can be fired.
  push(echo(0, shots[1].ucBulletId, price));  // the first one, too
  reply(mtDeskCIBulletAdd::kId,
        mtDeskCRBulletAdd{.ucBulletId = shots[2].ucBulletId, .sResult = FAIL_SHOOT_DISABLE, .iGold = price});
  stage.press(kWater);
  stage.seconds(1);
  EXPECT_EQ(commands<mtDeskCIBulletAdd>().size(), 1u);
}

// As when the sea changes just then.
TEST_F(ShotsTest, NobodyWaitsForShotsThatTheServerHasPassedOver) {
  login();
  const auto isWaitShown = [this] { return room().child("NET_TIPS") != nullptr; };
  const auto fire = [this](double seconds) {
    stage.press(kWater);
    stage.seconds(seconds);
    stage.release();
    return commands<mtDeskCIBulletAdd>();
  };
  for (int time = 0; time < 4; ++time) {
    const auto shots = fire(1.2);
    ASSERT_GT(shots.size(), 3u);
    push(echo(0, shots.back().ucBulletId, 5000));
    // Another player's bullet may have the same number. It must not be taken for an answer to one
    // of his own.
    push(echo(1, shots.front().ucBulletId, 5000));
  }
  EXPECT_FALSE(isWaitShown()) << "an answer settles those before it";

  sea.clearBullets();  // with too many none is fired
  // None of these is answered, so the wait appears. A change of the sea ends it, because the
  // server may pass over shots fired just then.
  fire(4);
  EXPECT_TRUE(isWaitShown());
  push(mtDeskSIFishTidePrepare{.usTideId = 999, .usTideFrame = 20});
  EXPECT_FALSE(isWaitShown());
}

TEST_F(ShotsTest, GoldForAShotThatIsNeverAnsweredCanBeSpent) {
  login();
  const int price = cannon().look.getMuliteByLevel();
  const auto fires = [this] {
    stage.press(kWater);
    stage.seconds(0.5);
    stage.release();
    return !commands<mtDeskCIBulletAdd>().empty();
  };
  // Gold for a single shot: once fired, it is bound and the next attempt sends nothing. It comes
  // free again when the sea changes, or after ten seconds without an answer.
  push(player(0, price));
  EXPECT_TRUE(fires());
  EXPECT_FALSE(fires());
  push(mtDeskSIFishNormalPrepare{.usNormalFrame = 20});
  stage.seconds(1.5);
  EXPECT_TRUE(fires());
  EXPECT_FALSE(fires());
  stage.seconds(10);
  EXPECT_TRUE(fires());
}

TEST_F(ShotsTest, ALateAnswerSettlesNoNewerShot) {
  login();
  push(player(0, 3 * cannon().look.getMuliteByLevel()));
  stage.press(kWater);
  stage.seconds(1.5);
  const auto shots = commands<mtDeskCIBulletAdd>();
  ASSERT_EQ(shots.size(), 3u);
  const int left = cannon().look.getMuliteByLevel();
  // The answer to the second shot arrives before that to the first. The third is still open and
  // binds the last gold, so the late answer must not release it, or he would fire a fourth shot he
  // can't pay for.
  for (const int answered : {1, 0}) push(echo(0, shots[answered].ucBulletId, left));
  stage.press(kWater);
  stage.seconds(1);
  EXPECT_TRUE(commands<mtDeskCIBulletAdd>().empty());
}

TEST_F(ShotsTest, ARefusedBulletIsGone) {
  login();
  room().onStartShootForAuto();
  stage.frames(4);
  room().onCancelledShootForAuto();
  const auto shots = commands<mtDeskCIBulletAdd>();
  ASSERT_EQ(flying(), 1);
  mtDeskCRBulletAdd refused{};
  refused.ucBulletId = shots.at(0).ucBulletId;
  refused.sResult = FAIL_SHOOT_DISABLE;
  reply(E_CMD_FL_DESK_BULLET_ADD, refused);
  EXPECT_EQ(flying(), 0);
  EXPECT_EQ(ownedGold(), 5000);
  // A refusal for want of gold brings the true sum, and that is taken over. The refusal before it
  // gave another reason and left the gold at 5000.
  refused.sResult = FAIL_GOLD_NOT_ENOUGH;
  refused.iGold = 3;
  reply(E_CMD_FL_DESK_BULLET_ADD, refused);
  EXPECT_EQ(ownedGold(), 3) << "else he would fire in vain for ever";
  refused.sResult = FAIL_WINLOSE_LIMIT;
  EXPECT_FALSE(room().child("E_RESULT_FAIL")) << "some are refused whenever the sea changes";
  // Two refusals so far have shown nothing; after six more the message must be there.
  for (int i = 0; i < 6; ++i) reply(E_CMD_FL_DESK_BULLET_ADD, refused);
  EXPECT_TRUE(room().child("E_RESULT_FAIL"));
}

// The list of goods tells how much he has; it may leave out what he has none of.
TEST_F(ShotsTest, ARefusalMayNameNoGold) {
  login();
  const int before = requests(mtPtclGetPackage_body::kId);
  // iGold stays 0 here, which may mean that the sum wasn't told. So the list of goods is asked
  // for, once for all six refusals, and the gold is kept. No list arrives, and the seventh refusal
  // sets it to 0.
  const mtDeskCRBulletAdd refused{.sResult = FAIL_GOLD_NOT_ENOUGH};
  for (int i = 0; i < 6; ++i) reply(E_CMD_FL_DESK_BULLET_ADD, refused);
  EXPECT_EQ(requests(mtPtclGetPackage_body::kId), before + 1);
  EXPECT_EQ(ownedGold(), 5000);
  reply(E_CMD_FL_DESK_BULLET_ADD, refused);
  EXPECT_EQ(ownedGold(), 0);
}

TEST_F(ShotsTest, AHitIsReportedOnceAndShownWhenTheFishHasLeft) {
  login();
  // The fish stands straight above the cannon, where an untouched cannon aims.
  const FishPtr target = fish(5, {318, 400});
  room().onStartShootForAuto();
  stage.frames(4);
  room().onCancelledShootForAuto();
  stage.seconds(0.8);
  const auto hits = commands<mtDeskCIFishing>();
  ASSERT_EQ(hits.size(), 1u);
  ASSERT_EQ(hits[0].ucCollisionNum, 1);
  EXPECT_EQ(hits[0].puiIdCollision[0], 5u);

  // The catch names a fish that the layer no longer has. The test's own pointer keeps it alive and
  // shows that it is marked dead all the same.
  fishLayer().removeFish(target);
  mtDeskSIFishing caught{};
  caught.ucBulletId = hits[0].ucBulletId;
  caught.ucNumKilled = 1;
  caught.puiIdKilled[0] = 5;
  push(caught);
  EXPECT_TRUE(target->isDead());
}

// Two players may hit a fish at once, and the server may have nothing to say to the second.
TEST_F(ShotsTest, WhoseLastHitIsNeverAnsweredGetsFreeGoldAllTheSame) {
  login();
  push(player(0, cannon().look.getMuliteByLevel()));
  fish(5, {318, 400});
  stage.tap(Vec2{318, 400});
  const auto shots = commands<mtDeskCIBulletAdd>();
  ASSERT_EQ(shots.size(), 1u);
  push(echo(0, shots[0].ucBulletId, 0));
  stage.seconds(2);
  ASSERT_EQ(commands<mtDeskCIFishing>().size(), 1u);
  // The echo has told that he has nothing left, but an open hit might still bring gold. After ten
  // seconds it counts as unanswered, and the next tap finds him bankrupt.
  EXPECT_FALSE(cannon().levels.isBankRupt()) << "it may have brought something";
  stage.seconds(10);
  stage.tap(kWater);
  EXPECT_TRUE(cannon().levels.isBankRupt());
}

TEST_F(ShotsTest, ABombFallsWhereItsPlayerSeesIt) {
  login();
  push(player(3));
  for (const int seat : {0, 3}) {
    // Skill 3 makes it a bomb, which just marks a place. Seat 3 sees the table turned round, so
    // its (100, 200) becomes (1136 - 100, 640 - 200) = (1036, 440).
    mtDeskCIBulletAdd bomb = echo(seat, 4, 5000, 3);
    bomb.sVecX = 100;
    bomb.sVecY = 200;
    push(bomb);
    const auto mark = fishLayer().getBulletById(seat, 4);
    ASSERT_TRUE(mark);
    EXPECT_EQ(mark->position(), seat == 0 ? Vec2(100, 200) : Vec2(1036, 440));
    EXPECT_FALSE(mark->canHurt());
  }
  EXPECT_EQ(ownedGold(), 5000);
}

TEST_F(ShotsTest, NothingIsFiredWhileTheSeaChanges) {
  login();
  // The preparation lasts 100 frames, 5 s, and the second of firing lies well inside it.
  push(mtDeskSIFishTidePrepare{.usTideFrame = 100});
  room().onStartShootForAuto();
  stage.seconds(1);
  EXPECT_TRUE(commands<mtDeskCIBulletAdd>().empty());
}

TEST_F(ShotsTest, TheCannonFiresWhereTheFingerIsAndAsLongAsItIsThere) {
  login();
  stage.press(kWater);
  stage.seconds(1);
  stage.drag({818, 300});
  stage.seconds(1);
  const auto shots = commands<mtDeskCIBulletAdd>();
  EXPECT_GE(shots.size(), 6u);
  // The angle is counted from straight up and grows to the right. The cannon is at about x 318, so
  // a finger at x 400 gives some 13 degrees and one at x 818 some 63.
  EXPECT_NEAR(shots.front().cAngle, 13, 3);
  EXPECT_NEAR(shots.back().cAngle, 63, 3);
  stage.release();
  stage.seconds(1);
  EXPECT_TRUE(commands<mtDeskCIBulletAdd>().empty());
}

// Another finger holds a button when the first one leaves the water.
TEST_F(ShotsTest, APressedButtonNeitherFiresNorKeepsFiring) {
  login();
  stage.press(kWater);
  stage.frames(4);
  commands();
  engine::Widget button;
  // The button takes a second finger while the first is still on the water. Letting go of the
  // water must stop the firing, and a new touch there must not start it as long as the button is
  // held.
  room().onTouch(button, engine::kBegan);
  stage.release();
  stage.seconds(1);
  stage.press(kWater);
  stage.seconds(1);
  EXPECT_TRUE(commands<mtDeskCIBulletAdd>().empty());
  room().onTouch(button, engine::kCancelled);
}

TEST_F(ShotsTest, AHostsShopOpensOnceForAFingerThatMovesOn) {
  auto host = std::make_unique<HostStandIn>();
  // The bridge takes over the host, but the object stays where it is, so this reference holds. It
  // must not be read after the bridge is reset at the end.
  const auto& calls = host->calls;
  setHostBridge(std::move(host));
  login();
  user().setPropNum(kGold, 0);
  // Without gold a touch opens the shop of the host. Moving the finger on must not open it again.
  stage.press(kWater);
  stage.drag(kWater + Vec2{30, 0});
  EXPECT_EQ(std::ranges::count_if(calls, [](const auto& call) { return call.starts_with("pay"); }), 1);
  stage.release();
  setHostBridge(nullptr);
}
