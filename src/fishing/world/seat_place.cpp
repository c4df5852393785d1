/*
 * Finds a seat's cannon through the room that FishMgr holds, for effects that start there.
 */
#include "fishing/world/seat_place.h"

std::optional<SeatPlace> seatPlace(int seat) {
  const Room* const room = FishMgr::getInstance().room();
  if (!room) return std::nullopt;
  const SeatMap& seats = room->seats();
  // Before the login this is still −1; `onScreen` then gives kNoSeat and the result is empty.
  if (seat == kOwnSeat) seat = seats.own();
  const UserSeat place = seats.onScreen(seat);
  PaoTai* const cannon = place == kNoSeat ? nullptr : room->getPaoByUserSeat(place);
  if (!cannon) return std::nullopt;
  return SeatPlace{cannon, cannon->position(), seats.isOwn(seat)};
}

engine::Vec2 skillPlace(const SeatPlace& seat, int skillId) {
  const Room* const room = FishMgr::getInstance().room();
  return seat.isOwn && room ? room->getSkillPos(skillId) : seat.position;
}
