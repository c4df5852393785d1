// The tasks of the day. Each pays points besides its reward, and the points open boxes.
#include <algorithm>
#include <span>
#include <vector>

#include "core/player/user_data.h"
#include "core/texts.h"
#include "fishing/world/fish_mgr.h"
#include "hall/main/game_main.h"
#include "popups/items/daily/liveness_bar.h"
#include "popups/items/daily/task_list.h"
#include "ui/kit/received_goods.h"
#include "ui/kit/red_dots.h"
#include "ui/kit/single_request.h"
#include "ui/kit/window.h"

namespace {

constexpr int kDaily = 2;  // list of tasks

// Contests open over the hall, and over rooms that are none themselves.
bool mayOpenContest() {
  if (GameMain::current()) return true;
  const Room* const room = FishMgr::getInstance().room();
  return room && !room->isDragonNestRoom() && !room->isCompRoom();
}

class PopDayLiveness : public Window {
 public:
  bool init() override;
  void onTouch(engine::Widget& sender, engine::TouchEvent event) override;

 private:
  void askForData() override;
  void arrived(bool& part);  // the wait goes on until both are there
  void onExit() override;
  void dealTaskListResp(const mtPtclHallTaskList_resp& page);
  void taskClaimed(const mtPtclHallTaskRewards_resp& reply);
  void boxClaimed(const mtPtclHallActivityRewards_resp& reply);
  void goCompelete(int taskKind);
  void showDisk();

  // While it is open the room leaves the replies about these tasks to it.
  windows::OpenMark open_{windows::kPopDayLiveness};
  TaskList tasks_;
  LivenessBar bar_;
  int lastId_ = 0;                                // of the tasks that have come
  bool hasAllTasks_ = false, hasPoints_ = false;  // the answers to the last question
  SingleRequest<mtPtclHallTaskRewards_invoke> taskClaim_{*this};
  SingleRequest<mtPtclHallActivityRewards_invoke> boxClaim_{*this};
};

bool PopDayLiveness::init() {
  if (!Window::init() || !setLayout("PopDayLiveness.csb")) return false;
  tasks_.take(layout());
  bar_.take(layout());
  buttons({
      {"Image_LivenessClose", kCloseSound, [this] { close(); }},
      {"Image_BtnGoGet", kCloseSound,
       [this](engine::Widget& button) {
         if (const auto* const task = tasks_.taskOf(button)) goCompelete(task->iTaskArg);
       }},
      {"Image_BtnGet", kCloseSound,
       [this](engine::Widget& button) {
         if (const auto* const task = tasks_.taskOf(button)) taskClaim_.send({task->iId});
       }},
      {"Image_Progress", kCloseSound,
       [this](engine::Widget& box) {
         if (bar_.isReady(box.tag())) boxClaim_.send({box.tag()});
       }},
  });
  onSuccess<mtPtclHallTaskList_resp>([this](const auto& page) { dealTaskListResp(page); },
                                     [this](int result) {
                                       arrived(hasAllTasks_);  // no others will come
                                       showFailure(result);
                                     });
  onReply<mtPtclHallActivityInfo_resp>([this](const auto& activity) {
    bar_.show(activity);
    arrived(hasPoints_);
  });
  taskClaim_.onSuccess<mtPtclHallTaskRewards_resp>(
      [this](const auto& reply, const auto&) { taskClaimed(reply); }, {}, isAnswer);
  boxClaim_.onSuccess<mtPtclHallActivityRewards_resp>(
      [this](const auto& reply, const auto&) { boxClaimed(reply); });
  taskClaim_.whenLost([this] { goodsOutdated(); });
  boxClaim_.whenLost([this] { goodsOutdated(); });
  return true;
}

void PopDayLiveness::askForData() {
  lastId_ = 0;
  hasAllTasks_ = hasPoints_ = false;
  request(mtPtclHallTaskList_invoke{kDaily, 0});
  request(Request::activityInfo);
}

void PopDayLiveness::arrived(bool& part) {
  part = true;
  if (!hasPoints_) goOnWaiting<mtPtclHallActivityInfo_resp>();
  if (!hasAllTasks_) goOnWaiting<mtPtclHallTaskList_resp>();
  if (hasAllTasks_ && hasPoints_) dataArrived();
}

void PopDayLiveness::onTouch(engine::Widget& sender, engine::TouchEvent event) {
  Window::onTouch(sender, event);
  if (sender.name() == "Image_Progress") bar_.touched(sender, event);
}

// Page after page, as long as each brings new tasks.
void PopDayLiveness::dealTaskListResp(const mtPtclHallTaskList_resp& page) {
  if (page.iType != kDaily) return;  // those of new players belong to the room
  tasks_.put(page);
  engine::setVisible(layout(), "Text_NoTasks", tasks_.isEmpty());
  int last = lastId_;
  for (const auto& task : std::span(page.kTask, page.usNum)) last = std::max(last, task.iId);
  if (page.ucIsOver || last == lastId_) return arrived(hasAllTasks_);
  lastId_ = last;
  request(mtPtclHallTaskList_invoke{kDaily, last});
}

// The points are seen on the bar.
void PopDayLiveness::taskClaimed(const mtPtclHallTaskRewards_resp& reply) {
  const auto goods = received_goods::of(reply.kRewards, reply.usNum);
  tasks_.claimed(reply.iId);
  received_goods::creditBesideDesk(goods);
  std::vector<mtGoodsVal> shown;
  for (const mtGoodsVal& item : goods)
    if (item.usType == kLiveness)
      bar_.addPoints(item.uiNum);
    else
      shown.push_back(item);
  if (!shown.empty()) showGetGoods(GetGoods::kReceived, shown);
}

void PopDayLiveness::boxClaimed(const mtPtclHallActivityRewards_resp& reply) {
  const auto goods = received_goods::of(reply.kRewards, reply.usNum);
  bar_.boxClaimed(reply.iId);
  received_goods::creditBesideDesk(goods);
  showGetGoods(GetGoods::kReceived, goods);
}

// Leads to the place where a task of this kind is done.
void PopDayLiveness::goCompelete(int taskKind) {
  enum Kind { kSpinDisk = 5, kPlayPrix = 8, kBuy = 10, kPlayChallenge = 16 };
  constexpr int kInRooms[] = {1, 2, 3, 4, 6, 7, 9, 11, 12, 13};
  if (taskKind == kSpinDisk) return showDisk();
  close();
  if (taskKind == kBuy) SceneMgr::getInstance().popBaseViewBuy();
  if (taskKind == kPlayPrix && mayOpenContest()) windows::open(windows::kPopPrix);
  if (taskKind == kPlayChallenge && mayOpenContest()) windows::open(windows::kPopTzsInfo);
  GameMain* const hall = GameMain::current();
  if (hall && std::ranges::find(kInRooms, taskKind) != std::end(kInRooms)) hall->quickStart();
}

// The wheel stands in the hall, for VIPs.
void PopDayLiveness::showDisk() {
  if (!GameMain::current()) return showNotice(texts::get("DAYLY_TASK_TIPS_2"));
  if (UserData::getInstance().vipLevel() < 1) return showNotice(texts::get("DAYLY_TASK_TIPS_1"));
  close();
  windows::open(windows::kPopLotteryDisk);
}

// What is left to claim is seen at the button of this window.
void PopDayLiveness::onExit() {
  if (hasData()) red_dots::set(&PlayerState::taskDot, tasks_.hasCompleteTask() || bar_.hasReadyBox());
  Window::onExit();
}

}  // namespace

std::shared_ptr<engine::Node> makePopDayLiveness() {
  return engine::make<PopDayLiveness>();
}
