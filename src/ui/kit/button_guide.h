// Points at one button of a hall at a time, with a text of the server in a speech bubble, and lets the button
// hop until the player presses it. What he has seen does not come again.
#pragma once

#include <functional>
#include <memory>

#include "core/player/button_tips.h"
#include "engine/node.h"

class ButtonGuide {
 public:
  struct Button {
    engine::Node* node = nullptr;  // null: the hall does not show it now
    engine::Vec2 point;            // where the bubble points, in design space
  };
  // The buttons of all halls are numbered together: 0 to 16 the main hall's, 17 to 21 the dragon nest's.
  using Find = std::function<Button(int button)>;

  ButtonGuide(bool dragonNest, Find find) : dragonNest_(dragonNest), find_(std::move(find)) {}
  void setBubble(engine::Node* bubble);  // the layout's "Image_ActivityTips"

  bool isShowing() const { return current_ != kNone; }
  // The next one that waits and whose button is there. Those for missing buttons are done with.
  void showNext();
  void show(const stTipsInfo& tip);  // or, when its button is missing, the next one
  // After every change of the buttons: the bubble follows, and shows only while its button does.
  void follow();
  // For every button that the player presses.
  void pressed(const engine::Node& button);

 private:
  static constexpr int kNone = 23;

  bool tryToShow(const stTipsInfo& tip);
  void hideBubble();

  bool dragonNest_;
  Find find_;
  std::weak_ptr<engine::Node> bubble_, button_;
  int current_ = kNone;
  stTipsInfo tip_{};
};
