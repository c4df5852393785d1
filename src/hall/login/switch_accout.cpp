/*
 * Lists the saved accounts and lets the player log in with one, remove one or go on to create
 * another. loadAccout copies the accounts and tags each row's remove button with its index, so
 * rows, tags and copy have to be filled together. Choosing a row only moves the mark;
 * confirmSwitch makes the choice count.
 */
#include "hall/login/switch_accout.h"

#include "core/player/user_data.h"
#include "core/texts.h"
#include "hall/login/fish_login.h"

bool SwitchAccout::init() {
  constexpr int kLayout = 124;
  constexpr float kMiddle = 568;
  if (!open(kLayout) || !rows_.take(layout(), "select_listview")) return false;
  if (UserData::getInstance().interfaceWord & kHideAccountCreation) {
    engine::setVisible(layout(), "create_accout", false);
    if (auto* confirm = layout()->find("select_confirm"))
      confirm->setPosition(kMiddle, confirm->position().y);
  }
  buttons({{"select_close", kCloseSound, [this] { close(); }},
           {"select_confirm", kPressSound, [this] { confirmSwitch(); }},
           {"create_accout", kPressSound, [this] { login_.showCreatAccout(); }},
           {"item_close", kPressSound,
            [this](engine::Widget& button) { deleteAccout(accounts_[button.tag()]); }}});
  loadAccout();
  return true;
}

void SwitchAccout::loadAccout() {
  accounts_ = UserData::getInstance().getAccouts();
  // An index kept from before a removal could point at another account or past the end.
  selected_ = -1;
  rows_.fill(static_cast<int>(accounts_.size()), [this](engine::Node& row, int i) {
    const stAccoutInfoNew& account = accounts_[i];
    engine::setVisible(&row, "item_select", account.userId == login_.currentAccount().userId);
    engine::setText(&row, "nick_text", account.name);
    // The last remaining account can't be removed here: with two accounts both rows show the
    // button, with one it is hidden.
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
  SceneMgr::getInstance().showWait(true);
  // The wait runs on the login screen and captures that screen instead of this dialog, which is
  // already closing. The current account is read when the wait ends.
  login_.run(engine::act::sequence({engine::act::wait(kClosingTime), engine::act::call([&login = login_] {
                                      login.logIn(login.currentAccount());
                                    })}));
}

void SwitchAccout::deleteAccout(const stAccoutInfoNew& account) {
  // The account is captured by copy, because the parameter refers to an element of accounts_,
  // which loadAccout overwrites.
  showQuestion(texts::get("ACCOUNT_REMOVE_TIP", account.name), [this, account] {
    UserData::getInstance().deleteAccout(account);
    login_.useSavedAccount();
    loadAccout();
  });
}
