// When a shot may go: not too soon after the last one, and not with too many bullets in the water.
#pragma once

#include <cstdint>

class ShotClock {
 public:
  // Whether the last allowed shot is longer ago; then this one is the last. `now` in microseconds: when the
  // clock has been set back, nobody knows how long it is ago.
  constexpr bool take(int milliseconds, std::int64_t now) {
    const std::int64_t passed = now - last_;
    if (0 <= passed && passed <= std::int64_t{milliseconds} * 1000) return false;
    last_ = now;
    return true;
  }

 private:
  std::int64_t last_ = 0;
};

// After more than 24 bullets the player waits until a handful are gone, or the tip that tells him so.
enum class BulletLimit { none, waiting, reached };
constexpr BulletLimit bulletLimit(int flying, bool isTipShown) {
  constexpr int kMost = 24, kFewAgain = 19;
  if (flying > kMost) return BulletLimit::reached;
  return isTipShown && flying > kFewAgain ? BulletLimit::waiting : BulletLimit::none;
}
