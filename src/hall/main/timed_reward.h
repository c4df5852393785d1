// Twice a day there are some hours in which every player may collect gold. The hall looks out for them.
#pragma once

#include "hall/main/hall_buttons.h"
#include "net/protocol/gifts.h"

struct GoldHours {
  int from, to;  // by the player's clock
};
inline constexpr GoldHours kGoldHours[] = {{12, 14}, {19, 21}};

class TimedReward {
 public:
  TimedReward(BaseView& view, HallButtons& buttons);

  void startCheckTimedReward();

 private:
  void checkEveryMinute();
  void stopCheckTimedReward();
  void sendTimedAwardsCfg();
  void dealTimedAwardsCfg(const mtPtclTimedAwardsCfg_resp& reply);

  BaseView& view_;
  HallButtons& buttons_;
};
