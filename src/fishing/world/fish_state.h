// What the sea is doing, and the kinds of rooms.
#pragma once

enum class FishState : int {
  idle = 0,           // no clock
  normal = 1,         // fish are born from the room's timeline
  tidePrepare = 2,    // the fish on screen are run out, a tide follows
  tide = 3,           // fish are born from a formation; afterwards the timeline goes on
  normalPrepare = 4,  // the fish on screen are run out, a new timeline follows
  dragonStart = 5,
  dragonNextWave = 6,
  dragonFight = 7,
};

enum class RoomType : int {
  normal = 0,
  prix = 1,
  quickMatch = 2,
  desk = 3,  // entered by desk or guild
  dragonNest = 4,
  seaMap = 5,
  duel = 6,
  poker = 7,
  knockout = 8,
  challenge = 9,
};
RoomType roomTypeOf(int roomId);
// Rooms in which the catches count points, and coins show them.
constexpr bool countsScore(RoomType type) {
  return type == RoomType::quickMatch || type == RoomType::duel || type == RoomType::knockout ||
         type == RoomType::challenge;
}
