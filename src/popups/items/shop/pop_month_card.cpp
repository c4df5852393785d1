// The month card: its purchase, the gift of each day, and the days that are left.
#include "core/host/java_bridge.h"
#include "core/player/user_data.h"
#include "core/tables/fish_data.h"
#include "ui/kit/window.h"

namespace {

class PopMonthCard : public Window {
 public:
  PopMonthCard() : Window({.pressScale = 0.9f, .pressPause = 0}) {}
  bool init() override;
  void updateUserInfo() override;
  void chargeResult(const ChargeResultDetail& detail) override;
};

bool PopMonthCard::init() {
  if (!Window::init() || !setLayout("MonthPrivatePop.csb")) return false;
  setName("PopMonthCard");
  // Only the buttons that need nothing more from this window close it here. Buying and taking the
  // gift leave it open until chargeResult() or MonthGiftSeen closes it.
  buttons({
      {"get_private_charge_btn", kPressSound, [] { CppCallJava::startThirdCharge(); }},
      {"get_private_get_btn", kPressSound, [] { SceneMgr::getInstance().getMonthCardGift(true); }},
      {"get_private_show_remind", kPressSound, [this] { close(); }},
      {"month_close", kCloseSound, [this] { close(); }},
  });
  windows::listen<MonthGiftSeen>(*this, windows::kPopMonthCard, [this](const auto&) { close(); });
  if (UserData::getInstance().monthCardSaysBuy)
    widgets::setPicture(layout(), "get_private_charge_btn/Sprite_7", "word_com_buy.png");
  engine::setVisible(layout(), "Sprite_IosFee",
                     FishData::getInstance().getPropPngName(kTicket).ends_with("goods_013_ios.png"));
  updateUserInfo();
  return true;
}

// The three buttons exclude each other, so each state shows exactly one. With 0 days it is the one
// for buying, with 12 days and monthGiftState 1 the reminder, and with 12 days and another state
// the one for taking the gift. init() calls this once the layout is there.
void PopMonthCard::updateUserInfo() {
  const UserData& user = UserData::getInstance();
  const bool hasCard = user.monthCardDays > 0, hasTaken = user.monthGiftState == 1;
  engine::setVisible(layout(), "get_private_charge_btn", !hasCard);
  engine::setVisible(layout(), "get_private_get_btn", hasCard && !hasTaken);
  engine::setVisible(layout(), "get_private_show_remind", hasCard && hasTaken);
  widgets::setNumber(layout(), "month_remind_atlas", user.monthCardDays);
}

void PopMonthCard::chargeResult(const ChargeResultDetail& detail) {
  constexpr int kMonthCard = 3;
  // A failed charge or another fee type leaves the window open, so the player can still try again.
  if (detail.iResult == OK && detail.iFeeType == kMonthCard) close();
}

}  // namespace

std::shared_ptr<engine::Node> makePopMonthCard() {
  return engine::make<PopMonthCard>();
}
