// Skills that fire at one fish.
#include "fishing/rooms/nest/fish_alternate_dragon_nest.h"
#include "tests/fishing/rooms/skills/skills_test.h"

using engine::Vec2;

namespace {

class LockingTest : public SkillsTest {
 protected:
  // The two places lie 400 apart, so a tap on one does not touch a fish on the other. kEmpty is
  // empty until a test puts a fish there.
  static constexpr Vec2 kPlace{400, 400}, kEmpty{800, 300};

  // Wants exactly one skill request since the commands were last read. Reading uses them up, so a
  // request that has been checked here is not counted by the next check.
  bool isAsked(int skill) {
    const auto asked = commands<mtDeskCIFishSkill>();
    return asked.size() == 1 && asked[0].usSkillId == skill;
  }
};

TEST_F(LockingTest, ThePlayerPicksAFishAndTheCannonFiresAtItUntilItIsCaught) {
  login();
  const FishPtr target = fish(7, kPlace);
  touch(E_SKILL_AIMING);
  stage.tap(kEmpty);
  EXPECT_TRUE(commands().empty()) << "he has not picked one yet";
  stage.tap(kPlace);
  EXPECT_TRUE(isAsked(E_SKILL_AIMING));

  grant(E_SKILL_AIMING);
  const auto locks = commands<mtDeskCIFishLock>();
  ASSERT_EQ(locks.size(), 1u);
  EXPECT_EQ(locks[0].uiFishID, 7u);
  EXPECT_EQ(cannon().modes.getLockedFish(), target);
  stage.seconds(0.5);
  const auto shots = commands<mtDeskCIBulletAdd>();
  ASSERT_FALSE(shots.empty());
  EXPECT_EQ(shots[0].usSkillId, E_SKILL_AIMING);
  EXPECT_EQ(fishLayer().getBulletById(0, shots[0].ucBulletId)->getLockedFish(), target);

  mtDeskSIFishing caught{};
  caught.ucNumKilled = 1;
  caught.puiIdKilled[0] = 7;
  push(caught);
  // Drops the shots fired before the catch; the check below must see those that follow it.
  commands();
  stage.seconds(0.5);
  EXPECT_FALSE(cannon().modes.getLockedFish());
  EXPECT_TRUE(commands<mtDeskCIBulletAdd>().empty());

  stage.tap(kEmpty);
  const auto plain = commands<mtDeskCIBulletAdd>();
  ASSERT_EQ(plain.size(), 1u);
  EXPECT_EQ(plain[0].usSkillId, 0);
  // The aim was granted for 10 seconds and about one has passed, so a tap on a new fish locks it
  // without another request.
  const FishPtr next = fish(8, kEmpty);
  stage.tap(kEmpty);
  EXPECT_EQ(cannon().modes.getLockedFish(), next) << "the skill still works";
}

TEST_F(LockingTest, WhoMustPickAFishFirstIsToldSoAtEachTapThatFindsNone) {
  login();
  const auto isTold = [this](int skill) {
    return sea.effectLayer()->skillTips().child("tips_skill_name" + std::to_string(skill)) != nullptr;
  };
  for (const int skill : {E_SKILL_AIMING, E_SKILL_RAGE}) {
    touch(skill);
    EXPECT_TRUE(isTold(skill));
    // Four seconds outlast the tip of the button, so the one found after the tap must be new.
    stage.seconds(4);
    EXPECT_FALSE(isTold(skill));
    stage.tap(kEmpty);
    EXPECT_TRUE(isTold(skill));
    // A second touch ends the waiting. Without it the first skill would still wait for its fish
    // when the next one is touched.
    touch(skill);  // not now
  }
}

TEST_F(LockingTest, ASkillThatTheServerSaysNothingOfCanBeAskedForAgain) {
  // Longer than the game waits for an answer: after 16 seconds of silence the same button asks
  // again.
  constexpr double kPatience = 16;
  login();
  // Both are turned into int because a braced list in a range-for needs one type.
  for (const int skill : {int{E_SKILL_FREEZE}, int{skills::kFirstTorpedo}})
    for (int time = 0; time < 2; ++time) {
      if (skills::isTorpedo(skill)) touch(skills::kTorpedoBar);
      commands();
      touch(skill);
      EXPECT_TRUE(isAsked(skill)) << skill;
      // Waits in the first round alone, so the request of the second round is still open when the
      // loop ends and the torpedo's grant below answers it.
      if (time == 0) stage.seconds(kPatience);
    }
  grant(skills::kFirstTorpedo);
  // The same wait must not take away a torpedo that was granted: the answer has ended the
  // countdown.
  stage.seconds(kPatience);
  EXPECT_TRUE(cannon().modes.isTorpedo()) << "this one was heard of";
}

TEST_F(LockingTest, ARageThatIsGrantedLateIsOne) {
  login();
  fish(7, kPlace);
  touch(E_SKILL_RAGE);
  stage.tap(kPlace);
  // The grant comes after the game has given up waiting, and must still start the rage on the fish
  // that was tapped.
  stage.seconds(16);
  grant(E_SKILL_RAGE);
  commands();
  stage.seconds(0.5);
  const auto shots = commands<mtDeskCIBulletAdd>();
  ASSERT_FALSE(shots.empty());
  EXPECT_EQ(shots[0].usSkillId, E_SKILL_RAGE);

  // A refusal of the second request must not end the rage which the first has brought. The last
  // shot is looked at, as it is the farthest from the refusal.
  reply(mtDeskCRFishSkill{.usSkillId = E_SKILL_RAGE, .sResult = FAIL_SYSTEM});  // he has asked twice
  stage.seconds(0.5);
  const auto later = commands<mtDeskCIBulletAdd>();
  ASSERT_FALSE(later.empty());
  EXPECT_EQ(later.back().usSkillId, E_SKILL_RAGE);
}

TEST_F(LockingTest, AFishThatWasLockedBeforeIsTakenAtOnce) {
  login();
  fish(7, kPlace);
  // Locking and cancelling leaves the fish remembered, so the rage button asks at once and needs
  // no tap.
  room().sendFishLock(7, E_SKILL_AIMING);
  room().onCancleLocking();
  commands();
  touch(E_SKILL_RAGE);
  EXPECT_TRUE(isAsked(E_SKILL_RAGE));
  grant(E_SKILL_RAGE);
  EXPECT_TRUE(cannon().modes.isRaging());
  stage.seconds(0.3);
  const auto shots = commands<mtDeskCIBulletAdd>();
  ASSERT_FALSE(shots.empty());
  EXPECT_EQ(shots[0].usSkillId, E_SKILL_RAGE);
}

TEST_F(LockingTest, TheFishThatWasTappedLastIsKeptUntilTheAnswer) {
  login();
  const FishPtr tapped = fish(7, kPlace), next = fish(8, kEmpty);
  touch(E_SKILL_AIMING);
  stage.tap(kPlace);
  sea.setFrozenTime(10);  // it is moved here
  // Fish 7 goes 150 up and fish 9 takes its place. The grant must lock the fish that was tapped,
  // not whatever is now under the tapped point.
  tapped->fish().setPosition(kPlace + Vec2{0, 150});
  const FishPtr behind = fish(9, kPlace);
  grant(E_SKILL_AIMING);
  EXPECT_EQ(cannon().modes.getLockedFish(), tapped);

  stage.tap(kEmpty);
  // The server confirms fish 7 when he has already gone on to fish 8; a late answer must not pull
  // the cannon back.
  lock(E_SKILL_AIMING, 7);
  EXPECT_EQ(cannon().modes.getLockedFish(), next);
  stage.tap(kPlace);
  // This refusal names fish 8, but fish 9 has been tapped since, so the lock on 9 stays.
  refuseLock(E_SKILL_AIMING, FAIL_NO_FISH, 8);
  EXPECT_EQ(cannon().modes.getLockedFish(), behind);
  lock(E_SKILL_AIMING, 9);
  EXPECT_EQ(cannon().modes.getLockedFish(), behind);
}

TEST_F(LockingTest, RageTakesOverFromAnAimThatHasNotBegun) {
  for (const bool isThere : {true, false}) {
    // Each round needs a new room, or the rage of the first would still be at work in the second.
    go(1);
    login();
    const FishPtr target = fish(7, kPlace);
    touch(E_SKILL_AIMING);
    stage.tap(kPlace);
    sea.setFrozenTime(10);
    // x = -50 is beyond the left edge: the fish still exists but can't be aimed at, so rage has to
    // wait for another pick instead of asking at once.
    if (!isThere) target->fish().setPosition(-50, 400);
    commands();
    touch(E_SKILL_RAGE);
    EXPECT_EQ(isAsked(E_SKILL_RAGE), isThere);
    // The answer to the older request arrives after rage was touched. It must neither replace rage
    // nor stop it from being granted below.
    grant(E_SKILL_AIMING);
    if (!isThere) {
      fish(8, kEmpty);
      stage.tap(kEmpty);
      EXPECT_TRUE(isAsked(E_SKILL_RAGE));
    }
    grant(E_SKILL_RAGE);
    EXPECT_TRUE(cannon().modes.isRaging());
    EXPECT_TRUE(cannon().modes.getLockedFish());
  }
}

TEST_F(LockingTest, AnotherFingerOnTheButtonEndsTheWaiting) {
  login();
  fish(7, kPlace);
  touch(E_SKILL_AIMING);
  EXPECT_TRUE(room().isActiveLockedSkill());
  touch(E_SKILL_AIMING);
  EXPECT_FALSE(room().isActiveLockedSkill());
  // The fish is where a waiting skill would take it, so the silence shows that the waiting is
  // really over.
  stage.tap(kPlace);
  EXPECT_TRUE(commands<mtDeskCIFishSkill>().empty());
}

TEST_F(LockingTest, RageNeedsGoldForDearShots) {
  login();
  // Twice the price of a plain shot at this cannon is enough for rage to begin waiting; a single
  // gold piece further down is not.
  user().setPropNum(kGold, static_cast<unsigned>(2 * cannon().look.getMuliteByLevel()));
  touch(E_SKILL_RAGE);
  EXPECT_TRUE(room().isActiveLockedSkill());
  // Ends the waiting first. Otherwise the next touch would end it, and the last check would hold
  // whatever the gold is.
  touch(E_SKILL_RAGE);
  user().setPropNum(kGold, 1);
  touch(E_SKILL_RAGE);
  EXPECT_FALSE(room().isActiveLockedSkill());
}

TEST_F(LockingTest, ALockedFishThatLeavesIsFiredAtWhereItWasSeenAndLockedAgainWhenItIsBack) {
  login();
  const FishPtr target = fish(7, kPlace);
  grant(E_SKILL_AIMING);
  room().sendFishLock(7, E_SKILL_AIMING);
  commands();
  sea.setFrozenTime(10);  // it is moved here
  // Out of sight the fish loses its lock, yet the cannon goes on firing. Back at x = 50 it is
  // locked again, with exactly one new request to the server.
  target->fish().setPosition(-50, 400);
  stage.seconds(0.4);
  EXPECT_FALSE(cannon().modes.getLockedFish());
  EXPECT_FALSE(commands<mtDeskCIBulletAdd>().empty());
  target->fish().setPosition(50, 400);
  stage.seconds(0.6);
  EXPECT_EQ(commands<mtDeskCIFishLock>().size(), 1u);
  EXPECT_EQ(cannon().modes.getLockedFish(), target);
}

TEST_F(LockingTest, NobodyFiresAfterHeWasSentAway) {
  login();
  const FishPtr target = fish(7, kPlace);
  grant(E_SKILL_AIMING);
  room().sendFishLock(7, E_SKILL_AIMING);
  sea.setFrozenTime(10);  // it is moved here
  target->fish().setPosition(-50, 400);
  // Long enough for the lock to be dropped, so the cannon is now firing while it waits for the
  // fish to return. Being sent away must end that too, or the return would start the shots again.
  stage.seconds(0.4);
  push(mtDeskSIAutoLeave{.sResult = FAIL_DESK_NO_TIME});
  commands();
  target->fish().setPosition(50, 400);
  stage.seconds(1);
  EXPECT_TRUE(commands<mtDeskCIBulletAdd>().empty());
}

TEST_F(LockingTest, ARefusedLockFreesTheCannon) {
  login();
  fish(7, kPlace);
  grant(E_SKILL_AIMING);
  room().sendFishLock(7, E_SKILL_AIMING);
  // No fish is named here (the id is 0), and the lock ends all the same.
  refuseLock(E_SKILL_AIMING, FAIL_LOCK_DISABLE);
  EXPECT_FALSE(cannon().modes.getLockedFish());
  commands();
  stage.seconds(0.3);
  EXPECT_TRUE(commands<mtDeskCIBulletAdd>().empty());
}

TEST_F(LockingTest, WhoComesBackFindsEverySkillAtWork) {
  login();
  const FishPtr target = fish(7, kPlace);
  mtDeskSIUserInfo own = player(0), other = player(1);
  own.usSkillId = E_SKILL_AIMING;
  // 40 is still running after 0.3 seconds and over after 2.3, so it is not counted in seconds as
  // the time in grant() is.
  own.usLastTimeLocked = 40;
  own.uiFishIDLocked = 7;
  other.usSkillId = E_SKILL_AIMING;
  other.usLastTimeLocked = 40;
  // The Ex fields carry a second skill beside the first: this seat aims and rages at once, and
  // fires rapidly as well.
  other.usSkillIdEx = E_SKILL_RAGE2;
  other.usLastTimeEx = 40;
  other.uiFishIDLocked = 7;
  other.sRapidFire = 35;
  commands();
  push(own);
  push(other);
  EXPECT_EQ(cannon(0).modes.getLockedFish(), target);
  EXPECT_EQ(cannon(1).modes.getLockedFish(), target);
  EXPECT_TRUE(cannon(1).modes.isRaging());
  EXPECT_TRUE(cannon(1).modes.isRapidFire());
  EXPECT_TRUE(room().isActiveLockedSkill());
  stage.seconds(0.3);
  EXPECT_FALSE(commands<mtDeskCIBulletAdd>().empty());
  stage.seconds(2);
  EXPECT_FALSE(room().isActiveLockedSkill());
  commands();
  stage.seconds(0.5);
  EXPECT_TRUE(commands<mtDeskCIBulletAdd>().empty()) << "its time is over";
}

TEST_F(LockingTest, ASummonEndsTheFreezeAndHoldsAllFingersForSixSeconds) {
  login();
  run();
  grant(E_SKILL_FREEZE);
  const int frozen = sea.getCurFrame();
  stage.seconds(1);
  // A frozen sea may move on by one frame at most in this second.
  EXPECT_LE(sea.getCurFrame(), frozen + 1);
  grant(E_SKILL_NAVIGATION);
  stage.seconds(1);
  // The freeze had some 9 seconds left, but the summon lets the sea run again at once.
  EXPECT_GT(sea.getCurFrame(), frozen + 10);
  commands();
  stage.tap(kEmpty);
  EXPECT_TRUE(commands<mtDeskCIBulletAdd>().empty());
  // With the second above this makes 6.2 seconds since the summon, just past the six for which
  // taps are ignored.
  stage.seconds(5.2);
  stage.tap(kEmpty);
  EXPECT_EQ(commands<mtDeskCIBulletAdd>().size(), 1u);
}

TEST_F(LockingTest, AShellThatCallsInVainHoldsNobodyInTheDragonNest) {
  // Said before go(), which builds the room.
  use<FishAlternateDragonNest>(RoomType::dragonNest);
  go(25);
  login();
  grant(E_SKILL_NAVIGATION);
  // The first tap, after 6.5 seconds, still fires nothing; the second, after 13, fires one shot.
  // So the hold is longer here than in a plain room but ends by itself, though nothing has
  // answered the call.
  for (const bool isOver : {false, true}) {
    stage.seconds(6.5);
    commands();
    stage.tap(kEmpty);
    EXPECT_EQ(commands<mtDeskCIBulletAdd>().size(), isOver ? 1u : 0u);
  }
}

}  // namespace
