#include "popups/items/bag/bag_accounts.h"

#include <algorithm>
#include <functional>
#include <optional>
#include <utility>

#include "core/field_text.h"
#include "core/md5.h"
#include "core/player/password_notes.h"
#include "core/player/user_data.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"
#include "engine/lasting.h"
#include "engine/named_nodes.h"
#include "engine/widgets.h"
#include "hall/login/account_rules.h"
#include "ui/kit/payment.h"
#include "ui/kit/text_input.h"
#include "ui/kit/widget_values.h"

namespace {

constexpr int kRequest = 14, kAnswer = MessageKey::kReply + kRequest;
constexpr const char *kName = "nickname_input", *kOldPassword = "old_password_input",
                     *kPassword = "setpassword_input", *kNewName = "InputNick";

template <size_t N>
CMD5::Digest digestIn(const std::uint8_t (&bytes)[N]) {
  return std::to_array(bytes);
}

// What opens the account after the change; nothing when that stays as it is.
std::optional<CMD5::Digest> newPassword(const mtPtclUpdateUserInfo_ALL& change) {
  if (change.ucUpdateType == UPDATE_NICK_NAME) return digestIn(change.kNickName.pcPwdNew);
  if (change.ucUpdateType == UPDATE_PWD) return digestIn(change.kPwd.pcPwdNew);
  return std::nullopt;
}

// An unanswered change leaves it open which password the server knows.
bool mayBePassword(const CMD5::Digest& digest) {
  const UserData& user = UserData::getInstance();
  return digest == user.digest || std::ranges::count(password_notes::of(user.userId), digest) > 0;
}

// The account is now what the player has sent; he reads what comes back.
std::string apply(const mtPtclUpdateUserInfo_ALL& sent, const mtGoodsVal& cost) {
  UserData& user = UserData::getInstance();
  const auto save = [&, password = newPassword(sent)] {
    user.digest = password.value_or(user.digest);
    const bool isKept =
        user.setFirstAccout(makeAccout(user.nickname, static_cast<std::uint32_t>(user.userId), user.digest));
    if (isKept && password) password_notes::clear(user.userId);
  };
  switch (sent.ucUpdateType) {
    case UPDATE_NICK_NAME:
      user.changedNickname = true;
      user.nickname = sent.kNickName.pcNickNameNew;
      save();
      return texts::get("CREATE_BIND_SUCC_1", user.nickname);
    case UPDATE_PWD:
      save();
      return texts::get("CHANGE_PASSWORD_SUCESS");
    case UPDATE_GIVE_PWD:
      user.changedGivePassword = true;
      return texts::get("SET_SUCESS");
    default:
      user.spendProp(cost.usType, cost.uiNum);
      user.nickname = sent.kNickNameByDiamond.pcNickNameNew;
      save();
      return texts::get("CREATE_BIND_SUCC_2", user.nickname);
  }
}

// To a change of the account, however late it comes: the bag that has asked for it may have been closed.
class LateAnswer : public PendingRequest {
 public:
  // Of a success with what the player reads.
  using Told = std::function<void(const mtCRUpdateNickName& answer, const std::string& text)>;

  LateAnswer() {
    engine::subscribe(*this, events::kMessage, [this](const engine::Event& event) {
      const auto* const heard = event.as<FishMsg>();
      if (!heard || heard->kind != MsgKind::network) return;
      const Message answer = heard->network.message();
      if (answer.id() == kAnswer && comeBack()) settle(answer.as<mtPtclUpdateUserInfo_ALL>().kReply);
    });
  }
  void await(const mtPtclUpdateUserInfo_ALL& sent, Told told) {
    sent_ = sent;
    told_ = std::move(told);
    goOut(kRequest);
  }

 private:
  void settle(const mtCRUpdateNickName& answer) {
    std::string text;
    checkPurse(answer.sResult);
    if (answer.sResult == OK)
      text = apply(sent_, answer.kCost);
    else if (newPassword(sent_))  // the server has changed nothing
      password_notes::takeBack(UserData::getInstance().userId);
    told_(answer, text);
    engine::send(events::kUserInfo);
  }

  mtPtclUpdateUserInfo_ALL sent_{};
  Told told_;
};

std::optional<LateAnswer>& lateAnswer() {
  return engine::lasting<std::optional<LateAnswer>>();
}

}  // namespace

BagAccounts::BagAccounts(BagParts& bag) : bag_(bag), dialog_(bag.view) {
  // It has to hear of a loss before the window, which then asks for the goods.
  if (!lateAnswer() || !lateAnswer()->isOut()) lateAnswer().emplace();
  constexpr const char *kPress = BaseView::kPressSound, *kClose = BaseView::kCloseSound;
  const auto close = [this] { dialog_.close(); };
  bag.view.buttons({
      {"bind_nickname", kPress, [this] { showChangeNick(); }},
      {"createaccout_confirm_btn", kPress, [this] { confirmChangeNick(); }},
      {"createaccout_btn_close", kClose, close},
      {"change_password", kPress, [this] { showChangePassword(); }},
      {"change_password_confirm_btn", kPress, [this] { confirmPassword(); }},
      {"change_password_btn_close", kClose, close},
      {"nickname_login_confirm_btn", kPress, [this] { confirmPassword(); }},
      {"nickname_login_btn_close", kClose, close},
      {"Panel_ModifyNick", kPress, [this] { showModifyNickByDiamond(); }},
      {"Image_MdnkConfirm", kPress, [this] { confirmModifyNickByDiamond(); }},
      {"Image_MdnkCancel", kPress, close},
  });
}

// The dialogs.

engine::Node* BagAccounts::open(UpdateUserInfo change, const char* layout) {
  shown_ = change;
  return dialog_.open(layout);
}

void BagAccounts::showChangeNick() {
  const bool byName = UserData::getInstance().interfaceWord & kBindByNickname;
  engine::Node* dialog = open(UPDATE_NICK_NAME, byName ? "ChangeNick.csb" : "CreateAccout.csb");
  widgets::setPicture(dialog, "create_accout_title", "title_change_nickname.png");
  engine::setText(dialog, "desc_text", texts::get(byName ? "ACCOUNT_TIP_5" : "ACCOUNT_SHOW_TIP"));
  if (auto* const button = engine::find<engine::Button>(dialog, "createaccout_confirm_btn"))
    button->setTitle(texts::get("ACCOUNT_SAVE"));
}

void BagAccounts::showChangePassword() {
  engine::setText(open(UPDATE_PWD, "ChangePassword.csb"), "desc_text", texts::get("ACCOUNT_TIP_3"));
}

void BagAccounts::showGivePassword() {
  open(UPDATE_GIVE_PWD, "GivePassword.csb");
}

void BagAccounts::showModifyNickByDiamond() {
  const mtGoodsVal& price = UserData::getInstance().nicknamePrice;
  engine::Node* dialog = open(UPDATE_NICK_NAME_BY_DIAMOND, "ModifyNickName.csb");
  widgets::setPicture(dialog, "Sprite_CostGoods", FishData::getInstance().getPropPngName(price.usType));
  widgets::setNumber(dialog, "AtlasLabel_CostNum", price.uiNum, "/");
  engine::setEnabled(dialog, "get_checkcode_btn", false);
  engine::setVisible(dialog, "get_checkcode_time", false);
}

std::string BagAccounts::typed(const char* field) const {
  return text_input::textIn(dialog_.node(), field);
}

void BagAccounts::refuse(const std::string& textKey) {
  bag_.view.showNotice(texts::get(textKey));
}

// What was typed in.

mtPtclUpdateUserInfo_ALL BagAccounts::request(UpdateUserInfo change) const {
  mtPtclUpdateUserInfo_ALL request;
  zeroRecord(request);
  request.ucUpdateType = change;
  return request;
}

void BagAccounts::confirmChangeNick() {
  using namespace account_rules;
  const std::string name = typed(kName), password = typed(kPassword);
  if (const auto fault = checkName(name); fault != NameFault::none) return refuse(textOf(fault));
  CMD5::Digest digest = UserData::getInstance().digest;
  if (engine::find(dialog_.node(), kPassword)) {
    const auto fault = checkPassword(password, typed("confirmpassword_input"));
    if (fault != PasswordFault::none) return refuse(textOf(fault));
    digest = CMD5(password).digest();
  }
  auto all = request(UPDATE_NICK_NAME);
  putText(all.kNickName.pcNickNameNew, name);
  std::ranges::copy(digest, all.kNickName.pcPwdNew);
  send(all);
}

void BagAccounts::confirmPassword() {
  using namespace account_rules;
  const std::string old = typed(kOldPassword), password = typed(kPassword);
  const bool isLogin = shown_ == UPDATE_PWD;
  if (isLogin && (old.empty() || !mayBePassword(CMD5(old).digest()))) return refuse("ACCOUNT_TIP_7");
  const auto fault = checkPassword(password, typed("conpassword_input"));
  if (fault != PasswordFault::none) return refuse(textOf(fault));
  if (isLogin && old == password) return refuse("ACCOUNT_TIP_8");
  auto all = request(shown_);
  if (isLogin) std::ranges::copy(CMD5(old).digest(), all.kPwd.pcPwdOld);
  std::ranges::copy(CMD5(password).digest(), all.kPwd.pcPwdNew);
  send(all);
}

void BagAccounts::confirmModifyNickByDiamond() {
  const UserData& user = UserData::getInstance();
  const std::string name = typed(kNewName);
  if (name == user.nickname) return refuse("NICK_LIMIT_2");
  const auto fault = account_rules::checkName(name);
  if (fault != account_rules::NameFault::none) return refuse(account_rules::textOf(fault));
  auto all = request(UPDATE_NICK_NAME_BY_DIAMOND);
  putText(all.kNickNameByDiamond.pcNickNameNew, name);
  const mtGoodsVal& price = user.nicknamePrice;
  pay(bag_.view,
      {.price = {price.usType, price.uiNum},
       .tooLittle = texts::get("NICK_LIMIT_1", FishData::getInstance().getPropName(price.usType)),
       .question = Question{.text = texts::get("NICK_LIMIT_3", name), .confirmButton = "btn_red_bg.png"}},
      [this, all] { send(all); });
}

// One at a time, also after its bag was closed: until its answer comes, or the wait gives the connection up.
void BagAccounts::send(const mtPtclUpdateUserInfo_ALL& request) {
  LateAnswer& answer = *lateAnswer();
  if (answer.isOut()) return bag_.view.waitFor(kAnswer);
  const auto password = newPassword(request);
  if (password && !password_notes::add(UserData::getInstance().userId, *password))
    return bag_.view.showFailure(FAIL_SYSTEM);
  const LateAnswer::Told told = [this, change = request.ucUpdateType](const auto& reply, const auto& text) {
    answered(change, reply, text);
  };
  answer.await(request, engine::bound(bag_.view, told));
  const std::function<void()> lost = [this] {
    if (shown_ == UPDATE_NICK_NAME_BY_DIAMOND) dialog_.close();  // whoever does it again may pay again
    bag_.answerLost();
  };
  answer.whenLost(engine::bound(bag_.view, lost));
  bag_.view.request(kRequest, request);
}

void BagAccounts::answered(int change, const mtCRUpdateNickName& answer, const std::string& text) {
  bag_.dialog.close();
  if (answer.sResult != OK) return bag_.view.showFailure(answer.sResult);
  if (shown_ == change) dialog_.close();
  bag_.showSpent(answer.kCost.usType);
  bag_.goods.loadProp();
  bag_.view.showNotice(text);
}
