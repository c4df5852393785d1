// The prix: the player's points and bullets stand apart, for his shots cost gold. It ends with his last
// bullet, or when he gives it up.
#pragma once

#include <optional>

#include "fishing/rooms/contest/seat_scores.h"
#include "fishing/rooms/purse.h"
#include "fishing/rooms/side_panels.h"
#include "net/protocol/contest.h"
#include "ui/kit/sub_dialog.h"

class MatchPrix : public RoomPart {
 public:
  MatchPrix(RoomFrame& frame, Seats& seats, SidePanels& sidePanels, SeatScores& scores, Purse& points);

  void onGiveUpPrixChallenge();

  void reset() override;
  void load() override;
  void brush() override;
  void clear() override;
  void refresh() override;

 private:
  void dealPtclAutoPrixResultBc(const mtPtclAutoPrixResult_bc& result);
  void waitForResult();
  void showPrixResult(const mtPtclAutoPrixResult_bc& result);
  void showSum(const mtPtclAutoPrixResult_bc& result);
  void showRank(int rank);
  void showButtons(const mtGoodsVal& cost);
  void showBest(int points);
  void onRestartPrix();

  Seats& seats_;
  SidePanels& sidePanels_;
  SeatScores& scores_;
  Purse& points_;  // on their way to the counter
  SubDialog giveUp_{view()}, result_{view()};
  bool prixResultMayShow_ = true;  // not while the player is being told that he has given up
  std::optional<mtPtclAutoPrixResult_bc> storedPrixResult_;  // it has come meanwhile
  mtGoodsVal nextCost_{};
};
