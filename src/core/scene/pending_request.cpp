#include "core/scene/pending_request.h"

#include "core/scene/events.h"
#include "core/scene/scene_mgr.h"
#include "net/transport/net_state.h"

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
  return true;
}

// The news of a loss may be older than the request, which then waits for the new connection. A new one
// without that news has taken the place of a dead one.
void PendingRequest::netStateChanged(int state) {
  const bool isBrought = waitsForConnection_ && (state == 1 || SceneMgr::getInstance().isKept(messageId_));
  if (state == 1) waitsForConnection_ = false;
  if (!isBrought) lose();
}

void PendingRequest::lose() {
  if (comeBack() && lost_) lost_();
}
