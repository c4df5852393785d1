// After a gap in what the server has sent: all that moves is taken away, and the server is asked for the
// state of the sea.
#pragma once

#include <cstdint>

#include "fishing/rooms/net_waits.h"
#include "fishing/rooms/room_loading.h"
#include "fishing/rooms/room_part.h"
#include "net/protocol/desk_replies.h"

class RoomRestore : public RoomPart {
 public:
  RoomRestore(RoomFrame& frame, NetWaits& waits, RoomLoading& loading);

  void restoreBehindLoading();
  void sendRestore();
  // For what the room shows from the beginning and the server tells only when asked. A gap may have taken the
  // answers along, or newer news.
  static void askForAll(bool afterGap);

 private:
  void clearSea();
  void clearPopTips();  // and windows that go on by themselves
  void dealDeskCRRestore(const mtDeskCRRestore& reply);
  void checkFrame(const mtDeskCRCheckFrame& reply);

  NetWaits& waits_;
  RoomLoading& loading_;
};

// Whether the sea here and that of the server are too far apart. The client's frame is the one at which the
// server was asked.
bool hasDrifted(int now, std::uint16_t clientFrame, std::uint16_t serverFrame);
