/*
 * Keeps a player's tasks and the boxes that their points open. Catches and other deeds go through
 * add, which raises the tasks they match and reports progress and completion. A finished task
 * waits until reward pays it out, and the points among its rewards raise the score that open
 * compares with each box. Newcomer tasks come one after the other, while daily ones run side by
 * side and start afresh with beginDay.
 */
#include "tests/peer/fishing/player_tasks.h"

#include <algorithm>
#include <iterator>
#include <span>
#include <string_view>

#include "core/field_text.h"
#include "core/goods.h"

namespace peer {
namespace {

using enum PlayerTasks::Goal;
// A task goes through these in order and never skips kReady, so it pays out once.
enum State : std::uint8_t { kUnderWay, kReady, kTaken };

mtHallTaskListItem task(int id, PlayerTasks::Goal goal, int count, int fishId, mtGoodsVal reward,
                        std::string_view text) {
  mtHallTaskListItem item{
      .iId = id, .iTaskArg = goal, .iCondition = count, .usRwNum = 1, .iTaskValue = fishId};
  item.kRewards[0] = reward;
  putText(item.pcDesc, text);
  return item;
}

// Each brings points, too; their sum opens the boxes.
mtHallTaskListItem daily(int id, PlayerTasks::Goal goal, int count, std::uint32_t gold, std::uint32_t points,
                         std::string_view text, int done = 0) {
  mtHallTaskListItem item = task(id, goal, count, 0, {kGold, gold}, text);
  item.kRewards[item.usRwNum++] = {kLiveness, points};
  item.iCurVal = done;
  // A task that is done from the start can be claimed at once, without any push: 3 of 3 is ready
  // straight away.
  if (done >= count) item.ucState = kReady;
  return item;
}

// Daily tasks about other deeds carry the value 0, so a fish with any other id leaves them alone.
bool counts(const mtHallTaskListItem& item, const Catch& caught) {
  return item.iTaskArg == kCatchAny || item.iTaskValue == caught.fish.fishId;
}

}  // namespace

// The order counts: newcomer tasks are taken up from the top, and ids must rise within a type
// because list goes on after the last id. The score starts at 25, and the three daily tasks that
// are ready at once bring 20, 30 and 10. That makes 85, enough for the boxes at 20, 50 and 80 but
// not for the one at 120.
PlayerTasks::PlayerTasks(World& world)
    : world_(world),
      tasks_{{kNewcomer, task(1, kCatchKind, 5, 1, {kGold, 500}, "Catch 5 sardines")},
             {kNewcomer, task(2, kCatchKind, 5, 3, {kDiamond, 5}, "Catch 5 blue tangs")},
             {kNewcomer, task(3, kCatchAny, 30, 0, {kGold, 3000}, "Catch 30 fish")},
             {kDaily, daily(11, kComeBack, 1, 500, 20, "Come to the sea today", 1)},
             {kDaily, daily(12, kCatchAny, 20, 1000, 10, "Catch 20 fish")},
             {kDaily, daily(13, kCatchAny, 100, 3000, 20, "Catch 100 fish")},
             {kDaily, daily(14, kSpinWheel, 1, 2000, 10, "Spin the lucky wheel")},
             {kDaily, daily(15, kPlayPrix, 1, 2000, 10, "Play in the grand prix")},
             {kDaily, daily(16, kPlayChallenge, 1, 2000, 10, "Take up a challenge")},
             {kDaily, daily(17, kCatchAny, 200, 4000, 10, "Catch 200 fish")},
             {kDaily, daily(18, kComeBack, 3, 800, 30, "Bring a hat, a net and patience", 3)},
             {kDaily, daily(19, kCatchAny, 300, 5000, 20, "Catch 300 fish")},
             {kDaily, daily(20, kCatchAny, 500, 8000, 20, "Catch 500 fish")},
             {kDaily, daily(21, kCatchAny, 1000, 20000, 30, "Catch 1000 fish")},
             {kDaily, daily(22, kComeBack, 1, 500, 10, "Come aboard", 1)}},
      activity_{.iActivityScore = 25,
                .iNum = 4,
                .kStep = {{1, 20, 0, 1, {{kGold, 1000}}},
                          {2, 50, 0, 2, {{kGold, 2000}, {3, 2}}},
                          {3, 80, 0, 2, {{kDiamond, 10}, {4, 2}}},
                          {4, 120, 0, 3, {{kGold, 20000}, {kDiamond, 20}, {6, 1}}}}} {}

void PlayerTasks::beginDay() {
  // A fresh object serves as the pattern. Both lists have the same order, so an index means the
  // same task in each. Newcomer tasks keep their progress; daily rewards that weren't claimed are
  // gone, and the boxes are closed again.
  const PlayerTasks first(world_);
  for (std::size_t i = 0; i < tasks_.size(); ++i)
    if (tasks_[i].type == kDaily) tasks_[i] = first.tasks_[i];
  activity_ = first.activity_;
}

bool PlayerTasks::isCurrent(const Task& task) const {
  if (task.type == kDaily) return true;
  // A newcomer task that is ready but not claimed still holds up the next one. The comparison is
  // by address, so the task passed in must be an element of tasks_ and not a copy.
  const auto first = std::ranges::find_if(
      tasks_, [&](const Task& each) { return each.type == task.type && each.item.ucState != kTaken; });
  return first != tasks_.end() && &*first == &task;
}

// Ten in a page.
mtPtclHallTaskList_resp PlayerTasks::list(const mtPtclHallTaskList_invoke& request) const {
  mtPtclHallTaskList_resp reply{.sResult = OK, .iType = request.iType, .iIdLast = request.iIdLast};
  reply.ucIsOver = request.iType == kDaily;
  for (const Task& each : tasks_) {
    if (each.type != request.iType || each.item.iId <= request.iIdLast || !isCurrent(each)) continue;
    // Looked at only when another task would follow, so a list that fits exactly is still marked
    // as over. The twelve daily tasks go out as 11 to 20, not over, then 21 and 22, over.
    if (reply.usNum == std::size(reply.kTask)) {
      reply.ucIsOver = 0;
      break;
    }
    reply.kTask[reply.usNum++] = each.item;
  }
  // Newcomer lists end this way: the current task goes out as not over, and the request after it
  // finds nothing.
  if (reply.usNum == 0) reply.ucIsOver = 1;
  return reply;
}

template <class Reply, class Item>
void PlayerTasks::give(const Item& item, Reply& reply) {
  // Adds to whatever the reply already holds and pays each reward into the world at the same time,
  // so call it once and only after the claim has been accepted.
  for (const mtGoodsVal& reward : std::span(item.kRewards, item.usRwNum)) {
    reply.kRewards[reply.usNum++] = reward;
    world_.earn(reward);
  }
}

mtPtclHallTaskRewards_resp PlayerTasks::reward(int taskId) {
  mtPtclHallTaskRewards_resp reply{.sResult = FAIL_REGAWARD_NULL, .iId = taskId};
  const auto found = std::ranges::find_if(tasks_, [=](const Task& each) { return each.item.iId == taskId; });
  if (found == tasks_.end()) return reply;
  mtHallTaskListItem& item = found->item;
  reply.sResult = item.ucState == kReady   ? OK
                  : item.ucState == kTaken ? FAIL_HALL_TASK_RW_GIVEN
                                           : FAIL_HALL_TASK_NOT_FINISH;
  if (reply.sResult != OK) return reply;
  // Marks it before paying, so a second claim is refused; for a newcomer task this also makes the
  // next one current.
  item.ucState = kTaken;
  give(item, reply);
  for (const mtGoodsVal& reward : std::span(reply.kRewards, reply.usNum))
    if (reward.usType == kLiveness) activity_.iActivityScore += static_cast<std::int32_t>(reward.uiNum);
  return reply;
}

mtPtclHallActivityRewards_resp PlayerTasks::open(int boxId) {
  mtPtclHallActivityRewards_resp reply{.sResult = FAIL_REGAWARD_NULL, .iId = boxId};
  for (mtHallActivityInfo& box : std::span(activity_.kStep, static_cast<std::size_t>(activity_.iNum))) {
    if (box.iId != boxId) continue;
    // For a box, state 1 means taken, unlike for a task, where 1 is kReady. The score is compared
    // but not spent, so one sum can open all the boxes.
    reply.sResult = box.ucState == 1                            ? FAIL_HALL_TASK_RW_GIVEN
                    : activity_.iActivityScore < box.iCondition ? FAIL_HALL_TASK_NOT_FINISH
                                                                : OK;
    if (reply.sResult != OK) continue;
    box.ucState = 1;
    give(box, reply);
  }
  return reply;
}

void PlayerTasks::count(const std::vector<Catch>& caught) {
  add([&](const mtHallTaskListItem& item) {
    return std::ranges::count_if(caught, [&](const Catch& one) { return counts(item, one); });
  });
}

void PlayerTasks::count(Goal reached) {
  // The comparison gives true or false, which add turns into a step of 1 or 0.
  add([=](const mtHallTaskListItem& item) { return item.iTaskArg == reached; });
}

template <class F>
void PlayerTasks::add(F more) {
  for (Task& each : tasks_) {
    mtHallTaskListItem& item = each.item;
    if (item.ucState != kUnderWay || !isCurrent(each)) continue;
    const int before = item.iCurVal;
    // Stops at the goal: 18 of 20 and a catch of 5 gives 20. What is left over isn't passed on to
    // the next newcomer task, which becomes current only once this one is claimed.
    item.iCurVal = std::min(before + static_cast<int>(more(item)), item.iCondition);
    if (item.iCurVal == before) continue;
    progressed({item.iId, item.iCurVal});
    if (item.iCurVal < item.iCondition) continue;
    // Set before finished is called, so the task already reads as ready to whoever is told, and
    // later catches pass it by.
    item.ucState = kReady;
    finished({each.type, item.iId});
  }
}

}  // namespace peer
