// The race of a desk at which points count: they are among its rewards.
#pragma once

#include "fishing/rooms/contest/seat_scores.h"
#include "fishing/rooms/desk_task.h"
#include "fishing/rooms/purse.h"

class MatchTask : public DeskTask {
 public:
  MatchTask(RoomFrame& frame, Seats& seats, SidePanels& sidePanels, SkillBar& skillBar, SeatScores& scores,
            Purse& points)
      : DeskTask(frame, seats, sidePanels, skillBar), scores_(scores), points_(points) {}

 protected:
  void credit(std::span<const mtGoodsVal> rewards) override;
  void showTaskRewardResult(engine::Node& panel, int winner) const override;

 private:
  void earnPoints(int points);

  SeatScores& scores_;
  Purse& points_;  // on their way to the counter
};
