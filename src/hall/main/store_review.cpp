#include "hall/main/store_review.h"

#include "core/scene/scene_mgr.h"
#include "core/texts.h"
#include "hall/main/game_main.h"
#include "net/protocol/account.h"
#include "ui/kit/received_goods.h"
#include "ui/kit/window.h"

namespace {

class Prompt final : public Window {
 public:
  Prompt() : Window({.openingSound = "", .pressScale = 0.9f}) {}
  bool init() override {
    constexpr int kLayout = 455;
    if (!Window::init() || !setLayout(kLayout)) return false;
    buttons({{"Image_AppStorePJX", kCloseSound, [this] { close(); }},
             {"Image_BtnEnterAppStore", kPressSound, [this] {
                close();
                if (GameMain* hall = GameMain::current()) hall->confirmAppStorePJ();
              }}});
    return true;
  }
};

}  // namespace

void StoreReview::showAppStorePJ() {
  if (const auto before = prompt_.lock()) before->removeSelf();
  const auto prompt = engine::make<Prompt>();
  prompt_ = prompt;
  hall_.showPop(prompt);
}

void StoreReview::confirmAppStorePJ() {
  hall_.setAppStorePJBtnVisible(false);
  hall_.setBottomBtnPos();
  sendAppStoreTalk();
}

void StoreReview::sendAppStoreTalk() {
  SceneMgr::getInstance().sendAndWait(mtPtclAppStoreToTalk_body{});
}

void StoreReview::dealPtclAppStoreTalk(const Message& message) {
  const auto reply = message.as<mtPtclAppStoreToTalk_resp>();
  if (reply.sResult != 1) return hall_.showNotice(texts::get("APPSTORE_TALK_FAIL"));
  received_goods::credit({&reply.kTalkRw, 1});
  hall_.showNotice(texts::get("APPSTORE_TALK_SUCC"));
}
