// The rules of the shop that need no screen.
#include <gtest/gtest.h>

#include "popups/items/shop/vip_head.h"
#include "popups/items/shop/wheel_spin.h"

// Checks the two calculations behind the shop's windows: the turning of the lottery wheel, and
// what the head of the VIP page says. A spin has an order to keep: quicken until it returns false,
// then aimAt, then slowDown until that returns false too. VipHead works everything out from the
// numbers it is built with, so each case is one object and its fields.
TEST(WheelSpin, StandsExactlyOnItsSegmentHoweverLongTheFramesAre) {
  constexpr float kRound = 360;
  for (const float seconds : {1 / 240.0f, 1 / 60.0f, 0.1f, 0.5f}) {
    for (int segment = 0; segment < WheelSpin::kSegments; ++segment) {
      // Starts at 390 degrees, more than a full round, as a wheel may that has turned before.
      WheelSpin spin(kRound + 30);
      int frames = 0;
      while (spin.quicken(seconds)) ++frames;
      spin.aimAt(segment);
      float before = spin.rotation();
      const float start = before;
      // The frame count goes on from the first phase, so the limit of six seconds holds for the
      // whole spin. The angle is compared only while slowDown returns true; the last call may
      // bring it back into one round.
      for (; spin.slowDown(seconds); ++frames) {
        EXPECT_GE(spin.rotation(), before) << "it never turns back";
        before = spin.rotation();
      }
      // Segment 2 ends at 360 * 6 / 8 = 270 degrees, and segment 0 at 360, not at 0.
      EXPECT_FLOAT_EQ(spin.rotation(), kRound * static_cast<float>(WheelSpin::kSegments - segment) / 8);
      EXPECT_GE(spin.rotation() + 2 * kRound, start + kRound) << "one more round at least";
      EXPECT_LT(static_cast<float>(frames) * seconds, 6);
    }
  }
}

TEST(VipHead, TellsHowMuchIsMissing) {
  const VipHead none({.charged = 0, .level = 0, .needed = 600});
  EXPECT_EQ(none.next, 1);
  EXPECT_EQ(none.progress, "0.00/6.00");
  EXPECT_EQ(none.stillNeeded, "6.00");
  EXPECT_TRUE(none.showsProgress && none.showsNeeded && !none.showsTop && !none.showsRelief);

  // Amounts are in hundredths: 10050 reads "100.50".
  const VipHead third({.charged = 10050, .level = 3, .needed = 29800, .reliefStep = 50000, .relief = 90000});
  EXPECT_EQ(third.progress, "100.50/298.00") << "the relief is for the top level";
  EXPECT_FALSE(third.isTopWithRelief || third.showsRelief);

  // With nothing needed the bar is full, and nothing is divided by zero.
  EXPECT_EQ(VipHead({.needed = 0}).percentage, 100);
}

TEST(VipHead, AtTheTopTheNextReliefTakesThePlaceOfTheNextLevel) {
  const VipHead top({.charged = 1300000, .level = 9, .needed = 1298000});
  EXPECT_EQ(top.next, 9);
  EXPECT_TRUE(top.showsTop && !top.showsProgress && !top.showsNeeded);
  EXPECT_TRUE(VipHead({.charged = 70000, .level = 5, .needed = 64800}).showsTop) << "the table ends there";

  const VipHead relief(
      {.charged = 1300000, .level = 9, .needed = 1298000, .reliefStep = 1350050, .relief = 259999});
  EXPECT_TRUE(relief.showsProgress && relief.isTopWithRelief && relief.showsRelief);
  EXPECT_FALSE(relief.showsTop || relief.showsNeeded);
  EXPECT_EQ(relief.progress, "13000.00/13500.50");
  EXPECT_NEAR(relief.percentage, 96.3, 0.1);
  // 1350050 - 1300000 leaves 50050 hundredths, or 500.50, which is rounded up to 501. The relief
  // is cut instead: 259999 gives 25 ten thousands.
  EXPECT_EQ(relief.reliefNeeded, 501) << "500 bring nothing";
  EXPECT_EQ(relief.reliefGold, 25);

  // Once the charges have passed the step there is no relief left to offer.
  EXPECT_FALSE(VipHead({.charged = 1400000, .level = 9, .reliefStep = 1350050, .relief = 1}).showsRelief);
}
