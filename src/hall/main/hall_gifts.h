// Gifts that wait for a player on his arrival: goods to open, the month card's gift of the day, the rewards
// of a contest.
#pragma once

#include "net/protocol/message.h"

class GameMain;

class HallGifts {
 public:
  void sendPtclOpenGoods(int goodsId);
  void dealPtclOpenGoods(const Message& message);
  void showStartGift();  // shows a new player what he has got, and the way into the game

  void sendGetMonthCardGift();
  void dealPtclGetGiftCard(const Message& message);
  void forgetMonthCardGift() { monthGiftAsked_ = false; }

  void sendPrixRefresh();
  void dealPopReward(const Message& message);

 protected:
  explicit HallGifts(GameMain& hall) : hall_(hall) {}

 private:
  void goOn();

  GameMain& hall_;
  bool monthGiftAsked_ = false;  // by the hall; the card's own window asks too
  bool prixHandled_ = false;
};
