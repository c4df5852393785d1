/*
 * Follows a task that the whole desk fishes for, from its announcement to the prize. Each task
 * message restarts the countdown, keeps the rewards and redraws the side panel, which comes up
 * with the first one. Rank messages move badges beside the cannons while the panel is up. The
 * result takes badges and panel away first, then credits and shows the kept rewards and empties
 * them. When the time runs out without a result, the timer clears the panel by itself.
 */
#include "fishing/rooms/desk_task.h"

#include <algorithm>
#include <string>
#include <utility>
#include <vector>

#include "core/format.h"
#include "core/goods.h"
#include "core/music_mgr.h"
#include "core/resource_mgr.h"
#include "core/tables/fish_data.h"
#include "engine/named_nodes.h"
#include "engine/timeline.h"
#include "engine/timers.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/fish_mgr.h"
#include "ui/kit/effects.h"
#include "ui/kit/received_goods.h"
#include "ui/kit/sub_dialog.h"
#include "ui/kit/widget_values.h"

namespace act = engine::act;

namespace {

constexpr char kTick[] = "updateTaskTimer";

}  // namespace

DeskTask::DeskTask(RoomFrame& frame, Seats& seats, SidePanels& sidePanels, SkillBar& skillBar)
    : RoomPart(frame), seats_(seats), sidePanels_(sidePanels), skillBar_(skillBar) {
  view().onPush<mtDeskSITaskInfo>([this](const auto& task) { dealDeskSITaskInfo(task); });
  view().onPush<mtDeskSITaskRank>([this](const auto& ranks) { updateTaskRank(ranks); });
  view().onPush<mtDeskSITaskResult>([this](const auto& result) {
    // The badges and the panel go first. Neither call touches rewards_, which the last one still
    // has to pay out and show.
    resetTaskRank();
    removeTaskReward();
    handleTaskRewardResult(result);
  });
  view().onPush(E_CMD_FL_DESK_TASK_COMING, [this] { showTaskNotice(); });
}

void DeskTask::reset() {
  // Only the timer and the state are reset here; the badges are hidden in load() and clear().
  engine::cancel(view(), kTick);
  left_.stop();
  rewards_ = {};
  isAnnounced_ = false;
}

void DeskTask::build(engine::Node& /*layout*/) {
  const engine::Node* const panel = sidePanels_.widget(SidePanel::deskTask);
  const engine::Node* const first = engine::find(panel, "Node_1");
  const engine::Node* const second = engine::find(panel, "Node_2");
  if (!first || !second) return;
  // The second node is the middle of the row, and the way to it from the first is the step between
  // neighbours. Both are measured before updateFishingReward() moves the nodes; if either node is
  // missing the old values stay.
  middle_ = second->position();
  apart_ = middle_ - first->position();
}

void DeskTask::load() {
  resetTaskRank();
  sidePanels_.prepare(SidePanel::deskTask);
}

void DeskTask::clear() {
  resetTaskRank();
  removeTaskReward();
  rewards_ = {};
  isAnnounced_ = false;
  // Called here as well, because removeTaskReward() returns before its own call when the panel is
  // not up.
  skillBar_.judgeSkillBtnIsGray();
}

// Under way.

void DeskTask::dealDeskSITaskInfo(const mtDeskSITaskInfo& task) {
  constexpr double kInterval = 0.4;
  left_.start(task.LastTime);
  // Kept for the end: the result is credited and shown from this copy.
  std::ranges::copy(task.kRewards, rewards_.begin());
  showTaskReward();
  updateFishingReward(task);
  // Later messages about the same task find the timer running and only change the time that it
  // counts.
  if (!engine::isScheduled(view(), kTick))
    engine::every(view(), kTick, kInterval, [this](double) { updateTaskTimer(); });
}

void DeskTask::showTaskReward() {
  // A panel that is up means this message only brings progress, so neither the entrance nor the
  // sound is repeated.
  if (sidePanels_.isUp(SidePanel::deskTask)) return;
  sidePanels_.come(SidePanel::deskTask);
  skillBar_.judgeSkillBtnIsGray();
  MusicMgr::getInstance().playSoundEffet("task_start.ogg");
}

void DeskTask::updateFishingReward(const mtDeskSITaskInfo& task) const {
  engine::Node* const panel = sidePanels_.widget(SidePanel::deskTask);
  // The panel has room for one reward, so only the first is drawn, and with none announced the old
  // picture and number stay.
  if (const mtGoodsVal& reward = task.kRewards[0]; task.RewardsNum > 0) {
    if (isGoods(reward.usType))
      widgets::setPicture(panel, "Sprite_reward", FishData::getInstance().getPropPngName(reward.usType));
    engine::setNumber(panel, "NumRw", reward.uiNum, "/");
  }
  std::vector<engine::Node*> kinds;
  int number = 0;
  for (const mtTaskItem& wanted : task.kTask) {
    engine::Node* const kind = engine::find(panel, formatText("Node_%d", ++number));
    if (!kind) continue;
    // An entry without a fish or without a total is unused. Its node is hidden and left out of the
    // row, so it leaves no gap.
    kind->setVisible(wanted.FishId && wanted.Total);
    if (!kind->isVisible()) continue;
    kinds.push_back(kind);
    widgets::setPicture(
        kind, "fishico",
        ResourceMgr::getInstance().getTexSprName(formatText("fish%02d_icon.png", int{wanted.FishId})));
    engine::setText(kind, "numcnt", formatText("%d/%d", int{wanted.Cur}, int{wanted.Total}));
  }
  // Centres the row on middle_: three kinds give 1 and stand at -1, 0 and 1 steps from it, two
  // give 0.5 and stand at -0.5 and 0.5.
  const float left = (static_cast<float>(kinds.size()) - 1) / 2;
  for (std::size_t i = 0; i < kinds.size(); ++i)
    kinds[i]->setPosition(middle_ + apart_ * (static_cast<float>(i) - left));
}

void DeskTask::updateTaskTimer() {
  // Looked at before the time moves on, so the last value stays readable for one more interval
  // before the panel goes.
  if (!left_.running()) {
    resetTaskRank();
    return removeTaskReward();
  }
  left_.tick();
  engine::setText(sidePanels_.widget(SidePanel::deskTask), "NumTimer", time2Str(left_.seconds()));
}

void DeskTask::removeTaskReward() {
  // With no panel up there is nothing to undo. The rewards are left alone, since a result may
  // still need them.
  if (!sidePanels_.isUp(SidePanel::deskTask)) return;
  engine::cancel(view(), kTick);
  sidePanels_.go(SidePanel::deskTask);
  isAnnounced_ = false;
  skillBar_.judgeSkillBtnIsGray();
}

// Who leads.

void DeskTask::updateTaskRank(const mtDeskSITaskRank& ranks) const {
  if (!sidePanels_.isUp(SidePanel::deskTask)) return;
  // A seat without a cannon gets rank 0, which hides a badge left by whoever sat there before.
  for (int seat = 0; seat < kSeats; ++seat) showRank(seat, seats_.cannon(seat) ? ranks.Rank[seat] : 0);
}

void DeskTask::resetTaskRank() const {
  // Goes through all places on the screen, so seats need not be mapped to them as in showRank().
  for (int place = 0; place < kSeats; ++place)
    engine::setVisible(layout(), formatText("TASK_REWARD_RANK_%d", place), false);
}

void DeskTask::showRank(int seat, int rank) const {
  // Badges are named by the place on the screen, which can differ from the seat number of the
  // server. Ranks 1 to 3 have a picture; any other hides the badge.
  const std::string badge = formatText("TASK_REWARD_RANK_%d", static_cast<int>(seats_.map().onScreen(seat)));
  const bool isRanked = 1 <= rank && rank <= 3;
  engine::setVisible(layout(), badge, isRanked);
  if (isRanked) widgets::setPicture(layout(), badge, formatText("task_reward_rank_%d.png", rank));
}

// The end.

// The server has paid the winner; what flies to him only shows it.
void DeskTask::handleTaskRewardResult(const mtDeskSITaskResult& result) {
  // The own player's stock is credited at once, whether or not the effects below can be shown. The
  // rewards are emptied last, so that they are not paid twice.
  if (seats_.isOwn(result.SeatId)) credit(rewards_);
  if (seats_.ownCannon()) showResult(result.SeatId);
  rewards_ = {};
}

void DeskTask::credit(std::span<const mtGoodsVal> rewards) {
  received_goods::credit(rewards);
}

void DeskTask::showResult(int winner) const {
  static constexpr engine::Vec2 kMiddle{568, 320}, kTop{568, 568};
  constexpr int kOverPrizes = 1002;  // some fly across it
  // A number that is no seat means that nobody has won: the panel then says so for 2 seconds
  // instead of 3.5, and no prizes fly.
  const bool isWon = winner < kSeats;
  EffectLayer* const effects = FishMgr::getInstance().effectLayer();
  if (!effects) return;
  const auto panel = effects::showLayout(*effects, kMiddle, "PopTaskResult.csb", isWon ? 3.5 : 2);
  if (!panel) return;
  panel->setZ(kOverPrizes);
  showTaskRewardResult(*panel, winner);
  if (!isWon) return;
  // The rewards are copied into the call, because handleTaskRewardResult() empties the member long
  // before the half second is over. Entries without a type or a number are unused places and are
  // skipped.
  panel->run(act::sequence({act::wait(0.5), act::call([winner, rewards = rewards_, effects] {
                              for (const mtGoodsVal& reward : rewards)
                                if (reward.usType && reward.uiNum)
                                  effects->items.addProp(winner, kTop, reward.usType,
                                                         static_cast<int>(reward.uiNum));
                            })}));
}

void DeskTask::showTaskRewardResult(engine::Node& panel, int winner) const {
  const bool isWon = winner < kSeats;
  engine::setVisible(&panel, "Sprite_fail", !isWon);
  engine::setVisible(&panel, "Text_usernick", isWon);
  if (!isWon) return;
  widgets::setLine(&panel, "Text_usernick", seats_.player(winner).info.pcUserNick);
  const engine::Node* const name = panel.find("Text_usernick");
  // The word hangs on the name and is moved to its right end, so the name has to be set before its
  // width is read.
  if (engine::Node* const word = engine::find(name, "Sprite_success_1"))
    word->setPosition({name->size().width, word->position().y});
}

// Another one is about to begin. Whoever shoots goes on, and so does who reads or writes in a window.
void DeskTask::showTaskNotice() {
  constexpr double kSeconds = 6.5;
  // The order matters: without a cannon the flag is not touched, so a later announcement can still
  // be shown. Once it is set, repeats are ignored until the task is removed, cleared or reset.
  if (!seats_.ownCannon() || std::exchange(isAnnounced_, true)) return;
  skillBar_.judgeSkillBtnIsGray();
  const auto notice = centredLayout("PopTaskStart.csb");
  if (!notice) return;
  if (engine::Timeline* const timeline = engine::Timeline::of(notice.get())) timeline->play(false);
  const bool isDark = view().getNowHasPops();  // behind his window
  view().showUnderLoadPop(notice, false, !isDark);
  notice->run(act::sequence({act::wait(kSeconds),
                             act::call([] { MusicMgr::getInstance().playSoundEffet("pirate_go.ogg"); }),
                             act::removeSelf()}));
}
