// The sea as the server has it.
#include <gmock/gmock.h>

#include <algorithm>

#include "tests/fishing/rooms/room_test.h"

using engine::Vec2;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

namespace {

// The values of ucState. The two coming states put the sea into tidePrepare and normalPrepare
// until usNextStateFrame is reached.
enum : std::uint8_t { kNormal = 1, kTide = 2, kTideComing = 3, kNormalComing = 4 };

// The tests send messages about the sea and look at which fish swim, what is still queued and
// whether the room asks for the sea again. Times in the messages are frames, 20 to a second: a
// preparation of 40 frames is over after 2 s.
class SeaStateTest : public RoomTest {
 protected:
  enum : int { kTimeline = 7, kShoal = 50 };

  SeaStateTest() {
    // Shoal 50 has two members, tide 3 consists of such a shoal, and timeline 7 has four entries
    // due at frames 0, 35, 40 and 200. The third is a shoal and takes one number for both members.
    // The expected uids below follow from these rows.
    table("100.dat", "[50](0,1,0,1,10,0)(1,1,0,1,-10,5)@\n");
    table("300.dat", "[3]{100-0}(50,0)@\n");
    table("refresh_1.dat", "[7](1,0,1)(1,35,1)(100,40,50)(1,200,1)@\n");
    loadTables();
  }

  // The number of a fish is in the upper 16 bits and the member of a shoal in the lower ones:
  // uid(7, 1) is 7 * 65536 + 1 = 458753. Members count from 1; 0 stands for a single fish or, in a
  // list of the dead, for a whole shoal.
  static std::uint32_t uid(int id, int member = 0) { return static_cast<std::uint32_t>((id << 16) + member); }
  std::vector<std::uint32_t> swimming() {
    std::vector<std::uint32_t> uids;
    for (const FishPtr& fish : fishLayer().fishes()) uids.push_back(fish->uid());
    return uids;
  }
  // For the whole sea, since the last look.
  int questions() {
    return static_cast<int>(
        std::ranges::count(commands(), E_CMD_FL_DESK_RESTORE, &mtPtclFLDesk_All::ucCMDId));
  }
  Vec2 place(std::uint32_t uid) { return fishLayer().getFishObject(uid)->position(); }
  static mtDeskSIFishCur state(std::uint8_t kind, int begun, int now) {
    mtDeskSIFishCur state{};
    state.ucState = kind;
    state.usStateFrame = state.usFishFrameLast = static_cast<std::uint16_t>(begun);
    state.usFishFrameCur = static_cast<std::uint16_t>(now);
    // The first entry of the timeline gets this number and the following ones count on from it.
    state.usIdLast = 5;
    state.usRefreshNorId = kTimeline;
    return state;
  }
};

}  // namespace

// 50 frames into timeline 7 with usIdLast 5, its entries are numbered 5 to 8: 5 has left, 6 and
// shoal 7 are there, and 8, due at frame 200, waits in the queue. The fish of kFishInfo come on
// top, less those in the two lists of the dead.
TEST_F(SeaStateTest, TheWholeSeaIsTakenUpInTheMiddle) {
  login();
  mtDeskSIFishCur now = state(kNormal, 1000, 1050);
  now.ucNumFishInfo = 4;
  now.kFishInfo[0] = {.usId = 100, .usFishId = kPlain, .usTrack = kAcross, .usFrameCreat = 1046};
  now.kFishInfo[1] = {
      .usId = 101, .usFishId = 100, .usTrack = kShoal, .usFrameCreat = 1045, .sPosX = 300, .sPosY = 200};
  now.kFishInfo[2] = {.usId = 102, .usFishId = kPlain, .usTrack = kStill, .usFrameCreat = 1045};
  now.kFishInfo[3] = {.usId = 103, .usFishId = 100, .usTrack = kShoal, .usFrameCreat = 1045};
  now.ucNumDead = 3;
  now.puiIdDead[0] = uid(7, 1);
  now.puiIdDead[1] = uid(102);
  // Without a member this number kills the whole shoal, whereas uid(7, 1) above kills one fish of
  // two.
  now.puiIdDead[2] = uid(103);
  now.usNumDeadEx = 1;
  now.puiIdDeadEx[0] = uid(101, 2);
  now.ucNumEff = 1;
  now.kEffInfo[0] = {.uiID = uid(6), .ucEffId = 2, .usTotalFreezing = 3};
  // 60 frames of freezing are 3 s, hence the looks at 2.9 s and at 3.1 s.
  now.usFrameFreezing = 60;
  push(now);
  push(now);  // each replaces what is there

  // Of the timeline the first has left, the last is still to come;
  // of two shoals one member is dead, of the third all.
  EXPECT_THAT(swimming(), UnorderedElementsAre(uid(6), uid(7, 2), uid(100), uid(101, 1)));
  // The place of the shoal, (300, 200), plus the first member's offset of (10, 0).
  EXPECT_EQ(place(uid(101, 1)), Vec2(310, 200));
  EXPECT_TRUE(fishLayer().getFishObject(uid(6))->fish().buffs.isProtect());
  ASSERT_EQ(sea.queue().fish().size(), 1u);
  EXPECT_EQ(sea.queue().fish().front().uid, uid(8));

  const Vec2 frozen = place(uid(100));
  EXPECT_EQ(frozen, Vec2(518, 320));
  stage.seconds(2.9);
  EXPECT_EQ(place(uid(100)), frozen);
  stage.seconds(0.2);
  EXPECT_GT(place(uid(100)).x, frozen.x);
}

TEST_F(SeaStateTest, WhatWasToComeBeforeAGapNoLongerComes) {
  login();
  push(mtDeskSIFishTidePrepare{.usTideId = 3, .usRefreshNorIdNext = kTimeline, .usTideFrame = 40});
  EXPECT_EQ(sea.getState(), FishState::tidePrepare);
  // The gap drops the announced tide, and the state that arrives afterwards decides alone.
  room().restoreBehindLoading();
  push(state(kNormal, 1000, 1050));
  stage.seconds(0.5);
  EXPECT_EQ(sea.getState(), FishState::normal);
  EXPECT_FALSE(swimming().empty());
}

TEST_F(SeaStateTest, ATideComesStaysAndGoes) {
  login();
  push(mtDeskSIFishTidePrepare{.usTideId = 3, .usRefreshNorIdNext = kTimeline, .usTideFrame = 40});
  stage.seconds(2.2);
  EXPECT_EQ(sea.getState(), FishState::tide);
  // A tide numbers its fish from 1, so its shoal is 1 with members 1 and 2.
  EXPECT_THAT(swimming(), ElementsAre(uid(1, 1), uid(1, 2)));

  // Taken up in the middle, a tide numbers its fish from usIdLast, here 5. For 99 there is no
  // table, and the sea falls back to normal instead of staying in a tide without fish.
  for (const int tide : {3, 99}) {
    mtDeskSIFishCur running = state(kTide, 100, 110);
    running.usTideId = static_cast<std::uint16_t>(tide);
    room().restoreBehindLoading();
    push(running);
    stage.seconds(0.1);
    const bool isKnown = tide == 3;
    EXPECT_EQ(sea.getState(), isKnown ? FishState::tide : FishState::normal) << tide;
    EXPECT_EQ(fishLayer().getFishObject(uid(5, 2)) != nullptr, isKnown) << tide;
  }

  // At frame 5 the effect appears for a usTideFrame of 11 and no longer for 10, so these two
  // values enclose the limit. The state is tidePrepare in both cases.
  for (const int frame : {10, 11}) {
    mtDeskSIFishCur coming = state(kTideComing, 0, 5);
    coming.usTideId = 3;
    coming.usTideFrame = static_cast<std::uint16_t>(frame);
    coming.usNextStateFrame = 60;
    room().restoreBehindLoading();
    push(coming);
    EXPECT_EQ(effects().find("tideeffetnode") != nullptr, frame == 11);
    EXPECT_EQ(sea.getState(), FishState::tidePrepare);
  }
  // 60 - 5 = 55 frames remain, which are 2.75 s.
  stage.seconds(3);
  EXPECT_EQ(sea.getState(), FishState::tide);
  EXPECT_TRUE(fishLayer().getFishObject(uid(1, 1))) << "numbered anew, as for who was there";
}

// Their first number is told once, when the preparation begins.
TEST_F(SeaStateTest, WhoComesWhileTheNextFishArePreparedAsksForTheSeaWhenTheySwim) {
  login();
  for (const bool areLate : {false, true}) {
    SCOPED_TRACE(areLate);
    push(mtDeskSIFishNormalPrepare{.usNormalFrame = 60, .usFreshFishId = 9});  // of others
    // The gap wipes out the announcement above, so its number 9 must not turn up among the fish.
    room().restoreBehindLoading();
    mtDeskSIFishCur coming = state(kNormalComing, 0, 20);
    coming.usNextStateFrame = 60;
    coming.usFrameFreezing = 20;
    push(coming);
    commands();
    stage.seconds(3.4);
    EXPECT_EQ(questions(), 0);
    EXPECT_EQ(sea.getState(), FishState::normalPrepare) << "no fish, no shot";
    stage.seconds(0.2);
    EXPECT_EQ(questions(), 1);
    // If the answer still says that fish are coming, the room doesn't ask a second time: once they
    // are due it numbers them from usIdLast of that answer, 5. Otherwise the answer has the
    // running state and its number, 1.
    if (areLate) {
      push(coming);
      stage.seconds(3.4);
    } else {
      mtDeskSIFishCur come = state(kNormal, 0, 10);
      come.usIdLast = 1;
      push(come);
    }
    EXPECT_EQ(sea.getState(), FishState::normal);
    EXPECT_THAT(swimming(), ElementsAre(uid(areLate ? 5 : 1)));
    stage.seconds(1);
    EXPECT_EQ(questions(), 0);
  }
}

// State 0 tells nothing about the sea. With nothing else heard, the awaited fish come with the
// number already known, 5. If a new preparation was announced between question and answer, the
// empty answer must neither bring fish early nor cancel it.
TEST_F(SeaStateTest, AnAnswerThatNamesNoStateKeepsNothingFromComing) {
  enum { kNothing, kTimelineTold, kTideTold };
  for (const int meanwhile : {kNothing, kTimelineTold, kTideTold}) {
    SCOPED_TRACE(meanwhile);
    go(1);
    login();
    mtDeskSIFishCur coming = state(kNormalComing, 0, 20);
    coming.usNextStateFrame = 60;
    push(coming);
    stage.seconds(2.6);
    EXPECT_EQ(questions(), 1);
    if (meanwhile == kTimelineTold) push(mtDeskSIFishNormalPrepare{.usNormalFrame = 60, .usFreshFishId = 9});
    if (meanwhile == kTideTold)
      push(mtDeskSIFishTidePrepare{.usTideId = 3, .usRefreshNorIdNext = kTimeline, .usTideFrame = 60});
    push(state(0, 0, 0));
    stage.seconds(0.5);
    if (meanwhile == kNothing) {
      EXPECT_THAT(swimming(), ElementsAre(uid(5)));
      continue;
    }
    // 0.5 s of the newly announced 60 frames have passed; the 3 s below carry the sea beyond them.
    EXPECT_THAT(swimming(), IsEmpty()) << "they are still being prepared";
    stage.seconds(3);
    EXPECT_EQ(sea.getState(), meanwhile == kTideTold ? FishState::tide : FishState::normal);
  }
}

// The announcement has the real first number, 9, and must win over usIdLast 5 in either order. The
// look at 4 s lies after the moment when the room would have asked.
TEST_F(SeaStateTest, WhoHearsOfTheNextFishInTheMeantimeNeedNotAsk) {
  login();
  const mtDeskSIFishNormalPrepare told{.usNormalFrame = 60, .usFreshFishId = 9};
  mtDeskSIFishCur coming = state(kNormalComing, 0, 0);
  coming.usNextStateFrame = 60;
  for (const bool isToldFirst : {false, true}) {
    SCOPED_TRACE(isToldFirst);
    room().restoreBehindLoading();
    commands();
    if (isToldFirst) push(told);
    push(coming);
    if (!isToldFirst) push(told);
    stage.seconds(4);
    EXPECT_EQ(questions(), 0);
    EXPECT_TRUE(fishLayer().getFishObject(uid(9)));
  }
}

// Left alone, the room would ask after about 2.5 s. A normal state or the 200 frames (10 s) of a
// tide's preparation must cancel that question, as 4 s without one show.
TEST_F(SeaStateTest, WhateverElseComesEndsTheWaitForTheNextFish) {
  login();
  mtDeskSIFishCur coming = state(kNormalComing, 0, 20);
  coming.usNextStateFrame = 60;
  for (const bool isTide : {false, true}) {
    SCOPED_TRACE(isTide);
    push(coming);
    if (isTide)
      push(mtDeskSIFishTidePrepare{.usTideId = 3, .usRefreshNorIdNext = kTimeline, .usTideFrame = 200});
    else
      push(state(kNormal, 1000, 1050));
    commands();
    stage.seconds(4);
    EXPECT_EQ(questions(), 0);
  }
}

TEST_F(SeaStateTest, AFishMayComeOutOfAnAnimationWhoeverHasCalledIt) {
  login();
  // Seat 9 doesn't exist, yet its fish must come like that of seat 0. ucDelayTime is in seconds:
  // both are missing at 1.8 s and there at 2.2 s.
  for (const int seat : {0, 9})
    push(mtDeskSIFishAdd{
        .ucIsAladinFish = 1,
        .ucSeatId = static_cast<std::uint8_t>(seat),
        .ucDelayTime = 2,
        .kFishInfo = {.usId = static_cast<std::uint16_t>(40 + seat), .usFishId = kPlain, .usTrack = kStill}});
  stage.seconds(1.8);
  EXPECT_THAT(swimming(), IsEmpty());
  stage.seconds(0.4);
  EXPECT_THAT(swimming(), ElementsAre(uid(40), uid(49)));
}

TEST_F(SeaStateTest, BulletsInFlightAreWhereTheyHaveComeTo) {
  login();
  mtDeskSIBulletCur flying{};
  flying.usBulletNum = 3;
  // A bullet's age is uiTimeCur - uiTimeCreat: 0 for the first, which is still at its start, and
  // 500 for the second, which must have travelled upwards. The third belongs to a seat that
  // doesn't exist and is dropped.
  flying.uiTimeCur = 9'000;
  const auto bullet = [](int id, int seat, unsigned created) {
    return mtDeskBulletInfo{.ucBulletId = static_cast<std::uint8_t>(id),
                            .ucSeatId = static_cast<std::uint8_t>(seat),
                            .sVecX = 318,
                            .sVecY = 600,
                            .ucGunId = 1,
                            .ucGunLevel = 1,
                            .uiTimeCreat = created};
  };
  flying.kBulletInfo[0] = bullet(1, 0, 9'000);
  flying.kBulletInfo[1] = bullet(2, 0, 8'500);
  flying.kBulletInfo[2] = bullet(3, 9, 9'000);
  push(flying);
  ASSERT_EQ(fishLayer().bullets().size(), 2u);
  const auto fresh = fishLayer().getBulletById(0, 1), old = fishLayer().getBulletById(0, 2);
  EXPECT_NEAR(fresh->position().x, 318, 0.1);
  EXPECT_GT(old->position().y, fresh->position().y + 200);
  EXPECT_TRUE(fresh->isSelf());
}
