// What the player can press on the hold'em table: the choices of each phase, the menu in the corner, and the
// places of the players. The scene hears the tag of what was pressed.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/sprite.h"
#include "engine/widget.h"
#include "games/cards/holdem/holdem_round.h"

enum HoldemButton : int {
  BTN_CHARGE = 1,
  BTN_MENU_OPEN = 2,
  BTN_CHAT = 3,
  BTN_WAGER_1k = 4,
  BTN_WAGER_50w = 12,
  BTN_MULTIPLE_1 = 13,
  BTN_MULTIPLE_2 = 14,
  BTN_MULTIPLE_3 = 15,
  BTN_MULTIPLE_4 = 16,
  BTN_PASS = 17,
  BTN_MENU_CLOSE = 18,
  BTN_SOUND_ON = 19,  // shown while it is on
  BTN_SOUND_OFF = 20,
  BTN_CARD_TYPES = 21,
  BTN_RULES = 22,
  BTN_QUIT = 23,
  BTN_WAGER_0 = 24,  // looks on
  BTN_CONTIUNE = 25,
  BTN_CHANGEROOM = 26,
  BTN_RESULT_DETAIL = 27,
  BTN_FIRST_SEAT = 28,
  BTN_LAST_SEAT = 32,
};

std::string getGameMenuCallbackName(int button);  // of the choices; their nodes bear it

using ButtonPressed = std::function<void(int button)>;

class StateMenu {
 public:
  void create(engine::Node& table, ButtonPressed pressed);

  void createStateReadyMenu(bool hasDetails);
  void createStateWagerMenu(std::int64_t gold);
  void createStateAddWagerMenu(int round);  // 1 to 3
  void hide() { panel_->setVisible(false); }
  bool offers(int button) const { return panel_->isVisible() && panel_->child(button); }

 private:
  void open(float height);
  void add(int button, const char* background, const char* word, engine::Vec2 fromMiddle);

  std::shared_ptr<engine::Sprite> panel_;
  ButtonPressed pressed_;
  WagerChoice wagers_{};  // offered last
};

class CornerMenu {
 public:
  void initUiMenu(engine::Node& table, ButtonPressed pressed);

  void openSetMemu(bool isSoundOn);
  void close();
  void showSound(bool isOn);
  void setChatEnabled(bool on);

 private:
  engine::Widget* item(int button) const { return menu_->child<engine::Widget>(button); }

  std::shared_ptr<engine::Node> menu_;
};
