// Gold for players who have none left, a few times a day: the button in the left column with its countdown.
#pragma once

#include "core/countdown.h"
#include "net/protocol/message.h"

class GameMain;

class ReliefGold {
 public:
  void sendDayGivenGold(int type);  // 0 asks for its state, 1 claims it
  void obtainGiveGold() { sendDayGivenGold(1); }
  void claimRelief();        // the button
  void forgetReliefClaim();  // it will not be answered: he may try again
  void dealPtclPtclGiveGold(const Message& message);

  bool isReliefClaimable() const { return reliefClaimable_; }
  void resetGivenGoldUI();  // takes the button away

 protected:
  explicit ReliefGold(GameMain& hall) : hall_(hall) {}

 private:
  void showGiveGoldPrompt(int type, int result);
  void showButton(bool visible, bool claimable, bool counting);
  void startCounting();
  void updateGiveGold();
  void showWait();

  GameMain& hall_;
  bool reliefClaimable_ = false, reliefClaimed_ = false;  // claimed: and not answered yet
  Countdown reliefWait_;
};
