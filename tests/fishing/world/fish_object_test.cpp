/*
 * Checks single fish and a group of them by calling them directly, mostly with frame numbers given
 * by hand instead of waiting for the clock. The cases cover slowing, new courses, the ways a fish
 * can end, its lock mark and the places a group takes up. The group fixture starts the sea and
 * makes its members once, and its tests then move or remove them.
 */
#include "fishing/world/fish_object.h"

#include "fishing/world/comb_fish_object.h"
#include "tests/fishing/world/sea_test.h"

using engine::Vec2;

TEST_F(SeaTest, ASlowedFishSwimsAtHalfTheSpeed) {
  const FishPtr slowed = fish(1, {100, 100});
  slowed->setSlowState(0, 10);
  // Slowing of several seats runs side by side and does not add up: 10 and 4 frames last 10, not
  // 14. Seat 4 is ignored, or its 1000 frames would keep the loop's end from coming. Ten frames at
  // half speed leave the fish 5 behind, so 100 becomes 95.
  slowed->setSlowState(3, 4);
  slowed->setSlowState(4, 1000);  // nobody sits there
  for (int frame = 0; frame < 10; ++frame) EXPECT_TRUE(slowed->refreshSlow(1, false)) << frame;
  EXPECT_FALSE(slowed->refreshSlow(1, false));
  EXPECT_EQ(slowed->calculateFrame(100), 95);

  slowed->setSlowState(1, 10);
  EXPECT_TRUE(slowed->refreshSlow(50, true));
  EXPECT_EQ(slowed->calculateFrame(100), 95) << "a freeze uses the slowing up";

  const FishPtr other = fish(2, {100, 100}, kUnslowed);
  other->setSlowTime(30);
  EXPECT_EQ(other->calculateFrame(100), 100);
}

TEST_F(SeaTest, ASlowedFishSurvivesANewCourse) {
  run(40);
  const FishPtr slowed = fish(1, {100, 100});
  slowed->setSlowTime(15);
  // At 100 a second, the 20 frames from 40 to 60 take x from 100 to 200. The slow time set before
  // must not be taken off the new course, or frame 40 would lie before its start.
  slowed->changeTrackToPoint({.target = {600, 100}, .startFrame = 40, .speed = 100});
  slowed->refreshTrack(40);
  EXPECT_FALSE(slowed->isDead());
  slowed->refreshTrack(60);
  EXPECT_NEAR(slowed->position().x, 200, 2);
}

TEST_F(SeaTest, EveryEndOfAFishIsToldOnce) {
  int left = 0;
  const auto ending = [&](std::uint32_t uid) {
    const FishPtr made = fish(uid, {100, 100});
    made->onLeave([&] { ++left; });
    return made;
  };
  const FishPtr caught = ending(1), gone = ending(2), away = ending(3);
  caught->showLockedAt(false);
  // The second mark replaces the first, so one child is left.
  caught->showLockedAt(true);
  EXPECT_EQ(fishLayer().markerNode().children().size(), 1u);
  caught->isbcatch({});
  away->disappear();
  gone->clear();
  EXPECT_EQ(left, 3);
  EXPECT_TRUE(caught->isDead() && away->isDead() && gone->isDead());
  EXPECT_TRUE(fishLayer().markerNode().children().empty());
  EXPECT_FALSE(gone->fish().parent());
  // A fish that disappears keeps its node for a moment, while clear() takes it out at once.
  stage.seconds(0.4);
  EXPECT_FALSE(away->fish().parent());
  sea.clear();
  EXPECT_EQ(left, 3);
}

TEST_F(SeaTest, TheMarkOfATorpedoFinishesByItself) {
  const FishPtr target = fish(1, {100, 100});
  const auto marks = [this] { return fishLayer().markerNode().children().size(); };
  target->showLockedAt(false);
  target->runLockedAt();
  stage.seconds(1);
  EXPECT_EQ(marks(), 1u) << "a plain one stays";
  target->removeLockedAt();
  target->showLockedAt(true);
  target->runLockedAt();
  // Removing the mark of a torpedo that is already running leaves it to play to its end.
  target->removeLockedAt();
  EXPECT_EQ(marks(), 1u);
  stage.seconds(0.8);
  EXPECT_EQ(marks(), 0u);
}

namespace {

class DragonGroup : public SeaTest {
 protected:
  DragonGroup() {
    run();
    mtDragonFish spawned{.usDragonId = 6, .ucNumSingle = 5};
    for (std::uint32_t i = 0; i < 5; ++i) spawned.stSingle[i].uiId = 10 + i;
    // The group knows its members by the uids 10 to 14. Fish 15 gets the same group id 6 and must
    // stay out all the same.
    group = std::make_shared<CombFishObject>(spawned);
    fishLayer().addCombFishObject(group);
    for (std::uint32_t uid = 10; uid < 16; ++uid) {  // the last one is a stranger
      members.push_back(fish(uid, {568, 320}));
      members.back()->setGroupId(6);
    }
  }

  std::shared_ptr<CombFishObject> group;
  std::vector<FishPtr> members;
};

}  // namespace

TEST_F(DragonGroup, SwimsIntoItsPlacesBeforeACannon) {
  EXPECT_EQ(group->members().size(), 5u);
  struct Case {
    std::uint8_t seat;
    std::vector<Vec2> targets;
  };
  // The targets are the middle of the sea, (568, 320), moved by half the given position: (250,
  // 150) is taken off for seat 0 and added for seat 2. The other four stand 60 and 120 to the
  // sides, in rows 30 and 80 away from the first, upward or downward by seat.
  for (const Case& c : {Case{0, {{318, 170}, {258, 140}, {378, 140}, {198, 90}, {438, 90}}},
                        Case{2, {{818, 470}, {758, 500}, {878, 500}, {698, 550}, {938, 550}}}}) {
    group->changeTrack({.usFrame = 30, .cTarget = 0, .sTime = 7});
    group->changeTrack(
        {.usFrame = 20, .cTarget = -1, .ucSeatId = c.seat, .sPosX = 500, .sPosY = 300, .sTime = 2});
    group->freshChangeTrackState(19);
    EXPECT_NEAR(members[0]->position().distance({568, 320}), 0, 700);
    // At 25 the change for frame 20 is due and the one for frame 30 is not. Its two seconds are 40
    // frames, so at 20 + 41 the fish have arrived.
    group->freshChangeTrackState(25);
    for (const FishPtr& fish : members) fish->refreshTrack(20 + 41);
    for (size_t i = 0; i < 5; ++i)
      EXPECT_LT(members[i]->position().distance(c.targets[i]), 1) << int{c.seat} << ": " << i;
    EXPECT_LT(members[5]->position().distance({568, 320}), 1) << "not of the group";
  }
}

TEST_F(DragonGroup, IsGoneWithItsLastMember) {
  for (size_t i = 0; i < 5; ++i) {
    // The vector still holds the cleared fish, so the group must notice their end and not wait for
    // the last pointer to go.
    EXPECT_FALSE(group->empty());
    members[i]->clear();
  }
  EXPECT_TRUE(group->empty());
}
