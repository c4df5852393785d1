// The end of a poker contest: the wait for the others, and the table of hands.
#pragma once

#include "fishing/rooms/room_part.h"
#include "net/protocol/contest.h"
#include "ui/kit/sub_dialog.h"

class PokerEnd : public RoomPart {
 public:
  explicit PokerEnd(RoomFrame& frame) : RoomPart(frame) {}

  // The player has nothing left to do: his hand is complete, or his bullets are used up.
  void showPokerEndToWait(bool outOfBullets, int secondsLeft);
  void closePokerEndToWait() { wait_.close(); }
  bool isWaiting() const { return wait_.isOpen(); }
  void showTime(int seconds) const;

  void showPokerEndToResult(const mtPtclCompResult_broadcast& result);

  void reset() override;

 private:
  SubDialog wait_{view()}, table_{view()};
};
