// The race of the desk: who catches the wanted fish first gets the reward.
#pragma once

#include <array>
#include <span>

#include "core/countdown.h"
#include "fishing/rooms/room_part.h"
#include "fishing/rooms/seats.h"
#include "fishing/rooms/side_panels.h"
#include "fishing/rooms/skills/skill_bar.h"
#include "net/protocol/desk_pushes.h"

class DeskTask : public RoomPart {
 public:
  DeskTask(RoomFrame& frame, Seats& seats, SidePanels& sidePanels, SkillBar& skillBar);

  bool isOn() const { return isAnnounced_ || sidePanels_.isUp(SidePanel::deskTask); }

  virtual void showTaskReward();
  virtual void handleTaskRewardResult(const mtDeskSITaskResult& result);
  virtual void removeTaskReward();
  void resetTaskRank() const;

  void reset() override;
  void build(engine::Node& layout) override;
  void load() override;
  void clear() override;
  void playerLeft(int serverSeat) override { showRank(serverSeat, 0); }

 protected:
  // The player has won these: the server has paid them.
  virtual void credit(std::span<const mtGoodsVal> rewards);
  virtual void showTaskRewardResult(engine::Node& panel, int winner) const;

  Seats& seats_;

 private:
  void dealDeskSITaskInfo(const mtDeskSITaskInfo& task);
  void updateFishingReward(const mtDeskSITaskInfo& task) const;
  void updateTaskTimer();
  void updateTaskRank(const mtDeskSITaskRank& ranks) const;
  void showRank(int seat, int rank) const;
  void showResult(int winner) const;
  void showTaskNotice();

  SidePanels& sidePanels_;
  SkillBar& skillBar_;
  Countdown left_;
  std::array<mtGoodsVal, 3> rewards_{};
  engine::Vec2 middle_, apart_;  // of the kinds of fish on the panel: often three, in the middle at any rate
  bool isAnnounced_ = false;
};
