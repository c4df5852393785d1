// The sums of the daily tasks and of the monthly sign-in.
#include <gtest/gtest.h>

#include <vector>

#include "core/goods.h"
#include "popups/items/daily/liveness_rules.h"
#include "popups/items/daily/sign_rules.h"

// Each box ends an equal share of the bar, whatever its condition. A score of 35 has passed 20 and
// is halfway to 50, so it fills one third and half of the next: 50.
TEST(LivenessBar, IsFilledEvenlyBetweenBoxesThatStandAtEqualDistances) {
  struct Case {
    int score;
    std::vector<int> conditions;
    float percentage;
  };
  // The last rows are the edges: no boxes give a full bar, two conditions of 0 must not divide by
  // zero, and a score below 0 isn't cut off but gives a negative share.
  for (const Case& c : {Case{35, {20, 50, 100}, 50},
                        {10, {20, 50, 100}, 50 / 3.0f},
                        {20, {20, 50, 100}, 100 / 3.0f},
                        {100, {20, 50, 100}, 100},
                        {0, {}, 100},
                        {0, {0, 0}, 0},
                        {5, {10, 10}, 25},
                        {-5, {10}, -50}}) {
    std::vector<mtHallActivityInfo> boxes;
    for (const int condition : c.conditions) boxes.push_back({.iCondition = condition});
    EXPECT_FLOAT_EQ(liveness_rules::barPercentage(c.score, boxes), c.percentage) << c.score;
  }
}

TEST(MonthSign, AddsTheGoldOfVipsToTheReward) {
  struct Case {
    mtPtclMonthSign_resp reply;
    std::vector<std::pair<int, std::uint32_t>> received;
  };
  constexpr std::uint32_t kMost = 4294967295;
  // A 1 in the second place doubles the reward, and the gold of VIPs is added once: 2 * 1000 + 500
  // = 2500. Beside another reward it becomes an entry of its own, and none at 0. In the last row
  // the doubled sum stays at the highest number instead of wrapping, and the negative gold is
  // ignored.
  for (const Case& c : {Case{{1, 1, {kGold, 1000}, 500}, {{kGold, 2500}}},
                        {{1, 0, {kDiamond, 10}, 300}, {{kDiamond, 10}, {kGold, 300}}},
                        {{1, 1, {kDiamond, 10}, 0}, {{kDiamond, 20}}},
                        {{1, 1, {kGold, kMost}, -7}, {{kGold, kMost}}}}) {
    std::vector<std::pair<int, std::uint32_t>> received;
    for (const mtGoodsVal& item : sign_rules::received(c.reply))
      received.emplace_back(item.usType, item.uiNum);
    EXPECT_EQ(received, c.received);
  }
}

TEST(MonthSign, ScrollsToTodayOnceTheFirstRowsDontShowIt) {
  // Day 11 still leaves the list at its top, 13 moves it, and 30 brings it to its end.
  for (const auto& [today, percentage] : {std::pair{0, 0.0f}, {11, 0}, {13, 40}, {30, 100}})
    EXPECT_EQ(sign_rules::scrolledTo(today), percentage) << today;
}
