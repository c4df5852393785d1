// A challenge: as many points as possible, as long as it is open. Its time goes on from one try to the next.
#pragma once

#include "fishing/rooms/contest/contest_clock.h"
#include "fishing/rooms/side_panels.h"
#include "net/protocol/challenge.h"
#include "ui/kit/sub_dialog.h"

class MatchChallenge : public RoomPart {
 public:
  MatchChallenge(RoomFrame& frame, SidePanels& sidePanels);

  void reset() override { result_.close(); }
  void load() override;
  void brush() override;
  void loggedIn(const mtPtclLoginRoom_resp& login) override;

 private:
  void updateTzsTimer(int seconds) const;
  void showTzsResult(const mtPtclChallengeResult_bc& result);
  void onRestartTzs();

  SidePanels& sidePanels_;
  ContestClock clock_{frame_, "FishAlternateMatchUpdateTzsTimer",
                      [this](int seconds) { updateTzsTimer(seconds); }};
  SubDialog result_{view()};
  mtGoodsVal nextCost_{};
};
