/*
 * Splits a sum into portions that grow up to a limit derived from the sum, until next() returns 0.
 */
#include "games/arcade/common/coin_count.h"

#include <algorithm>

CoinCount::CoinCount(std::int64_t amount) : left_(std::max<std::int64_t>(amount, 0)) {
  constexpr std::int64_t kTwoDigits = 10, kPart = 100, kMost = 10'000, kSteps = 200;
  limit_ = left_ < kTwoDigits ? kMost : 1;
  while (limit_ < kMost && limit_ <= left_ / kPart) limit_ *= 10;
  limit_ = std::max(limit_, left_ / kSteps);  // nobody waits for minutes
}

CoinCount CoinCount::withoutLimit(std::int64_t amount) {
  CoinCount count(amount);
  count.limit_ = std::max<std::int64_t>(amount, 0);
  return count;
}

std::int64_t CoinCount::next() {
  constexpr std::int64_t kDoubles = 100, kGrowth = 80;
  const std::int64_t step = std::min(step_, left_);
  left_ -= step;
  if (step_ < limit_) step_ += step_ <= kDoubles ? step_ : step_ * kGrowth / 100;
  return step;
}
