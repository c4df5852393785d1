/*
 * Passes on what the server says of tasks and works out whether the button of the daily ones bears
 * a mark. Tasks of a new player go to newTask_; those of the day and the activity steps only
 * change taskDot, which the listener in the constructor draws on the button. The daily list comes
 * in pages, and each asks for the next until a completed task is found or the list ends.
 */
#include "fishing/rooms/room_tasks.h"

#include <algorithm>
#include <span>
#include <utility>

#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/scene/windows.h"
#include "engine/named_nodes.h"
#include "ui/kit/red_dots.h"

namespace {

enum List { kNewPlayer = 1, kDaily = 2 };

}  // namespace

RoomTasks::RoomTasks(RoomFrame& frame, Seats& seats, SidePanels& sidePanels, std::unique_ptr<DeskTask> race)
    : RoomPart(frame), race_(std::move(race)), newTask_(frame, seats, sidePanels) {
  view().buttons({{"Image_liveness", BaseView::kPressSound, [] { windows::open(windows::kPopDayLiveness); },
                   BaseView::kShrinks}});
  view().onReply<mtPtclHallTaskList_resp>([this](const auto& list) {
    if (list.sResult != OK) return;
    if (list.iType == kNewPlayer) newTask_.dealPtclHallTaskList(list);
    if (list.iType == kDaily) dealDailyTasks(list);
  });
  view().onPush<mtPtclHallTaskFinished_bc>([this](const auto& task) {
    if (task.iType == kNewPlayer) newTask_.dealHallTaskFinished(task.iId);
    if (task.iType == kDaily) red_dots::set(&PlayerState::taskDot, true);
  });
  view().onReply<mtPtclHallActivityInfo_resp>(
      [this](const auto& activity) { dealPtclHallActivityInfo(activity); });
  red_dots::listen(view(), [this](red_dots::Dot dot, bool on) {
    if (dot == &PlayerState::taskDot) setTaskBtnTipsVisible(on);
  });
}

void RoomTasks::build(engine::Node& /*layout*/) {
  // The dot may have been set before this room had a button, so its present value is drawn here.
  setTaskBtnTipsVisible(UserData::getInstance().taskDot);
}

// The window of these tasks keeps the mark itself while it is open.

void RoomTasks::dealDailyTasks(const mtPtclHallTaskList_resp& list) {
  if (windows::isOpen(windows::kPopDayLiveness)) return;
  const std::span tasks(list.kTask, list.usNum);
  const bool isComplete = std::ranges::find(tasks, 1, &mtHallTaskListItem::ucState) != tasks.end();
  // Each page overwrites the dot, so the asking stops at the first page with a completed task; a
  // later page without one would put the mark out again.
  red_dots::set(&PlayerState::taskDot, isComplete);
  if (isComplete || list.ucIsOver || tasks.empty()) return;
  // After a page with the ids 1 to 10 the next is asked for with 10; if that brings nothing above
  // 10, the asking ends.
  const int last = std::ranges::max(tasks, {}, &mtHallTaskListItem::iId).iId;
  if (last <= lastDaily_) return;  // nothing new: there is no next page
  lastDaily_ = last;
  SceneMgr::getInstance().send(mtPtclHallTaskList_invoke{kDaily, last});
}

void RoomTasks::dealPtclHallActivityInfo(const mtPtclHallActivityInfo_resp& activity) {
  if (windows::isOpen(windows::kPopDayLiveness)) return;
  const std::span steps(activity.kStep, static_cast<std::size_t>(std::max(activity.iNum, 0)));
  // With a score of 60, a step in state 0 counts if its condition is 60, but not if it is 80.
  const bool isReached = std::ranges::any_of(steps, [&activity](const mtHallActivityInfo& step) {
    return step.ucState == 0 && step.iCondition <= activity.iActivityScore;
  });
  if (isReached) red_dots::set(&PlayerState::taskDot, true);
}

void RoomTasks::setTaskBtnTipsVisible(bool on) const {
  engine::setVisible(layout(), "Image_liveness/Image_tip", on);
}
