/*
 * Checks which type of room belongs to an id, with ids chosen on both sides of some borders, such
 * as 10 and 11 or 67 and 68; outside the special ranges, 0 and 68 alike give a normal room.
 */
#include <gtest/gtest.h>

#include "fishing/world/fish_state.h"

TEST(RoomTypes, FollowTheRoomId) {
  struct Case {
    int room;
    RoomType type;
  };
  for (const Case& c :
       {Case{0, RoomType::normal}, Case{10, RoomType::normal}, Case{11, RoomType::prix},
        Case{21, RoomType::quickMatch}, Case{24, RoomType::desk}, Case{25, RoomType::dragonNest},
        Case{26, RoomType::desk}, Case{27, RoomType::dragonNest}, Case{29, RoomType::seaMap},
        Case{32, RoomType::duel}, Case{33, RoomType::poker}, Case{38, RoomType::knockout},
        Case{41, RoomType::duel}, Case{44, RoomType::poker}, Case{47, RoomType::knockout},
        Case{67, RoomType::challenge}, Case{68, RoomType::normal}})
    EXPECT_EQ(roomTypeOf(c.room), c.type) << c.room;
}
