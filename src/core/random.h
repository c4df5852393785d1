// Random numbers of the common 48-bit sequence:
// the same seed gives the same numbers as on every other system.
#pragma once

#include <cstddef>
#include <cstdint>
#include <utility>

class Random {
 public:
  Random();  // another sequence each time
  explicit Random(uint32_t seed) { start(seed); }

  void start(uint32_t seed) { state_ = (uint64_t{seed} << 16) | 0x330E; }
  int32_t next();        // 0 to 2³¹ − 1
  int below(int count);  // 0 to count − 1; 0 when the count is not above 0
  float between(float low, float high);
  template <class List>
  void mix(List& list) {  // every order is as likely
    for (std::size_t i = list.size(); i > 1; --i)
      std::swap(list[i - 1], list[static_cast<std::size_t>(below(static_cast<int>(i)))]);
  }

 private:
  uint64_t state_ = 0;
};
