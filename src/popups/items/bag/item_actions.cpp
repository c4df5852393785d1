/*
 * Opens the dialog for a tapped cell and carries out what its buttons offer. showInfoPop chooses
 * the main action with mainActionOf and removes the buttons that don't apply; perform then leads
 * to selling, buying, wearing or taking apart. The actions send a request through a BagRequest,
 * and the player's goods change only in the deal methods, with the numbers from the reply. Those
 * methods book first and refresh the view afterwards.
 */
#include "popups/items/bag/item_actions.h"

#include <vector>

#include "core/player/user_data.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"
#include "engine/clock.h"
#include "engine/named_nodes.h"
#include "engine/scrolling.h"
#include "popups/items/bag/gift_pack.h"
#include "ui/kit/payment.h"
#include "ui/kit/received_goods.h"
#include "ui/kit/whole_text.h"
#include "ui/kit/widget_values.h"

namespace {

constexpr int kEssence = 12;

// Its picture.
constexpr const char* wordOf(MainAction action) {
  // Indexed by the value of MainAction, so the order must follow the enum: none has no picture,
  // shop is number 5 and gets word_prop_get.png. A new action needs its word at the same place.
  constexpr const char* kWords[] = {
      "", "word_decompose.png", "word_unuse.png", "word_put.png", "word_buy.png", "word_prop_get.png"};
  return kWords[static_cast<int>(action)];
}

// The buttons that are left, side by side.
void arrange(engine::Node& panel) {
  // The outer index is the number of buttons left: two stand at 135 and 265, three at 75, 200 and
  // 325. Heights stay as they are, and more than three buttons aren't moved.
  static const std::vector<std::vector<float>> kPlaces = {{}, {200}, {135, 265}, {75, 200, 325}};
  const auto buttons = panel.childrenNow();
  if (buttons.size() >= kPlaces.size()) return;
  for (size_t i = 0; i < buttons.size(); ++i)
    buttons[i]->setPosition(kPlaces[buttons.size()][i], buttons[i]->position().y);
}

void remove(engine::Node* root, const char* name) {
  if (engine::Node* node = engine::find(root, name)) node->removeSelf();
}

// Below its price, or in its place.
void showDescription(engine::Node* dialog, const stPropInfo& goods, const std::string& price) {
  auto* text = engine::find<engine::Text>(dialog, "prop_info");
  if (!text) return;
  // Without a price the text gets the taller box, 100 instead of 65, and stands higher, at 350
  // instead of 314.
  text->setBox(price.empty() ? engine::Size{300, 100} : engine::Size{300, 65});
  setWhole(*text, goods.item_text);
  text->setPosition(415, price.empty() ? 350.0f : 314.0f);
}

void openShop(int part) {
  constexpr int kForGold = 1, kForDiamonds = 2;
  // Any other value of if_mall opens nothing.
  if (part != kForGold && part != kForDiamonds) return;
  SceneMgr::getInstance().popBaseViewBuy(part == kForGold ? ShopPop::kGold : ShopPop::kDiamonds, true);
}

std::string buyAgainAt(std::int64_t seconds) {
  const std::tm local = engine::localTime(seconds);
  // std::tm counts years from 1900 and months from 0, so 124 and 0 become 2024 and 1.
  return texts::get("PROP_LIMIT_BUY_BAIT", local.tm_year + 1900, local.tm_mon + 1, local.tm_mday,
                    local.tm_hour, local.tm_min);
}

}  // namespace

MainAction mainActionOf(const stPropInfo& goods, bool isWorn) {
  // The order is the priority: goods that can be taken apart offer that even if they could be worn
  // or bought too. The shop is the last resort.
  if (goods.decomposable) return MainAction::decompose;
  if (goods.allow_equip) return isWorn ? MainAction::takeOff : MainAction::wear;
  if (goods.buyreq_outdoor) return MainAction::buy;
  return goods.if_mall ? MainAction::shop : MainAction::none;
}

ItemActions::ItemActions(BagParts& bag, Giving& giving)
    : bag_(bag),
      giving_(giving),
      saleAmount_(bag, "PropConfirmSale.csb", "prop_confirm_sale"),
      sale_(bag),
      purchase_(bag),
      wearing_(bag),
      decomposition_(bag) {
  // These are the names that GoodsGrid::fillRow looks up, and they repeat in each row. The pressed
  // widget itself, not its name, therefore tells which goods are meant; an empty slot yields null
  // and does nothing.
  for (const char* slot : {"prop_0", "prop_1", "prop_2", "prop_3"})
    bag.view.buttons({{slot, BaseView::kPressSound, [this](engine::Widget& pressed) {
                         if (const PropItem* item = GoodsGrid::itemIn(pressed)) showInfo(*item);
                       }}});
  sale_.onSuccess<mtPtclSellGoods_resp>([this](const auto& sold, const auto&) { dealSalePtcl(sold); });
  // Hears failures as well, unlike the other three, because dealBuyPtcl has texts of its own for
  // some of them.
  purchase_.onReply<mtPtclBuyGoods_resp>([this](const auto& reply, const auto&) { dealBuyPtcl(reply); });
  wearing_.onSuccess<mtPtclWieldGoods_resp>([this](const auto& worn, const auto&) { dealPutOrUnPut(worn); });
  decomposition_.onSuccess<mtPtclBreakUp_resp>(
      [this](const auto& pieces, const auto&) { dealDecomposePtcl(pieces); });
}

void ItemActions::showInfo(const PropItem& item) {
  if (item.info().only_show)
    showGiftPack(bag_.dialog, item.info());
  else
    showInfoPop(item);
}

void ItemActions::showInfoPop(const PropItem& item) {
  // A copy, since the functions of the buttons outlive this call and the grid may drop the cell
  // while the dialog is open.
  const stPropInfo goods = item.info();
  // Settled once for the dialog, so the word on the yellow button and what a press does agree,
  // even if the goods are put on or off meanwhile.
  const MainAction action = mainActionOf(goods, item.isUsing());
  engine::Node* dialog =
      bag_.dialog.open("PropInfo.csb", {.blue = [this, goods] { showConfirmSale(goods); },
                                        .yellow = [=, this] { perform(action, goods); },
                                        .red = [this, goods] { giving_.judgeSend(goods); }});
  showGoods(dialog, "prop_img", "prop_info_title", goods);
  const std::string price = goods.sell_value > 0 ? texts::get("PROP_SALE_PRICE", goods.sell_value) : "";
  engine::setText(dialog, "prop_price_info", price);
  showDescription(dialog, goods, price);

  if (goods.sell_value < 1) remove(dialog, "Panel_Btns/btn_blue");
  if (action == MainAction::none) {
    remove(dialog, "Panel_Btns/btn_yellow");
    remove(dialog, "prop_price_info");
  } else {
    widgets::setPicture(dialog, "Panel_Btns/btn_yellow/word_img", wordOf(action));
  }
  if (!goods.allow_send || UserData::getInstance().giveHidden) remove(dialog, "Panel_Btns/btn_red");
  // Has to come after the removals, because arrange places the buttons by how many are left.
  if (engine::Node* panel = engine::find(dialog, "Panel_Btns")) arrange(*panel);
}

void ItemActions::perform(MainAction action, const stPropInfo& goods) {
  switch (action) {
    case MainAction::decompose:
      return decompose(goods);
    case MainAction::takeOff:
    case MainAction::wear:
      // Both cases share one request; only wear passes true.
      return putOrUnPut(goods.id, action == MainAction::wear);
    case MainAction::buy:
      return showBuyPop(goods);
    case MainAction::shop:
      return openShop(goods.if_mall);
    case MainAction::none:
      return;
  }
}

// Selling.

void ItemActions::showConfirmSale(const stPropInfo& goods) {
  // Widened to 64 bits before it is multiplied by the amount. At a price of 250, an amount of 4
  // shows 1000.
  const std::int64_t price = goods.sell_value;
  saleAmount_.open(
      {.goods = goods,
       .step = 1,
       .terms = texts::get("PROP_OWER_SLAEPRICE", price),
       .result = [=](std::int64_t amount) { return texts::get("PROP_OWER_SALEGOT", price * amount); },
       .confirmed = [=, this](std::int64_t amount) { confirmSale(goods, amount); }});
}

void ItemActions::confirmSale(const stPropInfo& goods, std::int64_t amount) {
  const std::string question =
      texts::get("PROP_CONFIRM_SELL_AGAIN", amount, goods.name, amount * goods.sell_value);
  // Nothing is sent until the player has confirmed amount and proceeds. The function keeps copies,
  // as both parameters are gone by then.
  bag_.view.showQuestion(question, [=, this] {
    sale_.send({static_cast<std::uint16_t>(goods.id), static_cast<std::uint32_t>(amount)});
  });
}

void ItemActions::dealSalePtcl(const mtPtclSellGoods_resp& sold) {
  bag_.dialog.close();
  // The count sold is the server's, not the one asked for. The grid is laid out again after it, as
  // the last piece may have taken its cell along.
  bag_.spend(sold.usGoodsType, sold.uiNumSell);
  bag_.goods.loadProp();
  const mtGoodsVal gold{kGold, sold.uiGoldGet};
  received_goods::show(bag_.view, {&gold, 1});
}

// Buying.

void ItemActions::showBuyPop(const stPropInfo& goods) {
  engine::Node* dialog = bag_.dialog.open("PropBuy.csb", {.yellow = [this, goods] { confirmBuy(goods); }});
  showGoods(dialog, "prop_img", "buy_title", goods);
  engine::setText(dialog, "buy_num_text", texts::get("PROP_BUY_INFO", goods.num_buy));
  // Goods are bought in a fixed number: a unit price of 5 and num_buy 10 cost 50. One factor is
  // widened first, so the product can't overflow an int.
  engine::setText(dialog, "buy_price_text",
                  texts::get("PROP_BUY_PRICE", std::int64_t{goods.unit_price} * goods.num_buy));
  const std::string forWhom = texts::get("PROP_BUY_REQUIRE", goods.buyreq_vip);
  engine::setText(dialog, "buy_request_vip", goods.buyreq_vip > 0 ? forWhom : "");
}

void ItemActions::confirmBuy(const stPropInfo& goods) {
  // The level is checked before payment comes up, so a player below it isn't sent to the diamond
  // shop for goods that he can't buy yet.
  if (UserData::getInstance().vipLevel() < goods.buyreq_vip)
    return bag_.view.showNotice(texts::get("PROP_BUY_VIPREQ", goods.buyreq_vip));
  pay(bag_.view,
      {.price = {kDiamond, std::int64_t{goods.unit_price} * goods.num_buy},
       .tooLittle = texts::get("DIAMOND_NONE"),
       .shop = ShopPop::kDiamonds},
      [=, this] {
        purchase_.send({static_cast<std::uint16_t>(goods.id), static_cast<std::uint32_t>(goods.num_buy)});
      });
}

void ItemActions::dealBuyPtcl(const mtPtclBuyGoods_resp& reply) {
  // Both special cases are failures too, so they must stand before the general one, which would
  // otherwise swallow them. The dialog stays open after any failure.
  if (reply.sResult == FAIL_REQ_DIAMOND_NOT_ENOUGH)
    return bag_.view.showNotice(texts::get("E_RESULT_FAIL_98", reply.iReqDiamond));
  if (reply.sResult == FAIL_BAIT_NOT_TIME) return bag_.view.showNotice(buyAgainAt(reply.llCanBuyBaitTime));
  if (reply.sResult != OK) return bag_.view.showFailure(reply.sResult);
  bag_.dialog.close();
  // Cost and goods are both booked before the single showChanges, so no view shows one without the
  // other.
  bag_.spend(kDiamond, reply.uiDiamondCost);
  bag_.earn(reply.usGoodsType, reply.uiNumAdd);
  bag_.showChanges();
}

// Wearing.

void ItemActions::putOrUnPut(int propId, bool wear) {
  wearing_.send({static_cast<std::uint16_t>(propId), wear});
}

void ItemActions::dealPutOrUnPut(const mtPtclWieldGoods_resp& worn) {
  const bool isOn = worn.ucIsWield == 1;
  // Putting goods on may take others off, which the reply names. They are cleared first, so that
  // if both ids were the same the goods would still end as worn. Goods without a cell are passed
  // over.
  if (PropItem* before = bag_.goods.getPropItem(worn.usGoodsTypeUnwield); before && isOn)
    before->showUsing(false);
  if (PropItem* item = bag_.goods.getPropItem(worn.usGoodsType)) item->showUsing(isOn);
  bag_.dialog.close();
}

// Taking apart.

void ItemActions::decompose(const stPropInfo& goods) {
  // Goods come apart in a fixed number: with num_decompose 5, a player who has 4 gets the notice
  // and no request is sent.
  if (UserData::getInstance().getPropNum(goods.id) < static_cast<std::uint32_t>(goods.num_decompose))
    return bag_.view.showNotice(texts::get("PROP_NOT_ENOUGH_DECOMPOSE", goods.num_decompose));
  decomposition_.send(
      {{static_cast<std::uint16_t>(goods.id), static_cast<std::uint32_t>(goods.num_decompose)}});
}

void ItemActions::dealDecomposePtcl(const mtPtclBreakUp_resp& pieces) {
  bag_.dialog.close();
  // What was taken apart is spent before the pieces are earned, and showChanges waits until the
  // loop has booked them all.
  bag_.spend(pieces.kGoodsBreakUp.usType, pieces.kGoodsBreakUp.uiNum);
  const auto rewards = received_goods::of(pieces.kRewards, pieces.ucNumRewards);
  std::int64_t essence = 0;
  for (const mtGoodsVal& piece : rewards) {
    bag_.earn(piece.usType, piece.uiNum);
    // Essence may come in several pairs, so it is summed: 3 and 5 are told as 8.
    if (piece.usType == kEssence) essence += piece.uiNum;
  }
  bag_.showChanges();
  // Any essence, or no reward at all, gives the short notice, with 0 in the latter case. Rewards
  // without essence are shown as goods.
  if (essence > 0 || rewards.empty())
    bag_.view.showNotice(texts::get("PROP_DECOMPOSE_SUCCESS", essence));
  else
    bag_.view.showGetGoods(GetGoods::kReceived, rewards);
}
