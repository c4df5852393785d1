/*
 * Leads the player through giving goods away: judgeSend checks whether he may, showSend asks for
 * receiver and password, confirmSend checks both, the amount dialog follows, and confirmGive asks
 * once more before the request goes out. The receiver and the digest of the password wait in
 * members between these steps, so confirmSend has to run before showConfirmGive. The reply ends in
 * giveSucess, which books the goods and remembers the receiver, or in a notice that tells why not.
 */
#include "popups/items/bag/giving.h"

#include <algorithm>
#include <vector>

#include "core/field_text.h"
#include "core/player/user_data.h"
#include "core/texts.h"
#include "engine/named_nodes.h"
#include "engine/text_field.h"
#include "ui/kit/question.h"
#include "ui/kit/text_input.h"

namespace {

constexpr const char *kNicknames = "nickname_select", *kReceiver = "Image_10/nickname_input",
                     *kPassword = "Image_10_0/password_input";
constexpr int kNicknamesShown = 5;

std::string nicknameAt(int index) {
  return "nickname_" + std::to_string(index);
}

// The least that may be given, and the step.
std::int64_t leastOf(const stPropInfo& goods) {
  // Goods with num_send 0 still get a least amount of 1, so the step of the amount dialog is never
  // zero; with num_send 10 the player needs at least 10 of them.
  return std::max(goods.num_send, 1);
}

bool hasEnough(const stPropInfo& goods) {
  return UserData::getInstance().getPropNum(goods.id) >= leastOf(goods);
}

stAccoutInfo accountOf(const std::string& receiver) {
  stAccoutInfo account{};
  putText(account.name, receiver);
  account.senderId = static_cast<std::uint32_t>(UserData::getInstance().userId);
  return account;
}

}  // namespace

Giving::Giving(BagParts& bag, std::function<void()> setPassword)
    : bag_(bag),
      setPassword_(std::move(setPassword)),
      amount_(bag, "PropConfirmGive.csb", "prop_confirm_give"),
      gift_(bag) {
  bag.view.buttons({{"select_nickname", BaseView::kPressSound, [this] { onSelectNickname(); }}});
  // Captures nothing of the index: the pressed widget itself carries the nickname that choose
  // takes over.
  for (int i = 0; i < kNicknamesShown; ++i)
    bag.view.buttons({{nicknameAt(i), "", [this](engine::Widget& nickname) { choose(nickname); }}});
  gift_.onReply<mtPtclGiveGoods2One_resp>(
      [this](const auto& reply, const auto& sent) { dealGivePtcl(reply, sent); });
}

void Giving::judgeSend(const stPropInfo& goods) {
  // The order decides which refusal the player sees: VIP level first, then the count. Only one who
  // passes both is asked to set a password.
  const UserData& user = UserData::getInstance();
  if (user.vipLevel() < goods.sendreq_vip)
    return bag_.view.showNotice(texts::get("PROP_GIVE_VIPREQ", goods.sendreq_vip));
  if (!hasEnough(goods)) return bag_.view.showNotice(texts::get("PROP_NOT_ENOUGH_GIVE", leastOf(goods)));
  if (user.changedGivePassword) return showSend(goods);
  bag_.dialog.close();
  ask(bag_.view, {.text = texts::get("PROP_SET_GIVE_PASSWORD"),
                  .confirmed = setPassword_,
                  .buttons = PopTips::kConfirmClose});
}

void Giving::showSend(const stPropInfo& goods) {
  // The goods are copied into the button's function, because it runs long after the caller's
  // reference may have gone.
  engine::Node* dialog = bag_.dialog.open("PropSend.csb", {.red = [this, goods] { confirmSend(goods); }});
  for (const char* name : {kReceiver, kPassword})
    if (auto* field = engine::find<engine::TextField>(dialog, name))
      field->setPlaceholderColor({0, 190, 218});
  removeSelectNickname();
}

// The earlier receivers.

void Giving::removeSelectNickname() {
  engine::setVisible(bag_.dialog.node(), kNicknames, false);
}

void Giving::onSelectNickname() {
  engine::Node* list = engine::find(bag_.dialog.node(), kNicknames);
  if (!list) return;
  // The same button opens and closes the list. It is filled anew at each opening, so a receiver
  // added since then shows up.
  list->setVisible(!list->isVisible());
  if (list->isVisible()) fillNicknames(*list);
}

void Giving::fillNicknames(engine::Node& list) {
  const UserData& user = UserData::getInstance();
  std::vector<stAccoutInfo> receivers = user.getSendAccouts(user.userId);
  // Without earlier receivers the player's own nickname takes the first place. At most five names
  // are shown, and just the filled ones are made touchable here.
  if (receivers.empty()) receivers.push_back(accountOf(user.nickname));
  for (int i = 0; i < std::min<int>(kNicknamesShown, receivers.size()); ++i) {
    engine::setText(&list, nicknameAt(i), receivers[i].name);
    engine::setTouchable(&list, nicknameAt(i), true);
  }
}

void Giving::choose(const engine::Widget& nickname) {
  // A widget that is no text leaves the receiver as it was, but the list closes all the same.
  const auto* text = dynamic_cast<const engine::Text*>(&nickname);
  if (text) engine::setText(bag_.dialog.node(), kReceiver, text->text());
  removeSelectNickname();
}

// Receiver and password, then the amount.

void Giving::confirmSend(const stPropInfo& goods) {
  const engine::Node* const dialog = bag_.dialog.node();
  const std::string receiver = text_input::textIn(dialog, kReceiver),
                    password = text_input::textIn(dialog, kPassword);
  const auto refuse = [this](const std::string& text) { bag_.view.showNotice(text); };
  // Asked again although judgeSend has done so, as the count may have changed while the dialog was
  // open. Each refusal returns before the members are touched.
  if (!hasEnough(goods)) return refuse(texts::get("PROP_NOT_ENOUGH_GIVE", leastOf(goods)));
  if (receiver.empty()) return refuse(texts::get("PROP_GIVE_NICKNAME_NULL"));
  if (receiver == UserData::getInstance().nickname) return refuse(texts::get("PROP_GIVE_SELF"));
  if (password.empty()) return refuse(texts::get("PROP_GIVE_PASSWORD_NULL"));
  receiver_ = receiver;
  // Only the digest is kept in the member and later copied into the request, not the text that was
  // typed.
  password_ = CMD5(password).digest();
  showConfirmGive(goods);
}

void Giving::showConfirmGive(const stPropInfo& goods) {
  const std::string receives = texts::get("PROP_OWER_GIVEBODY", receiver_);
  amount_.open({.goods = goods,
                .step = leastOf(goods),
                .terms = texts::get("PROP_OWER_GIVEMIN", leastOf(goods)),
                .result = [=](std::int64_t) { return receives; },
                .confirmed = [=, this](std::int64_t amount) { confirmGive(goods, amount); }});
}

void Giving::confirmGive(const stPropInfo& goods, std::int64_t amount) {
  // The request is complete before the question is asked and is captured by value. What is sent is
  // therefore what the question named, even if receiver_ or password_ changes meanwhile.
  mtPtclGiveGoods2One_body gift{};
  gift.usGoodsType = static_cast<std::uint16_t>(goods.id);
  gift.uiNum = static_cast<std::uint32_t>(amount);
  putText(gift.pcNickName, receiver_);
  std::ranges::copy(password_, gift.pcPwd);
  bag_.view.showQuestion(texts::get("PROP_CONFIRM_GIVEN_AGAIN", amount, goods.name, receiver_),
                         [this, gift] { gift_.send(gift); });
}

void Giving::dealGivePtcl(const mtPtclGiveGoods2One_resp& reply, const mtPtclGiveGoods2One_body& sent) {
  if (reply.sResult == OK) return giveSucess(reply, sent.pcNickName);
  // The two limits leave the dialog open, so that the player can try another amount or receiver.
  // Other failures close it.
  if (reply.sResult != FAIL_LIMIT_SEND_GOODS && reply.sResult != FAIL_LIMIT_RECV_GOODS) {
    bag_.dialog.close();
    return bag_.view.showFailure(reply.sResult);
  }
  const std::string group = texts::get("PROP_LIMIT_GROUP_ID_" + std::to_string(reply.uiLimitGroupId));
  // The key takes the negated result, as failures are negative: a result of -7 would give
  // E_RESULT_FAIL_7.
  bag_.view.showNotice(
      texts::get("E_RESULT_FAIL_" + std::to_string(-reply.sResult), reply.iGiveArgA, group, reply.iGiveArgB));
}

void Giving::giveSucess(const mtPtclGiveGoods2One_resp& reply, const char* receiver) {
  bag_.dialog.close();
  // The type and count come from the reply, the receiver from the request that it answers.
  // showChanges has to follow spend, or the old count would be shown.
  bag_.spend(reply.usGoodsType, reply.uiNumGive);
  bag_.showChanges();
  UserData::getInstance().addSendAccout(accountOf(receiver));
  bag_.view.showNotice(texts::get("PROP_GIVE_SUCESS"));
}
