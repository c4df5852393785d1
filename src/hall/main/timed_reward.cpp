#include "hall/main/timed_reward.h"

#include <algorithm>
#include <iterator>

#include "core/scene/scene_mgr.h"
#include "core/scene/windows.h"
#include "engine/clock.h"
#include "engine/timers.h"
#include "net/protocol/request.h"

namespace {

constexpr const char* kTimer = "GameMaincheckTimedReward";
constexpr auto kWindow = windows::kPopTimedReward;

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
  checkEveryMinute();
}

void TimedReward::checkEveryMinute() {
  constexpr double kInterval = 60;
  engine::every(view_, kTimer, kInterval, [this](double) {
    if (!isTimeForGold()) return;
    stopCheckTimedReward();
    sendTimedAwardsCfg();
  });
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
  if (reply.ucState == kNotYet) checkEveryMinute();
  if (reply.ucState == kAllTaken) stopCheckTimedReward();
  buttons_.setTimedRwBtnTipsVisible(reply.ucState == kReady);
}
