// Into the room: it is built, the player logs in, and the first state of the sea lifts the curtain.
#pragma once

#include "fishing/rooms/net_waits.h"
#include "fishing/rooms/room_loading.h"
#include "fishing/rooms/room_part.h"
#include "fishing/rooms/room_restore.h"
#include "fishing/rooms/sea_state.h"
#include "fishing/rooms/seats.h"

class RoomLogin : public RoomPart {
 public:
  RoomLogin(RoomFrame& frame, NetWaits& waits, Seats& seats, SeaState& sea, RoomLoading& loading,
            RoomRestore& restore);

  void sendLoginRoom();

 private:
  void enter();
  bool loadLayout();
  void dealPtclLoginRoom(const mtPtclLoginRoom_resp& login);
  void leaveAgain(const mtPtclLoginRoom_resp& login);
  void accept(const mtPtclLoginRoom_resp& login);
  void refuse(const mtPtclLoginRoom_resp& login);
  void takeUpSea();

  NetWaits& waits_;
  Seats& seats_;
  RoomLoading& loading_;
  RoomRestore& restore_;
};
