#include "tests/peer/fishing/player_tasks.h"

#include <algorithm>
#include <iterator>
#include <string_view>

#include "core/goods.h"

namespace peer {
namespace {

enum Goal : int { kCatchAny = 3, kCatchKind = 14 };
enum State : std::uint8_t { kUnderWay, kReady, kTaken };
constexpr std::int16_t kNotDone = -153, kAlreadyTaken = -154, kNoSuchReward = -159;

mtHallTaskListItem task(int id, Goal goal, int count, int fishId, mtGoodsVal reward, std::string_view text) {
  mtHallTaskListItem item{
      .iId = id, .iTaskArg = goal, .iCondition = count, .usRwNum = 1, .iTaskValue = fishId};
  item.kRewards[0] = reward;
  text.copy(item.pcDesc, sizeof item.pcDesc - 1);
  return item;
}

bool counts(const mtHallTaskListItem& item, const Catch& caught) {
  return item.iTaskArg == kCatchAny || item.iTaskValue == caught.fish.fishId;
}

}  // namespace

PlayerTasks::PlayerTasks(World& world)
    : world_(world),
      tasks_{{kNewcomer, task(1, kCatchKind, 5, 1, {kGold, 500}, "Catch 5 sardines")},
             {kNewcomer, task(2, kCatchKind, 5, 3, {kDiamond, 5}, "Catch 5 blue tangs")},
             {kNewcomer, task(3, kCatchAny, 30, 0, {kGold, 3000}, "Catch 30 fish")},
             {kDaily, task(11, kCatchAny, 20, 0, {kGold, 1000}, "Catch 20 fish")},
             {kDaily, task(12, kCatchKind, 2, 12, {kDiamond, 5}, "Catch 2 turtles")}} {}

bool PlayerTasks::isCurrent(const Task& task) const {
  if (task.item.ucState == kTaken) return false;
  const auto first = std::ranges::find_if(
      tasks_, [&](const Task& each) { return each.type == task.type && each.item.ucState != kTaken; });
  return task.type == kDaily || &*first == &task;
}

mtPtclHallTaskList_resp PlayerTasks::list(const mtPtclHallTaskList_invoke& request) const {
  mtPtclHallTaskList_resp reply{.sResult = 1, .iType = request.iType, .iIdLast = request.iIdLast};
  for (const Task& each : tasks_)
    if (each.type == request.iType && each.item.iId > request.iIdLast && isCurrent(each))
      reply.kTask[reply.usNum++] = each.item;
  reply.ucIsOver = request.iType == kDaily || reply.usNum == 0;
  return reply;
}

mtPtclHallTaskRewards_resp PlayerTasks::reward(int taskId) {
  mtPtclHallTaskRewards_resp reply{.sResult = kNoSuchReward, .iId = taskId};
  const auto found = std::ranges::find_if(tasks_, [=](const Task& each) { return each.item.iId == taskId; });
  if (found == tasks_.end()) return reply;
  mtHallTaskListItem& item = found->item;
  reply.sResult = item.ucState == kReady ? 1 : item.ucState == kTaken ? kAlreadyTaken : kNotDone;
  if (reply.sResult != 1) return reply;
  item.ucState = kTaken;
  for (int i = 0; i < item.usRwNum; ++i) {
    reply.kRewards[reply.usNum++] = item.kRewards[i];
    world_.goods[item.kRewards[i].usType] += item.kRewards[i].uiNum;
  }
  return reply;
}

mtPtclHallActivityInfo_resp PlayerTasks::activity() const {
  constexpr int kForTask = 50;
  mtPtclHallActivityInfo_resp reply{.iNum = 2};
  for (const Task& each : tasks_)
    if (each.type == kDaily && each.item.ucState == kTaken) reply.iActivityScore += kForTask;
  reply.kStep[0] = {.iId = 1, .iCondition = 50, .usRwNum = 1, .kRewards = {{kGold, 1000}}};
  reply.kStep[1] = {.iId = 2, .iCondition = 100, .usRwNum = 1, .kRewards = {{kDiamond, 10}}};
  return reply;
}

void PlayerTasks::count(const std::vector<Catch>& caught) {
  for (Task& each : tasks_) {
    mtHallTaskListItem& item = each.item;
    if (item.ucState != kUnderWay || !isCurrent(each)) continue;
    const int before = item.iCurVal;
    const auto more = std::ranges::count_if(caught, [&](const Catch& one) { return counts(item, one); });
    item.iCurVal = std::min(before + static_cast<int>(more), item.iCondition);
    if (item.iCurVal == before) continue;
    progressed({item.iId, item.iCurVal});
    if (item.iCurVal < item.iCondition) continue;
    item.ucState = kReady;
    finished({each.type, item.iId});
  }
}

}  // namespace peer
