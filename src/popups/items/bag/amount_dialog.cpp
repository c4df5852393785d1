#include "popups/items/bag/amount_dialog.h"

#include "core/player/user_data.h"
#include "core/texts.h"
#include "engine/named_nodes.h"

AmountDialog::AmountDialog(BagParts& bag, const std::string& layout, const std::string& buttons)
    : bag_(bag), layout_(layout) {
  constexpr const char* kSound = BaseView::kPressSound;
  bag.view.buttons({
      {buttons + "_close", kSound, [this] { bag_.dialog.close(); }},
      {buttons + "_max", kSound, [this] { change(&Amount::max); }},
      {.name = buttons + "_add", .action = [this] { change(&Amount::more); }, .repeats = true},
      {.name = buttons + "_mul", .action = [this] { change(&Amount::less); }, .repeats = true},
      {buttons + "_confirm", kSound,
       [this] {
         if (offer_.confirmed) offer_.confirmed(amount_.value());
       }},
  });
}

void AmountDialog::open(const Offer& offer) {
  offer_ = offer;
  const std::int64_t owned = UserData::getInstance().getPropNum(offer.goods.id);
  amount_ = Amount(offer.step, owned);
  engine::Node* dialog = bag_.dialog.open(layout_, {}, false);
  showGoods(dialog, "prop_bg/prop_img", "prop_info_title", offer.goods);
  engine::setText(dialog, "cur_num_text", texts::get("PROP_OWER_CURNUM", owned));
  engine::setText(dialog, "single_price_text", offer.terms);
  showAmount();
}

void AmountDialog::change(void (Amount::*how)()) {
  (amount_.*how)();
  showAmount();
}

void AmountDialog::showAmount() {
  engine::Node* dialog = bag_.dialog.node();
  const auto owned = UserData::getInstance().getPropNum(offer_.goods.id);
  engine::setText(dialog, "num_text", std::to_string(amount_.value()) + "/" + std::to_string(owned));
  engine::setText(dialog, "get_gold_text", offer_.result(amount_.value()));
}
