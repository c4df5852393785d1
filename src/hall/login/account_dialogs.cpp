#include "hall/login/account_dialogs.h"

#include <string>
#include <vector>

#include "core/player/user_data.h"
#include "core/texts.h"
#include "engine/named_nodes.h"
#include "engine/text_field.h"
#include "hall/login/account_login.h"
#include "hall/login/account_rules.h"
#include "ui/kit/window.h"

namespace {

class LoginDialog : public Window {
 protected:
  explicit LoginDialog(AccountLogin& login)
      : Window({.openingSound = "", .pressScale = 0.9f}), login_(login) {}

  bool open(const std::string& layoutFile) { return Window::init() && setLayout(layoutFile); }
  std::string typed(const char* field) const {
    const auto* input = layout()->find<engine::TextField>(field);
    return input ? input->typed() : "";
  }

  AccountLogin& login_;
};

class CreateAccout : public LoginDialog {
 public:
  explicit CreateAccout(AccountLogin& login) : LoginDialog(login) {}

  bool init() override {
    if (!open("CreateAccout.csb")) return false;
    engine::setText(layout(), "desc_text", texts::get("ACCOUNT_SHOW_TIP"));
    buttons({{"createaccout_btn_close", kCloseSound, [this] { close(); }},
             {"createaccout_confirm_btn", kPressSound, [this] { confirmCreateAccout(); }}});
    return true;
  }

 private:
  void confirmCreateAccout() {
    const std::string name = typed("nickname_input"), password = typed("setpassword_input");
    const std::string problem = account_rules::checkNew(name, password, typed("confirmpassword_input"));
    if (!problem.empty()) return showNotice(texts::get(problem));
    login_.enroll(makeAccout(name, 0, CMD5(password).digest()));
  }
};

class NicknameLogin : public LoginDialog {
 public:
  explicit NicknameLogin(AccountLogin& login) : LoginDialog(login) {}

  bool init() override {
    if (!open("NicknameLogin.csb")) return false;
    engine::setText(layout(), "desc_text", texts::get("LOGIN_ERR_1"));
    engine::setVisible(layout(), "desc_text", false);
    buttons({{"nickname_login_btn_close", kCloseSound, [this] { close(); }},
             {"nickname_login_confirm_btn", kPressSound, [this] { confirmNickLogin(); }}});
    return true;
  }

 private:
  void confirmNickLogin() {
    const std::string name = typed("nickname_input"), password = typed("setpassword_input");
    const std::string problem = account_rules::checkNickname(name, password);
    if (!problem.empty()) return showNotice(texts::get(problem));
    login_.logIn(makeAccout(name, 0, CMD5(password).digest()));
  }
};

class SwitchAccout : public LoginDialog {
 public:
  SwitchAccout(AccountLogin& login, AccountDialogs& dialogs) : LoginDialog(login), dialogs_(dialogs) {}
  bool init() override;
  void onEvent(engine::Widget& sender, const engine::WidgetEvent& event) override;

 private:
  void loadAccout();
  void onListViewCall(int chosen);
  void confirmSwitch();
  void deleteAccout(const stAccoutInfoNew& account);

  AccountDialogs& dialogs_;
  ListFiller rows_{ListFiller::kAtOnce};
  std::vector<stAccoutInfoNew> accounts_;  // as listed
  int selected_ = -1;
};

bool SwitchAccout::init() {
  constexpr float kMiddle = 568;
  if (!open("SwitchAccout.csb") || !rows_.take(layout(), "select_listview")) return false;
  if (UserData::getInstance().interfaceWord & kHideAccountCreation) {
    engine::setVisible(layout(), "create_accout", false);
    if (auto* confirm = layout()->find("select_confirm"))
      confirm->setPosition(kMiddle, confirm->position().y);
  }
  buttons({{"select_close", kCloseSound, [this] { close(); }},
           {"select_confirm", kPressSound, [this] { confirmSwitch(); }},
           {"create_accout", kPressSound, [this] { dialogs_.showCreatAccout(); }},
           {"item_close", kPressSound,
            [this](engine::Widget& button) { deleteAccout(accounts_[button.tag()]); }}});
  loadAccout();
  return true;
}

void SwitchAccout::loadAccout() {
  accounts_ = UserData::getInstance().getAccouts();
  selected_ = -1;
  rows_.fill(static_cast<int>(accounts_.size()), [this](engine::Node& row, int i) {
    const stAccoutInfoNew& account = accounts_[i];
    engine::setVisible(&row, "item_select", account.userId == login_.currentAccount().userId);
    widgets::setLine(&row, "nick_text", account.name);
    engine::setVisible(&row, "item_close", accounts_.size() > 1);
    if (auto* close = row.find("item_close")) close->setTag(i);
  });
}

void SwitchAccout::onEvent(engine::Widget& sender, const engine::WidgetEvent& event) {
  LoginDialog::onEvent(sender, event);
  if (event.kind == engine::WidgetEventKind::list && event.number == engine::kItemChosen)
    onListViewCall(rows_.list()->chosen());
}

void SwitchAccout::onListViewCall(int chosen) {
  selected_ = chosen;
  for (int i = 0; i < rows_.list()->count(); ++i)
    engine::setVisible(rows_.list()->item(i), "item_select", i == chosen);
}

// Without a choice the current account logs in.
void SwitchAccout::confirmSwitch() {
  constexpr double kClosingTime = 0.5;
  close();
  if (selected_ >= 0) {
    UserData::getInstance().setFirstAccout(accounts_[selected_]);
    login_.useSavedAccount();
  }
  login_.logInAfter(kClosingTime);
}

void SwitchAccout::deleteAccout(const stAccoutInfoNew& account) {
  showQuestion(texts::get("ACCOUNT_REMOVE_TIP", account.name), [this, account] {
    UserData::getInstance().deleteAccout(account);
    login_.useSavedAccount();
    loadAccout();
  });
}

}  // namespace

AccountDialogs::AccountDialogs(BaseView& view, AccountLogin& login) : view_(view), login_(login) {
  view_.buttons({{"change_accout", BaseView::kPressSound, [this] { showSwithAccout(); }},
                 {"nickname_login", BaseView::kPressSound, [this] { showNickNameLogin(); }},
                 {"create_accout", BaseView::kPressSound, [this] { showCreatAccout(); }}});
}

template <class Dialog, class... Arguments>
void AccountDialogs::open(Arguments&... arguments) {
  if (const auto before = dialog_.lock()) before->removeSelf();
  const auto dialog = std::make_shared<Dialog>(arguments...);
  if (!dialog->init()) return;
  dialog_ = dialog;
  view_.showPop(dialog);
}

void AccountDialogs::showSwithAccout() {
  open<SwitchAccout>(login_, *this);
}

void AccountDialogs::showNickNameLogin() {
  open<NicknameLogin>(login_);
}

void AccountDialogs::showCreatAccout() {
  open<CreateAccout>(login_);
}
