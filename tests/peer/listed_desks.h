// The desks that the hall lists, and at which their rooms seat the player.
#pragma once

#include <cstdint>
#include <iterator>
#include <span>

namespace peer {

inline constexpr int kFirstBay = 22, kNestRoom = 25;

// How many sit at each desk of a room before the player comes; he is let in wherever a seat is free.
inline std::span<const std::uint8_t> playersAt(int roomId) {
  static constexpr std::uint8_t kCalmBay[] = {1, 0, 4, 2, 3, 0, 1, 2, 0, 0, 3};
  static constexpr std::uint8_t kWideBay[] = {3, 4, 2, 4, 3, 1, 0, 4, 2, 3, 1};
  static constexpr std::uint8_t kGoldBay[] = {4, 4, 4, 4, 4, 4, 4, 4, 4, 4, 4};
  static constexpr std::uint8_t kNest[] = {3, 1, 0, 2, 3, 0, 1, 2, 0};
  constexpr std::span<const std::uint8_t> kRooms[] = {kCalmBay, kWideBay, kGoldBay, kNest};
  const int room = roomId - kFirstBay;
  return 0 <= room && room < std::ssize(kRooms) ? kRooms[room] : std::span<const std::uint8_t>();
}

// What the pool of a bay's desk holds by then.
inline std::int32_t jackpotAt(int place) {
  return 12'000 + 7'300 * place % 50'000;
}

// The number of a desk is that of its room × 100 + its place. −1: he has not chosen one.
inline int placeOf(int roomId, std::uint32_t number) {
  const int place = static_cast<int>(number) - roomId * 100;
  return 0 <= place && place < std::ssize(playersAt(roomId)) ? place : -1;
}

}  // namespace peer
