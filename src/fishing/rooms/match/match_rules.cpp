/*
 * Does the arithmetic of a prix sum, subtracting in 64 bits before asShown() makes it presentable.
 */
#include "fishing/rooms/match/match_rules.h"

#include "fishing/rooms/catch_rules.h"

int basePoints(const mtPtclAutoPrixResult_bc& result) {
  return asShown(std::int64_t{result.iScoreTotal} - result.iScoreGunLvl - result.iScoreVip);
}

double percentOf(int added, int base) {
  return base > 0 ? 100.0 * added / base : 0;
}
