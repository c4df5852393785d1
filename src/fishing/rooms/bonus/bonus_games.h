// Cards and wheels that the server lets a player turn, and how the others see it.
#pragma once

#include <memory>

#include "core/scene/windows.h"
#include "fishing/rooms/bonus/draw_tips.h"
#include "fishing/rooms/catches.h"
#include "fishing/rooms/purse.h"
#include "fishing/rooms/room_part.h"
#include "fishing/rooms/seats.h"
#include "net/protocol/desk_bonus.h"
#include "net/protocol/desk_replies.h"

class BonusGames : public RoomPart {
 public:
  BonusGames(RoomFrame& frame, Seats& seats, Catches& catches, Purse& gold);

  void reset() override;
  void clear() override;
  void playerLeft(int seat) override;

 private:
  void dealDeskSIOpenCardInfo(const mtDeskSIOpenCardInfo& offer);
  void dealDeskSIOpenCard(const mtDeskSIOpenCard& cards);
  void dealDeskSITurntableInfo(const mtDeskSITurntableInfo& offer);
  void openWheel(const mtDeskSITurntableInfo& offer);
  void dealDeskSITurntableAward(const mtDeskSITurntable& award);
  void takeAward(const mtDeskSITurntable& award);
  void holdBack(int gold);
  int cannonLevel() const;

  Seats& seats_;
  Catches& catches_;
  Purse& gold_;
  DrawTips tips_{view(), seats_, "TURNTABLE_SEAT", "TURNTABLE_", 120};
  std::unique_ptr<windows::OpenMark> cardsAreComing_;
  bool awaitsAward_ = false;  // of the own wheel
  bool isLastSpin_ = false;   // what is still seen of it
};
