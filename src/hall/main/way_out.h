// The way back to the login, asked for by the player or by whoever finds that he can't stay. And a player who
// does nothing for five minutes gives his connection up; the next request connects again by itself.
#pragma once

#include <cstdint>

#include "ui/base_view.h"

class WayOut {
 public:
  explicit WayOut(BaseView& view);

  void showMainBackLogin();  // asks first
  void backToLogin();
  void startScheduleDisconnect();  // the five minutes begin

 private:
  void checkIdle();

  BaseView& view_;
  std::int64_t idleSince_ = 0;  // microseconds
};
