/*
 * Caps each count that it is given at the largest signed 32-bit number and signals it, even if it
 * is unchanged; clearProp empties the array without a signal.
 */
#include "core/player/goods_counts.h"

#include <algorithm>
#include <limits>

namespace {

constexpr std::int64_t kMost = std::numeric_limits<std::int32_t>::max();

}  // namespace

std::uint32_t GoodsCounts::getPropNum(int id) const {
  return isGoods(id) ? counts_[id] : 0;
}

void GoodsCounts::setPropNum(int id, std::uint32_t count) {
  if (!isGoods(id)) return;
  counts_[id] = std::min<std::uint32_t>(count, kMost);
  propChanged(id, counts_[id]);
}

// With 5 held, earning -8 gives -3 and is stored as 0.
void GoodsCounts::earnProp(int id, std::int64_t count) {
  setPropNum(id, static_cast<std::uint32_t>(std::clamp<std::int64_t>(getPropNum(id) + count, 0, kMost)));
}

void GoodsCounts::clearProp() {
  const auto gold = counts_[kGold], diamonds = counts_[kDiamond];
  forgetProps();
  counts_[kGold] = gold;
  counts_[kDiamond] = diamonds;
}
