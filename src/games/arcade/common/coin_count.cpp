#include "games/arcade/common/coin_count.h"

#include <algorithm>

CoinCount::CoinCount(std::int64_t amount) : left_(std::max<std::int64_t>(amount, 0)), limit_(10'000) {
  constexpr std::int64_t kTwoDigits = 10, kPart = 100;
  if (left_ < kTwoDigits) return;
  for (limit_ = 1; limit_ <= left_ / kPart; limit_ *= 10) {
  }
}

std::int64_t CoinCount::next() {
  constexpr std::int64_t kLargest = 9'999, kDoubles = 100, kGrowth = 80;
  const std::int64_t step = std::min(step_, left_);
  left_ -= step;
  if (step_ <= kLargest && step_ < limit_) step_ += step_ <= kDoubles ? step_ : step_ * kGrowth / 100;
  return step;
}
