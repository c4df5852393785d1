// What a press costs. Too little brings a notice, or the way into the shop; else comes the question, if there
// is one, and then what the player pays for.
//
//   pay(*this,
//       {.price = {kDiamond, cost},
//        .tooLittle = texts::get("DIAMOND_NONE"),
//        .shop = ShopPop::kDiamonds,
//        .question = Question{.text = texts::get("DN_BOX_BUYSOCK_TIPS", cost)}},
//       [this, id] { unlock_.send({static_cast<std::uint8_t>(id)}); });
#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "core/scene/scene_mgr.h"
#include "ui/kit/question.h"

struct Payment {
  struct Price {
    int goods;
    std::int64_t count;
  };

  Price price;
  std::string tooLittle;                       // text
  std::optional<ShopPop::ShopType> shop = {};  // offered with that text, where there is one
  std::optional<Question> question = {};       // one whose text is missing names the price
};
void pay(BaseView& view, const Payment& payment, std::function<void()> paid);
