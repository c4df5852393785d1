// Who is hit and who is meant in a dragon fight, and how long the skills of the team rest.
#include "fishing/rooms/nest/fight_rules.h"

#include <gtest/gtest.h>

using engine::Vec2;
using fight::Attack;

namespace {

TEST(FightRules, AnAttackMeetsOneSeatOrAllOfThem) {
  struct Case {
    std::uint32_t target;
    std::vector<int> seats;
    bool isSeen;
  };
  // Small numbers up to 3 are seats, and kAllPlayers stands for the four of them. Fish ids such as
  // 0x10001 hit no seat but are seen, while 7 and 0xFFFF are neither seat nor fish.
  for (const Case& each : {Case{2, {2}, true},
                           {fight::kAllPlayers, {0, 1, 2, 3}, true},
                           {fight::kAllFish, {}, true},
                           {fight::kNobody, {}, true},
                           {7, {}, false},
                           {0xFFFF, {}, false},
                           {0x10001, {}, true}}) {
    EXPECT_EQ(fight::seatsHitBy(Attack{.target = each.target}), each.seats) << each.target;
    EXPECT_EQ(fight::isSeen(each.target), each.isSeen) << each.target;
  }
}

TEST(FightRules, ASkillMeetsCannonsBeforeFishAndLowerSeatsFirst) {
  const fight::CannonPlaces cannons{std::nullopt, Vec2{300, 0}, Vec2{340, 0}, std::nullopt};
  const std::vector<fight::FishPlace> fish{{0x10001, {300, 60}}, {0x10002, {600, 300}}};
  const auto aim = [&](Vec2 point) {
    // A miss becomes a fish with the id -1, which no case expects by chance.
    return fight::aimAt(point, cannons, fish).value_or(fight::Aim{true, -1});
  };
  // Both cannons are 44.7 away, so the lower seat wins. The first fish is nearer, at 28.3, and
  // still comes after them.
  EXPECT_EQ(aim({320, 40}).id, 1) << "both cannons are near";
  EXPECT_FALSE(aim({300, 100}).isFish) << "exactly at the limit";
  // Half a point beyond the limit of 100 the cannon no longer counts, and the fish 40.5 away is
  // taken.
  EXPECT_EQ(aim({300, 100.5f}).id, 0x10001);
  EXPECT_EQ(aim({600, 300}).id, 0x10002);
  EXPECT_EQ(aim({900, 500}).id, -1) << "nobody is there";
  EXPECT_FALSE(fight::aimAt({0, 0}, {}, {}));
}

TEST(FightRules, TheSkillsOfTheTeamShareOneClock) {
  // The rest is given in tenths of a second, the time since the last use in seconds.
  const auto rest = [](std::uint16_t tenths, float since) {
    return fight::restOf(mtDragonSkillUser{.usCdTotal = tenths}, since);
  };
  EXPECT_FLOAT_EQ(rest(300, 0)->seconds, 30);
  EXPECT_FLOAT_EQ(rest(300, 0)->startPercent, 0);
  EXPECT_FLOAT_EQ(rest(300, 20)->seconds, 10);
  // 20 of 30 seconds have passed, so the circle starts at two thirds.
  EXPECT_NEAR(rest(300, 20)->startPercent, 66.7, 0.1);
  EXPECT_NEAR(rest(600, 20)->startPercent, 33.3, 0.1);
  EXPECT_FALSE(rest(150, 20)) << "it is ready again";
}

}  // namespace
