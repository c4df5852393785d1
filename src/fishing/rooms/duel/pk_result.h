// The end of a duel: who has won, and what.
#pragma once

#include "fishing/rooms/contest/seat_scores.h"
#include "net/protocol/contest.h"
#include "ui/kit/sub_dialog.h"

class PkResult : public RoomPart {
 public:
  static constexpr int kItems = 3;  // winner, loser, then the one who hears it once more

  PkResult(RoomFrame& frame, const SeatScores& scores) : RoomPart(frame), scores_(scores) {}

  // Only once: a second one would pay again.
  void showPkEndToResult(const mtPtclCompResult_broadcast& result);

  void reset() override { isShown_ = false; }

 private:
  // With equal points the most bullets left win.
  bool decidedByBullets(const mtCompResultItem& own, const mtCompResultItem& other) const;

  const SeatScores& scores_;
  SubDialog dialog_{view()};
  bool isShown_ = false;
};
