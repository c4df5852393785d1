/*
 * Takes an exchange code from a dialog, sends it and shows the goods that come back. Sending
 * leaves the dialog open, and the reply closes it; an empty code is turned down on the device
 * without a request.
 */
#include "hall/main/exchange_code.h"

#include <string>

#include "core/field_text.h"
#include "core/scene/scene_mgr.h"
#include "core/texts.h"
#include "engine/named_nodes.h"
#include "engine/text_field.h"
#include "ui/kit/received_goods.h"

namespace {

constexpr const char* kInput = "exchangecode_input";

}  // namespace

ExchangeCode::ExchangeCode(BaseView& view) : view_(view), dialog_(view), exchange_(view) {
  view.buttons({
      {"exchangecode_btn_close", BaseView::kCloseSound, [this] { dialog_.close(); }},
      {"exchangecode_confirm_btn", BaseView::kPressSound, [this] { confirmExchangeCode(); }},
  });
  exchange_.onReply<mtPtclExchangeCode_resp>(
      [this](const auto& reply, const auto&) { dealPtclExchangeCode(reply); });
  exchange_.whenLost([] { SceneMgr::getInstance().goodsOutdated(); });
}

void ExchangeCode::showExchangeCode() {
  engine::setText(dialog_.open("ExchangeCode.csb"), "Text_2", texts::get("EXCHANGE_CODE_INFO1"));
}

void ExchangeCode::confirmExchangeCode() {
  engine::Node* dialog = dialog_.node();
  const auto* input = engine::find<engine::TextField>(dialog, kInput);
  const std::string code = input ? input->typed() : "";
  if (code.empty()) return view_.showNotice(texts::get("EXCHANGE_CODE_NULL"));
  // The braces zero the whole request, so whatever putText doesn't fill holds no leftover memory.
  mtPtclExchangeCode_body request{};
  putText(request.pucCode, code);
  exchange_.send(request);
}

void ExchangeCode::dealPtclExchangeCode(const mtPtclExchangeCode_resp& reply) {
  // Closing comes before the result is looked at, so a refused code ends the dialog too, and the
  // player has to open it again to try another.
  dialog_.close();
  if (reply.sResult != OK) return view_.showFailure(reply.sResult);
  received_goods::show(view_, received_goods::of(reply.pkGoods, reply.ucNumGoods));
}
