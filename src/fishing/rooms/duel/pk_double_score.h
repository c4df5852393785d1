// Time in which a player's catches count double, on a badge beside his seat.
#pragma once

#include <array>

#include "core/countdown.h"
#include "fishing/rooms/room_part.h"
#include "fishing/rooms/seats.h"
#include "net/protocol/desk_bonus.h"

class PkDoubleScore : public RoomPart {
 public:
  PkDoubleScore(RoomFrame& frame, Seats& seats) : RoomPart(frame), seats_(seats) {}

  void dealDeskSIEffFishing(const mtDeskSIEffFishing& effect);  // something that a catch has set off

  void reset() override;
  void seated(const mtDeskSIUserInfo& user) override;
  void playerLeft(int seat) override { hideDoubleScoreEff(seat); }

 private:
  void showDoubleScoreEff(int seat, int seconds);
  void hideDoubleScoreEff(int seat);
  void updateDoubleScoreTimer();
  void updateDoubleScoreTime(int seat);
  engine::Node* badge(int seat) const;

  Seats& seats_;
  std::array<Countdown, kSeats> left_;
};
