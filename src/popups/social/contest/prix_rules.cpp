/*
 * Answers questions about the grand prix from the values passed in and keeps nothing between
 * calls. The date functions all go through dayOf, which turns a date into a count of days, so
 * months of different length and leap years need no special care.
 */
#include "popups/social/contest/prix_rules.h"

#include <algorithm>
#include <chrono>

namespace prix_rules {
namespace {

using std::chrono::days;

// A month or day that the calendar lacks runs on into the next one.
std::chrono::sys_days dayOf(CurDate date) {
  // 30 February 2023 becomes 1 February plus 29 days, which is 2 March; month 13 becomes January
  // of the next year.
  const auto month =
      std::chrono::year(date.year) / std::chrono::January + std::chrono::months(date.month - 1);
  return std::chrono::sys_days(month / 1) + days(date.day - 1);
}

}  // namespace

CBState challengeState(const mtPtclGetPrixInfo_resp& info) {
  if (info.sResult != OK) return CBState::none;
  // Bullets that are left come before any question of price.
  if (info.usBullet != 0) return CBState::goOn;
  return info.ucJoinFree != 0 || info.kPrixGoodsA.uiNum == 0 ? CBState::free : CBState::paid;
}

std::string monthName(int month) {
  constexpr const char* kNames[] = {"Jan.", "Feb.", "Mar.",  "Apr.", "May",  "Jun.",
                                    "Jul.", "Aug.", "Sept.", "Oct.", "Nov.", "Dec."};
  return 1 <= month && month <= 12 ? kNames[month - 1] : "";
}

std::optional<CurDate> firstDayOfWeek(CurDate last) {
  if (last.month < 1 || last.month > 12) return {};
  // The last day counts as one of the seven, so 3 March 2024 gives 26 February.
  const std::chrono::year_month_day first(dayOf(last) - days(6));
  return CurDate{static_cast<std::uint16_t>(static_cast<int>(first.year())),
                 static_cast<std::uint8_t>(static_cast<unsigned>(first.month())),
                 static_cast<std::uint8_t>(static_cast<unsigned>(first.day()))};
}

std::vector<mtPrixRewardsItem> claimable(const mtPtclGetRewardsList_resp& rewards) {
  std::vector<mtPrixRewardsItem> goods(rewards.kItem, rewards.kItem + rewards.ucNum);
  std::erase_if(goods, [](const mtPrixRewardsItem& reward) { return reward.kReward.usType == 0; });
  return goods;
}

int getTimeDiff(CurDate from, CurDate to) {
  return static_cast<int>((dayOf(to) - dayOf(from)).count());
}

int daysToClaim(CurDate won, CurDate current) {
  constexpr int kKept = 15;
  // A reward won yesterday shows 14 days, one of 15 days or more shows 0, and so does a date in
  // the future.
  const int age = getTimeDiff(won, current);
  return age > 0 ? std::max(kKept - age, 0) : 0;
}

}  // namespace prix_rules
