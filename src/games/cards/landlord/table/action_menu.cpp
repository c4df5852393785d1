/*
 * Shows the buttons for one decision of the player's turn and reports the tag of the one pressed.
 * The init methods go through show(), which rebuilds the menu from kButtons, and then switch off
 * what the moment doesn't allow. That order matters, since enable() reaches only buttons already
 * in the menu.
 */
#include "games/cards/landlord/table/action_menu.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "games/cards/frame/word_button.h"

namespace {

constexpr int kAboveTable = 30;

struct ButtonLook {
  PlayBtnTag tag;
  const char *name, *background, *word;
  engine::Vec2 at;
};
// Each tag needs a row, because show() uses the search result unchecked. Buttons that share a
// place, such as call, grab and play, belong to different sets.
constexpr ButtonLook kButtons[] = {
    {kBtnNotCall, "not call", "ddz_btn_bg_blue.png", "ddz_btn_label_nocall1.png", {500, 260}},
    {kBtnCall, "call", "ddz_btn_bg_green1.png", "ddz_btn_label_call1.png", {780, 260}},
    {kBtnNotGrab, "not grab", "ddz_btn_bg_blue.png", "ddz_btn_label_nograb1.png", {500, 260}},
    {kBtnGrab, "grab", "ddz_btn_bg_green1.png", "ddz_btn_label_grab1.png", {780, 260}},
    {kBtnPass, "pass", "ddz_btn_bg_yellow1.png", "ddz_btn_label_notout1.png", {380, 260}},
    {kBtnHint, "hint", "ddz_btn_bg_blue.png", "ddz_btn_label_prompt1.png", {580, 260}},
    {kBtnPlay, "play", "ddz_btn_bg_green1.png", "ddz_btn_label_out1.png", {780, 260}},
};

}  // namespace

ActionMenu::ActionMenu(engine::Node& table, std::function<void(PlayBtnTag)> pressed)
    : menu_(std::make_shared<engine::Menu>()), pressed_(std::move(pressed)) {
  table.add(menu_, kAboveTable);
  hide();
}

void ActionMenu::show(std::initializer_list<PlayBtnTag> buttons) {
  menu_->removeChildren();
  for (const PlayBtnTag tag : buttons) {
    const ButtonLook& look = *std::ranges::find(kButtons, tag, &ButtonLook::tag);
    // The callback holds a bare `this`, so the ActionMenu must be alive as long as its buttons can
    // be pressed.
    const auto button = wordButton(look.background, look.word, [this, tag] { pressed_(tag); });
    button->setName(look.name);
    button->setPosition(look.at);
    menu_->add(button, 0, tag);
  }
  // Undoes disableAll(), which blocks touch on the whole menu.
  menu_->setTouchable(true);
  menu_->setVisible(true);
}

void ActionMenu::initCallLandlordBtn(bool mustCall) {
  show({kBtnNotCall, kBtnCall});
  enable(kBtnNotCall, !mustCall);
}

void ActionMenu::initGrabLandlordBtn() {
  show({kBtnNotGrab, kBtnGrab});
}

void ActionMenu::initOutCardBtn(bool mayPass, bool mayPlay) {
  show({kBtnPass, kBtnHint, kBtnPlay});
  enable(kBtnPass, mayPass);
  enable(kBtnPlay, mayPlay);
}

// A tag that isn't in the menu is passed over, which lets disableAll() run through the whole
// table.
void ActionMenu::enable(PlayBtnTag button, bool on) {
  if (auto* const widget = menu_->child<engine::Widget>(button)) widget->setEnabled(on);
}

void ActionMenu::disableAll() {
  for (const ButtonLook& look : kButtons) enable(look.tag, false);
  menu_->setTouchable(false);
}
