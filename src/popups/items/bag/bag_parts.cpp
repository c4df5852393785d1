#include "popups/items/bag/bag_parts.h"

#include "core/player/user_data.h"
#include "engine/named_nodes.h"
#include "ui/kit/closing_tap.h"
#include "ui/kit/widget_values.h"

ItemDialog::ItemDialog(BaseView& view) : dialog_(view) {
  constexpr const char* kSound = BaseView::kPressSound;
  view.buttons({
      {"btn_blue", kSound, [this] { press(&Buttons::blue); }},
      {"btn_yellow", kSound, [this] { press(&Buttons::yellow); }},
      {"btn_red", kSound, [this] { press(&Buttons::red); }},
      {"prop_item_close", kSound, [this] { close(); }},
      {"prop_gift_confirm", kSound, [this] { close(); }},
      {"pop_bg", "", [] {}, BaseView::kStill},
  });
}

engine::Node* ItemDialog::open(const std::string& file, const Buttons& buttons, bool closesOnTap) {
  engine::Node* dialog = dialog_.open(file);
  buttons_ = buttons;
  if (dialog && closesOnTap) closeByTap(*dialog, [this] { close(); });
  return dialog;
}

void ItemDialog::press(std::function<void()> Buttons::* button) {
  if (const auto action = buttons_.*button) action();  // it may open the next dialog
}

void showGoods(engine::Node* dialog, const std::string& picturePath, const std::string& namePath,
               const stPropInfo& goods) {
  widgets::setPicture(dialog, picturePath, goods.icon_res + ".png");
  engine::setText(dialog, namePath, goods.name);
}

void BagParts::earn(int propId, std::int64_t count) {
  UserData::getInstance().earnProp(propId, count);
  goods.refresh(propId);
}

void BagParts::spend(int propId, std::int64_t count) {
  UserData::getInstance().spendProp(propId, count);
  showSpent(propId);
}

// What has no cell, like the diamonds of a price, gets none by being spent.
void BagParts::showSpent(int propId) {
  if (goods.getPropItem(propId)) goods.refresh(propId);
}

void BagParts::showChanges() {
  goods.loadProp();
  engine::send(events::kUserInfo);
}
