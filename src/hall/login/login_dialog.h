// What the dialogs of the login screen have in common.
#pragma once

#include <string>

#include "ui/kit/window.h"

class LoginDialog : public Window {
 protected:
  LoginDialog() : Window({.openingSound = "", .pressScale = 0.9f}) {}
  bool open(int layoutId);  // for `init`
  std::string typed(const char* field) const;
};
