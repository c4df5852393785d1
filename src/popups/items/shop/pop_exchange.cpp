// The exchange mall: goods for other goods, mostly for tickets. Some offers are for VIPs, and some run out.
#include <algorithm>
#include <array>
#include <string>
#include <vector>

#include "core/player/user_data.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"
#include "engine/scrolling.h"
#include "hall/main/game_main.h"
#include "net/protocol/charge.h"
#include "ui/kit/payment.h"
#include "ui/kit/player_page.h"
#include "ui/kit/received_goods.h"
#include "ui/kit/single_request.h"
#include "ui/kit/whole_text.h"
#include "ui/kit/window.h"

namespace {

// Which of the rows that the layout brings an offer is drawn on.
enum Row : size_t { kOpen = 0, kSoldOut = 1, kUsedUp = 2, kRows = 3 };

// Sold out goes before used up: with iStock 10, iSold 10 and usTimesUsed 3 of usTimesMax 3 the
// answer is kSoldOut. An iStock of 0 skips the first test, and a usTimesMax of 0 means that the
// player's own number of exchanges has no limit.
Row rowOf(const mtExchangeItem& offer) {
  if (offer.iStock > 0 && offer.iSold >= offer.iStock) return kSoldOut;
  return offer.usTimesMax != 0 && offer.usTimesUsed >= offer.usTimesMax ? kUsedUp : kOpen;
}

// One or two offers stand in the middle, behind an empty place.
float marginFor(size_t offers) {
  // Three offers or more, and an empty mall as well, get the plain gap of 8.
  return offers == 1 ? 205 : offers == 2 ? 73 : 8;
}

// The reply to openExchange goes to show(), which fills the list with rows cloned in makeRow(). A
// tap runs from choose() through pay() to exchange_, and exchanged() books the outcome and asks
// for the offers again. Each row carries its own offer, so no index has to be kept in step with
// the list.
class PopExchange : public Window {
 public:
  PopExchange() : Window({.pressScale = 0.9f, .pressPause = 0}) {}
  bool init() override;
  void updateUserInfo() override;

 protected:
  void onExit() override;

 private:
  void askForData() override { request(Request::openExchange); }
  bool takeRows();
  void show(const mtPtclOpenExchange_resp& mall);
  std::shared_ptr<engine::Node> makeRow(const mtExchangeItem& offer) const;
  void choose(const engine::Widget& button);
  void exchanged(const mtPtclExchange_resp& reply);

  engine::List* list_ = nullptr;  // of the layout
  // Patterns, indexed by Row. They are held here because takeRows() empties the list they came
  // from.
  std::array<std::shared_ptr<engine::Node>, kRows> rows_;
  SingleRequest<mtPtclExchange_body> exchange_{*this};
};

// The layout has to be set before takeRows() can look for the list in it. Without the list, or
// with fewer than three rows in it, init() fails before any handler is registered.
bool PopExchange::init() {
  if (!Window::init() || !setLayout("ExchangeFee.csb") || !takeRows()) return false;
  // Image_exc_btn passes the pressed button on, since it stands once in each row and choose()
  // finds the offer through its parent.
  buttons({
      {"Image_exc_fee_close", kPressSound, [this] { close(); }},
      {"Image_exc_btn", kPressSound, [this](engine::Widget& button) { choose(button); }},
      {"Image_exc_record", kPressSound,
       [] { player_page::open("URL_EXCHANGE", "ANY_EXCHANGE", "word_webview_exc_record.png"); }},
  });
  itemPictures({"Image_item_icon"}, kGold);
  engine::setText(layout(), "Text_fee_num_1", texts::get("EXCHANGE_MALL_0"));
  engine::setText(layout(), "ListView_info/Text_info", texts::get("EXCHANGE_MALL_2"));
  engine::setText(layout(), "Text_info_0", texts::get("EXCHANGE_MALL_4"));
  updateUserInfo();
  onSuccess<mtPtclOpenExchange_resp>([this](const auto& mall) { show(mall); });
  exchange_.onSuccess<mtPtclExchange_resp>([this](const auto& reply, const auto&) { exchanged(reply); });
  // Without a reply it is unknown whether the exchange took place, so the goods held here may no
  // longer be right.
  exchange_.whenLost([this] { goodsOutdated(); });
  return true;
}

void PopExchange::updateUserInfo() {
  engine::setNumber(layout(), "Text_fee_num", UserData::getInstance().getPropNum(kTicket));
}

void PopExchange::onExit() {
  constexpr std::uint32_t kWorthATrip = 300;  // tickets
  // The hint on the hall's button follows the tickets that are left: 300 show it, 299 hide it.
  // Outside the hall there is nothing to set.
  if (GameMain* const hall = GameMain::current())
    hall->setExcFeeBtnTipsVisible(UserData::getInstance().getPropNum(kTicket) >= kWorthATrip);
  Window::onExit();
}

bool PopExchange::takeRows() {
  list_ = layout()->find<engine::List>("ListView_body");
  // The loop below takes items 0 to 2, so all three must be there.
  if (!list_ || list_->count() < static_cast<int>(kRows)) return false;
  // The list gives up its items in removeAll(); the pointers have to be taken before that, or the
  // patterns would go with it.
  for (size_t i = 0; i < kRows; ++i) rows_[i] = list_->item(static_cast<int>(i))->shared_from_this();
  list_->removeAll();
  list_->setScrollBar(false);
  return true;
}

// The ticket count comes with the mall and is stored before the event goes out, so that listeners
// already read the new number.
void PopExchange::show(const mtPtclOpenExchange_resp& mall) {
  constexpr int kNotOffered = 14;
  dataArrived();
  UserData::getInstance().setPropNum(kTicket, mall.uiTicket);
  engine::send(events::kUserInfo);
  std::vector<mtExchangeItem> offers(mall.kItem, mall.kItem + mall.ucNum);
  // These go before anything is counted: the margin, the empty place and the "no offers" text
  // depend on what remains. Three offers with one of this type among them are laid out as two.
  std::erase_if(offers, [](const mtExchangeItem& offer) { return offer.kGoods.usType == kNotOffered; });
  engine::setVisible(layout(), "Text_NoOffers", offers.empty());
  engine::setVisible(layout(), "Text_info_0", !offers.empty());
  changeInPlace(*list_, [&] {
    list_->removeAll();
    list_->setMargin(marginFor(offers.size()));
    // The empty panel takes the first place, and the wide margin after it pushes the offers
    // inwards. From three offers on the list starts at its edge.
    if (offers.size() == 1 || offers.size() == 2) list_->push(std::make_shared<engine::Panel>());
    for (const mtExchangeItem& offer : offers) list_->push(makeRow(offer));
  });
}

// Works on a clone, so the pattern stays unchanged for the next offer and the next reply.
std::shared_ptr<engine::Node> PopExchange::makeRow(const mtExchangeItem& offer) const {
  auto row = rows_[rowOf(offer)]->clone();
  // choose() gets the offer back with a cast to exactly mtExchangeItem; storing another type here
  // would make the button do nothing.
  row->user = offer;
  engine::Node* const item = row->find("Image_item");
  if (engine::Node* const icon = engine::find(item, "Image_item_icon")) icon->setTag(offer.kGoods.usType);
  widgets::setPicture(item, "Image_item_icon", FishData::getInstance().getPropPngName(offer.kGoods.usType));
  if (auto* const title = engine::find<engine::Text>(item, "Text_item_title"))
    setWhole(*title, offer.pcTitle);
  // Level 0 asks for no VIP and reads "--"; level 3 reads "vip3".
  engine::setText(item, "Text_vip_level",
                  offer.ucVipLevel == 0 ? "--" : "vip" + std::to_string(offer.ucVipLevel));
  engine::setVisible(item, "Text_vip_higher", offer.ucVipLevel != 0);
  engine::Node* const button = row->find("Image_exc_btn");
  widgets::setPicture(button, "Image_price", FishData::getInstance().getPropPngName(offer.kCost.usType));
  engine::setNumber(button, "AtlasLabel_price", offer.kCost.uiNum);
  return row;
}

void PopExchange::choose(const engine::Widget& button) {
  const auto* const chosen =
      button.parent() ? std::any_cast<mtExchangeItem>(&button.parent()->user) : nullptr;
  // The cast gives null when the parent carries no offer, and the tap is then ignored.
  if (!chosen) return;
  const auto& [price, count] = chosen->kCost;
  const bool isAffordable = UserData::getInstance().getPropNum(price) >= count;
  // The VIP level is objected to when the price could be paid. A player who lacks both, say 50
  // tickets of 100 and the level, goes on to pay(), which has the text for too little.
  if (isAffordable && UserData::getInstance().vipLevel() < chosen->ucVipLevel)
    return showNotice(texts::get("EXCHANGE_MALL_TIP_6"));
  // The goods type is copied into the callback, because chosen points into a row that the next
  // show() removes while the question may still be open.
  pay(*this,
      {.price = {price, count},
       .tooLittle = texts::get("EXCHANGE_MALL_TIP_0"),
       .question =
           Question{.text = texts::get("EXCHANGE_MALL_TIP", count,
                                       FishData::getInstance().getPropInfo(price).name, chosen->pcTitle)}},
      [this, goods = static_cast<std::uint8_t>(chosen->kGoods.usType)] {
        exchange_.send({.ucType = goods});
      });
}

// The offers have changed with it. What doesn't come into the bag has no count.
void PopExchange::exchanged(const mtPtclExchange_resp& reply) {
  // The price booked is the one in the reply, not the one shown on the button.
  UserData::getInstance().spendProp(reply.kCost.usType, reply.kCost.uiNum);
  const mtGoodsVal goods{reply.usType, reply.uiNum};
  // With a count, bringUpToDate() waits for the callback of the received goods. Without one, the
  // event, the notice and the update follow here at once.
  if (goods.uiNum != 0) return received_goods::show(*this, {&goods, 1}, [this] { bringUpToDate(); });
  engine::send(events::kUserInfo);
  showNotice(texts::get("EXCHANGE_DONE"));
  bringUpToDate();
}

}  // namespace

std::shared_ptr<engine::Node> makePopExchange() {
  return engine::make<PopExchange>();
}
