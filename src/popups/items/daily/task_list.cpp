/*
 * Keeps the tasks of the day and their rows on the screen in step. Pages from the server and
 * claims both go through put(), which changes the row with the same id or adds one, and then
 * through sort(), which brings the nodes into order. rows_ is the state they share, and its order
 * is the order of the list once sort() has run. take() has to come first, since it gives the
 * filler the list that rows are copied for and inserted into.
 */
#include "popups/items/daily/task_list.h"

#include <algorithm>
#include <span>

#include "core/format.h"
#include "core/goods.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"
#include "popups/items/daily/liveness_rules.h"
#include "ui/kit/whole_text.h"
#include "ui/kit/widget_values.h"

using liveness_rules::kClaimed;
using liveness_rules::kComplete;
using liveness_rules::kUnderWay;

namespace {

// The first entry of points counts, and a task without one gives 0. The span ends at usRwNum, so
// array places beyond it are not read.
std::int64_t pointsOf(const mtHallTaskListItem& task) {
  const std::span rewards(task.kRewards, task.usRwNum);
  const auto found = std::ranges::find(rewards, kLiveness, &mtGoodsVal::usType);
  return found == rewards.end() ? 0 : std::int64_t{found->uiNum};
}

// Gold, or whatever else it pays besides points. A task that names nothing pays the usual sum.
void showReward(engine::Node& row, const mtHallTaskListItem& task) {
  constexpr const char *kPicture = "Image_Reward", *kCount = "AtlasLabel_GoodsNum";
  constexpr mtGoodsVal kUsual{kGold, 2000};
  const std::span rewards(task.kRewards, task.usRwNum);
  // Gold wins wherever it stands: points 10, another item 3 and gold 500 show the gold. Without
  // gold it is the first entry that is not points.
  auto reward = std::ranges::find(rewards, kGold, &mtGoodsVal::usType);
  if (reward == rewards.end())
    reward = std::ranges::find_if(rewards, [](const auto& one) { return one.usType != kLiveness; });
  const bool isNamed = reward != rewards.end();
  const mtGoodsVal& shown = isNamed ? *reward : kUsual;
  widgets::setPicture(&row, kPicture, FishData::getInstance().getPropPngName(shown.usType));
  // For a task that pays points only, both widgets are filled with the usual sum but hidden below,
  // because its rewards are not empty. Only a task with no rewards at all shows the 2000 gold.
  widgets::setNumber(&row, kCount, shown.uiNum, "/");
  for (const char* const widget : {kPicture, kCount})
    engine::setVisible(&row, widget, isNamed || rewards.empty());
}

void draw(engine::Node& row, const mtHallTaskListItem& task) {
  constexpr engine::Color kBlue{60, 93, 147}, kBrown{158, 61, 2};
  // Every state but the two open ones is drawn as claimed, also a value that is not known here.
  const bool isClaimed = task.ucState != kUnderWay && task.ucState != kComplete;
  widgets::setPicture(&row, isClaimed ? "liveness_item_bg_y.png" : "liveness_item_bg_b.png");
  // Progress beyond the goal is capped: 12 of 10 reads (10/10).
  const int done = std::min(task.iCurVal, task.iCondition);
  if (auto* const text = row.find<engine::Text>("Text_Content")) {
    const std::string words = formatText("%s (%d/%d)", task.pcDesc, done, task.iCondition);
    setWhole(*text, words);
    text->setTextColor(isClaimed ? kBrown : kBlue);
  }
  showReward(row, task);
  const std::int64_t points = pointsOf(task);
  engine::setVisible(&row, "Text_LivenessValue", points > 0);
  engine::setText(&row, "Text_LivenessValue", texts::get("ADD_ACTIVITY", points));
  engine::setVisible(&row, "Image_BtnGoGet", task.ucState == kUnderWay);
  engine::setVisible(&row, "Image_BtnGet", task.ucState == kComplete);
  engine::setVisible(&row, "Image_AlreadyComplete", isClaimed);
}

}  // namespace

void TaskList::take(engine::Node* layout) {
  filler_.take(layout, "ListView_Items");
}

void TaskList::put(const mtPtclHallTaskList_resp& page) {
  for (const auto& task : std::span(page.kTask, page.usNum)) put(task);
  sort();
}

void TaskList::put(const mtHallTaskListItem& task) {
  auto row = std::ranges::find(rows_, task.iId, [](const Row& one) { return one.task.iId; });
  if (row == rows_.end()) {
    // A new node is not in the list yet; sort() inserts it, so each caller has to sort after its
    // last put(). If no row can be copied, the task is left out.
    const auto node = filler_.copyRow();
    if (!node) return;
    row = rows_.insert(row, {task, node});
  }
  row->task = task;
  draw(*row->node, task);
}

void TaskList::claimed(int taskId) {
  const mtHallTaskListItem* const task = find(taskId);
  if (!task) return;
  // find() gives read-only access, so a changed copy goes through put(), which also redraws the
  // row. An unknown id changes nothing.
  mtHallTaskListItem changed = *task;
  changed.ucState = kClaimed;
  put(changed);
  sort();
}

// Rows that stand where they belong are not touched: the player may be pressing one.
void TaskList::sort() {
  engine::List* const list = filler_.list();
  if (!list) return;
  // Stable, so that tasks of equal rank keep their places and do not jump at each update.
  std::ranges::stable_sort(rows_, liveness_rules::comesBefore, &Row::task);
  // After step i the first i + 1 places are right. From A B C to B C A: B is moved to 0, giving B
  // A C; C is moved to 1, giving B C A; A already stands at 2 and is not touched.
  for (int i = 0; i < static_cast<int>(rows_.size()); ++i) {
    const auto& node = rows_[static_cast<size_t>(i)].node;
    if (list->item(i) == node.get()) continue;
    // A node that was just made has no parent and is only inserted.
    if (node->parent()) list->removeItem(list->indexOf(*node));
    list->insert(node, i);
  }
}

// The pointer leads into rows_: use it before the next put() or sort(), which may move the rows.
const mtHallTaskListItem* TaskList::find(int taskId) const {
  const auto row = std::ranges::find(rows_, taskId, [](const Row& one) { return one.task.iId; });
  return row == rows_.end() ? nullptr : &row->task;
}

// The button has to be a direct child of the row's node; one that lies deeper finds nothing. The
// pointer lasts no longer than that of find().
const mtHallTaskListItem* TaskList::taskOf(const engine::Node& button) const {
  const auto row = std::ranges::find(rows_, button.parent(), [](const Row& one) { return one.node.get(); });
  return row == rows_.end() ? nullptr : &row->task;
}

bool TaskList::hasCompleteTask() const {
  return std::ranges::any_of(rows_, [](const Row& row) { return row.task.ucState == kComplete; });
}
