// The awards of a new player's first days: a tab for each day, its goods, and the way to take them.
#include <algorithm>
#include <optional>
#include <span>
#include <string>

#include "core/format.h"
#include "core/scene/fishing_room.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"
#include "net/protocol/gifts.h"
#include "ui/kit/received_goods.h"
#include "ui/kit/red_dots.h"
#include "ui/kit/single_request.h"
#include "ui/kit/window.h"

namespace {

enum State { kNotDue = 0, kReady = 1, kClaimed = 2 };

// days_ holds the last answer and selected_ the tab whose goods are shown. Choosing a tab redraws
// from days_ without a request. Tags of tabs and the day sent with a claim count from 1, while
// selected_ and days_.kDay count from 0.
class PopNew7Joy : public Window {
 public:
  bool init() override;

 private:
  void askForData() override { request(Request::regAwardNewCfg); }
  void show(const mtPtclRegAwardNewCfg_resp& days);
  void select(int day);
  void updateShowDayInfo();
  void showGoods(const mtRegAwardNewItem& day);
  void centre(int used);
  void receive(const mtPtclGetRegAwardNew_resp& award);

  windows::OpenMark open_{windows::kPopNew7Joy};
  ListFiller tabs_{ListFiller::kAtOnce};
  mtPtclRegAwardNewCfg_resp days_{};
  // Empty until the first answer picks a day; later answers keep the player's choice.
  std::optional<int> selected_;  // from 0
  SingleRequest<mtPtclGetRegAwardNew_body> claim_{*this};
};

bool PopNew7Joy::init() {
  if (!Window::init() || !setLayout("PopNew7Joy.csb")) return false;
  tabs_.take(layout(), "ListView_1");
  itemPictures({"PanelTips"});
  buttons({
      {"Image_New7X", kCloseSound, [this] { close(); }},
      {"Panel_Item", kPressSound, [this](engine::Widget& tab) { select(tab.tag() - 1); }},
      {"Image_New7Get", kPressSound,
       [this] {
         // The first tab is 0 here and is claimed as day 1. The state is not checked at this
         // point: updateShowDayInfo shows the button just for a day that is ready.
         if (selected_) claim_.send({static_cast<std::uint8_t>(*selected_ + 1)});
       }},
  });
  onSuccess<mtPtclRegAwardNewCfg_resp>([this](const auto& days) { show(days); });
  claim_.onSuccess<mtPtclGetRegAwardNew_resp>([this](const auto& award, const auto&) { receive(award); });
  claim_.whenLost([this] { goodsOutdated(); });
  return true;
}

void PopNew7Joy::show(const mtPtclRegAwardNewCfg_resp& days) {
  dataArrived();
  days_ = days;
  // The current day is held within the list: 7 of 7 days gives min(7, 6) = 6, and an empty list
  // gives 0.
  if (!selected_) selected_ = std::min<int>(days.ucCurDay, std::max(days.ucNumDay - 1, 0));
  // Tabs are made anew just when their number changes, since the tag and picture set here depend
  // on the index alone. Their marks follow in updateShowDayInfo.
  if (tabs_.list() && tabs_.list()->count() != days.ucNumDay)
    tabs_.fill(days.ucNumDay, [](engine::Node& tab, int index) {
      tab.setTag(index + 1);
      widgets::setPicture(&tab, "DayNo", formatText("new7_btn_w%d.png", index + 1));
    });
  updateShowDayInfo();
  const std::span all(days_.kDay, days_.ucNumDay);
  red_dots::set(&PlayerState::newJoyDot,
                std::ranges::find(all, kReady, &mtRegAwardNewItem::ucState) != all.end());
}

void PopNew7Joy::select(int day) {
  if (selected_ == day) return;
  selected_ = day;
  updateShowDayInfo();
}

void PopNew7Joy::updateShowDayInfo() {
  // A choice kept from a longer list could point past the days of this one; nothing is redrawn
  // then.
  if (!selected_ || *selected_ >= days_.ucNumDay) return;
  const engine::List* const tabs = tabs_.list();
  for (int i = 0; tabs && i < tabs->count(); ++i) {
    engine::setVisible(tabs->item(i), "BgCur", i == *selected_);
    // The index runs over the tabs but reads the days, which relies on show having made as many
    // tabs as there are days.
    engine::setVisible(tabs->item(i), "HasFlag", days_.kDay[i].ucState == kClaimed);
    engine::setVisible(tabs->item(i), "Image_tips", days_.kDay[i].ucState == kReady);
  }
  const mtRegAwardNewItem& day = days_.kDay[*selected_];
  showGoods(day);
  const bool isReady = day.ucState == kReady;
  engine::setVisible(layout(), "Image_New7Get", isReady);
  // This picture serves both days already claimed and days not yet due; its text tells them apart
  // and names the day counted from 1.
  engine::setVisible(layout(), "Image_New7HasGet", !isReady);
  engine::setText(
      layout(), "Image_New7HasGet/Text_State",
      day.ucState == kClaimed ? texts::get("NEW7_CLAIMED") : texts::get("NEW7_NOT_DUE", *selected_ + 1));
}

// Exchange tickets have a place of their own. What the day does not fill is hidden.
void PopNew7Joy::showGoods(const mtRegAwardNewItem& day) {
  std::int64_t tickets = 0;
  int used = 0;
  for (const mtGoodsVal& item : received_goods::of(day.kGoods, day.ucNumGoods)) {
    if (item.usType == kTicket) {
      tickets = item.uiNum;
      continue;
    }
    // Places are numbered from 1 and tickets take none: for a ticket and two other goods, goods_1
    // and goods_2 are filled.
    engine::Node* const place = layout()->find("goods_" + std::to_string(++used));
    if (!place) continue;
    // An earlier choice with fewer goods may have hidden this place.
    place->setVisible(true);
    widgets::setPicture(place, FishData::getInstance().getPropPngName(item.usType));
    widgets::setNumber(place, "num", item.uiNum, "/");
    // The tag carries the type of the goods, so it has to be renewed with each day shown.
    if (engine::Node* const touched = place->find("PanelTips")) touched->setTag(item.usType);
  }
  for (int i = used + 1; i <= static_cast<int>(std::size(day.kGoods)); ++i)
    engine::setVisible(layout(), "goods_" + std::to_string(i), false);
  centre(used);
  engine::setVisible(layout(), "Feenum", tickets > 0);
  widgets::setNumber(layout(), "Feenum", tickets, "/");
}

// The layout has places for five in a row.
void PopNew7Joy::centre(int used) {
  engine::Node* const row = layout()->find("Node_goods");
  const engine::Node* const last = engine::find(row, "goods_" + std::to_string(used));
  const engine::Node* const end = engine::find(row, "goods_5");
  // Shifts the row by half of the room left free. With places 100 apart and three in use, the
  // fifth lies 200 beyond the third, so x becomes 100. It is set outright, so shifts do not add up
  // from day to day. With no goods there is no goods_0 to find, and the row stays put.
  if (last && end) row->setPosition((end->position().x - last->position().x) / 2, row->position().y);
}

void PopNew7Joy::receive(const mtPtclGetRegAwardNew_resp& award) {
  const auto goods = received_goods::of(award.kGoods, award.ucNumGoods);
  received_goods::show(*this, goods);
  const bool hasDiamonds = std::ranges::find(goods, kDiamond, &mtGoodsVal::usType) != goods.end();
  // The window may be open with no fishing room behind it, so the hint about diamonds is given
  // just where there is one.
  const auto room = SceneMgr::getInstance().fishingRoom();
  if (room && hasDiamonds) room->popPaoTips();
  // days_ still holds the state from before the claim; the button and the marks change when show
  // gets a fresh answer.
  bringUpToDate();
}

}  // namespace

std::shared_ptr<engine::Node> makePopNew7Joy() {
  return engine::make<PopNew7Joy>();
}
