// Shows whose turn it is and for how long; rings when few seconds are left.
#pragma once

#include <functional>
#include <memory>

#include "core/countdown.h"
#include "engine/sprite.h"
#include "engine/text.h"

class TurnClock {
 public:
  explicit TurnClock(engine::Node& table);

  std::function<void(int position)> clockTimeOut;

  void setClockTo(int position, int seconds);  // nobody, or no time: it goes
  void stop() { setClockTo(-1, 0); }

 private:
  void showSeconds(int left);
  void updateClockTime();

  engine::Node& table_;
  std::shared_ptr<engine::Node> node_;
  std::shared_ptr<engine::Sprite> clock_;
  std::shared_ptr<engine::NumberLabel> digits_;
  Countdown countdown_;
  int position_ = -1, lastShown_ = 0;
};
