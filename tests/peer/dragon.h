// What the hall of the dragon nest and its fights have in common: the player's dragon and the desks.
#pragma once

#include <array>
#include <cstdint>
#include <iterator>

#include "net/protocol/dragon_nest.h"

namespace peer {

// Its life and its three skills for the team: raised in the hall, of use in the fights.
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

// How many sit at the nest's desks before the player comes: he is let in at any of them.
// The number of a desk is that of its room × 100 + its place.
inline constexpr int kNestRoom = 25;
inline constexpr std::array<std::uint8_t, 9> kNestPlayers{3, 1, 0, 2, 3, 0, 1, 2, 0};

// −1: he has not chosen one.
inline int nestDesk(int roomId, std::uint32_t number) {
  const int place = static_cast<int>(number) - kNestRoom * 100;
  return roomId == kNestRoom && 0 <= place && place < std::ssize(kNestPlayers) ? place : -1;
}

}  // namespace peer
