// The ways out of the room: the player's own, with a question, and the server's.
#pragma once

#include <memory>
#include <string>

#include "fishing/rooms/cannon/cannon_unlock.h"
#include "fishing/rooms/relief_gold.h"
#include "fishing/rooms/room_part.h"
#include "fishing/rooms/seats.h"
#include "net/protocol/desk_pushes.h"

class RoomExit : public RoomPart {
 public:
  // `unlock`: null where cannon levels can't be unlocked.
  RoomExit(RoomFrame& frame, Seats& seats, CannonUnlock* unlock, DeskRelief& relief);

  void showLeaveRoom();  // asks whether he means it
  void confirmLeaveRoom();
  static void sendLeaveRoom();
  static void sendCIPrixGiveUp();  // the player stays, but his contest is over
  static void inRoomSwitchToHall();
  // Straight into another room; `hallCard` is the one that the hall shows first when the player comes back.
  static void switchToRoom(int roomId, int hallCard);
  void onSwitchToRoom();
  std::string poolText() const;

  void beLeft() override;
  void resultOpens() override;

 private:
  bool hasReward() const;
  void closeOffer();  // of the third room
  std::string bankruptText() const;
  void dealDeskSIAutoLeave(const mtDeskSIAutoLeave& leave);

  Seats& seats_;
  CannonUnlock* unlock_;
  DeskRelief& relief_;
  std::weak_ptr<PopTips> question_;  // of a contest that may end meanwhile
};
