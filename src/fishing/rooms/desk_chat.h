// What the players say: the window to write in, and the bubbles beside the cannons.
#pragma once

#include <cstdint>
#include <string>

#include "fishing/rooms/room_part.h"
#include "fishing/rooms/seats.h"
#include "net/protocol/desk_replies.h"

class DeskChat : public RoomPart {
 public:
  DeskChat(RoomFrame& frame, Seats& seats);

  void showPopChat();        // or tells why not
  void setPopChatOneTime();  // the player has said something
  void showUserChat(const std::string& message, UserSeat seat, int duration);  // in tenths of a second

  void reset() override;
  void build(engine::Node& layout) override;

 private:
  void dealDeskSIChat(const mtDeskCIChat& said);
  void dealDeskCRChat(const mtDeskCRChat& reply);

  Seats& seats_;
  std::int64_t stayStart_ = 0, lastChat_ = 0;  // by the wall clock
};
