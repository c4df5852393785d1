/*
 * Checks a typed name and password on the device first, and hands them to the login with a digest
 * in place of the password.
 */
#include "hall/login/nickname_login.h"

#include "core/texts.h"
#include "hall/login/account_rules.h"
#include "hall/login/fish_login.h"

bool NicknameLogin::init() {
  constexpr int kLayout = 123;
  if (!open(kLayout)) return false;
  engine::setText(layout(), "desc_text", texts::get("LOGIN_ERR_1"));
  engine::setVisible(layout(), "desc_text", false);
  buttons({{"nickname_login_btn_close", kCloseSound, [this] { close(); }},
           {"nickname_login_confirm_btn", kPressSound, [this] { confirmNickLogin(); }}});
  return true;
}

void NicknameLogin::confirmNickLogin() {
  const std::string name = typed("nickname_input"), password = typed("setpassword_input");
  const std::string problem = account_rules::checkNickname(name, password);
  // The check returns the key of a text to show, and an empty key lets the login go on.
  if (!problem.empty()) return showNotice(texts::get(problem));
  login_.logIn(makeAccout(name, 0, CMD5(password).digest()));
}
