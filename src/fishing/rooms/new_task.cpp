/*
 * Leads a new player through his tasks in a loop with the server: a list comes, its first task is
 * shown and claimed once it is complete, and the reply leads to a request for the next list.
 * tasks_ holds the newest list, and news of a task other than its first is dropped. Named timers
 * on the view space out the steps, so reset() has to cancel them. An empty list that is marked as
 * over ends the loop.
 */
#include "fishing/rooms/new_task.h"

#include <string>
#include <utility>

#include "core/format.h"
#include "core/resource_mgr.h"
#include "core/scene/scene_mgr.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"
#include "engine/named_nodes.h"
#include "engine/timers.h"
#include "fishing/rooms/room_exit.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/fish_mgr.h"
#include "ui/kit/received_goods.h"
#include "ui/kit/slam.h"
#include "ui/kit/whole_text.h"
#include "ui/kit/widget_values.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

constexpr char kShow[] = "SCHEDULEONCE_SHOWNEWTASK", kEnd[] = "SCHEDULEONCE_SHOWCOMPLETENEWTASK",
               kAskNext[] = "SCHEDULEONCE_SENDNEWTASKLIST", kPrize[] = "NEW_TASK_PRIZE";
constexpr int kNewPlayer = 1;  // the list of tasks

// Compared with iTaskArg. A kind that is not named here is told in words.
enum Kind { kCannon = 1, kLock = 2, kCatch = 3, kCatchBig = 4, kFreeze = 13, kCatchKind = 14 };

// What is to be done, told in pictures: a verb, an object, a colon where the layout has one, and how often.
struct IconRow {
  // Null when there are no pictures for the task; updateNewTaskReward() chooses the node by it.
  const char* verb;
  std::string object;
  float scale;
  Vec2 places[4];
};

std::string fishPicture(int fish) {
  return ResourceMgr::getInstance().getTexSprName(formatText("fish%02d_icon.png", fish));
}

IconRow catching(const mtHallTaskListItem& task, std::string object, float scale) {
  // All four parts move together: for 12 fish the verb stands at 45 instead of 58, for 9 it stays
  // at 58.
  const float left = task.iCondition > 9 ? 13 : 0;  // room for the second digit
  return {"ftop_newtask_w_bh.png",
          std::move(object),
          scale,
          {{58 - left, 75}, {111 - left, 75}, {147 - left, 73}, {148 - left, 74}}};
}

IconRow iconRowOf(const mtHallTaskListItem& task) {
  constexpr float kItemScale = 0.75f;
  const auto use = [](int item) {
    return IconRow{"ftop_newtask_w_use.png",
                   FishData::getInstance().getPropPngName(item),
                   kItemScale,
                   {{72, 72}, {111, 72}, {136, 70}, {138, 72}}};
  };
  // Read only for kCatchKind, where it is the number of the fish whose icon is shown.
  const int fish = task.iTaskValue;
  const bool isLarge = fish == 14 || fish == 101 || fish == 104 || fish == 105;
  switch (task.iTaskArg) {
    case kCannon:
      return {
          "ftop_newtask_w_js.png", "ftop_newtask_ico2.png", 1, {{62, 75}, {100, 75}, {123, 73}, {124, 74}}};
    case kLock:
      return use(4);
    case kFreeze:
      return use(3);
    case kCatch:
      return catching(task, "new_task_useico_1.png", 0.9f);
    case kCatchBig:
      return catching(task, "new_task_useico_2.png", 0.9f);
    case kCatchKind:
      return catching(task, fishPicture(fish), isLarge ? 0.8f : 1);
    default:
      return {};
  }
}

std::string progressOf(const mtHallTaskListItem& task) {
  // For a cannon both numbers are keys to a table, and the player sees the gold value found there.
  // Other tasks show the plain count.
  const auto shown = [&task](int value) {
    return task.iTaskArg == kCannon ? FishData::getInstance().getCannonMuliInfo(value).GOLD_VALE : value;
  };
  return formatText("%d/%d", shown(task.iCurVal), shown(task.iCondition));
}

void showIcons(engine::Node* row, const IconRow& icons) {
  static constexpr const char* kNames[] = {"infodo", "useico", "mhico", "countnum"};
  for (int i = 0; i < 4; ++i)
    if (engine::Node* const part = engine::find(row, kNames[i])) part->setPosition(icons.places[i]);
  widgets::setPicture(row, "infodo", icons.verb);
  widgets::setPicture(row, "useico", icons.object);
  if (engine::Node* const object = engine::find(row, "useico")) object->setScale(icons.scale);
  if (engine::Node* const count = engine::find(row, "countnum")) {
    // Progress can come faster than the half second of this pulse, and two pulses at once would
    // pull at the same scale.
    count->stopActions();
    count->run(act::sequence({act::scaleTo(0.25, 1), act::scaleTo(0.25, 0.8f)}));
  }
}

// In the server's words, as large as there is room over the line of the reward.
void describe(engine::Text* text, const std::string& words) {
  constexpr FontSizes kFont{16, 8};
  constexpr float kHighest = 42;
  if (!text) return;
  text->setPosition(128, 75);
  setWhole(*text, words, kFont, kHighest);
}

}  // namespace

NewTask::NewTask(RoomFrame& frame, Seats& seats, SidePanels& sidePanels)
    : RoomPart(frame), seats_(seats), sidePanels_(sidePanels), claim_(frame.view) {
  // The id is taken from the request that was sent, so paid() can tell whether the claimed task is
  // still the current one.
  claim_.onReply<mtPtclHallTaskRewards_resp>(
      [this](const auto& reply, const auto& sent) { paid(reply, sent.iId); }, isAnswer);
  view().onPush<mtPtclHallTaskSchedule_bc>([this](const auto& progress) { dealHallTaskSchedule(progress); });
  view().buttons(
      {{"Image_SwitchToRoom2", BaseView::kPressSound, [this] { completeNewTaskSwitchToRoom2(); }}});
}

void NewTask::reset() {
  // A timer left running would show or claim something after the tasks have been emptied.
  for (const char* const timer : {kShow, kEnd, kAskNext, kPrize}) engine::cancel(view(), timer);
  tasks_ = {};
  refusals_ = 0;
}

// What the server says.

void NewTask::dealPtclHallTaskList(const mtPtclHallTaskList_resp& list) {
  constexpr int kMostRefusals = 3;  // in a row: then he claims it when he comes back
  tasks_ = list;
  // The panel is not folded here: it keeps the last task with its mark for three seconds, then
  // completeNewTaskReward() puts it away.
  if (list.usNum == 0 && list.ucIsOver) {
    setNewTaskCompleteTip(true);
    return engine::once(view(), kEnd, 3, [this] { completeNewTaskReward(); });
  }
  const bool isUp = sidePanels_.isUp(SidePanel::newTask);
  sidePanels_.fold(SidePanel::newTask);
  // A panel that is up gets a second to fold before the new task appears in it; otherwise there is
  // no wait. The callback reads tasks_ because list is a reference that may be gone by then.
  engine::once(view(), kShow, isUp ? 1 : 0, [this] {
    // Empty but not over: there is nothing to show, and no mark of completion either.
    if (tasks_.usNum == 0) return sidePanels_.go(SidePanel::newTask);
    showNewTaskReward();
    const mtHallTaskListItem& task = tasks_.kTask[0];
    // The list itself can say that a task is complete, for instance after a refusal. Refused three
    // times in a row, refusals_ is 3, and the next list shows the task without claiming it, which
    // stops the endless round of claim, refusal and list.
    if (task.ucState == 1 && refusals_ < kMostRefusals) claim(task.iId);
  });
}

void NewTask::dealHallTaskSchedule(const mtPtclHallTaskSchedule_bc& progress) {
  if (!isCurrent(progress.iScheduleA)) return;
  tasks_.kTask[0].iCurVal = progress.iScheduleB;
  updateNewTaskReward();
}

void NewTask::dealHallTaskFinished(int id) {
  if (!isCurrent(id)) return;
  // The message brings only the id, so the count is filled up here and the panel reads 5/5 and not
  // 4/5.
  tasks_.kTask[0].iCurVal = tasks_.kTask[0].iCondition;
  updateNewTaskReward();
  claim(id);
}

void NewTask::claim(int id) {
  const mtPtclHallTaskRewards_invoke request{id};
  // Sent only if claim_ accepts it, since a claim can be prompted both by a list and by the news
  // that the task is finished.
  if (claim_.begin(request, keyOf(request))) SceneMgr::getInstance().send(request);
}

// After a refusal the list tells how things stand. After a gap it has been asked for already.
void NewTask::paid(const mtPtclHallTaskRewards_resp& reply, int id) {
  refusals_ = reply.sResult == OK ? 0 : refusals_ + 1;
  // Credited before the check below: the goods are the player's even if another list has replaced
  // the task meanwhile. Only the mark, the flying prize and the next request depend on the task
  // being current.
  if (reply.sResult == OK) received_goods::credit(received_goods::of(reply.kRewards, reply.usNum));
  if (!isCurrent(id)) return;
  if (reply.sResult == OK) {
    setNewTaskCompleteTip(true);
    if (reply.usNum > 0)
      engine::once(view(), kPrize, 0.5, [this, prize = reply.kRewards[0]] {
        constexpr Vec2 kTop{568, 568};
        if (EffectLayer* const effects = FishMgr::getInstance().effectLayer())
          effects->items.addProp(seats_.own(), kTop, prize.usType, static_cast<int>(prize.uiNum));
      });
  }
  // Asked for after success and refusal alike. The pause leaves time for the mark and the prize to
  // be seen.
  engine::once(view(), kAskNext, 1.5, [] { askForNext(); });
}

void NewTask::askForNext() {
  SceneMgr::getInstance().send(mtPtclHallTaskList_invoke{kNewPlayer, 0});
}

// The panel.

void NewTask::showNewTaskReward() {
  // Offered first, because the two calls below do nothing while the panel is not up.
  sidePanels_.offer(SidePanel::newTask);
  setNewTaskCompleteTip(false);
  updateNewTaskReward();
}

void NewTask::updateNewTaskReward() const {
  engine::Node* const panel = sidePanels_.widget(SidePanel::newTask);
  // Progress that comes while the panel is folded is not lost: tasks_ has it, and
  // showNewTaskReward() draws from there.
  if (!panel || !sidePanels_.isUp(SidePanel::newTask)) return;
  const mtHallTaskListItem& task = tasks_.kTask[0];
  const IconRow icons = iconRowOf(task);
  // Node_1 holds the words and Node_2 the pictures. Just one of them is visible, and both have a
  // countnum, so the count is set in the chosen row.
  engine::setVisible(panel, "Node_1", !icons.verb);
  engine::setVisible(panel, "Node_2", icons.verb);
  engine::Node* const row = panel->find(icons.verb ? "Node_2" : "Node_1");
  if (icons.verb) {
    showIcons(row, icons);
  } else {
    describe(engine::find<engine::Text>(row, "textdesc"), task.pcDesc);
    if (engine::Node* const count = engine::find(row, "countnum")) count->setPosition({122, 75});
  }
  engine::setText(row, "countnum", progressOf(task));
  widgets::setPicture(panel, "SpriteGoods", FishData::getInstance().getPropPngName(task.kRewards[0].usType));
  engine::setNumber(panel, "NumReward", task.kRewards[0].uiNum, "/");
}

void NewTask::setNewTaskCompleteTip(bool on) const {
  if (!sidePanels_.isUp(SidePanel::newTask)) return;
  engine::Node* const mark = engine::find(sidePanels_.widget(SidePanel::newTask), "Image_ComTip");
  if (!mark) return;
  // Stops a slam that is still running, which could otherwise go on changing the mark after it was
  // hidden.
  mark->stopActions();
  mark->setVisible(on);
  if (on) slam(*mark);
}

// All are done. Beginners are shown the way to the next room.
void NewTask::completeNewTaskReward() {
  constexpr int kBeginners = 1;
  // The panel may have gone during the three seconds of waiting; then the next room is not offered
  // either.
  if (!sidePanels_.isUp(SidePanel::newTask)) return;
  if (FishMgr::getInstance().getRoomId() == kBeginners) sidePanels_.offer(SidePanel::nextRoom);
  sidePanels_.go(SidePanel::newTask);
}

void NewTask::completeNewTaskSwitchToRoom2() {
  view().showQuestion(texts::get("TASK_COMPLETE_SWITCHTOROOM2") + room().poolText(),
                      [] { RoomExit::switchToRoom(2, 0); });
}
