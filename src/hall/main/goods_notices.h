// Goods that the server gives without being asked. They belong to the player at once; he is told when no
// window is in the way.
#pragma once

#include <deque>
#include <string>
#include <vector>

#include "net/protocol/common.h"
#include "net/protocol/message.h"

class GameMain;

class GoodsNotices {
 public:
  void dealPtclNoticeWithGoods(const Message& message);
  void dealPtclNoticeVipRewards(const Message& message);

 protected:
  explicit GoodsNotices(GameMain& hall) : hall_(hall) {}

 private:
  struct Notice {
    std::vector<mtGoodsVal> goods;
    std::string text;  // shown when there are no goods
  };
  void updateTimerGoodsBC();
  void updateTimerVipBC();

  GameMain& hall_;
  std::deque<Notice> notices_;
  std::vector<mtGoodsVal> vipReward_;  // the latest one; comes before the notices, and after the sign-in
};
