#include "hall/main/exchange_code.h"

#include <string>
#include <utility>

#include "core/field_text.h"
#include "core/texts.h"
#include "engine/named_nodes.h"
#include "engine/text_field.h"
#include "ui/kit/received_goods.h"

namespace {

constexpr const char* kInput = "exchangecode_input";

}  // namespace

ExchangeCode::ExchangeCode(BaseView& view) : view_(view), dialog_(view) {
  view.buttons({
      {"exchangecode_btn_close", BaseView::kCloseSound, [this] { dialog_.close(); }},
      {"exchangecode_confirm_btn", BaseView::kPressSound, [this] { confirmExchangeCode(); }},
  });
  view.onReply<mtPtclExchangeCode_resp>([this](const auto& reply) { dealPtclExchangeCode(reply); });
}

void ExchangeCode::showExchangeCode() {
  engine::setText(dialog_.open("ExchangeCode.csb"), "Text_2", texts::get("EXCHANGE_CODE_INFO1"));
}

void ExchangeCode::confirmExchangeCode() {
  engine::Node* dialog = dialog_.node();
  const auto* input = engine::find<engine::TextField>(dialog, kInput);
  const std::string code = input ? input->typed() : "";
  if (code.empty()) return view_.showNotice(texts::get("EXCHANGE_CODE_NULL"));
  if (std::exchange(codeSent_, true)) return;
  mtPtclExchangeCode_body request{};
  putText(request.pucCode, code);
  view_.request(request);
}

void ExchangeCode::dealPtclExchangeCode(const mtPtclExchangeCode_resp& reply) {
  codeSent_ = false;
  dialog_.close();
  if (reply.sResult != OK) return view_.showFailure(reply.sResult);
  received_goods::show(view_, received_goods::of(reply.pkGoods, reply.ucNumGoods));
}
