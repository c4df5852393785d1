// Prices, steps and speed of a cannon.
#include "fishing/world/cannon/cannon_rules.h"

#include <gtest/gtest.h>

#include <ostream>

using cannon_rules::Levels;
using cannon_rules::Step;
using Preview = Levels::Preview;

namespace {

// The linear price makes the expected levels easy to check by hand: 250 gold pays for level 2 at
// 200, but not for level 3 at 300.
int hundreds(int level) {  // level 3 costs 300
  return level * 100;
}
int thousands(int level) {  // level 10 is the top
  return level * 1000;
}
// A price of 0 stands for a level that does not exist, so with this table level 11 cannot be shown
// as the locked one.
int tenLevels(int level) {  // the table has no more
  return level <= 10 ? level * 100 : 0;
}

}  // namespace

// The second number is added to the interval: 200 − 20 = 180. Blood suck halves in whole numbers,
// so 201 becomes 100. Rapid fire wins when both are on, and it takes off less at level 15 (200 to
// 170) than at level 3 (200 to 150). At 20 the sum would be 20 − 30 = −10, and 190 is used in its
// place.
TEST(CannonRules, ShotsComeInSteadyIntervals) {
  EXPECT_EQ(cannon_rules::shotInterval(200, -20, 3, {}), 180);
  EXPECT_EQ(cannon_rules::shotInterval(201, 0, 3, {.bloodSuck = true}), 100);
  EXPECT_EQ(cannon_rules::shotInterval(200, 0, 3, {.rapidFire = true, .bloodSuck = true}), 150);
  EXPECT_EQ(cannon_rules::shotInterval(200, 0, 15, {.rapidFire = true}), 170);
  EXPECT_EQ(cannon_rules::shotInterval(20, 0, 15, {.rapidFire = true}), 190) << "−10 is no interval";
}

// The open levels run from 5 to 10, and one locked level above them may be shown as a preview.
// Upwards the ring is 10, 11, 5 and downwards 5, 11, 10, where arriving at 11 gives Step::preview
// instead of Step::send. Where no locked level can follow, 10 and 5 are neighbours. In the dragon
// nest both ends stop with Step::none.
TEST(CannonRules, LevelsStepThroughTheLockedOneAndWrap) {
  struct Case {
    const char* what;
    int level;
    Step up, down;
    int above, below;
    cannon_rules::Multiple multiple = hundreds;
    bool isDragonNest = false;
  };
  for (const Case& c : {
           Case{"between", 8, Step::send, Step::send, 9, 7},
           Case{"at the highest", 10, Step::preview, Step::send, 11, 9},
           Case{"the locked one", 11, Step::send, Step::send, 5, 10},
           Case{"at the lowest", 5, Step::send, Step::preview, 6, 11},
           Case{"at the top of all", 10, Step::send, Step::send, 5, 9, thousands},
           Case{"at the lowest, with all unlocked", 5, Step::send, Step::send, 6, 10, thousands},
           Case{"at the end of the table", 10, Step::send, Step::send, 5, 9, tenLevels},
           Case{"at the lowest, with the whole table unlocked", 5, Step::send, Step::send, 6, 10, tenLevels},
           Case{"the highest in the dragon nest", 10, Step::none, Step::send, 10, 9, hundreds, true},
           Case{"the lowest in the dragon nest", 5, Step::send, Step::none, 6, 5, hundreds, true},
       }) {
    SCOPED_TRACE(c.what);
    // The steps change the levels they are given, so down is copied before up is used. The preview
    // mark starts as leaveUp in each case, which shows that a step that is no preview clears it,
    // even one that is refused.
    Levels up{.current = c.level, .highest = 10, .lowest = 5, .preview = Preview::leaveUp}, down = up;
    EXPECT_EQ(cannon_rules::stepUp(up, c.multiple, c.isDragonNest), c.up);
    EXPECT_EQ(up.current, c.above);
    // The mark names the step that leads back: 10 up to 11 is undone by going down, and 5 down to
    // 11 by going up.
    EXPECT_EQ(up.preview, c.up == Step::preview ? Preview::leaveDown : Preview::none);
    EXPECT_EQ(cannon_rules::stepDown(down, c.multiple, c.isDragonNest), c.down);
    EXPECT_EQ(down.current, c.below);
    EXPECT_EQ(down.preview, c.down == Step::preview ? Preview::leaveUp : Preview::none);
  }
}

// A newLevel of 0 means that the level stays. At level 4 a shot costs 400, so 250 gold leads to
// level 2. In a rage it costs 800, and 500 gold leads to level 2 at 400. With 50 gold the lowest
// level is still chosen, although it costs 100. From level 2, below the lowest 3, 301 gold moves
// up, but exactly 300 shoots at the old level.
TEST(CannonRules, AShotIsPaidOrTheLevelChanges) {
  struct Case {
    const char* what;
    int gold;
    bool mayShoot;
    int newLevel;
    RoomType room = RoomType::normal;
    bool isRaging = false;
    int level = 4, lowest = 1;
  };
  for (const Case& c : {
           Case{"enough", 400, true, 0},
           Case{"for a lower level", 250, false, 2},
           Case{"for no level", 50, false, 1},
           Case{"nothing", 0, false, 0},
           Case{"a rage costs twice", 500, false, 2, RoomType::normal, true},
           Case{"the last piece in a rage", 1, false, 0, RoomType::normal, true},
           Case{"not below a contest's lowest", 250, false, 3, RoomType::prix, false, 4, 3},
           Case{"back up to the room's lowest", 301, false, 3, RoomType::normal, false, 2, 3},
           Case{"the lowest would take all", 300, true, 0, RoomType::normal, false, 2, 3},
           Case{"points instead of gold", 0, true, 0, RoomType::duel},
       }) {
    SCOPED_TRACE(c.what);
    const Levels levels{.current = c.level, .highest = 10, .lowest = c.lowest};
    const auto payment = cannon_rules::pay(levels, c.gold, c.isRaging, true, c.room, hundreds);
    EXPECT_EQ(payment.mayShoot, c.mayShoot);
    EXPECT_EQ(payment.newLevel, c.newLevel);
  }
}

// The measure is a thousand shots: level 5 costs 500 each, so 500,000 gold keeps it and one piece
// less drops to the lowest level, 3. A result of 0 means no change, as for a cannon that already
// stands at the lowest. Level 1 is raised to 3, though 100 gold does not pay for one shot there.
TEST(CannonRules, NewGoldChoosesALevelThatLasts) {
  const auto after = [](int current, int gold, const cannon_rules::Multiple& multiple = hundreds) {
    return cannon_rules::levelAfterBankruptcy({.current = current, .highest = 10, .lowest = 3}, gold,
                                              multiple);
  };
  EXPECT_EQ(after(5, 1'000'000), 10);
  EXPECT_EQ(after(11, 1'000'000), 0);
  EXPECT_EQ(after(5, 500'000), 0) << "a thousand shots at this level";
  EXPECT_EQ(after(5, 499'999), 3);
  EXPECT_EQ(after(3, 100), 0);
  EXPECT_EQ(after(1, 100), 3);
  // A price of 0 must not count as affordable, or a thousand shots for nothing would keep any
  // level.
  EXPECT_EQ(after(5, 500'000, [](int) { return 0; }), 3) << "levels that the tables lack";
}
