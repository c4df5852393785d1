#include "core/scene/pending_request.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "core/scene/events.h"
#include "core/scene/scene_mgr.h"
#include "engine/timers.h"
#include "net/transport/net_state.h"

namespace {

constexpr char kTimer[] = "wait for the answer";

}  // namespace

PendingRequest::PendingRequest() {
  engine::subscribe(*this, events::kNetState, [this](const engine::Event& event) {
    if (const auto* state = event.as<int>()) netStateChanged(*state);
  });
  engine::subscribe(*this, events::kAnswersDropped, [this](const engine::Event&) { lose(); });
}

bool PendingRequest::goOut(int messageId) {
  if (isOut_) return false;
  isOut_ = true;
  messageId_ = messageId;
  waitsForConnection_ = ServerSocket == 0;
  serverType_ = SceneMgr::getInstance().getServerTypeByScene();
  waited_ = 0;
  engine::every(*this, kTimer, 1, [this](double passed) { wait(passed); });
  return true;
}

bool PendingRequest::comeBack() {
  engine::cancel(*this, kTimer);
  return std::exchange(isOut_, false);
}

// Of the servers of side games not each knows the question for his goods.
void PendingRequest::checkPurse(int result) {
  constexpr int kReasons[] = {FAIL_GOLD_NOT_ENOUGH, FAIL_DIAMOND_NOT_ENOUGH, FAIL_REQ_DIAMOND_NOT_ENOUGH,
                              FAIL_GOODS_NOT_ENOUGH, FAIL_ESSENCE_NOT_ENOUGH};
  const bool isPoorer = std::ranges::find(kReasons, result) != std::end(kReasons);
  if (isPoorer && !scenes::isSideGame(SceneMgr::getInstance().getCurSceneType()))
    engine::send(events::kAnswerMissed);
}

// A wait layer gives up by itself.
void PendingRequest::wait(double passed) {
  constexpr double kPatience = 60;
  SceneMgr& manager = SceneMgr::getInstance();
  const bool isLeft = manager.getServerTypeByScene() != serverType_;
  if (isLeft) return lose();
  if (ServerSocket > 0) waited_ += passed;
  if (waited_ >= kPatience && !manager.isShowWait()) manager.giveUpConnection();
}

// The news of a loss may be older than the request, which then waits for the new connection. A new one
// without that news has taken the place of a dead one. Who was away may hear of a new one that has gone again.
void PendingRequest::netStateChanged(int state) {
  const bool isBrought = waitsForConnection_ && (state == 1 || SceneMgr::getInstance().isKept(messageId_));
  if (state == 1 && ServerSocket > 0) waitsForConnection_ = false;
  if (!isBrought) lose();
}

void PendingRequest::lose() {
  if (comeBack() && lost_) lost_();
}
