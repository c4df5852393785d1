// The accounts saved on this device: choose one, take one off, or make a new one.
#pragma once

#include <vector>

#include "core/player/saved_accounts.h"
#include "hall/login/login_dialog.h"

class FishLogin;

class SwitchAccout : public LoginDialog {
 public:
  explicit SwitchAccout(FishLogin& login) : login_(login) {}
  bool init() override;
  void onEvent(engine::Widget& sender, const engine::WidgetEvent& event) override;

 private:
  void loadAccout();
  void onListViewCall(int chosen);
  void confirmSwitch();
  void deleteAccout(const stAccoutInfoNew& account);

  FishLogin& login_;  // the screen that shows this dialog
  ListFiller rows_{ListFiller::kAtOnce};
  std::vector<stAccoutInfoNew> accounts_;  // as listed
  int selected_ = -1;
};
