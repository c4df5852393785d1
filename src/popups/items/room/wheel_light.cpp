/*
 * Decides frame by frame whether the light moves on and which sound begins. next() passes each
 * frame to quicken() for the first eight steps, to run() for a step per frame, then to slowDown().
 * On arrival the counters are cleared but the segment stays, so the next run starts from there.
 */
#include "popups/items/room/wheel_light.h"

namespace {

constexpr int kSlowSteps = 8, kSteps = 60;  // of the start; before it looks for its segment

}  // namespace

bool WheelLight::step() {
  segment_ = (segment_ + 1) % kSegments;
  ++steps_;
  return true;
}

WheelLight::Frame WheelLight::next() {
  const int frame = frame_++;
  if (isSlowing_) return slowDown(frame);
  return steps_ < kSlowSteps ? quicken(frame) : run(frame);
}

// In the frames 0, 15, 28, 39, 48, 55, 60 and 63.
WheelLight::Frame WheelLight::quicken(int frame) {
  const int left = kSlowSteps - steps_;
  const bool isTime = kSlowSteps * kSlowSteps - frame <= left * left;
  return {.moved = isTime && step(), .sound = frame == 0 ? "turntable_runing_0.ogg" : nullptr};
}

WheelLight::Frame WheelLight::run(int frame) {
  constexpr int kSound = 16, kBegins = 8, kAhead = 5, kFirstPause = 2;
  // Braking starts so that eight slow steps end on the target: for target 3 it begins at 8, this
  // frame still steps to 9, and 9 + 8 = 17, which is 3.
  const bool isNear = steps_ >= kSteps && segment_ == (target_ + kAhead) % kSegments;
  step();
  if (isNear) {
    isSlowing_ = true;
    frame_ = 1;
    steps_ = kFirstPause;
  }
  return {.moved = true, .sound = frame % kSound == kBegins ? "turntable_runing_1.ogg" : nullptr};
}

// In the frames 4, 9, 16 … 81: eight steps.
WheelLight::Frame WheelLight::slowDown(int frame) {
  const bool moved = frame == steps_ * steps_ && step();
  const bool stands = moved && segment_ == target_;
  if (stands) {
    frame_ = steps_ = 0;
    isSlowing_ = false;
  }
  return {.moved = moved, .stands = stands, .sound = frame == 1 ? "turntable_runing_2.ogg" : nullptr};
}
