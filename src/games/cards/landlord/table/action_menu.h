// The buttons of the player's turn. They are there only then.
#pragma once

#include <functional>
#include <memory>

#include "engine/widgets.h"

// Names the buttons and declares the menu that shows them in sets, one for each kind of decision.
// The tag values also identify the buttons as children of the menu.
enum PlayBtnTag : int {
  kBtnNotCall = 1,
  kBtnCall = 2,
  kBtnNotGrab = 3,
  kBtnGrab = 4,
  kBtnPass = 7,
  kBtnHint = 9,
  kBtnPlay = 10,
};

class ActionMenu {
 public:
  ActionMenu(engine::Node& table, std::function<void(PlayBtnTag)> pressed);

  void initCallLandlordBtn(bool mustCall);
  void initGrabLandlordBtn();
  void initOutCardBtn(bool mayPass, bool mayPlay);

  bool isShown() const { return menu_->isVisible(); }
  // Stays true after hide(), which leaves the buttons in place; isShown() tells whether they can
  // be seen.
  bool has(PlayBtnTag button) const { return menu_->child(button); }
  void enable(PlayBtnTag button, bool on);
  void disableAll();
  void hide() { menu_->setVisible(false); }

 private:
  void show(std::initializer_list<PlayBtnTag> buttons);

  std::shared_ptr<engine::Menu> menu_;
  std::function<void(PlayBtnTag)> pressed_;
};
