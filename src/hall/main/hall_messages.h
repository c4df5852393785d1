// What the server tells the hall, and what the hall asks it for besides its refresh. Each matter has a part
// of its own; here the messages are handed out.
#pragma once

#include "hall/main/exchange_code.h"
#include "hall/main/goods_notices.h"
#include "hall/main/hall_gifts.h"
#include "hall/main/hall_notices.h"
#include "hall/main/relief_gold.h"
#include "hall/main/store_review.h"
#include "hall/main/timed_reward.h"
#include "net/protocol/message.h"

class HallMessages : public ReliefGold,
                     public HallGifts,
                     public ExchangeCode,
                     public StoreReview,
                     public HallNotices,
                     public GoodsNotices,
                     public TimedReward {
 public:
  bool dealPtcl(const Message& message);  // false: not one of the hall's
  void connectionLost();                  // what was on its way will not be answered

  void sendGetGoods(int first, int count);  // entries of the bag
  void dealGetGoodsPtcl(const Message& message);
  void dealPtclAutoMail_bc(const Message& message);
  void dealGUNoticeBc(const Message& message);
  void dealHallTaskFinished_bc(const Message& message);

 protected:
  explicit HallMessages(GameMain& hall);

 private:
  GameMain& hall_;
};
