// The time of the sea: 20 frames a second, counted from the wall clock.
// Every fish's place is a function of the frame.
#pragma once

#include <cstdint>

class FishClock {
 public:
  static constexpr std::int64_t kFrameTime = 50'000;  // microseconds

  int frame() const { return static_cast<int>(time_ / kFrameTime); }
  void setFrame(int frame) { time_ = std::int64_t{frame} * kFrameTime; }
  int advance(std::int64_t microseconds) {  // answers the frames that have passed
    const int before = frame();
    time_ += microseconds;
    return frame() - before;
  }

 private:
  std::int64_t time_ = 0;  // microseconds since frame 0
};
