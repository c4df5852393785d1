// The calendar of the month: a reward for each sign-in, and more gold for VIPs.
#include <string>

#include "core/player/user_data.h"
#include "core/resource_mgr.h"
#include "hall/main/game_main.h"
#include "popups/items/daily/month_sign_item.h"
#include "popups/items/daily/sign_rules.h"
#include "ui/kit/received_goods.h"
#include "ui/kit/red_dots.h"
#include "ui/kit/single_request.h"
#include "ui/kit/window.h"

namespace {

constexpr int kVipLevels = 9;

// The node may be of either class, so both are tried. A null node fails both casts and is passed
// over.
void setGrey(engine::Node* picture, bool on) {
  if (auto* const image = dynamic_cast<engine::Image*>(picture)) image->setGrey(on);
  if (auto* const sprite = dynamic_cast<engine::Sprite*>(picture)) sprite->setGrey(on);
}

void enlarge(const engine::Node* root, const char* path, float scale) {
  if (engine::Node* const node = engine::find(root, path)) node->setScale(scale);
}

// month_ is the one source for the days, the VIP gold and the button. show replaces it with an
// answer, and dealMonthSign marks today as signed in it without waiting for another answer.
class PopMonthSign : public Window {
 public:
  bool init() override;
  void updateUserInfo() override;

 private:
  void askForData() override { request(Request::monthSignCfg); }
  void show(const mtPtclMonthSignCfg_resp& month);
  void loadMonthSignInfo();
  void drawDay(engine::Node& cell, int index) const;
  void showVipGold();
  void showButton();
  void dealMonthSign(const mtPtclMonthSign_resp& reply);
  // month_ is all zeros until the first answer, and show drops answers without days, so this also
  // tells whether one has come.
  bool isKnown() const { return month_.ucNumDay > 0; }
  bool isSigned() const { return month_.ucSignedToday == 1; }

  windows::OpenMark open_{windows::kPopMonthSign};
  ListFiller rows_{ListFiller::kAtOnce};
  std::weak_ptr<engine::Node> today_;  // its cell
  mtPtclMonthSignCfg_resp month_{};
  SingleRequest<mtPtclMonthSign_invoke> sign_{*this};
};

bool PopMonthSign::init() {
  static constexpr mtPtclMonthSign_invoke kToday{1};
  if (!Window::init() || !setLayout("PopMonthSign.csb")) return false;
  rows_.take(layout(), "ListView_Goods");
  buttons({
      {"Image_MonthSignClose", kCloseSound, [this] { close(); }},
      {"Image_BtnSignAll", kPressSound, [this] { sign_.send(kToday); }},
      {"Image_BtnSearchVip", kPressSound,
       [] {
         if (GameMain::current()) windows::open(windows::kVipPop);
       }},
  });
  onReply<mtPtclMonthSignCfg_resp>([this](const auto& month) { show(month); });
  sign_.onSuccess<mtPtclMonthSign_resp>([this](const auto& reply, const auto&) { dealMonthSign(reply); });
  sign_.whenLost([this] { goodsOutdated(); });
  // Gives the VIP part and the button a first look while no month is known; the button is hidden
  // until then.
  updateUserInfo();
  return true;
}

void PopMonthSign::show(const mtPtclMonthSignCfg_resp& month) {
  // An answer without days is dropped before anything changes, so a month already shown stays.
  if (month.ucNumDay == 0) return;
  dataArrived();
  month_ = month;
  // If no cell is found for today in the new month, updateUserInfo must not draw it into a cell of
  // the old one.
  today_.reset();  // a day of the last one
  // This comes before updateUserInfo, which would take a signed day with its dot still lit for the
  // start of a new day.
  red_dots::set(&PlayerState::monthSignDot, !isSigned());
  loadMonthSignInfo();
  updateUserInfo();
}

void PopMonthSign::loadMonthSignInfo() {
  using sign_rules::kDaysInRow;
  // The division rounds up, so a last row that is partly filled is counted too. With rows of 7,
  // for instance, 31 days would need (31 + 6) / 7 = 5.
  rows_.fill((month_.ucNumDay + kDaysInRow - 1) / kDaysInRow, [this](engine::Node& row, int rowIndex) {
    for (int i = 0; i < kDaysInRow; ++i) {
      const int day = rowIndex * kDaysInRow + i;
      engine::Node* const cell = row.find("goods_" + std::to_string(i));
      if (!cell) continue;
      // The last row may reach past the end of the month; its spare cells are hidden and get no
      // data.
      cell->setVisible(day < month_.ucNumDay);
      if (day >= month_.ucNumDay) continue;
      drawDay(*cell, day);
      if (day == month_.ucTodayIdx) today_ = engine::weak(cell);
    }
  });
  if (engine::List* const list = rows_.list()) list->jumpTo(sign_rules::scrolledTo(month_.ucTodayIdx));
}

void PopMonthSign::drawDay(engine::Node& cell, int index) const {
  // Indices run from 0 and the days of the cell from 1, so index 0 is drawn as day 1.
  month_sign_item::update(cell, month_.kDay[index], {index + 1, month_.ucTodayIdx + 1, isSigned()});
}

void PopMonthSign::updateUserInfo() {
  // Signing puts the dot out, so a dot lit again over a signed day means that another day has
  // begun. The month held here is then out of date and is not drawn again.
  const bool isNewDay = hasData() && isSigned() && UserData::getInstance().monthSignDot;
  if (isNewDay) return bringUpToDate();
  if (const auto cell = today_.lock()) drawDay(*cell, month_.ucTodayIdx);
  showVipGold();
  showButton();
}

// What the player's VIP level adds to a sign-in, and what each of the others would.
void PopMonthSign::showVipGold() {
  const int level = UserData::getInstance().vipLevel();
  const std::uint32_t own = month_.puiValue[level];
  widgets::setNumber(layout(), "NumRVip", level);
  // Before the first answer the zeros in month_ mean nothing yet, so they must not be shown as a
  // level without gold.
  engine::setVisible(layout(), "Sprite_RGoldn", isKnown() && own == 0);
  widgets::setPicture(layout(), "Sprite_RIcon",
                      "monsign_b_gold_ico" +
                          std::to_string(level > 6   ? 3
                                         : level > 3 ? 2
                                                     : 1) +
                          ".png");
  engine::setVisible(layout(), "Sprite_RIcon", own > 0);
  engine::setVisible(layout(), "Sprite_RState", own > 0 && isSigned());
  widgets::setNumber(layout(), "NumRReward", own);
  engine::setVisible(layout(), "NumRReward", own > 0);
  // The values are indexed by the VIP level itself, so the list of levels starts at 1 and not at
  // 0.
  for (int i = 1; i <= kVipLevels; ++i) {
    engine::Node* const node = layout()->find("Node_" + std::to_string(i));
    widgets::setNumber(node, "NumReward", month_.puiValue[i]);
    engine::setVisible(node, "NumReward", isKnown());
    enlarge(node, "NumReward", 0.935f);
    engine::setVisible(node, "Sprite_Gold", month_.puiValue[i] > 0);
    enlarge(node, "Sprite_Gold", 1.3f);
  }
}

void PopMonthSign::showButton() {
  engine::setVisible(layout(), "Image_BtnSignAll", isKnown());
  // Once today is signed the button stays in sight, but grey and closed to touches; the grey is
  // set on its icon separately.
  widgets::setTouchable(layout(), "Image_BtnSignAll", !isSigned());
  setGrey(layout()->find("Image_BtnSignAll"), isSigned());
  setGrey(layout()->find("Image_BtnSignAll/SpriteIco"), isSigned());
  engine::setVisible(layout(), "Text_Tomorrow", isSigned());
}

void PopMonthSign::dealMonthSign(const mtPtclMonthSign_resp& reply) {
  // The flag and the dot are both set before the goods are shown, because that leads to
  // updateUserInfo. With the flag missing today would be drawn unsigned, and with the dot still
  // lit it would pass for a new day.
  month_.ucSignedToday = 1;
  red_dots::set(&PlayerState::monthSignDot, false);
  received_goods::show(*this, sign_rules::received(reply));  // draws today anew, too
  UserData::getInstance().signInPending = false;
}

}  // namespace

std::shared_ptr<engine::Node> makePopMonthSign() {
  return engine::make<PopMonthSign>();
}
