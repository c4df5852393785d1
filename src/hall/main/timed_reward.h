// Twice a day there are some hours in which every player may collect gold. The hall looks out for them.
#pragma once

#include "net/protocol/message.h"

class GameMain;

class TimedReward {
 public:
  void startCheckTimedReward();
  void stopCheckTimedReward();
  void sendTimedAwardsCfg();
  void dealTimedAwardsCfg(const Message& message);

 protected:
  explicit TimedReward(GameMain& hall) : hall_(hall) {}

 private:
  GameMain& hall_;
};
