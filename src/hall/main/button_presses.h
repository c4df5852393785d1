// What a press on one of the hall's widgets does.
#pragma once

#include <cstdint>

#include "engine/widget.h"

class GameMain;

class ButtonPresses {
 public:
  void pressed(engine::Widget& sender, engine::TouchEvent event);  // whatever they report
  void showVipDisk();
  void showWebNormalActivity();

 protected:
  explicit ButtonPresses(GameMain& hall) : hall_(hall) {}

 private:
  bool isTooSoon();

  GameMain& hall_;
  std::int64_t lastPress_ = 0;  // microseconds
};
