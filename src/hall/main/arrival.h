// What greets the player after a refresh: gifts to open, the windows of the day, gold when he has none.
#pragma once

#include "hall/main/hall_gifts.h"
#include "hall/main/relief_gold.h"
#include "hall/main/store_review.h"
#include "net/protocol/hall.h"

class Arrival {
 public:
  Arrival(HallGifts& gifts, ReliefGold& relief, StoreReview& review)
      : gifts_(gifts), relief_(relief), review_(review) {}

  void dealShowPop(const mtPtclHallRefresh_resp& reply, bool isFirstAfterLogin);
  void offerReliefGold(const mtPtclHallRefresh_resp& reply);  // to who has none left

 private:
  void greet(const mtPtclHallRefresh_resp& reply);
  void askForGifts(const mtPtclHallRefresh_resp& reply);

  HallGifts& gifts_;
  ReliefGold& relief_;
  StoreReview& review_;
};
