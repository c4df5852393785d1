// A quick match: the whole desk against the clock. A list at the side tells who leads.
#pragma once

#include <optional>

#include "fishing/rooms/contest/contest_clock.h"
#include "fishing/rooms/contest/empty_stock.h"
#include "fishing/rooms/contest/start_countdown.h"
#include "fishing/rooms/side_panels.h"
#include "net/protocol/contest.h"
#include "ui/kit/sub_dialog.h"

class MatchQuick : public RoomPart {
 public:
  MatchQuick(RoomFrame& frame, Seats& seats, SidePanels& sidePanels, SeatScores& scores,
             const StartCountdown& start);

  void reset() override;
  void load() override;
  void brush() override;
  void started();  // the countdown is over

 private:
  void procQuickTimer(int seconds) const;
  void procRankItems(const mtPtclCompRank_broadcast& ranks);
  void dealPtclCompResultBc(const mtPtclCompResult_broadcast& result);
  void showQuickResultRank(mtPtclCompResult_broadcast result);
  void leaveResult();

  SidePanels& sidePanels_;
  const StartCountdown& start_;
  ContestClock clock_{frame_, "updateQuickTimer", [this](int seconds) { procQuickTimer(seconds); }};
  EmptyStock emptyStock_;
  SubDialog result_{view()};
  std::optional<mtPtclCompResult_broadcast> early_;  // it has ended before the player could begin
  bool isLoaded_ = false, rankShown_ = false, quickResultClosable_ = false;
};
