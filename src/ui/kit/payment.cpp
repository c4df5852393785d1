#include "ui/kit/payment.h"

#include <utility>

#include "core/host/host_bridge.h"
#include "core/player/user_data.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"
#include "ui/base_view.h"

namespace {

void tellTooLittle(BaseView& view, const Payment& payment) {
  if (!payment.shop) return view.showNotice(payment.tooLittle);
  const bool hasShop = hostBridge().hasShop();
  ask(view, {.text = hasShop ? texts::get("SHOP_OFFER", payment.tooLittle) : payment.tooLittle,
             .confirmed = [shop = *payment.shop] { SceneMgr::getInstance().offerShop(shop); },
             .buttons = PopTips::kConfirmClose});
}

// Written here, as it stands in for a text of a downloaded file.
std::string priceQuestion(const Payment::Price& price) {
  const std::string goods = FishData::getInstance().getPropName(price.goods);
  return formatText(goods.empty() ? "Pay %d?" : "Pay %d %s?", price.count, goods);
}

}  // namespace

void pay(BaseView& view, const Payment& payment, std::function<void()> paid) {
  const auto& [goods, count] = payment.price;
  if (UserData::getInstance().getPropNum(goods) < count) return tellTooLittle(view, payment);
  if (!payment.question) return paid();
  Question question = *payment.question;
  if (question.text.empty()) question.text = priceQuestion(payment.price);
  question.confirmed = std::move(paid);
  ask(view, question);
}
