#include "tests/peer/own_nest.h"

namespace peer {

levelUpInfo OwnNest::line(std::size_t i) const {
  struct Worth {
    int first, more;  // with each level
    int rests;        // after it was used: tenths of a second
  };
  // Cleansing ends so many kinds of spells.
  constexpr Worth kWorth[] = {{120, 10, 0}, {60, 10, 200}, {2, 0, 100}, {40, 5, 150}};
  constexpr int kShorter = 5;
  const Worth& worth = kWorth[i];
  const int risen = levels[i] - kFirstLevels[i];
  const bool isFull = levels[i] >= kHighest;
  return {.usCurExp = static_cast<std::uint16_t>(isFull ? kPoints : points[i]),
          .usMaxExp = kPoints,
          .uiCostPropNum = kBooks,
          .usResultValue = static_cast<std::uint16_t>(worth.first + worth.more * risen),
          .usCDTime = static_cast<std::uint16_t>(worth.rests == 0 ? 0 : worth.rests - kShorter * risen),
          .ucCurLevel = static_cast<std::uint8_t>(levels[i]),
          .ucLvlMax = isFull};
}

}  // namespace peer
