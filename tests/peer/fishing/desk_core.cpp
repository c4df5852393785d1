#include "tests/peer/fishing/desk_core.h"

#include <algorithm>
#include <iterator>
#include <limits>

#include "tests/peer/listed_desks.h"

namespace peer {

DeskCore::DeskCore(const DeskTables& tables, World& world, Send send, const DeskPlan& plan)
    : tables(tables),
      world(world),
      plan(plan),
      chance(plan.seed),
      sea(tables, plan.roomId, plan.seat < 0 ? 1 + chance.below(ServerSea::kTimelines) : 1),
      jackpot(plan.chosenDesk < 0 ? 88'000 : jackpotAt(plan.chosenDesk)),
      send_(std::move(send)) {
  own = 0 <= plan.seat && plan.seat < kAllSeats ? plan.seat : chance.below(kAllSeats);
}

int DeskCore::firstBullets() const {
  constexpr int kUsual = 400, kExtra = 50, kHiddenSea = 29;
  if (plan.roomId == kHiddenSea) return world.seaMapVisit.seconds > 0 ? world.seaMapVisit.bullets : kExtra;
  if (!countsBullets()) return 0;
  return plan.bullets > 0 ? plan.bullets : kUsual;
}

int DeskCore::contestSeconds() const {
  constexpr int kUsual = 180;
  if (plan.seconds > 0) return plan.seconds;
  const bool isMatch = kind() == RoomType::duel || kind() == RoomType::poker;
  int left = 0;
  if (isMatch && world.matchSeconds) left = world.matchSeconds();
  if (kind() == RoomType::challenge && world.challengeSeconds) left = world.challengeSeconds(plan.roomId);
  return left > 0 ? left : kUsual;
}

// The largest cannon wins it all.
std::int64_t DeskCore::jackpotShare(std::int64_t stake) const {
  constexpr std::int64_t kLargest = 10'000;
  return takesGold() ? jackpot * std::min(stake, kLargest) / kLargest : 0;
}

std::int16_t DeskCore::mayFire(int seat) const {
  if (isClosed) return FAIL_SHOOT_DISABLE;
  if (player(seat).fighter.blood <= 0) return FAIL_SHOOT_DISABLE;
  const bool isDone = player(seat).bullets <= 0 || player(seat).hand.size() == 5;
  if (player(seat).silentEnd > time.now() || (countsBullets() && isDone)) return FAIL_SHOOT_DISABLE;
  if (takesGold() && !hasExtraBullets(seat) && gold(seat) < price(seat)) return FAIL_GOLD_NOT_ENOUGH;
  return OK;
}

bool DeskCore::isSpellbound(int seat) const {
  const Fighter& fighter = player(seat).fighter;
  return fighter.stoneEnds > time.now() || (fighter.silenceEnds > time.now() && sea.find(fighter.silencer));
}

mtGoodsVal DeskCore::entryPrice() const {
  switch (kind()) {
    case RoomType::prix:
      return {kGold, 1000};
    case RoomType::challenge:
      return {kDiamond, 20};
    default:
      return {};
  }
}

int DeskCore::fromTheMiddle() {
  constexpr int kTracks[] = {301, 302, 308, 309, 310, 316};
  return kTracks[chance.below(std::size(kTracks))];
}

std::int64_t DeskCore::owned(int seat, int goods) const {
  if (seat == own) return world.owned(goods);
  return goods == kGold ? player(seat).gold : goods == kDiamond ? player(seat).diamonds : 0;
}

void DeskCore::earn(int seat, int goods, std::int64_t number) {
  constexpr std::int64_t kMost = std::numeric_limits<std::int32_t>::max();
  if (goods == kScore) {
    player(seat).points += static_cast<int>(number);
    return;
  }
  if (seat == own) return world.earn(goods, number);
  const std::int64_t now = std::clamp<std::int64_t>(owned(seat, goods) + number, 0, kMost);
  if (goods == kGold) {
    player(seat).gold = now;
  } else if (goods == kDiamond) {
    player(seat).diamonds = now;
  }
}

}  // namespace peer
