#include "hall/main/exchange_code.h"

#include <utility>

#include "core/scene/scene_mgr.h"
#include "core/texts.h"
#include "engine/text_field.h"
#include "hall/main/game_main.h"
#include "net/protocol/charge.h"
#include "ui/kit/received_goods.h"
#include "ui/kit/window.h"

namespace {

class CodeWindow final : public Window {
 public:
  CodeWindow() : Window({.openingSound = "", .pressScale = 0.9f}) {}
  bool init() override {
    constexpr int kLayout = 138;
    if (!Window::init() || !setLayout(kLayout)) return false;
    engine::setText(layout(), "Text_2", texts::get("EXCHANGE_CODE_INFO1"));
    if (auto* field = input()) field->setPlaceholderColor({255, 255, 255});
    buttons({{"exchangecode_btn_close", kCloseSound, [this] { close(); }},
             {"exchangecode_confirm_btn", kPressSound, [this] { confirm(); }}});
    return true;
  }

 private:
  engine::TextField* input() { return layout()->find<engine::TextField>("exchangecode_input"); }
  void confirm() {
    GameMain* hall = GameMain::current();
    if (hall && input()) hall->confirmExchangeCode(input()->typed());
  }
};

}  // namespace

void ExchangeCode::showExchangeCode() {
  if (const auto before = window_.lock()) before->removeSelf();
  const auto window = engine::make<CodeWindow>();
  window_ = window;
  hall_.showPop(window);
}

void ExchangeCode::confirmExchangeCode(const std::string& code) {
  if (code.empty()) return hall_.showNotice(texts::get("EXCHANGE_CODE_NULL"));
  if (!codeSent_) sendPtclExchangeCode(code);
}

void ExchangeCode::sendPtclExchangeCode(const std::string& code) {
  mtPtclExchangeCode_body request{};
  code.copy(request.pucCode, sizeof request.pucCode - 1);
  codeSent_ = true;
  SceneMgr::getInstance().sendAndWait(request);
}

void ExchangeCode::dealPtclExchangeCode(const Message& message) {
  const auto reply = message.as<mtPtclExchangeCode_resp>();
  codeSent_ = false;
  if (const auto window = window_.lock()) BaseView::runPopOutAction(*window);
  window_.reset();
  if (reply.sResult != 1) return hall_.showFailure(reply.sResult);
  received_goods::show(hall_, received_goods::of(reply.pkGoods, reply.ucNumGoods));
}
