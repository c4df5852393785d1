/*
 * Gathers the own cannon's highest level, the table rows for it and the next one, and the player's
 * diamonds, then answers how that step can be taken.
 */
#include "fishing/rooms/cannon/cannon_step.h"

#include "core/goods.h"
#include "core/player/user_data.h"
#include "core/tables/fish_data.h"
#include "fishing/rooms/seats.h"

namespace {

constexpr int kLastForDiamonds = 1000, kTop = 10000;  // multiples

}  // namespace

CannonStep ownCannonStep(const Seats& seats) {
  const PaoTai* const cannon = seats.ownCannon();
  if (!cannon) return {};
  const int highest = cannon->levels.getimaxLevel();
  const FishData& tables = FishData::getInstance();
  return {highest, tables.getCannonMuliInfo(highest), tables.getCannonMuliInfo(highest + 1),
          UserData::getInstance().getPropNum(kDiamond)};
}

bool CannonStep::isForDiamonds() const {
  return highest > 0 && exists() && now.GOLD_VALE < kLastForDiamonds;
}

// A present multiple of 900 is still for diamonds, 1000 is already smelted, and 10000 is neither.
bool CannonStep::isSmelted() const {
  return exists() && kLastForDiamonds <= now.GOLD_VALE && now.GOLD_VALE < kTop;
}

bool CannonStep::isAffordable() const {
  // A next multiple of exactly 1000 still counts. Widening the diamonds to 64 bits keeps the
  // comparison signed.
  return exists() && next.GOLD_VALE <= kLastForDiamonds && next.SHOT_UNLOCK_DIAMOND <= std::int64_t{diamonds};
}
