// The race of the desk, the tasks of a new player, and the mark on those of the day.
#pragma once

#include <memory>

#include "fishing/rooms/desk_task.h"
#include "fishing/rooms/new_task.h"

class RoomTasks : public RoomPart {
 public:
  RoomTasks(RoomFrame& frame, Seats& seats, SidePanels& sidePanels, std::unique_ptr<DeskTask> race);

  bool hasDeskTask() const { return race_->isOn(); }

  void reset() override { lastDaily_ = 0; }
  void clear() override { lastDaily_ = 0; }
  void build(engine::Node& layout) override;

 private:
  void dealDailyTasks(const mtPtclHallTaskList_resp& list);
  void dealPtclHallActivityInfo(const mtPtclHallActivityInfo_resp& activity);
  void setTaskBtnTipsVisible(bool on) const;

  std::unique_ptr<DeskTask> race_;
  NewTask newTask_;
  int lastDaily_ = 0;  // the highest id of a task of the day that has come
};
