// The bomb and the torpedoes, from the first touch to what they have caught.
#include "fishing/rooms/skills/torpedo_curve.h"
#include "tests/fishing/rooms/skills/skills_test.h"

using engine::Vec2;

namespace {

class TorpedoesTest : public SkillsTest {
 protected:
  static constexpr int kTorpedo = 14;
  static constexpr Vec2 kPlace{400, 400}, kEmpty{800, 300};

  // Leaves the bar open, so a test can touch a torpedo at once. After one was taken, the bar has
  // to be touched again before the next.
  TorpedoesTest() {
    login();
    touch(skills::kTorpedoBar);
  }
  // Granted, and its launcher has risen.
  void arm() {
    touch(kTorpedo);
    grant(kTorpedo);
    stage.seconds(1);
    commands();
  }
  // The shot as the server sends it back to the player: the same bullet, with his gold filled in.
  static mtDeskCIBulletAdd echo(const mtDeskCIBulletAdd& shot) {
    mtDeskCIBulletAdd echo = shot;
    echo.iGold = 5000;
    return echo;
  }
};

TEST_F(TorpedoesTest, ABombIsAskedForWhenItDropsAndHitsWhatIsNear) {
  fish(7, kPlace + Vec2{200, 0});
  fish(8, kPlace + Vec2{300, 0});
  // From the first place the fish are 200 and 300 away, and just the nearer one is hit. From (200,
  // 200) they are about 447 and 538 away, so the bomb hits none.
  for (const Vec2 place : {kPlace, Vec2{200, 200}}) {
    touch(E_SKILL_NBOMB);
    EXPECT_TRUE(commands().empty());
    stage.tap(place);
    const auto said = commands();
    // One tap says three things, and their order counts: the request for the skill, the bullet,
    // and what it has hit.
    ASSERT_EQ(said.size(), 3u);
    EXPECT_EQ(said[0].ucCMDId, mtDeskCIFishSkill::kId);
    EXPECT_EQ(said[1].ucCMDId, mtDeskCIBulletAdd::kId);
    mtDeskCIFishing hit;
    // The record is raw bytes, so it is copied into its type instead of being read in place.
    std::memcpy(&hit, said[2].pucRecord, sizeof hit);
    EXPECT_EQ(hit.ucCollisionNum, place == kPlace ? 1 : 0);
    stage.seconds(11);
    touch(skills::kTorpedoBar);
  }
}

TEST_F(TorpedoesTest, AnArmedBombWaitsUntilShotsCountAndEndsWithARestore) {
  touch(E_SKILL_NBOMB);
  // Shots don't count now, so the tap neither drops the bomb nor disarms it; the mark for
  // cancelling stays.
  sea.setCurState(FishState::tidePrepare);
  stage.tap(kEmpty);
  EXPECT_TRUE(commands().empty());
  EXPECT_TRUE(room().find("cancel_mark"));
  sea.setCurState(FishState::normal);
  stage.tap(kEmpty);
  EXPECT_EQ(commands<mtDeskCIFishSkill>().size(), 1u);

  stage.seconds(11);
  touch(skills::kTorpedoBar);
  touch(E_SKILL_NBOMB);
  room().restoreBehindLoading();
  EXPECT_FALSE(room().find("cancel_mark"));
}

TEST_F(TorpedoesTest, TheButtonOfTheBarCancelsWhatIsArmed) {
  touch(E_SKILL_NBOMB);
  // With something armed the button cancels it instead of opening the bar. That is why it is
  // touched once more below before a torpedo can be taken.
  touch(skills::kTorpedoBar);
  stage.tap(kEmpty);
  EXPECT_TRUE(commands<mtDeskCIFishSkill>().empty());

  touch(skills::kTorpedoBar);
  arm();
  EXPECT_EQ(owned(kTorpedo), 2);
  touch(skills::kTorpedoBar);
  const auto given = commands<mtDeskCIFishSkill>();
  // A granted torpedo is given back through the server: he keeps 2 until the answer comes, and
  // then has 3 again.
  ASSERT_EQ(given.size(), 1u);
  EXPECT_EQ(given[0].ucIsCancel, 1);
  mtDeskSIFishSkill back{};
  back.usSkillId = kTorpedo;
  back.ucIsCancel = 1;
  push(back);
  EXPECT_EQ(owned(kTorpedo), 3);
  EXPECT_FALSE(cannon().modes.isTorpedo());
}

TEST_F(TorpedoesTest, ATorpedoFollowsItsFishAndComesBackWhenItCatchesNothing) {
  fish(7, kPlace);
  fish(8, kPlace + Vec2{30, 0}, kTorpedoFish);
  arm();
  stage.tap(kPlace);
  auto locks = commands<mtDeskCIFishLock>();
  ASSERT_EQ(locks.size(), 1u);
  EXPECT_EQ(locks[0].uiFishID, 8u) << "not every fish is worth one";
  // While the server has not answered the first lock, a further tap asks for nothing.
  stage.tap(kPlace);
  EXPECT_TRUE(commands<mtDeskCIFishLock>().empty());
  refuseLock(kTorpedo, FAIL_NO_FISH);
  stage.tap(kPlace);
  EXPECT_EQ(commands<mtDeskCIFishLock>().size(), 1u) << "refused: it is armed again";

  lock(kTorpedo, 8);
  const auto shots = commands<mtDeskCIBulletAdd>();
  ASSERT_EQ(shots.size(), 1u);
  EXPECT_EQ(shots[0].usSkillId, kTorpedo);
  push(echo(shots[0]));
  // The flight takes between half a second and a second, and the hit is reported at its end, for
  // the locked fish alone.
  stage.seconds(0.5);
  EXPECT_TRUE(commands<mtDeskCIFishing>().empty());
  stage.seconds(0.5);
  const auto hits = commands<mtDeskCIFishing>();
  ASSERT_EQ(hits.size(), 1u);
  EXPECT_EQ(hits[0].ucBulletId, shots[0].ucBulletId);
  EXPECT_EQ(hits[0].puiIdCollision[0], 8u);
  EXPECT_FALSE(cannon().modes.isTorpedo());

  // A catch without any fish: the torpedo is given back, so the count is 3 again.
  mtDeskSIFishing nothing{};
  nothing.ucBulletId = shots[0].ucBulletId;
  push(nothing);
  EXPECT_EQ(owned(kTorpedo), 3);
  EXPECT_TRUE(fishLayer().bullets().empty());
}

TEST_F(TorpedoesTest, NoneIsGivenOutBeforeTheLastOneHasArrived) {
  fish(8, kPlace, kTorpedoFish);
  arm();
  stage.tap(kPlace);
  lock(kTorpedo, 8);
  const auto shots = commands<mtDeskCIBulletAdd>();
  ASSERT_EQ(shots.size(), 1u);
  push(echo(shots[0]));
  // This tells of his seat with no torpedo equipped. It must not make the game forget the one that
  // is still flying.
  push(player(0));  // a prize has come meanwhile
  touch(skills::kTorpedoBar);
  touch(kTorpedo + 1);
  EXPECT_TRUE(commands<mtDeskCIFishSkill>().empty());
  EXPECT_EQ(dialog(), texts::get("SKILL_USECUR_SKILL"));
  stage.tap("tips_confirm");
  stage.seconds(1);
  touch(skills::kTorpedoBar);
  touch(kTorpedo + 1);
  EXPECT_EQ(commands<mtDeskCIFishSkill>().size(), 1u);
}

// A lock on another fish would draw it there.
TEST_F(TorpedoesTest, WhileItIsUnderWayNoOtherFishIsAimedAt) {
  // With this aim at work the tap on kEmpty would lock fish 9, if the torpedo did not forbid it.
  grant(E_SKILL_AIMING);
  fish(8, kPlace, kTorpedoFish);
  fish(9, kEmpty);
  arm();
  stage.tap(kPlace);
  stage.tap(kEmpty);
  const auto locks = commands<mtDeskCIFishLock>();
  ASSERT_EQ(locks.size(), 1u);
  EXPECT_EQ(locks[0].usSkillId, kTorpedo);
}

TEST_F(TorpedoesTest, AnotherOneIsNotAskedForBeforeTheFirstIsGranted) {
  touch(kTorpedo);
  touch(skills::kTorpedoBar);
  touch(kTorpedo + 1);
  EXPECT_EQ(commands<mtDeskCIFishSkill>().size(), 1u);
}

TEST_F(TorpedoesTest, OneThatMayNotFlyStaysInItsLauncher) {
  fish(8, kPlace, kTorpedoFish);
  arm();
  // What is refused here is giving it back, so it stays armed.
  reply(mtDeskCRFishSkill{.ucIsCancel = 1, .usSkillId = kTorpedo, .sResult = FAIL_NO_FISH});
  for (int time = 0; time < 2; ++time) {
    stage.tap(kPlace);
    ASSERT_EQ(commands<mtDeskCIFishLock>().size(), 1u) << "it is armed";
    lock(kTorpedo, 8);
    const auto shots = commands<mtDeskCIBulletAdd>();
    ASSERT_EQ(shots.size(), 1u);
    // The shot itself is refused, and the torpedo returns to its launcher. The second round shows
    // that it can be aimed and fired again.
    reply(mtDeskCIBulletAdd::kId,
          mtDeskCRBulletAdd{.ucBulletId = shots[0].ucBulletId, .sResult = FAIL_NO_FISH});
    EXPECT_TRUE(cannon().modes.isTorpedo());
  }
  stage.tap(kPlace);
  // This result says that he has none, so unlike the refusals above it disarms the cannon, and the
  // next tap fires a plain shot.
  refuseLock(kTorpedo, FAIL_BULLET_NOEQUIP);
  EXPECT_FALSE(cannon().modes.isTorpedo());
  commands();
  stage.tap(kPlace);
  EXPECT_FALSE(commands<mtDeskCIBulletAdd>().empty());
}

// It says nothing of the fish, nor of the shot; or only when he has given that up.
TEST_F(TorpedoesTest, OneThatTheServerPassesOverCanBeAimedAnew) {
  fish(8, kPlace, kTorpedoFish);
  arm();
  // In the first round the lock gets no answer, in the second the shot gets none. 11 seconds later
  // the torpedo can be aimed again.
  for (const bool isLocked : {false, true}) {
    stage.tap(kPlace);
    EXPECT_EQ(commands<mtDeskCIFishLock>().size(), 1u);
    if (isLocked) lock(kTorpedo, 8);
    stage.seconds(11);
  }
  const auto shots = commands<mtDeskCIBulletAdd>();
  ASSERT_EQ(shots.size(), 1u);
  // The answer to the shot comes after the game has given it up. It flies all the same and makes
  // room for the next one.
  push(echo(shots[0]));
  stage.seconds(1);
  EXPECT_EQ(commands<mtDeskCIFishing>().size(), 1u);
  touch(skills::kTorpedoBar);
  touch(kTorpedo + 1);
  EXPECT_EQ(commands<mtDeskCIFishSkill>().size(), 1u) << "the next one";
}

TEST_F(TorpedoesTest, OneThatHasBeenGivenBackIsNotArmedAgain) {
  fish(8, kPlace, kTorpedoFish);
  arm();
  touch(skills::kTorpedoBar);
  stage.tap(kPlace);
  EXPECT_EQ(commands<mtDeskCIFishLock>().size(), 1u);
  push(mtDeskSIFishSkill{.usSkillId = kTorpedo, .ucIsCancel = 1});
  // Refusing a lock normally arms the torpedo again, but it has been given back in the meantime.
  // If it were armed, the next one could not be asked for.
  refuseLock(kTorpedo, FAIL_LOCK_DISABLE);
  touch(skills::kTorpedoBar);
  touch(kTorpedo);
  EXPECT_EQ(commands<mtDeskCIFishSkill>().size(), 1u) << "the next one";
}

// The server tells what a seat has with each change there.
TEST_F(TorpedoesTest, WhatAGapHasLeftArmedIsAskedBackOnce) {
  mtDeskSIUserInfo seat = player(0);
  for (const int left : {0, kTorpedo}) {
    SCOPED_TRACE(left);
    arm();
    EXPECT_EQ(owned(kTorpedo), 2);
    room().restoreBehindLoading();
    EXPECT_TRUE(commands<mtDeskCIFishSkill>().empty());
    seat.usEquipTorpedoId = static_cast<std::uint16_t>(left);
    // The seat is told twice, and the torpedo that it still holds must be asked back once.
    for (int time = 0; time < 2; ++time) push(seat);
    const auto asked = commands<mtDeskCIFishSkill>();
    ASSERT_EQ(asked.size(), left ? 1u : 0u);
    EXPECT_FALSE(cannon().modes.isTorpedo());
    // Sets the uses back to 3, so that arm() leaves 2 in the next round as well.
    user().setPropNum(item(kTorpedo), 3);
    room().removeLoading();
    if (!left) touch(skills::kTorpedoBar);
    if (!left) continue;
    EXPECT_EQ(asked[0].usSkillId, kTorpedo);
    EXPECT_EQ(asked[0].ucIsCancel, 1);
    reply(mtDeskCRFishSkill{.ucIsCancel = 1, .usSkillId = kTorpedo, .sResult = FAIL_SHOOT_DISABLE});
    EXPECT_FALSE(room().find("E_RESULT_FAIL")) << "he has asked for nothing";
    // Leaving asks back what is still armed; here that has been asked already, so nothing more is
    // said.
    room().beLeft();
    EXPECT_TRUE(commands<mtDeskCIFishSkill>().empty());
  }
}

// What he said before the gap may be lost; an answer may come twice.
TEST_F(TorpedoesTest, WhoLeavesBeforeHisSeatIsToldAsksItBackAllTheSame) {
  enum { kGap, kGapAfterLeavingTheApp, kSecondWelcome };
  for (const int way : {kGap, kGapAfterLeavingTheApp, kSecondWelcome}) {
    SCOPED_TRACE(way);
    go(1);
    login();
    touch(skills::kTorpedoBar);
    arm();
    if (way == kGapAfterLeavingTheApp) room().beLeft();
    way == kSecondWelcome ? receive(welcome()) : room().restoreBehindLoading();
    commands();
    // He leaves before the server has told what his seat holds, so the game has to remember the
    // torpedo across the gap or the second welcome.
    room().sendLeaveRoom();
    const auto asked = commands<mtDeskCIFishSkill>();
    ASSERT_EQ(asked.size(), 1u);
    EXPECT_EQ(asked[0].usSkillId, kTorpedo);
    EXPECT_EQ(asked[0].ucIsCancel, 1);
  }
}

TEST_F(TorpedoesTest, ARefusedOneLeavesTheFirstInItsLauncherThatCameLate) {
  touch(kTorpedo);
  stage.seconds(16);
  touch(skills::kTorpedoBar);
  touch(kTorpedo + 1);
  // The first torpedo is granted after the game gave up on it and asked for the second. Refusing
  // the second must leave the first armed, and leaving the room gives back that one.
  grant(kTorpedo);
  reply(mtDeskCRFishSkill{.usSkillId = kTorpedo + 1, .sResult = FAIL_SHOOT_DISABLE});
  EXPECT_EQ(cannon().modes.torpedoType(), kTorpedo);
  commands();
  room().sendLeaveRoom();
  const auto asked = commands<mtDeskCIFishSkill>();
  ASSERT_EQ(asked.size(), 1u);
  EXPECT_EQ(asked[0].usSkillId, kTorpedo);
}

TEST_F(TorpedoesTest, ThoseOfOthersFlyAndAreGone) {
  push(player(2));
  fish(8, kPlace, kTorpedoFish);
  grant(kTorpedo, 2);
  EXPECT_TRUE(cannon(2).modes.isTorpedo());
  lock(kTorpedo, 8, 2);
  mtDeskCIBulletAdd shot{};
  shot.ucSeatId = 2;
  shot.usSkillId = kTorpedo;
  push(shot);
  EXPECT_EQ(fishLayer().getBulletNumBySeat(2), 1);
  stage.seconds(1);
  EXPECT_EQ(fishLayer().getBulletNumBySeat(2), 0);
  EXPECT_FALSE(cannon(2).modes.isTorpedo());
  // The other player's own game reports his shot and its hit; this one just shows them.
  EXPECT_EQ(commands<mtDeskCIBulletAdd>().size() + commands<mtDeskCIFishing>().size(), 0u);
}

TEST(TorpedoCurveTest, LeavesTheScreenBehindTheTarget) {
  const struct {
    Vec2 cannon, target;
    bool isTop;
    Vec2 control1, control2, end;
    bool isMirrored;
  } cases[] = {
      {{318, 0}, {818, 300}, false, {168, 170}, {168, 470}, {243, 940}, true},
      {{818, 0}, {318, 300}, false, {968, 170}, {968, 470}, {893, 940}, false},
      {{818, 640}, {318, 300}, true, {968, 470}, {968, 170}, {893, -300}, true},
  };
  for (const auto& expected : cases) {
    const TorpedoCurve curve(expected.cannon, expected.target, expected.isTop);
    EXPECT_EQ(curve.control1, expected.control1);
    EXPECT_EQ(curve.control2, expected.control2);
    EXPECT_EQ(curve.end, expected.end);
    EXPECT_EQ(curve.isMirrored, expected.isMirrored);
  }
}

}  // namespace
