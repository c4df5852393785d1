// The life of a player's dragon and its three skills for the team: raised in the nest's hall, of use in its fights.
#pragma once

#include <array>

#include "net/protocol/dragon_nest.h"

namespace peer {

struct Dragon {
  levelUpInfo life = line(5, 120);
  // Cleansing ends so many kinds of spells.
  std::array<levelUpInfo, 3> skills{line(4, 60, 200), line(3, 2, 100), line(2, 40, 150)};

  // What it is worth, and how long a skill rests when it was used: tenths of a second.
  static constexpr levelUpInfo line(std::uint8_t level, std::uint16_t value, std::uint16_t rests = 0) {
    return {.usCurExp = 30,
            .usMaxExp = 100,
            .uiCurPropNum = 12,
            .uiCostPropNum = 3,
            .usResultValue = value,
            .usCDTime = rests,
            .ucCurLevel = level};
  }
};

}  // namespace peer
