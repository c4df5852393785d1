#include "hall/login/create_accout.h"

#include "core/texts.h"
#include "hall/login/account_rules.h"
#include "hall/login/fish_login.h"

bool CreateAccout::init() {
  constexpr int kLayout = 209;
  if (!open(kLayout)) return false;
  engine::setText(layout(), "desc_text", texts::get("ACCOUNT_SHOW_TIP"));
  buttons({{"createaccout_btn_close", kCloseSound, [this] { close(); }},
           {"createaccout_confirm_btn", kPressSound, [this] { confirmCreateAccout(); }}});
  return true;
}

void CreateAccout::confirmCreateAccout() {
  const std::string name = typed("nickname_input"), password = typed("setpassword_input");
  const std::string problem = account_rules::checkNew(name, password, typed("confirmpassword_input"));
  if (!problem.empty()) return showNotice(texts::get(problem));
  login_.enroll(makeAccout(name, 0, CMD5(password).digest()));
}
