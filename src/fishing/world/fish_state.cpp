/*
 * Turns a room id into its kind by searching a table of id ranges.
 */
#include "fishing/world/fish_state.h"

#include <algorithm>
#include <iterator>

RoomType roomTypeOf(int roomId) {
  struct Rooms {
    int first, last;
    RoomType type;
  };
  // Both ends of a range belong to it, and a kind may have several: 30 and 41 are both duels.
  constexpr Rooms kRooms[] = {
      {11, 11, RoomType::prix},       {12, 21, RoomType::quickMatch}, {22, 24, RoomType::desk},
      {25, 25, RoomType::dragonNest}, {26, 26, RoomType::desk},       {27, 27, RoomType::dragonNest},
      {28, 29, RoomType::seaMap},     {30, 32, RoomType::duel},       {33, 35, RoomType::poker},
      {36, 38, RoomType::knockout},   {39, 41, RoomType::duel},       {42, 44, RoomType::poker},
      {45, 47, RoomType::knockout},   {48, 67, RoomType::challenge},
  };
  const auto found = std::ranges::find_if(
      kRooms, [=](const Rooms& rooms) { return rooms.first <= roomId && roomId <= rooms.last; });
  // Ids outside the ranges, such as 10 or 68, count as normal.
  return found == std::end(kRooms) ? RoomType::normal : found->type;
}
