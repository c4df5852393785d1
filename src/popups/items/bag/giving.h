// Goods for another player, who is found by his nickname. A password of its own protects them.
#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "core/md5.h"
#include "net/protocol/hall_goods.h"
#include "popups/items/bag/amount_dialog.h"

class Giving {
 public:
  // `setPassword` leads a player who has none to one.
  Giving(BagParts& bag, std::function<void()> setPassword);

  void judgeSend(const stPropInfo& goods);  // opens the dialog, or tells why not
  void removeSelectNickname();              // the list of earlier receivers closes

 private:
  void showSend(const stPropInfo& goods);
  void onSelectNickname();
  void fillNicknames(engine::Node& list);
  void choose(const engine::Widget& nickname);

  void confirmSend(const stPropInfo& goods);
  void showConfirmGive(const stPropInfo& goods);
  void confirmGive(const stPropInfo& goods, std::int64_t amount);
  void dealGivePtcl(const mtPtclGiveGoods2One_resp& reply, const mtPtclGiveGoods2One_body& sent);
  void giveSucess(const mtPtclGiveGoods2One_resp& reply, const char* receiver);

  BagParts& bag_;
  std::function<void()> setPassword_;
  std::string receiver_;
  CMD5::Digest password_{};
  AmountDialog amount_;
  BagRequest<mtPtclGiveGoods2One_body> gift_;
};
