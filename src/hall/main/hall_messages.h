// What the hall asks the server for besides its refresh, and what the server tells it: the bag, gifts, relief
// gold, notices, mail, guild and tasks.
#pragma once

#include "net/protocol/message.h"

class GameMain;

class HallMessages {
 public:
  bool dealPtcl(const Message& message);  // false: not one of the hall's

  void sendGetGoods(int first, int count);  // entries of the bag
  void sendDayGivenGold(int type);          // relief gold: 0 asks for its state, 1 claims it
  void obtainGiveGold() { sendDayGivenGold(1); }
  void sendPtclOpenGoods(int goodsId);
  void sendGetMonthCardGift();
  void sendPrixRefresh();
  void sendOfficalNotice();
  void sendAppStoreTalk();
  void sendTimedAwardsCfg();

  bool isReliefClaimable() const { return reliefClaimable_; }
  void resetGivenGoldUI();
  void showStartGift();
  void showExchangeCode();
  void confirmExchangeCode();
  void showAppStorePJ();
  void confirmAppStorePJ();
  void judgeUseOfficalNotice();
  void startOfficalNotice();
  void startCheckTimedReward();
  void stopCheckTimedReward();
  void connectionLost();  // what was on its way will not be answered

 protected:
  explicit HallMessages(GameMain& hall) : hall_(hall) {}

 private:
  GameMain& hall_;
  bool reliefClaimable_ = false;
};
