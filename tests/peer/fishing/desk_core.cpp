#include "tests/peer/fishing/desk_core.h"

#include <algorithm>
#include <limits>

namespace peer {

DeskCore::DeskCore(const DeskTables& tables, World& world, Send send, const DeskPlan& plan)
    : tables(tables),
      world(world),
      plan(plan),
      chance(plan.seed),
      sea(tables, plan.roomId),
      send_(std::move(send)) {
  own = 0 <= plan.seat && plan.seat < kAllSeats ? plan.seat : chance.below(kAllSeats);
}

std::int64_t DeskCore::owned(int seat, int goods) const {
  if (seat == own) return world.goods[static_cast<std::size_t>(goods)];
  return goods == kGold ? player(seat).gold : goods == kDiamond ? player(seat).diamonds : 0;
}

void DeskCore::earn(int seat, int goods, std::int64_t number) {
  constexpr std::int64_t kMost = std::numeric_limits<std::int32_t>::max();
  const std::int64_t now = std::clamp<std::int64_t>(owned(seat, goods) + number, 0, kMost);
  if (seat == own) {
    world.goods[static_cast<std::size_t>(goods)] = static_cast<std::uint32_t>(now);
    world.known.insert(static_cast<std::uint16_t>(goods));
  } else if (goods == kGold) {
    player(seat).gold = now;
  } else if (goods == kDiamond) {
    player(seat).diamonds = now;
  }
}

}  // namespace peer
