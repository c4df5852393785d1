/*
 * Tries out two rules that can hold back a shot, the distance in time and the number of bullets in
 * flight.
 */
#include "fishing/rooms/shot_gate.h"

#include <gtest/gtest.h>

TEST(ShotGate, ShotsKeepTheirDistanceAlsoWhenTheClockIsSetBack) {
  constexpr std::int64_t kNoon = 1'710'504'000'000'000, kHour = 3'600'000'000;
  ShotClock clock;
  EXPECT_TRUE(clock.take(190, kNoon));
  EXPECT_FALSE(clock.take(190, kNoon + 1'000));
  // The interval is in milliseconds, the clock in microseconds. Exactly 190 ms is still too early.
  EXPECT_FALSE(clock.take(190, kNoon + 190'000));
  EXPECT_TRUE(clock.take(190, kNoon + 190'001));
  EXPECT_FALSE(clock.take(190, kNoon + 380'001)) << "the refused ones don't count, the last one does";
  EXPECT_TRUE(clock.take(190, kNoon - kHour));
  EXPECT_FALSE(clock.take(190, kNoon - kHour + 1'000));
}

TEST(ShotGate, AfterTooManyBulletsAHandfulMustBeGone) {
  struct Case {
    int flying;
    bool isTipShown;
    BulletLimit limit;
  };
  using enum BulletLimit;
  // The limit starts at 25 bullets. While its tip is shown, 20 still wait and 19 may fire.
  for (const Case& c : {Case{24, false, none}, Case{25, false, reached}, Case{25, true, reached},
                        Case{24, true, waiting}, Case{20, true, waiting}, Case{19, true, none}})
    EXPECT_EQ(bulletLimit(c.flying, c.isTipShown), c.limit) << c.flying << c.isTipShown;
}
