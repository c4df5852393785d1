// What the player does with goods of his bag: sells, buys, wears, takes apart.
// Giving them away has a part of its own.
#pragma once

#include <cstdint>

#include "net/protocol/hall_goods.h"
#include "popups/items/bag/amount_dialog.h"
#include "popups/items/bag/giving.h"

// The yellow button does the first that the goods allow.
enum class MainAction { none, decompose, takeOff, wear, buy, shop };
MainAction mainActionOf(const stPropInfo& goods, bool isWorn);

class ItemActions {
 public:
  ItemActions(BagParts& bag, Giving& giving);

  void showInfo(const PropItem& item);

 private:
  void showInfoPop(const PropItem& item);
  void perform(MainAction action, const stPropInfo& goods);

  void showConfirmSale(const stPropInfo& goods);
  void confirmSale(const stPropInfo& goods, std::int64_t amount);
  void dealSalePtcl(const mtPtclSellGoods_resp& sold);

  void showBuyPop(const stPropInfo& goods);
  void confirmBuy(const stPropInfo& goods);
  void dealBuyPtcl(const mtPtclBuyGoods_resp& reply);

  void putOrUnPut(int propId, bool wear);
  void dealPutOrUnPut(const mtPtclWieldGoods_resp& worn);

  void decompose(const stPropInfo& goods);
  void dealDecomposePtcl(const mtPtclBreakUp_resp& pieces);

  BagParts& bag_;
  Giving& giving_;
  AmountDialog saleAmount_;
  BagRequest<mtPtclSellGoods_body> sale_;
  BagRequest<mtPtclBuyGoods_body> purchase_;
  BagRequest<mtPtclWieldGoods_body> wearing_;
  BagRequest<mtPtclBreakUp_body> decomposition_;
};
