#include "ui/kit/running_light.h"

void RunningLight::start(int target) {
  target_ = target;
  moves_ = time_ = 0;
  isSlowing_ = false;
}

RunningLight::Frame RunningLight::frame() {
  constexpr int kSpeedsUp = 8;  // moves
  Frame frame;
  if (isSlowing_) {
    frame.moves = time_ == moves_ * moves_;
  } else if (moves_ < kSpeedsUp) {
    const int left = kSpeedsUp - moves_;
    frame.moves = kSpeedsUp * kSpeedsUp - time_ <= left * left;
    if (time_ == 0) frame.sound = Sound::starts;
  } else {
    frame.moves = true;
    if (time_ % pace_.soundEvery == 0) frame.sound = Sound::races;
    if (moves_ >= pace_.race && (place + pace_.brakes) % pace_.places == target_) {
      frame.sound = Sound::slows;
      isSlowing_ = true;
      moves_ = 1;
      time_ = 0;
    }
  }
  if (frame.moves) {
    place = (place + 1) % pace_.places;
    ++moves_;
  }
  frame.arrives = isSlowing_ && place == target_;
  ++time_;
  return frame;
}
