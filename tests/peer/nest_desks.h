// The desks of the dragon nest, which its hall lists and its room seats players at.
#pragma once

#include <array>
#include <cstdint>
#include <iterator>

namespace peer {

// How many sit at each before the player comes: he is let in at any of them.
// The number of a desk is that of its room × 100 + its place.
inline constexpr int kNestRoom = 25;
inline constexpr std::array<std::uint8_t, 9> kNestPlayers{3, 1, 0, 2, 3, 0, 1, 2, 0};

// −1: he has not chosen one.
inline int nestDesk(int roomId, std::uint32_t number) {
  const int place = static_cast<int>(number) - kNestRoom * 100;
  return roomId == kNestRoom && 0 <= place && place < std::ssize(kNestPlayers) ? place : -1;
}

}  // namespace peer
