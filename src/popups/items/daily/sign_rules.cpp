/*
 * Works out what a sign-in has paid and where the calendar has to stand. Both functions depend on
 * their arguments alone and keep no state.
 */
#include "popups/items/daily/sign_rules.h"

#include <algorithm>
#include <limits>

#include "core/goods.h"

namespace sign_rules {
namespace {

// Larger sums stop at 4294967295 instead of wrapping round.
std::uint32_t counted(std::uint64_t count) {
  return static_cast<std::uint32_t>(
      std::min<std::uint64_t>(count, std::numeric_limits<std::uint32_t>::max()));
}

}  // namespace

std::vector<mtGoodsVal> received(const mtPtclMonthSign_resp& reply) {
  // Widened to 64 bits first, so that doubling cannot overflow.
  const std::uint64_t count = std::uint64_t{reply.kReward.uiNum} * (reply.ucDouble == 1 ? 2 : 1);
  const auto added = static_cast<std::uint64_t>(std::max(reply.iGoldAdd, 0));
  // Gold as the reward is merged with the added gold: 500 doubled plus 200 gives one entry of
  // 1200.
  if (reply.kReward.usType == kGold) return {{kGold, counted(count + added)}};
  std::vector<mtGoodsVal> goods{{reply.kReward.usType, counted(count)}};
  if (added > 0) goods.push_back({kGold, counted(added)});
  return goods;
}

// Index 11 is in row 2 and gives 0; index 12 is in row 3 and gives 200 / 5 = 40; index 30 is in
// row 6 and gives 100.
float scrolledTo(int todayIndex) {
  constexpr int kSeenAtFirst = 2, kSteps = 5;
  const int rows = todayIndex / kDaysInRow + 1;
  return rows > kSeenAtFirst ? static_cast<float>((rows - 1) * 100) / kSteps : 0;
}

}  // namespace sign_rules
