/*
 * Lists the invitation tasks whose rewards wait and lets the player claim them one by one. The
 * list reply fills tasks_, from which the rows are built, each button carrying the id of its task.
 * A press sends that id; the successful reply removes the task, rebuilds the rows and shows the
 * goods. When the last task is gone, the list is asked for again.
 */
#include "popups/social/mail/invite_reward.h"

#include <algorithm>
#include <vector>

#include "core/resource_mgr.h"
#include "core/texts.h"
#include "engine/layout.h"
#include "net/protocol/tasks.h"
#include "ui/kit/received_goods.h"
#include "ui/kit/single_request.h"
#include "ui/kit/window.h"

namespace {

class InviteReward : public Window {
 public:
  InviteReward() : Window({.pressScale = 0.9f}) {}
  bool init() override;

 private:
  void askForData() override { request(Request::inviteTaskList); }
  void dealInviteTaskList(const mtPtclInviteTaskList_resp& reply);
  void loadRewardList();
  void dealInviteTaskRw(const mtPtclInviteTaskRw_resp& reply);

  std::vector<mtInviteTask> tasks_;  // whose rewards wait
  SingleRequest<mtPtclInviteTaskRw_invoke> claim_{*this};
};

// The panel has its fixed size even when the item layout can't be loaded, so a task still takes up
// a row, though an empty one. The button keeps the task's id for the press handler in init.
std::shared_ptr<engine::Node> createRow(const mtInviteTask& task) {
  constexpr engine::Size kRow{855, 100};
  const auto row = engine::make<engine::Panel>();
  row->setSize(kRow);
  if (const auto item =
          engine::layouts::load(ResourceMgr::getInstance().getCsbName("InviteRewardItem.csb"))) {
    engine::setText(item.get(), "Text_desc", task.pcStr);
    if (engine::Node* const button = item->find("Image_item_invite_get")) button->user = task.llTaskId;
    row->add(item);
  }
  return row;
}

bool InviteReward::init() {
  if (!Window::init() || !setLayout("InviteReward.csb")) return false;
  buttons({
      {"Image_invite_reward_close", kCloseSound, [this] { close(); }},
      {"Image_item_invite_get", kPressSound,
       [this](engine::Widget& button) {
         // The cast succeeds only if exactly a std::int64_t was stored, as createRow does with
         // llTaskId. With another type, or with nothing stored, the press sends nothing.
         if (const auto* task = std::any_cast<std::int64_t>(&button.user)) claim_.send({*task});
       }},
  });
  onSuccess<mtPtclInviteTaskList_resp>([this](const auto& reply) { dealInviteTaskList(reply); },
                                       [this](int result) { giveUp(result); });
  claim_.onReply<mtPtclInviteTaskRw_resp>(
      [this](const auto& reply, const auto&) { dealInviteTaskRw(reply); });
  // The reward may have been given although no reply came, so the goods are marked as outdated.
  claim_.whenLost([this] { goodsOutdated(); });
  return true;
}

void InviteReward::dealInviteTaskList(const mtPtclInviteTaskList_resp& reply) {
  dataArrived();
  // The first sTaskNum entries replace the old tasks altogether; a count of 0 leaves the list
  // empty.
  tasks_.assign(reply.kTask, reply.kTask + reply.sTaskNum);
  loadRewardList();
}

void InviteReward::loadRewardList() {
  auto* const list = engine::find<engine::List>(layout(), "ListView_invite_rewards_list");
  engine::setVisible(layout(), "Image_noreward", tasks_.empty());
  if (!list) return;
  list->setVisible(!tasks_.empty());
  // Read before the rows are removed and restored after the new ones are in, so that the player
  // stays near the same place after a claim.
  const float seen = list->percentage();
  list->removeAll();
  for (const mtInviteTask& task : tasks_) list->push(createRow(task));
  list->jumpTo(seen);
}

void InviteReward::dealInviteTaskRw(const mtPtclInviteTaskRw_resp& reply) {
  if (reply.sResult == FAIL_ERRORCODE_STRING) return showNotice(texts::reason(reply.pcResult, reply.sResult));
  if (reply.sResult != OK) return showFailure(reply.sResult);
  // The reply's own id decides which task goes. Failures have returned above, so a refused claim
  // keeps its row and can be tried again.
  std::erase_if(tasks_, [&](const mtInviteTask& task) { return task.llTaskId == reply.llTaskId; });
  loadRewardList();
  if (tasks_.empty()) bringUpToDate();  // the list is short: whoever has many friends gets the next ones
  std::vector<mtGoodsVal> goods(reply.kRewards, reply.kRewards + reply.sRwNum);
  // Entries of type 0 are empty places: of three with types 5, 0 and 7, two are shown.
  std::erase_if(goods, [](const mtGoodsVal& item) { return item.usType == 0; });
  received_goods::show(*this, goods);
}

}  // namespace

std::shared_ptr<engine::Node> makeInviteReward() {
  return engine::make<InviteReward>();
}
