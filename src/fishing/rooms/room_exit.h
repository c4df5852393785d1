// The ways out of the room: the player's own, with a question, and the server's.
#pragma once

#include "fishing/rooms/cannon_unlock.h"
#include "fishing/rooms/relief_gold.h"
#include "fishing/rooms/room_part.h"
#include "fishing/rooms/seats.h"
#include "net/protocol/desk_pushes.h"

class RoomExit : public RoomPart {
 public:
  RoomExit(RoomFrame& frame, Seats& seats, CannonUnlock& unlock, DeskRelief& relief);

  void showLeaveRoom();  // asks whether he means it
  void confirmLeaveRoom();
  static void sendLeaveRoom();
  static void inRoomSwitchToHall();
  void onSwitchToRoom();

 private:
  bool hasReward() const;
  std::string bankruptText() const;
  static void switchToRoom(int roomId, int hallCard);
  void dealDeskSIAutoLeave(const mtDeskSIAutoLeave& leave);

  Seats& seats_;
  CannonUnlock& unlock_;
  DeskRelief& relief_;
};
