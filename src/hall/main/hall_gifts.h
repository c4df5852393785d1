// Gifts that wait for a player on his arrival: goods to open, the month card's gift of the day, the rewards
// of a contest.
#pragma once

#include <span>

#include "hall/main/hall_refresh.h"
#include "hall/main/room_strip.h"
#include "net/protocol/charge.h"
#include "net/protocol/contest.h"
#include "net/protocol/hall_goods.h"
#include "ui/kit/single_request.h"
#include "ui/kit/sub_dialog.h"

class HallGifts {
 public:
  HallGifts(BaseView& view, HallRefresh& refresh, RoomStrip& rooms);

  void sendPtclOpenGoods(int goodsId);
  void sendPrixRefresh();

 private:
  void dealPtclOpenGoods(const mtPtclOpenGoods_resp& reply);
  void goOn();
  // Shows a new player what he has got, and the way into the game.
  void showStartGift(std::span<const mtGoodsVal> goods);
  void start();
  void dealPopReward(const mtPtclGetPrixInfo_resp& reply);

  BaseView& view_;
  HallRefresh& refresh_;
  RoomStrip& rooms_;
  SubDialog startGift_;
  SingleRequest<int> opening_;  // nothing has to be kept
  bool prixHandled_ = false;
};
