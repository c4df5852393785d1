#include "fishing/rooms/purse.h"

#include <gtest/gtest.h>

TEST(Purse, ShowsWhatHasLanded) {
  Purse gold;
  for (const int won : {120, 300, 120}) gold.add(won);
  EXPECT_EQ(gold.shown(1000), 460u);
  EXPECT_TRUE(gold.land(120));
  EXPECT_EQ(gold.shown(1000), 580u);
  EXPECT_FALSE(gold.land(7));
}

// The server has taken what was still flying: nothing is held back any more.
TEST(Purse, ShowsEverythingWhenMoreIsOnItsWayThanThereIs) {
  Purse gold;
  gold.add(600);
  EXPECT_EQ(gold.shown(500), 500u);
  EXPECT_EQ(gold.shown(900), 900u);
}
