/*
 * Builds the buttons of the hold'em table and passes each press on as a number. StateMenu has one
 * panel that is emptied and refilled from phase to phase, while CornerMenu creates its items once
 * and afterwards shows, hides or slides them. A button's number is also its tag in the parent
 * node, which is how offers() and item() find it again. create() and initUiMenu() have to run
 * before the other methods of their class, since those use the nodes made there.
 */
#include "games/cards/holdem/table_menus.h"

#include <iterator>
#include <utility>

#include "core/format.h"
#include "games/cards/frame/word_button.h"
#include "games/cards/holdem/table_places.h"
#include "ui/dd_menu_item.h"
#include "ui/kit/effects.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

constexpr char kRed[] = "dz_btn_bg_red.png", kYellow[] = "dz_btn_bg_yellow.png";

}  // namespace

std::string getGameMenuCallbackName(int button) {
  // The place in this table is the button's number minus BTN_WAGER_1k. The six empty names stand
  // for 18 to 23, the numbers between BTN_PASS and BTN_WAGER_0, and keep the later names in step.
  constexpr const char* kNames[] = {"BTN_WAGER_1k",
                                    "BTN_WAGER_2k",
                                    "BTN_WAGER_5k",
                                    "BTN_WAGER_10k",
                                    "BTN_WAGER_20k",
                                    "BTN_WAGER_50k",
                                    "BTN_WAGER_10w",
                                    "BTN_WAGER_20w",
                                    "BTN_WAGER_50w",
                                    "BTN_MULTIPLE_1",
                                    "BTN_MULTIPLE_2",
                                    "BTN_MULTIPLE_3",
                                    "BTN_MULTIPLE_4",
                                    "BTN_PASS",
                                    "",
                                    "",
                                    "",
                                    "",
                                    "",
                                    "",
                                    "BTN_WAGER_0",
                                    "BTN_CONTIUNE",
                                    "BTN_CHANGEROOM",
                                    "BTN_RESULT_DETAIL"};
  // BTN_PASS is 17 and gives 13, its name; BTN_QUIT gives 19, an empty name, and BTN_CHARGE gives
  // -3, so both end as BTN_Unkown.
  const int index = button - BTN_WAGER_1k;
  return 0 <= index && index < static_cast<int>(std::size(kNames)) && *kNames[index] ? kNames[index]
                                                                                     : "BTN_Unkown";
}

// The choices of a phase.

void StateMenu::create(engine::Node& table, ButtonPressed pressed) {
  constexpr int kAboveCards = 10;
  // The buttons capture this and call pressed_, so the StateMenu has to stay at its address as
  // long as its panel can be pressed.
  pressed_ = std::move(pressed);
  panel_ = effects::addPicture(table, {565, 228}, "dz_wager_bg.png");
  panel_->setNineSlice(true);
  panel_->setSize({480, 92});
  panel_->setZ(kAboveCards);
  panel_->setVisible(false);
}

// The menu of a phase starts here: the buttons of the last one must go before new ones come, or
// offers() would still find them by tag.
void StateMenu::open(float height) {
  panel_->removeChildren();
  panel_->setPosition(565, height);
  panel_->setVisible(true);
}

void StateMenu::add(int button, const char* background, const char* word, Vec2 fromMiddle) {
  const auto item = wordButton(background, word, [this, button] { pressed_(button); });
  item->setName(getGameMenuCallbackName(button));
  item->setPosition(Vec2{240, 46} + fromMiddle);
  panel_->add(item, 0, button);
}

void StateMenu::createStateReadyMenu(bool hasDetails) {
  open(304);
  add(BTN_CHANGEROOM, kRed, "dz_btn_label_switch_desk.png", {-140, -2});
  add(BTN_RESULT_DETAIL, kRed, "dz_btn_label_detail.png", {0, -2});
  add(BTN_CONTIUNE, kYellow, "dz_btn_label_continue.png", {140, -2});
  for (const auto& item : panel_->children()) item->setScale(0.8f, 1);
  panel_->child<engine::Widget>(BTN_RESULT_DETAIL)->setEnabled(hasDetails);
}

// What hasn't changed stays under a finger.
void StateMenu::createStateWagerMenu(std::int64_t gold) {
  const WagerChoice choice = wagerChoice(gold);
  // wagers_ outlives the panel's contents, so equal choices alone prove nothing: BTN_WAGER_0,
  // which no other menu adds, tells that the wager menu is still up. After hide() or another phase
  // it is built anew.
  if (offers(BTN_WAGER_0) && choice == wagers_) return;
  wagers_ = choice;
  open(228);
  float x = 40;
  for (const int chip : choice.chips) {
    const auto item = DDMenuItem::create(
        {.normal = formatText("wager_%d.png", chip), .disabled = formatText("wager_F%d.png", chip)},
        [this, chip](DDMenuItem&) { pressed_(BTN_WAGER_1k + chip); }, MenuSelectedMode::shrink);
    item->setName(getGameMenuCallbackName(BTN_WAGER_1k + chip));
    item->setPosition(x, 46);
    // The distance from the first chip is the place in the row, as long as the chips follow one
    // another. With chips from 3 on and 2 affordable, 3 and 4 can be pressed and 5 is disabled.
    item->setEnabled(chip - choice.chips[0] < choice.affordable);
    panel_->add(item, 0, BTN_WAGER_1k + chip);
    x += 100;
  }
  // 240 + 350 = 590 lies beyond the panel's width of 480, so this button stands to the right of
  // it.
  add(BTN_WAGER_0, kRed, "dz_btn_label_lock_on.png", {350, 0});
}

void StateMenu::createStateAddWagerMenu(int round) {
  open(294);
  if (round == 1) {
    add(BTN_MULTIPLE_4, kRed, "dz_btn_label_wager4.png", {-150, -2});
    add(BTN_MULTIPLE_3, kRed, "dz_btn_label_wager3.png", {0, -2});
    return add(BTN_PASS, kYellow, "dz_btn_label_pass.png", {150, -2});
  }
  const bool isLast = round == 3;
  add(isLast ? BTN_MULTIPLE_1 : BTN_MULTIPLE_2, kRed,
      isLast ? "dz_btn_label_wager1.png" : "dz_btn_label_wager2.png", {-120, -2});
  // In the last round the word is another one, but the button reported is still BTN_PASS.
  add(BTN_PASS, kYellow, isLast ? "dz_btn_label_get_up.png" : "dz_btn_label_pass.png", {120, -2});
}

// The corner.

void CornerMenu::initUiMenu(engine::Node& table, ButtonPressed pressed) {
  constexpr int kAboveClocks = 5;
  constexpr engine::Size kSeat{150, 100};
  constexpr struct {
    int button;
    const char* picture;
    Vec2 at;
    bool isShown;
  } kItems[] = {{BTN_CHARGE, "dz_btn_charge.png", {1000, 590}, true},
                {BTN_MENU_OPEN, "dz_btn_menu_open.png", {1086, 590}, true},
                {BTN_MENU_CLOSE, "dz_btn_menu_close.png", {1087, 591}, false},
                {BTN_SOUND_ON, "dz_btn_music_1.png", {1087, 530}, false},
                {BTN_SOUND_OFF, "dz_btn_music_0.png", {1087, 530}, false},
                {BTN_CARD_TYPES, "dz_btn_card_type.png", {1087, 510}, false},
                {BTN_RULES, "dz_btn_help.png", {1087, 470}, false},
                {BTN_QUIT, "dz_btn_quit_game.png", {1087, 430}, false},
                {BTN_CHAT, "dz_chat_0.png", {1080, 28}, true}};
  menu_ = std::make_shared<engine::Node>();
  table.add(menu_, kAboveClocks);
  for (const auto& each : kItems) {
    DDMenuItem::Pictures pictures{.normal = each.picture};
    if (each.button == BTN_CHAT) pictures.disabled = "dz_chat_1.png";
    // Each callback owns a copy of pressed, so unlike StateMenu the corner keeps none itself.
    const auto item = DDMenuItem::create(
        pictures, [pressed, button = each.button](DDMenuItem&) { pressed(button); },
        MenuSelectedMode::shrink);
    item->setName(each.picture);
    item->setPosition(each.at);
    item->setVisible(each.isShown);
    menu_->add(item, 0, each.button);
  }
  for (int seat = 0; seat < HoldemRound::kSeats; ++seat) {
    // An area without a picture over each figure; a press on seat 2 reports 28 + 2 = 30.
    const auto place = engine::make<engine::Widget>();
    place->setSize(kSeat);
    place->setAnchor(0.5f, 0.5f);
    place->setPosition(table_places::at(table_places::kFigures, seat));
    place->setTouchable(true);
    place->onClick(
        [pressed, seat](engine::Widget&, const engine::WidgetEvent&) { pressed(BTN_FIRST_SEAT + seat); });
    menu_->add(place, 0, BTN_FIRST_SEAT + seat);
  }
}

void CornerMenu::openSetMemu(bool isSoundOn) {
  constexpr struct {
    int button;
    float from, to;
    double seconds;
  } kSlides[] = {{BTN_CARD_TYPES, 510, 470, 0.5}, {BTN_RULES, 470, 410, 1}, {BTN_QUIT, 430, 350, 1.5}};
  constexpr float kX = 1087;
  item(BTN_MENU_OPEN)->setVisible(false);
  item(BTN_MENU_CLOSE)->setVisible(true);
  showSound(isSoundOn);
  for (const auto& each : kSlides) {
    engine::Widget& slides = *item(each.button);
    // A slide from an earlier opening may still be running; it is stopped before the item goes
    // back to its start, or two moves would pull at the same item.
    slides.stopActions();
    slides.setVisible(true);
    slides.setPosition(kX, each.from);
    slides.run(act::elasticOut(act::moveTo(each.seconds, {kX, each.to})));
  }
}

void CornerMenu::close() {
  // Counts on the numbers from BTN_MENU_CLOSE to BTN_QUIT being consecutive and each having an
  // item. Both sound items go as well, which is why openSetMemu() calls showSound().
  for (int button = BTN_MENU_CLOSE; button <= BTN_QUIT; ++button) item(button)->setVisible(false);
  item(BTN_MENU_OPEN)->setVisible(true);
}

void CornerMenu::showSound(bool isOn) {
  item(BTN_SOUND_ON)->setVisible(isOn);
  item(BTN_SOUND_OFF)->setVisible(!isOn);
}

void CornerMenu::setChatEnabled(bool on) {
  item(BTN_CHAT)->setEnabled(on);
}
