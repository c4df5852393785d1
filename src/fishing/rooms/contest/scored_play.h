// Shots and catches in rooms where bullets and points count.
#pragma once

#include <functional>

#include "fishing/rooms/catch_rules.h"
#include "fishing/rooms/catches.h"
#include "fishing/rooms/contest/seat_scores.h"
#include "fishing/rooms/shots.h"

// Holds the player's fire by the bullets of his score instead of letting him shoot what the server
// has yet to count.
class ScoredShots : public Shots {
 public:
  ScoredShots(RoomFrame& frame, Seats& seats, NetWaits& waits, Purse& gold, SeatScores& scores)
      : Shots(frame, seats, waits, gold), scores_(scores) {}

  // Shots without an answer are not yet taken off the score: with 3 bullets and 2 such shots one
  // more may go, with 3 the limit is reached.
  bool isCompBulletLimit() override { return scores_.own().bullets <= unansweredShots(); }
  std::function<void()> refused;  // the player shoots without a bullet

 protected:
  void onProcCompBulletLimit() override {
    Shots::onProcCompBulletLimit();
    if (refused) refused();
  }
  // The count in the message replaces the seat's own. Nothing is subtracted here, so an earlier
  // difference does not last.
  void handleAddBulletResult(const mtDeskCIBulletAdd& shot) override {
    scores_.bulletShot(shot.ucSeatId, shot.usCompBulletCnt);
  }

  SeatScores& scores_;
};

class ScoredCatches : public Catches {
 public:
  ScoredCatches(RoomFrame& frame, Seats& seats, Shots& shots, Locking& locking, Torpedoes& torpedoes,
                Purse& gold, Purse& diamonds, SeatScores& scores)
      : Catches(frame, seats, shots, locking, torpedoes, gold, diamonds), scores_(scores) {}

 protected:
  int handleFishingForOneFishCompscore(const mtDeskSIFishing& caught, int fish) override {
    const int points = asShown(caught.puiGold[1][fish]);
    scores_.earnPoints(caught.ucSeatId, points);
    return points;
  }
  void handleFishingCompBulletBack(const mtDeskSIFishing& caught) override {
    const int seat = caught.ucSeatId;
    // A seat number out of range gets an empty score from of(), whose isIn is false, so it stops
    // here.
    if (caught.ucFishingFlag == 1 && scores_.of(seat).isIn) scores_.bulletBack(seat);
  }

  SeatScores& scores_;
};
