/*
 * Converts between server seats and screen seats, which differ by half a turn when the local
 * player has server seat 2 or 3.
 */
#include "fishing/world/seat_map.h"

namespace {

bool isSeat(int seat) {
  return 0 <= seat && seat < kSeats;
}
// Swaps 0 with 2 and 1 with 3. It undoes itself, so it serves both directions.
int turned(int seat) {
  return (seat + kSeats / 2) % kSeats;
}

}  // namespace

SeatMap::SeatMap(int ownServerSeat) : own_(isSeat(ownServerSeat) ? ownServerSeat : -1) {}

UserSeat SeatMap::onScreen(int serverSeat) const {
  if (own_ < 0 || !isSeat(serverSeat)) return kNoSeat;
  return static_cast<UserSeat>(isTurned() ? turned(serverSeat) : serverSeat);
}

int SeatMap::onServer(UserSeat seat) const {
  if (own_ < 0 || !isSeat(seat)) return 0;
  return isTurned() ? turned(seat) : seat;
}

// An unknown seat is not at the top, so its point stays unchanged.
engine::Vec2 SeatMap::seenFrom(int serverSeat, engine::Vec2 point) const {
  return isTop(onScreen(serverSeat)) ? throughMiddle(point) : point;
}

engine::Vec2 seatAnchor(UserSeat seat) {
  constexpr engine::Vec2 kAnchors[kSeats] = {{318, 0}, {818, 0}, {818, 640}, {318, 640}};
  return isSeat(seat) ? kAnchors[seat] : engine::Vec2{};
}
