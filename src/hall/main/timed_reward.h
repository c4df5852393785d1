// Twice a day there are some hours in which every player may collect gold. The hall looks out for them.
#pragma once

#include "hall/main/hall_buttons.h"
#include "net/protocol/gifts.h"

struct GoldHours {
  int from, to;  // by the server's clock, which the player's only resembles
};
inline constexpr GoldHours kGoldHours[] = {{12, 14}, {19, 21}};

class TimedReward {
 public:
  TimedReward(BaseView& view, HallButtons& buttons);

  void startCheckTimedReward();

 private:
  void check();
  void checkAfter(double pause);
  void askLater();
  void stopCheckTimedReward();
  void sendTimedAwardsCfg();
  void dealTimedAwardsCfg(const mtPtclTimedAwardsCfg_resp& reply);

  BaseView& view_;
  HallButtons& buttons_;
  double pause_ = 60;  // seconds between two questions in those hours
};
