// The poker room: fish drop cards, and the best hand of five wins.
#pragma once

#include "fishing/rooms/contest/seat_scores.h"
#include "fishing/rooms/contest/start_countdown.h"
#include "fishing/rooms/fish_alternate_normal.h"
#include "fishing/rooms/poker/poker_clock.h"
#include "fishing/rooms/poker/poker_end.h"
#include "fishing/rooms/poker/poker_hands.h"
#include "fishing/rooms/poker/poker_table.h"

// Owns the parts of the poker room and links them by reference: the hands read bullet counts from
// the scores, and the clock passes its seconds on to the end notice. Messages about dropped cards,
// hands, taken cards and results come in through the deal methods.
class FishAlternatePoker : public FishAlternateNormal {
 public:
  FishAlternatePoker()
      : FishAlternateNormal(
            {.layout = "FishAlternatePoker.csb", .sheets = "gdhpk", .marksEmptySeats = false}) {}

 protected:
  std::unique_ptr<Shots> makeShots() override;
  std::unique_ptr<Catches> makeCatches() override;
  void addParts() override;

 private:
  void dealDeskSIDropPoker(const mtDeskSIDropPoker& drop);
  void dealDeskSIUserPoker(const mtDeskSIUserPoker& cards);
  void dealDeskSISelectPoker(const mtDeskSISelectPoker& taken);
  void handComplete(int seat);  // if it is
  void ranOut(int seat);
  void watchProgress();
  void checkFinished();
  void waitForOthers(bool outOfBullets);
  void dealPtclCompResultBc(const mtPtclCompResult_broadcast& result);

  // Members are built from top to bottom, and those below take references to scores_ and end_, so
  // these two must stand before their users.
  SeatScores scores_{frame_, seats_, {}};
  PokerTable table_{frame_, seats_};
  PokerHands hands_{frame_, seats_, scores_};
  PokerEnd end_{frame_};
  PokerClock clock_{frame_, end_};
  StartCountdown countdown_{frame_, "pirate_go.ogg"};
};
