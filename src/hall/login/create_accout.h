// The dialog for a new account: a name, and a password twice.
#pragma once

#include "hall/login/login_dialog.h"

class FishLogin;

class CreateAccout : public LoginDialog {
 public:
  explicit CreateAccout(FishLogin& login) : login_(login) {}
  bool init() override;

 private:
  void confirmCreateAccout();

  FishLogin& login_;  // the screen that shows this dialog
};
