// The end of a duel: who has won, and what.
#pragma once

#include "fishing/rooms/room_part.h"
#include "net/protocol/contest.h"
#include "ui/kit/sub_dialog.h"

class PkResult : public RoomPart {
 public:
  static constexpr int kItems = 3;  // winner, loser, then the one who hears it once more

  explicit PkResult(RoomFrame& frame) : RoomPart(frame) {}

  // Only once: a second one would pay again.
  void showPkEndToResult(const mtPtclCompResult_broadcast& result);

  void reset() override { isShown_ = false; }

 private:
  SubDialog dialog_{view()};
  bool isShown_ = false;
};
