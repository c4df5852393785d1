#include "hall/main/hall_refresh.h"

#include <utility>

#include "core/host/java_bridge.h"
#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/texts.h"
#include "engine/clock.h"
#include "engine/timers.h"
#include "hall/main/refresh_data.h"

namespace {

bool comesFromLogin() {
  return SceneMgr::getInstance().getlastSceneType() == kLoginScene;
}

mtPtclHallRefresh_body requestFrom(int sceneType) {
  mtPtclHallRefresh_body request{};
  request.usHallCfgVer = UserData::getInstance().roomConfigVersion;
  request.ucSceneType = static_cast<std::uint8_t>(sceneType);
  request.uiTipsVer = UserData::getInstance().getSaveMaxTipsId();
  return request;
}

// By the server's clock, which may be some seconds behind.
int dayThere() {
  constexpr int kBehind = 5;
  return engine::localTime(engine::timeOfDay() / 1'000'000 - kBehind).tm_yday;
}

}  // namespace

HallRefresh::HallRefresh(BaseView& view, WayOut& wayOut, Taken taken)
    : view_(view), wayOut_(wayOut), taken_(std::move(taken)), day_(dayThere()) {
  view.onSuccess<mtPtclHallRefresh_resp>([this](const auto& reply) { dealPtclHallRefresh(reply); },
                                         [this](int result) { failed(result); });
}

void HallRefresh::sendHallRefresh(int sceneType) {
  const mtPtclHallRefresh_body request = requestFrom(sceneType);
  isFirstOut_ = count_ == 0;
  comesFromLogin() ? view_.request(request) : SceneMgr::getInstance().send(request);
}

void HallRefresh::startHallRefresh() {
  sendHallRefresh(kMainHall);
}

void HallRefresh::startQuietRefresh() {
  if (count_ == 0 && !isFirstOut_ && comesFromLogin()) return startHallRefresh();
  ++quiet_;
  SceneMgr::getInstance().send(requestFrom(kMainHall));
}

void HallRefresh::startCheckDate() {
  constexpr double kInterval = 10;
  engine::every(view_, "startCheckDate", kInterval, [this](double) {
    if (dayThere() != day_) startQuietRefresh();
  });
}

bool HallRefresh::wasQuiet() {
  if (std::exchange(isFirstOut_, false) || quiet_ == 0) return false;
  --quiet_;
  return true;
}

bool HallRefresh::isFirstAfterLogin() const {
  return isFirst() && comesFromLogin();
}

void HallRefresh::dealPtclHallRefresh(mtPtclHallRefresh_resp reply) {
  const bool isQuiet = wasQuiet() && count_ > 0;  // whoever has not been greeted yet is greeted now
  if (!isQuiet) ++count_;
  day_ = dayThere();
  if (UserData::getInstance().iosReview) changeForReview(reply, CppCallJava::getVtid());
  HallRefresh_dataReset(reply);
  HallRefresh_setRoomdata(reply);
  const bool hasLeft = SceneMgr::getInstance().getCurView() != &view_;  // in this very frame
  if (!hasLeft) taken_(reply, isQuiet);
}

void HallRefresh::failed(int result) {
  if (wasQuiet()) return;
  if (count_ > 0 || !comesFromLogin()) return view_.showFailure(result);
  view_.showQuestion(
      texts::failure(result), [this] { sendHallRefresh(kLoginScene); }, [this] { wayOut_.backToLogin(); });
}
