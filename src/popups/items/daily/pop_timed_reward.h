// Gold for players who are there at certain hours, once a day.
#pragma once

#include <optional>

#include "net/protocol/gifts.h"
#include "ui/kit/window.h"

class PopTimedReward : public Window {
 public:
  PopTimedReward() : Window({.openingSound = "", .pressPause = 0}) {}
  ~PopTimedReward() override;
  bool init() override;

 private:
  enum State : int { kNotYet = 0, kReady = 1, kTaken = 2 };

  void askForData() override;
  void showReward(const mtPtclTimedAwardsCfg_resp& reward);
  void setBtnState(int state);
  void receive(const mtPtclTimedAwards_resp& award);

  // While it is open the hall leaves the replies about this gold to it.
  std::optional<windows::OpenMark> open_{"PopTimedReward"};
};
