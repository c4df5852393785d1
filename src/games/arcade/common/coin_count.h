// Money that is counted coin by coin, and ever faster:
// small sums are seen in full, large ones don't take long.
#pragma once

#include <cstdint>

class CoinCount {
 public:
  CoinCount() = default;
  explicit CoinCount(std::int64_t amount);
  static CoinCount withoutLimit(std::int64_t amount);  // also the largest sums take about a second

  std::int64_t next();  // what is counted now; 0 at the end
  std::int64_t left() const { return left_; }

  static constexpr double kEach = 0.05;  // seconds between two

 private:
  std::int64_t left_ = 0, step_ = 1, limit_ = 0;
};
