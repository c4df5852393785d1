/*
 * Derives levels, advice and progress from the state of the pool that the caller passes in, and
 * keeps nothing itself. Levels run from 0 to kLevels - 1 and are used as an index into kItem, so
 * callers must stay in that range.
 */
#include "popups/items/room/pool_rules.h"

#include <algorithm>

#include "fishing/rooms/bonus/award_pool.h"

namespace pool_rules {

int reachedLevel(const mtDeskCRLotteryCfg& pool) {
  return std::max(reachedPoolLevel(pool), 0);
}

int nextLevel(int level) {
  return std::min(level + 1, kLevels - 1);
}

Advice adviceFor(const mtDeskCRLotteryCfg& pool, int level) {
  if (pool.ucNumKilled < pool.ucNumNeedKilled) return Advice::catchFish;
  const std::uint32_t here = pool.kItem[level].uiBonus, above = pool.kItem[nextLevel(level)].uiBonus;
  // With 100 gold needed here and 200 above, 150 in the pool gives fillPool and 200 gives
  // chooseHigher. At the highest level both amounts are the same one, so it never counts as
  // passed.
  const bool isPassed = pool.uiBonusCur > here && pool.uiBonusCur >= above && above != here;
  return isPassed ? Advice::chooseHigher : Advice::fillPool;
}

float Progress::percent() const {
  const float part = static_cast<float>(has) / static_cast<float>(needed);
  // Having more than is needed still gives a full bar and no more.
  return part > 1 ? 100 : part * 100;
}

Progress fishCaught(const mtDeskCRLotteryCfg& pool) {
  return {pool.ucNumKilled, pool.ucNumNeedKilled};
}

Progress goldFor(const mtDeskCRLotteryCfg& pool, int level) {
  return {pool.uiBonusCur, pool.kItem[level].uiBonus};
}

}  // namespace pool_rules
