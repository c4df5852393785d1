#include "hall/main/timed_reward.h"

#include <algorithm>
#include <iterator>

#include "core/scene/scene_mgr.h"
#include "core/scene/windows.h"
#include "engine/clock.h"
#include "engine/timers.h"
#include "net/protocol/request.h"
#include "net/transport/net_state.h"

namespace {

constexpr const char* kTimer = "GameMaincheckTimedReward";
constexpr auto kWindow = windows::kPopTimedReward;
constexpr double kMinute = 60;

int localSecondOfDay() {
  const std::tm local = engine::localTime();
  return (local.tm_hour * 60 + local.tm_min) * 60 + local.tm_sec;
}

bool isTimeForGold() {
  constexpr int kHour = 3600;
  const int now = localSecondOfDay();
  return std::ranges::any_of(kGoldHours, [now](const GoldHours& hours) {
    return hours.from * kHour < now && now < hours.to * kHour;
  });
}

}  // namespace

TimedReward::TimedReward(BaseView& view, HallButtons& buttons) : view_(view), buttons_(buttons) {
  view.buttons({{"Image_BtnTimedRw", BaseView::kPressSound, [this] {
                   if (windows::open(kWindow)) stopCheckTimedReward();
                 }}});
  view.overhear<mtPtclTimedAwardsCfg_resp>([this](const auto& reply) { dealTimedAwardsCfg(reply); });
  windows::onClosed(view, kWindow, [this] { startCheckTimedReward(); });
}

void TimedReward::startCheckTimedReward() {
  if (engine::isScheduled(view_, kTimer)) return;
  sendTimedAwardsCfg();
  checkAfter(kMinute);
}

void TimedReward::checkAfter(double pause) {
  engine::once(view_, kTimer, pause, [this] { check(); });
}

// All players' clocks strike at once. Who only sits there, without a connection, is told when he has one.
void TimedReward::check() {
  const bool isTime = isTimeForGold();
  if (!isTime) pause_ = kMinute;
  if (!isTime || ServerSocket == 0) return checkAfter(kMinute);
  sendTimedAwardsCfg();
}

// Ever more rarely, as it may be another hour there.
void TimedReward::askLater() {
  checkAfter(pause_);
  if (isTimeForGold()) pause_ *= 2;
}

void TimedReward::stopCheckTimedReward() {
  engine::cancel(view_, kTimer);
}

// The wait layer would take the keyboard from a player who is typing in a window, and the button from under the
// finger of one who is back from a side game and chooses the next.
void TimedReward::sendTimedAwardsCfg() {
  if (windows::isOpen(kWindow)) return;
  if (view_.hasWindows())
    SceneMgr::getInstance().ask(Request::timedAwardsCfg);
  else
    view_.request(Request::timedAwardsCfg);
}

void TimedReward::dealTimedAwardsCfg(const mtPtclTimedAwardsCfg_resp& reply) {
  enum State { kNotYet = 0, kReady = 1, kAllTaken = 2 };
  if (windows::isOpen(kWindow)) return;
  if (reply.ucState == kNotYet) askLater();
  if (reply.ucState != kNotYet) pause_ = kMinute;
  if (reply.ucState == kAllTaken) stopCheckTimedReward();
  buttons_.setTimedRwBtnTipsVisible(reply.ucState == kReady);
}
