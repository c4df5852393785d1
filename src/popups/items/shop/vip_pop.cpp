// The VIP pages: how far the player is on his way to the next level, and what each level brings.
#include "core/player/user_data.h"
#include "core/texts.h"
#include "popups/items/shop/vip_cards.h"
#include "popups/items/shop/vip_head.h"
#include "ui/kit/window.h"

namespace {

VipStanding standing() {
  const UserData& user = UserData::getInstance();
  VipStanding standing{.charged = user.totalCharged};
  user.getVipLevel(standing.level, standing.needed);
  user.getChargeAlmsInfo(standing.reliefStep, standing.relief);
  return standing;
}

class VipPop : public Window {
 public:
  VipPop() : Window({.pressScale = 0.9f, .pressPause = 0}) {}
  bool init() override;

 private:
  void showHead(const VipHead& head);
  void showRelief(const VipHead& head);
  void buy();

  VipCards cards_;
};

bool VipPop::init() {
  if (!Window::init() || !setLayout("VipInfoPop.csb")) return false;
  buttons({
      {"vip_close", kCloseSound, [this] { close(); }},
      {"vip_charge", kPressSound, [this] { buy(); }},
      {"Image_left_btn", kPressSound, [this] { cards_.turnBack(); }},
      {"Image_right_btn", kPressSound, [this] { cards_.turnOn(); }},
  });
  // Computed once, so that the head, the relief and the card in the middle go by the same
  // standing. It does not follow later charges while the window is open.
  const VipHead head(standing());
  showHead(head);
  showRelief(head);
  // Needs the layout, so it comes after setLayout(). A player of level 0 gets the card of level 1
  // in the middle through the clamp in take().
  cards_.take(layout(), head.level);
  return true;
}

// Below the top, the bar and the amount still missing show. At the top the bar stays only if there
// is relief, with its step as the goal; without relief the marks of the highest level replace it.
void VipPop::showHead(const VipHead& head) {
  engine::setVisible(layout(), "vip_progress_bg_6", head.showsProgress);
  engine::setVisible(layout(), "vip_word_bg_3", head.showsNeeded);
  for (const char* top : {"vip_max_mark", "vip_max_desc"}) engine::setVisible(layout(), top, head.showsTop);
  widgets::setNumber(layout(), "vip_level_cur", head.level);
  widgets::setNumber(layout(), "vip_level_next", head.next);
  engine::setText(layout(), "vip_exp_atlas", head.progress);
  if (auto* const bar = layout()->find<engine::LoadingBar>("vip_loadbar"))
    bar->setPercentage(head.percentage);
  widgets::setNumber(layout(), "charge_vip_atlas", head.next);
  engine::setText(layout(), "money_atlas", head.stillNeeded);
}

void VipPop::showRelief(const VipHead& head) {
  // With relief at the top there is no next level to name, so vip_mark_6 shows while the number
  // and its mark are hidden.
  for (const char* next : {"vip_level_next", "vip_mark_5"})
    engine::setVisible(layout(), next, !head.isTopWithRelief);
  engine::setVisible(layout(), "vip_mark_6", head.isTopWithRelief);
  engine::setVisible(layout(), "vip_max_alms", head.showsRelief);
  engine::setText(layout(), "vip_max_alms",
                  texts::get("VIP_CHARGE_TIPS", head.reliefNeeded, head.reliefGold));
}

void VipPop::buy() {
  // Nothing after close() uses a member, so opening the shop does not depend on this window
  // lasting longer.
  close();
  SceneMgr::getInstance().popBaseViewBuy(ShopPop::kDiamonds);
}

}  // namespace

std::shared_ptr<engine::Node> makeVipPop() {
  return engine::make<VipPop>();
}
