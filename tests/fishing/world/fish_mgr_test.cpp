/*
 * Puts fish, tides and a boss into the sea, lets the stage run for a stretch of time and then asks
 * the fish layer or the sea's state what has come of it. A frame of the sea lasts 50 ms, and the
 * stretches mostly end between two frames: 0.18 s is still before frame 4, 0.32 s is past it.
 * Tests that need the sea moving call run() before they let time pass. Fish pointers are held
 * beyond removal, so that a fish can still be asked whether it is dead.
 */
#include "fishing/world/fish_mgr.h"

#include <gmock/gmock.h>

#include "engine/clock.h"
#include "tests/fishing/world/sea_test.h"

using engine::Vec2;

namespace {

constexpr std::int64_t kSecond = 1'000'000;

}  // namespace

TEST(FishClock, CountsWholeFrames) {
  FishClock clock;
  EXPECT_EQ(clock.advance(49'999), 0);
  // One microsecond completes the 50'000 of a frame, which works only if the rest of the call
  // before was kept.
  EXPECT_EQ(clock.advance(1), 1);
  // The range goes past 65'535, and each frame must come back exactly, neither one too low from
  // rounding nor wrapped at 16 bits.
  for (int frame = 0; frame < 70'000; ++frame) {
    clock.setFrame(frame);
    ASSERT_EQ(clock.frame(), frame);
  }
}

TEST_F(SeaTest, FishAreBornAtTheirFrameAndSwimTwentyTimesASecond) {
  sea.addServerFish(7 << 16, kAcross, kPlain, 4);
  run();
  stage.seconds(0.18);
  EXPECT_EQ(fishLayer().getFishNum(), 0);
  stage.seconds(0.14);
  const FishPtr born = fishLayer().getFishObject(7 << 16);
  ASSERT_TRUE(born);
  EXPECT_EQ(born->position(), (Vec2{318, 320}));
  stage.seconds(1);
  EXPECT_FALSE(fishLayer().getFishObject(7 << 16)) << "its way is over";
}

TEST_F(SeaTest, AFreezeStopsTheFishAndNotTheirSlowing) {
  sea.addServerFish(1 << 16, kAcross, kPlain, 0);
  run();
  stage.seconds(0.11);
  const FishPtr fish = fishLayer().getFishObject(1 << 16);
  ASSERT_TRUE(fish);
  const Vec2 place = fish->position();
  // Ten frames of slowing run out within the 19 frames of the 0.95 s below. As the fish stands
  // still meanwhile, they cost it nothing, and frame 100 stays 100.
  fish->setSlowState(0, 10);
  fishLayer().addSlowFish(fish);
  sea.setFrozenTime(1);
  stage.seconds(0.95);
  EXPECT_EQ(fish->position(), place);
  EXPECT_EQ(fish->calculateFrame(100), 100);
  EXPECT_FALSE(fish->refreshSlow(1, false)) << "the slowing has run out meanwhile";
  stage.seconds(0.12);
  EXPECT_EQ(fish->position(), place + Vec2(100, 0)) << "they go on from where they stood";
}

TEST_F(SeaTest, ATideFollowsThePreparationAndTheTimelineTheTide) {
  table("300.dat", "[3]{20-0}(50,0)@\n");
  table("100.dat", "[50](0,1,0,1,0,0)(1,1,0,1,0,0)@\n");
  loadTables();
  run();
  // Tide 3 calls for formation 50, which has two members. The formation takes number 1, hence the
  // uids (1 << 16) + 1 and + 2.
  sea.numbers().set(1);
  sea.setRefreshTideConfig(3, 0);
  sea.changeState(FishState::tidePrepare, 0, 0);
  sea.delayChangeState(FishState::tide, 10);
  stage.seconds(0.52);
  EXPECT_EQ(sea.getState(), FishState::tidePrepare);
  stage.seconds(0.05);
  EXPECT_EQ(sea.getState(), FishState::tide);
  EXPECT_EQ(fishLayer().getFishNum(), 0) << "not in the tick of the change";
  stage.seconds(0.05);
  EXPECT_TRUE(fishLayer().getFishObject((1 << 16) + 1));
  EXPECT_TRUE(fishLayer().getFishObject((1 << 16) + 2));
  stage.seconds(1.1);
  EXPECT_EQ(sea.getState(), FishState::normal);
}

TEST_F(SeaTest, AnUnknownTideEndsAtOnce) {
  run();
  sea.setRefreshTideConfig(999, 0);
  sea.delayChangeState(FishState::tide, 0);
  EXPECT_EQ(sea.getState(), FishState::tide);
  stage.frames(2);
  EXPECT_EQ(sea.getState(), FishState::normal);
}

TEST_F(SeaTest, AFastExitRunsTheFishOut) {
  run();
  fish(1, {100, 100})->setGroupId(0);
  sea.addServerFish(2 << 16, kAcross, kPlain, 0);
  stage.seconds(0.06);
  const FishPtr swimming = fishLayer().getFishObject(2 << 16);
  ASSERT_TRUE(swimming);
  sea.changeState(FishState::normalPrepare, 1, 0);
  stage.seconds(0.1);
  EXPECT_TRUE(swimming->isDead()) << "ten frames in an eighth of the time";
}

TEST_F(SeaTest, AClockThatIsSetBackByMoreThanTwoSecondsOrStoodStillForMoreThanTenAsksTheServer) {
  run();
  std::int64_t now = engine::wallClock();
  const auto pass = [&](std::int64_t time) {
    engine::setWallClock(now += time);
    stage.frames();
    // The stage's own frame may move the clock too, so the next step starts from what the clock
    // says now. The margins of two frames below keep that from carrying a step over its limit.
    now = engine::wallClock();
  };
  const std::int64_t frame = kSecond / 60;
  pass(-2 * kSecond);
  pass(10 * kSecond - 2 * frame);
  EXPECT_EQ(room().restores, 0);
  pass(-2 * kSecond - 2 * frame);
  EXPECT_EQ(room().restores, 1);
  pass(10 * kSecond);
  EXPECT_EQ(room().restores, 2);
}

TEST_F(SeaTest, AFishThatNobodyKnowsHoldsUpNoOther) {
  run();
  // Fish 1 and 3 have the unknown id 999 and stand in line before 2 and 4, which must appear all
  // the same.
  sea.addServerAladinFish(1, kAcross, 999, 0, 0, {});
  sea.addServerAladinFish(2, kStill, kPlain, 0, 1, {});
  sea.addServerFish(3 << 16, kAcross, 999, 0);
  sea.addServerFish(4 << 16, kAcross, kPlain, 0);
  stage.seconds(0.1);
  EXPECT_EQ(fishLayer().getFishNum(), 1);
  stage.seconds(0.95);
  EXPECT_TRUE(fishLayer().getFishObject(2));
}

TEST_F(SeaTest, TheGlobalBossSwimsByAClockOfItsOwn) {
  run(500);
  mtPtclClownBoss boss{.uiId = 77, .usFishId = kPlain, .ucTrackNum = 200, .usFrameCreat = 3};
  boss.kTrack[0].usTrackId = kAcross;
  sea.addGlobalBoss(boss);
  // Neither the freeze of ten seconds nor the start at 500 may keep the boss from appearing and
  // moving.
  sea.setFrozenTime(10);
  stage.seconds(0.11);
  const FishPtr swims = fishLayer().getGlobalboss();
  ASSERT_TRUE(swims);
  EXPECT_EQ(swims->uid(), 77u);
  EXPECT_EQ(swims->position(), (Vec2{618, 320}));
  sea.removeGlobalBoss();
  EXPECT_TRUE(swims->isDead());
}
