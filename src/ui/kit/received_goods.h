// Goods that the server has just given.
#pragma once

#include <functional>
#include <span>

#include "net/protocol/common.h"

class BaseView;

namespace received_goods {

// From now on the player owns them, and every view shows so.
void credit(std::span<const mtGoodsVal> goods);
// The same for what can be claimed in halls and rooms alike: a room hears of gold and diamonds from its server.
void creditBesideDesk(std::span<const mtGoodsVal> goods);
// The same, and the view celebrates them; `closed` runs when the player closes that.
void show(BaseView& view, std::span<const mtGoodsVal> goods, std::function<void()> closed = {});

// The goods of a record, whatever its count says.
template <size_t N>
std::span<const mtGoodsVal> of(const mtGoodsVal (&goods)[N], size_t count) {
  return {goods, count < N ? count : N};
}

}  // namespace received_goods
