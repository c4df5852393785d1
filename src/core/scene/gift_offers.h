// Two offers that belong to no single scene: the gift that becomes available after a countdown, and the daily
// one that admits to room 28.
#pragma once

#include "core/countdown.h"
#include "engine/owner.h"
#include "net/protocol/gifts.h"

class Requests;
class Screen;

class Gifts : public engine::Owner {
 public:
  Gifts(Screen& screen, Requests& requests) : screen_(screen), requests_(requests) {}

  void sendGetTimedGift();
  void sendTimedGiftOpen(int giftId);
  void dealGetTimedGift(const mtPtclGetTimedGift_resp& reply);
  void dealTimedGiftOpen(const mtPtclTimedGiftOpen_resp& reply);
  const mtPtclTimedGift& getTimeGiftInfo() const { return timeGift_; }
  float timeGiftLeft() const { return left_; }
  void setFirstToTimedGift(bool on) { firstToTimedGift_ = on; }
  void startUpdateTimeGiftTimer();
  void stopUpdateTimeGiftTimer();
  void popTimeGift();

  void sendDailyGiftList();
  void dealDailyGiftList(const mtPtclDailyGiftList_resp& reply);
  const mtDailyGiftInfo& getDailyGiftInfoRoom28() const { return dailyGiftRoom28_; }

  // A payment that the server has not answered yet may be for the gift: the room shows no time for it.
  void setChargeSent(bool sent) { chargeSent_ = sent; }
  // After a payment.
  void bought(int payPoint);  // in the fishing room
  void clearDailyGiftRoom28() { dailyGiftRoom28_ = {}; }
  void useUpDailyGiftRoom28() { dailyGiftUsedUp_ = true; }

 private:
  void setTimeGiftInfo(const mtPtclTimedGift& gift);
  void tellNoOffer();
  void tick();

  Screen& screen_;
  Requests& requests_;
  mtPtclTimedGift timeGift_{};
  float left_ = 0;  // seconds until it may be opened; below 0: bought
  Elapsed elapsed_;
  bool firstToTimedGift_ = false, chargeSent_ = false;
  mtDailyGiftInfo dailyGiftRoom28_{};
  bool dailyGiftUsedUp_ = false;
};
