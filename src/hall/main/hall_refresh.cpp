/*
 * Sends hall refreshes, matches the answers to them and passes the result to the player state and
 * the hall. Answers do not tell which request they belong to, so quiet_ and isFirstOut_ count what
 * is on its way, and wasQuiet has to run once for each answer, good or bad. A loud answer raises
 * count_, on which the first greeting and the treatment of failures depend. When the connection is
 * lost, answersLost must clear the counters, or later answers would be taken for quiet ones.
 */
#include "hall/main/hall_refresh.h"

#include <utility>

#include "core/host/java_bridge.h"
#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/session.h"
#include "core/texts.h"
#include "core/util.h"
#include "engine/clock.h"
#include "hall/main/refresh_data.h"
#include "net/transport/net_state.h"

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
  // At three seconds past midnight this still gives the day before; the new day counts from five
  // seconds on.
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
  isOut_ = true;
  asked_ = Util::getTime();
  comesFromLogin() ? view_.request(request) : SceneMgr::getInstance().send(request);
}

void HallRefresh::startHallRefresh() {
  sendHallRefresh(kMainHall);
}

void HallRefresh::startQuietRefresh() {
  // After a login with no refresh out, a quiet one would leave a failure unseen, so a loud one
  // goes out instead.
  if (count_ == 0 && !isFirstOut_ && comesFromLogin()) return startHallRefresh();
  ++quiet_;
  asked_ = Util::getTime();
  SceneMgr::getInstance().send(requestFrom(kMainHall));
}

// Who is refused is refused again a moment later.
void HallRefresh::catchUp() {
  constexpr std::int64_t kMinute = 60'000'000, kHour = 60 * kMinute, kLongestGame = 10 * kMinute;
  const std::int64_t now = Util::getTime();
  const bool mayBePaid = session().leftGame != 0 && now - session().leftGame < kLongestGame;
  // An answer is old after an hour, or after one minute if the player left a game less than ten
  // minutes ago. With a game left four minutes ago and an answer two minutes old, it is asked
  // again.
  const bool isOld = dayThere() != day_ || now - heard_ >= (mayBePaid ? kMinute : kHour);
  const bool isCutOff = ServerSocket == 0 && !SceneMgr::getInstance().isKept(mtPtclHallRefresh_body::kId);
  // The minute between requests holds only for old answers; a cut connection with no refresh kept
  // for sending does not wait for it.
  if (isCutOff || (isOld && now - asked_ >= kMinute)) startQuietRefresh();
}

bool HallRefresh::answersLost() {
  quiet_ = 0;
  isFirstOut_ = false;
  return std::exchange(isOut_, false);
}

bool HallRefresh::wasQuiet() {
  isOut_ = false;
  // The first request goes ahead of the count: with it and one quiet refresh out, the first answer
  // is loud and leaves quiet_ at 1, the second is quiet and brings it to 0.
  if (std::exchange(isFirstOut_, false) || quiet_ == 0) return false;
  --quiet_;
  return true;
}

bool HallRefresh::isFirstAfterLogin() const {
  return isFirst() && comesFromLogin();
}

void HallRefresh::dealPtclHallRefresh(mtPtclHallRefresh_resp reply) {
  // wasQuiet stands first because it must update the counters even while count_ is 0.
  const bool isQuiet = wasQuiet() && count_ > 0;  // whoever has not been greeted yet is greeted now
  if (!isQuiet) ++count_;
  day_ = dayThere();
  heard_ = Util::getTime();
  if (UserData::getInstance().iosReview) changeForReview(reply, CppCallJava::getVtid());
  HallRefresh_dataReset(reply);
  HallRefresh_setRoomdata(reply);
  // The player state is stored even so; only the callback is left out, as its view is no longer
  // the current one.
  const bool hasLeft = SceneMgr::getInstance().getCurView() != &view_;  // in this very frame
  if (!hasLeft) taken_(reply, isQuiet);
}

void HallRefresh::failed(int result) {
  if (wasQuiet()) return;
  // After a first success, or outside the login, a message is enough. Otherwise the player chooses
  // between another try and the way back to the login.
  if (count_ > 0 || !comesFromLogin()) return view_.showFailure(result);
  view_.showQuestion(
      texts::failure(result), [this] { sendHallRefresh(kLoginScene); }, [this] { wayOut_.backToLogin(); });
}
