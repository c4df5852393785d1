// The dialogs of the login screen, and the buttons that open them. One is open at a time.
#pragma once

#include <memory>

#include "engine/node.h"

class AccountLogin;
class BaseView;

class AccountDialogs {
 public:
  // `view` is the login screen, which owns this part.
  AccountDialogs(BaseView& view, AccountLogin& login);

  void showSwithAccout();    // the accounts saved on this device: choose one, take one off, make a new one
  void showNickNameLogin();  // an account that is not saved here, by its name and password
  void showCreatAccout();    // a new one: its name, and a password twice

 private:
  template <class Dialog, class... Arguments>
  void open(Arguments&... arguments);

  BaseView& view_;
  AccountLogin& login_;
  std::weak_ptr<engine::Node> dialog_;
};
