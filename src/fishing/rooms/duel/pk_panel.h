// What both players of a duel have caught so far, and how long it goes on.
#pragma once

#include "fishing/rooms/contest/contest_clock.h"
#include "net/protocol/contest.h"
#include "ui/kit/sliding_panel.h"

class PkPanel : public RoomPart {
 public:
  explicit PkPanel(RoomFrame& frame);

  void stop() { clock_.stop(); }  // the duel is over

  void reset() override { panel_ = {}; }
  void load() override;
  void restored(const mtDeskCRRestore& reply) override;

 private:
  void showPkUsersInfoUI(const mtPtclCompRank_broadcast& ranks);
  void showPlayer(const mtCompRankItem& player, int side) const;

  ContestClock clock_;
  SlidingPanel panel_;
};

// Whether the first of the two is the local player, who stands at the left.
bool isOwnNick(const char* nickname);
