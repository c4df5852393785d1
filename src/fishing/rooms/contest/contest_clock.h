// The time that is left of a contest, or of a stay at sea: the server says how much it is, here it runs on
// and is shown.
#pragma once

#include <functional>
#include <limits>
#include <string>

#include "core/countdown.h"
#include "fishing/rooms/room_part.h"

class ContestClock : public RoomPart {
 public:
  // `show` hears the whole seconds at once, and then every half second until none are left. The timer bears
  // `name`. A longer gap between two looks than `longestGap` costs no time.
  ContestClock(RoomFrame& frame, std::string name, std::function<void(int seconds)> show,
               double longestGap = std::numeric_limits<double>::infinity())
      : RoomPart(frame), name_(std::move(name)), show_(std::move(show)), longestGap_(longestGap) {}

  void start(double seconds);  // also while it runs: the server knows better
  void stop();
  double left() const { return left_.left(); }

  void reset() override { stop(); }

 private:
  void tick();

  std::string name_;
  std::function<void(int)> show_;
  double longestGap_;
  Countdown left_;
};
