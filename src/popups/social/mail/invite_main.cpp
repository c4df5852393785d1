// Invitations: the player's own code to share, the code of the friend who has brought him here, and the way
// to the rewards.
#include <string>

#include "core/field_text.h"
#include "core/host/java_bridge.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"
#include "net/protocol/tasks.h"
#include "popups/social/mail/invite_reward.h"
#include "ui/kit/received_goods.h"
#include "ui/kit/single_request.h"
#include "ui/kit/text_input.h"
#include "ui/kit/window.h"

namespace {

// The number itself goes along to the Java bridge in callWXChatOrFriend, so the two values are
// part of that call's contract.
enum ShareTarget { kChat = 0, kFriends = 1 };

// The window starts without a layout: askForData asks for the invitation info, and only a good
// reply brings the layout and fills it. Copying and sharing then work from what that reply left in
// link_ and code_. Entering a friend's code is a request of its own, and its success leads back to
// fresh info.
class InviteMain : public Window {
 public:
  InviteMain() : Window({.pressScale = 0.9f}) {}
  bool init() override;

 private:
  void askForData() override { request(Request::inviteInfo); }
  void dealInviteInfo(const mtPtclInviteInfo_resp& info);
  void showTop(const mtPtclInviteInfo_resp& info);
  void sendBeInvited();
  void dealBeInvited(const mtPtclBeInvited_resp& reply);
  void copyCode() const;
  void share();
  void confirmCallWeiXin(ShareTarget target);

  SubDialog share_{*this};
  SingleRequest<mtPtclBeInvited_invoke> beInvited_{*this};
  // Both are empty until the first good info reply.
  std::string link_, code_;  // the player's own
};

bool InviteMain::init() {
  if (!Window::init()) return false;
  // Each target is bound to two button names below, so one handler serves both.
  const auto toChat = [this] { confirmCallWeiXin(kChat); };
  const auto toFriends = [this] { confirmCallWeiXin(kFriends); };
  buttons({
      {"Image_invitemain_close", kCloseSound, [this] { close(); }},
      {"Image_invitecode_get", kPressSound, [this] { sendBeInvited(); }},
      {"Image_share_copy", kPressSound, [this] { copyCode(); }},
      {"Panel_CopyMyCode", kPressSound, [this] { copyCode(); }},
      {"Image_invite_getreward", kPressSound, [this] { showPop(makeInviteReward()); }},
      {"Image_weixin_share", "", [this] { share(); }},
      {"Image_share_close", kCloseSound, [this] { share_.close(); }},
      {"Image_share_wxchat", kPressSound, toChat},
      {"Image_btn_share_wxchat", kPressSound, toChat},
      {"Image_share_wxfriend", kPressSound, toFriends},
      {"Image_btn_share_wxfriend", kPressSound, toFriends},
  });
  onReply<mtPtclInviteInfo_resp>([this](const auto& info) { dealInviteInfo(info); });
  beInvited_.onReply<mtPtclBeInvited_resp>([this](const auto& reply, const auto&) { dealBeInvited(reply); });
  // Without a reply nobody knows whether the code was accepted and its reward given, so the goods
  // held here count as outdated.
  beInvited_.whenLost([this] { goodsOutdated(); });
  return true;
}

void InviteMain::dealInviteInfo(const mtPtclInviteInfo_resp& info) {
  // Here the server sends its reason as text. The layout is missing if no good reply came before;
  // then the window has nothing to show and closes after the notice. With a layout from an earlier
  // reply it stays open.
  if (info.sResult == FAIL_ERRORCODE_STRING)
    return showNotice(texts::reason(info.pcCannotBeInvitedStr, info.sResult), [this] {
      if (!layout()) close();
    });
  if (info.sResult != OK) return giveUp(info.sResult);
  dataArrived();
  // Kept before the layout is set, since the share panel and the copy buttons read them later,
  // long after this reply is gone.
  link_ = info.pcUrl;
  code_ = info.pcInviteCode;
  if (!setLayout("InviteMainLayer.csb")) return;
  showTop(info);
  engine::setText(layout(), "Text_mycode", code_);
}

void InviteMain::showTop(const mtPtclInviteInfo_resp& info) {
  // The tip and the entry field exclude each other: flag 0 shows only the tip, any other value
  // only the field.
  const bool canEnterCode = info.ucCanBeInvated != 0;
  engine::setVisible(layout(), "Text_input_tips", !canEnterCode);
  engine::setVisible(layout(), "Node_beinvited", canEnterCode);
  engine::setText(layout(), "Text_input_tips", texts::get("INVITE_TIPS_1"));
  // Goods of type 0 mean that no reward is promised. The four parts that would show it are then
  // hidden, while the entry field itself stays usable.
  const auto& [goods, count] = info.kBeInvitedReward;
  engine::Node* const entry = layout()->find("Node_beinvited");
  for (const char* const part : {"Text_2", "Image_prop_bg", "Image_prop", "AtlasLabel_prop_num"})
    engine::setVisible(entry, part, goods != 0);
  if (goods == 0) return;
  engine::setText(entry, "Text_2", texts::get("INVITE_TIPS_0"));
  widgets::setPicture(entry, "Image_prop", FishData::getInstance().getPropPngName(goods));
  widgets::setNumber(entry, "AtlasLabel_prop_num", count);
}

void InviteMain::sendBeInvited() {
  const std::string typed = text_input::textIn(layout(), "Node_beinvited/TextField_input_friend_invitecode");
  // An empty field is answered here, without a request.
  if (typed.empty()) return showNotice(texts::get("GUILD_INPUT_ERR"));
  mtPtclBeInvited_invoke code{};
  putText(code.pcInviteCode, typed);
  beInvited_.send(code);
}

void InviteMain::dealBeInvited(const mtPtclBeInvited_resp& reply) {
  if (reply.sResult == FAIL_ERRORCODE_STRING) return showNotice(texts::reason(reply.pcResult, reply.sResult));
  if (reply.sResult != OK) return showFailure(reply.sResult);
  // Run after the reward has been shown, or at once when there is none. It asks for the info
  // again, as the server may now answer differently about entering a code.
  const auto sayThatItIsEntered = [this] { bringUpToDate(); };
  // The single reward is passed as a span of length 1. Type 0 means none: then the user info event
  // is sent from here and the update follows directly.
  if (reply.kReward.usType != 0) return received_goods::show(*this, {&reply.kReward, 1}, sayThatItIsEntered);
  engine::send(events::kUserInfo);
  sayThatItIsEntered();
}

void InviteMain::copyCode() const {
  // Before the info has come there is no code, and the clipboard keeps what it holds.
  if (!code_.empty()) CppCallJava::copyToClipboard(code_);
}

void InviteMain::share() {
  // A second press while the panel is open would otherwise open it again.
  if (share_.isOpen()) return;
  // Which panel opens depends on whether WeChat sharing is available. The four texts below go by
  // the same names in both cases.
  engine::Node* const panel =
      share_.open(CppCallJava::isHaveWXShare() ? "InviteShare_weixin.csb" : "InviteShare.csb");
  engine::setText(panel, "Text_tips_desc", texts::get("INVITE_TIPS_2"));
  engine::setText(panel, "Text_my_invitecode", code_);
  engine::setText(panel, "Text_use_desc", texts::get("INVITE_TIPS_3"));
  engine::setText(panel, "Text_tips_bottom", texts::get("INVITE_TIPS_5"));
}

void InviteMain::confirmCallWeiXin(ShareTarget target) {
  // Version 0 counts as no usable WeChat: the player gets a notice and the bridge isn't called.
  if (CppCallJava::getWXVersion() == 0) return showNotice(texts::get("INVITE_TIPS_4"));
  const bool isChat = target == kChat;
  // A chat gets a title and a description. For friends the description text takes the place of the
  // title, and the last argument stays empty.
  CppCallJava::callWXChatOrFriend(target, link_,
                                  texts::get(isChat ? "WEIXIN_CHAT_TITLE" : "WEIXIN_FRIEND_DECRIPTION"),
                                  isChat ? texts::get("WEIXIN_CHAT_DECRIPTION") : "");
}

}  // namespace

std::shared_ptr<engine::Node> makeInviteMain() {
  return engine::make<InviteMain>();
}
