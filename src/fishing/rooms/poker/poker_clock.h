// How long a poker contest goes on, and how many cards the deck still has.
#pragma once

#include "fishing/rooms/contest/contest_clock.h"
#include "fishing/rooms/poker/poker_end.h"

class PokerClock : public RoomPart {
 public:
  PokerClock(RoomFrame& frame, const PokerEnd& end);

  int secondsLeft() const { return static_cast<int>(clock_.left()); }
  void stop() { clock_.stop(); }  // the contest is over

  void restored(const mtDeskCRRestore& reply) override;

 private:
  void updatePokerPoolInfo(int seconds);
  engine::Node* panel() const;

  ContestClock clock_;
};
