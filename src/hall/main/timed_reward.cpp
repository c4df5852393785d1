#include "hall/main/timed_reward.h"

#include <algorithm>
#include <ctime>
#include <iterator>

#include "core/scene/scene_mgr.h"
#include "core/scene/windows.h"
#include "core/util.h"
#include "engine/timers.h"
#include "hall/main/game_main.h"
#include "net/protocol/gifts.h"

namespace {

constexpr const char* kTimer = "GameMaincheckTimedReward";
constexpr auto kWindow = windows::kPopTimedReward;

int localSecondOfDay() {
  const auto now = static_cast<std::time_t>(Util::getTime() / 1'000'000);
  std::tm local{};
  localtime_r(&now, &local);
  return (local.tm_hour * 60 + local.tm_min) * 60 + local.tm_sec;
}

bool isTimeForGold() {
  constexpr int kHour = 3600;
  constexpr struct { int after, before; } kTimes[] = {{12 * kHour, 14 * kHour}, {19 * kHour, 21 * kHour}};
  const int now = localSecondOfDay();
  return std::ranges::any_of(kTimes,
                             [now](const auto& time) { return time.after < now && now < time.before; });
}

}  // namespace

void TimedReward::startCheckTimedReward() {
  constexpr double kInterval = 60;
  if (engine::isScheduled(hall_, kTimer)) return;
  sendTimedAwardsCfg();
  engine::every(hall_, kTimer, kInterval, [this](double) {
    if (!isTimeForGold()) return;
    stopCheckTimedReward();
    sendTimedAwardsCfg();
  });
}

void TimedReward::stopCheckTimedReward() {
  engine::cancel(hall_, kTimer);
}

void TimedReward::sendTimedAwardsCfg() {
  if (!windows::isOpen(kWindow)) SceneMgr::getInstance().sendAndWait(Request::timedAwardsCfg);
}

void TimedReward::dealTimedAwardsCfg(const Message& message) {
  enum State { kNotYet = 0, kReady = 1, kAllTaken = 2 };
  if (windows::isOpen(kWindow)) return;
  const int state = message.as<mtPtclTimedAwardsCfg_resp>().ucState;
  if (state == kNotYet) startCheckTimedReward();
  if (state == kAllTaken) stopCheckTimedReward();
  hall_.setTimedRwBtnTipsVisible(state == kReady);
}
