/*
 * Computes the rotation of the wheel step by step. The caller runs quicken() until it returns
 * false, calls aimAt() once, and runs slowDown() until that returns false.
 */
#include "popups/items/shop/wheel_spin.h"

#include <cmath>

bool WheelSpin::quicken(float seconds) {
  constexpr float kQuickening = 600;  // a second, each second
  const float speed = speed_ + kQuickening * seconds;
  if (speed >= kFullSpeed) {
    speed_ = kFullSpeed;
    return false;
  }
  rotation_ += speed_ * seconds + kQuickening / 2 * seconds * seconds;
  speed_ = speed;
  return true;
}

// Two more rounds, and what is missing to the segment.
void WheelSpin::aimAt(int segment) {
  constexpr float kRound = 360;
  target_ = static_cast<float>(kSegments - segment) * kRound / kSegments;
  rotation_ = std::fmod(rotation_, kRound);
  // Speed squared over twice the way: at 90 degrees and segment 2 the target is 270, the way 900
  // and the slowing 288, which takes 2.5 seconds.
  slowing_ = kFullSpeed * kFullSpeed / (2 * (target_ - rotation_ + 2 * kRound));
}

bool WheelSpin::slowDown(float seconds) {
  const float speed = speed_ - slowing_ * seconds;
  if (speed <= 0) {
    speed_ = 0;
    // Set outright, so that rounding and the length of the last frame leave no error.
    rotation_ = target_;
    return false;
  }
  rotation_ += speed_ * seconds - slowing_ / 2 * seconds * seconds;
  speed_ = speed;
  return true;
}
