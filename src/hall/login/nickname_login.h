// The dialog for an account that is not saved on this device: its name and password.
#pragma once

#include "hall/login/login_dialog.h"

class FishLogin;

class NicknameLogin : public LoginDialog {
 public:
  explicit NicknameLogin(FishLogin& login) : login_(login) {}
  bool init() override;

 private:
  void confirmNickLogin();

  FishLogin& login_;  // the screen that shows this dialog
};
