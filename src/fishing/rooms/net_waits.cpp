/*
 * Shows an overlay with a countdown when the server is slow, and leads back to a hall when the
 * countdown has run out. Loading is watched by a timer, commands by counting those without an
 * answer. Both overlays are held weakly: the view owns them, and an expired pointer means that
 * none is shown.
 */
#include "fishing/rooms/net_waits.h"

#include <utility>

#include "core/resource_mgr.h"
#include "core/scene/scene_mgr.h"
#include "core/texts.h"
#include "engine/timers.h"
#include "fishing/world/room.h"
#include "net/transport/msg_queue.h"
#include "ui/wait_layer.h"

namespace {

constexpr char kLoadWait[] = "schdule_loadwait_resp";
constexpr int kShot = E_CMD_FL_DESK_BULLET_ADD;

void remove(std::weak_ptr<engine::Node>& overlay) {
  if (const auto shown = std::exchange(overlay, {}).lock()) shown->removeSelf();
}

void backToHall(Room& room) {
  SceneMgr::getInstance().clearNetOff();
  MsgQueue::getInstance().clearMsgByType(MsgKind::network);
  ResourceMgr::getInstance().postResException("room_direct_to_hall", 5001, "FishAlternateNetTips");
  room.inRoomSwitchToHall();
}

}  // namespace

void NetWaits::showLoadWaitPtcl() {
  constexpr double kPatience = 2;
  engine::every(view(), kLoadWait, kPatience, [this](double) { show(load_); }, 1);
}

void NetWaits::hideLoadNetTips() {
  engine::cancel(view(), kLoadWait);
  remove(load_);
}

void NetWaits::showWaitPtcl(int command) {
  constexpr int kTooMany = 8;
  // The check comes before the counting: with nine shots unanswered, the next command of whatever
  // kind brings the overlay.
  if (unanswered_[kShot] > kTooMany) show(shots_);
  ++unanswered_[command];
}

void NetWaits::hideNetTips(int command, int left) {
  constexpr int kFewAgain = 2;
  unanswered_[command] = left;
  // Between three and eight open shots nothing changes, so the overlay does not flicker around one
  // limit.
  if (unanswered_[kShot] <= kFewAgain) remove(shots_);
}

void NetWaits::hideAll() {
  hideLoadNetTips();
  remove(shots_);
  unanswered_.clear();
}

// Above the loading layer, below the message boxes.
void NetWaits::show(Overlay& overlay) {
  constexpr int kSeconds = 9, kAboveLoading = 250;
  // A second call leaves the running countdown alone instead of starting it anew.
  if (!overlay.expired()) return;
  const auto layer = std::make_shared<engine::Layer>();
  layer->setName("NET_TIPS");
  engine::blockTouches(*layer);
  const auto digits = addCountdownBox(*layer, texts::get("WARN_NET_OVERTIME"), kSeconds);
  engine::every(
      *digits, "UPDATE_NET_TIPS", 1,
      [this, digits = digits.get(), left = kSeconds](double) mutable {
        if (left == 0) return backToHall(room());
        digits->setText(std::to_string(--left));
      },
      kSeconds);
  view().add(layer, kAboveLoading);
  overlay = layer;
}
