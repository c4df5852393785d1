/*
 * Checks the mapping of server seats to screen seats and back, and the turning of points, so that
 * the player and his neighbour sit at the bottom wherever the server has put them.
 */
#include "fishing/world/seat_map.h"

#include <gtest/gtest.h>

TEST(SeatMap, ThePlayerAlwaysSitsAtTheBottom) {
  struct Case {
    int own;
    std::array<int, 4> onScreen;
  };
  for (const Case& c : {Case{0, {0, 1, 2, 3}}, Case{1, {0, 1, 2, 3}}, Case{2, {2, 3, 0, 1}},
                        Case{3, {2, 3, 0, 1}}, Case{-1, {-1, -1, -1, -1}}, Case{4, {-1, -1, -1, -1}}}) {
    const SeatMap seats(c.own);
    for (int seat = 0; seat < kSeats; ++seat) {
      const UserSeat place = seats.onScreen(seat);
      EXPECT_EQ(place, c.onScreen[static_cast<size_t>(seat)]) << c.own << " sees " << seat;
      // An own seat outside 0 to 3 leaves everybody at kNoSeat, which leads back to 0.
      EXPECT_EQ(seats.onServer(place), place == kNoSeat ? 0 : seat) << c.own;
    }
    EXPECT_EQ(seats.onScreen(-1), kNoSeat);
    EXPECT_EQ(seats.onScreen(4), kNoSeat);
    EXPECT_EQ(seats.onServer(kNoSeat), 0);
    EXPECT_FALSE(isTop(seats.onScreen(c.own)));
  }
}

TEST(SeatMap, PointsOfPlayersAtTheOtherEdgeAreTurned) {
  // Half a turn about the middle: 1136 - 100 = 1036 and 640 - 200 = 440.
  const engine::Vec2 point{100, 200}, turned{1036, 440};
  for (const int own : {0, 3}) {
    const SeatMap seats(own);
    for (int seat = 0; seat < kSeats; ++seat)
      EXPECT_EQ(seats.seenFrom(seat, point), seat / 2 == own / 2 ? point : turned) << own << " sees " << seat;
  }
}
