// The settings: the volumes of music and sounds, and in the main hall the exchange code, the customer service
// and the way back to the login.
#pragma once

#include "ui/kit/window.h"

class SetPop : public Window {
 public:
  SetPop() : Window({.pressScale = 0.9f, .pressPause = 0}) {}
  bool init() override;
  void onEvent(engine::Widget& sender, const engine::WidgetEvent& event) override;

 private:
  void showVolume(const char* slider, const char* setting);
  void leaveSlidersOnly();
  void showService();
};
