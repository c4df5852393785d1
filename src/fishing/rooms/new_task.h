// The tasks of a new player, one after the other. Each is claimed as soon as it is complete.
#pragma once

#include "fishing/rooms/room_part.h"
#include "fishing/rooms/seats.h"
#include "fishing/rooms/side_panels.h"
#include "net/protocol/tasks.h"
#include "ui/kit/single_request.h"

class NewTask : public RoomPart {
 public:
  NewTask(RoomFrame& frame, Seats& seats, SidePanels& sidePanels);

  void dealPtclHallTaskList(const mtPtclHallTaskList_resp& list);
  void dealHallTaskFinished(int id);

  void reset() override;

 private:
  void paid(const mtPtclHallTaskRewards_resp& reply, int id);
  void dealHallTaskSchedule(const mtPtclHallTaskSchedule_bc& progress);
  bool isCurrent(int id) const { return tasks_.usNum > 0 && tasks_.kTask[0].iId == id; }
  void claim(int id);
  static void askForNext();
  void showNewTaskReward();
  void updateNewTaskReward() const;
  void setNewTaskCompleteTip(bool on) const;
  void completeNewTaskReward();
  void completeNewTaskSwitchToRoom2();

  Seats& seats_;
  SidePanels& sidePanels_;
  mtPtclHallTaskList_resp tasks_{};  // the first one is the current one
  SingleRequest<mtPtclHallTaskRewards_invoke> claim_;
  int refusals_ = 0;  // of the last claims
};
