#include "core/scene/net_failures.h"

#include "core/player/user_data.h"
#include "core/scene/events.h"
#include "core/scene/fishing_room.h"
#include "core/scene/parts.h"
#include "core/session.h"
#include "core/texts.h"
#include "net/protocol/dragon_nest.h"
#include "net/protocol/hall_goods.h"

namespace {

constexpr char kRetry[] = "WARN_NET_RETRY";
constexpr int kGetPackage = 4, kDragonHall = 80;

// What a hall asks for again, and where the player goes when he gives up.
struct Hall {
  int tag;
  void (*ask)(SceneParts& parts);
  int otherwise;
};
constexpr Hall kHalls[] = {
    {kMainHall, [](SceneParts& parts) { parts.requests.sendHallRefresh(); }, kLoginScene},
    {kDragonNestHall,
     [](SceneParts& parts) { parts.mgr.sendAndWait(kDragonHall, mtPtclDragonHall_invoke{}); }, kMainHall},
    {kGoldDiamondHall,
     [](SceneParts& parts) {
       parts.mgr.sendAndWait(kGetPackage, mtPtclGetPackage_body{0, 200});
     },
     kMainHall},
};

}  // namespace

void NetFailures::onNetError() {
  onNetFail();
  engine::send(events::kNetState, -1);
}

void NetFailures::onNetFail() {
  parts_.requests.clearNetOff();
  RunningView* view = parts_.mgr.getCurView();
  if (!view) return;
  view->checkingRoom = false;
  const int scene = parts_.switching.current();
  if (scene == kFishingRoom)
    failInRoom();
  else if (!view->onLinkError() && parts_.mgr.isShowWait())
    failWhileWaiting(scene);
}

void NetFailures::failWhileWaiting(int scene) {
  parts_.mgr.showWait(false);
  RunningView& view = *parts_.mgr.getCurView();
  for (const Hall& hall : kHalls) {
    if (hall.tag != scene) continue;
    return view.showQuestion(
        texts::get(kRetry), [this, ask = hall.ask] { ask(parts_); },
        [this, otherwise = hall.otherwise] { parts_.mgr.UISwitchTo(otherwise); });
  }
  view.showNotice(texts::get(kRetry), [this, isGame = scenes::isGame(scene)] {
    if (isGame) parts_.mgr.UISwitchTo(kMainHall);
  });
}

void NetFailures::failInRoom() {
  parts_.mgr.showWait(false);
  const auto room = parts_.room.lock();
  if (room) {
    room->onCancelledShootForAuto();
    room->onCancleLocking();
    room->stopFrameCheck();
    room->clearUserInfoArray();
  }
  if (session().g_enterRoomProgress != kNotEntering) return failOnEntering();
  if (session().g_norFishingToComp)
    return parts_.showNotice(texts::get(kRetry), [this] { parts_.mgr.UISwitchTo(kMainHall); });
  if (!room) return;
  if (room->hasEntered())
    offerRestore();
  else if (room->isReadyToLogin())
    room->sendLoginRoom();
}

void NetFailures::failOnEntering() {
  parts_.mgr.getCurView()->showQuestion(
      texts::get(kRetry), [this] { enterAgain(); },
      [this] {
        session().g_enterRoomProgress = kNotEntering;
        parts_.mgr.UISwitchTo(kMainHall);
      });
}

// From the step that was reached.
void NetFailures::enterAgain() {
  const int serverType = parts_.servers.getUISwitchToServerType();
  const UserData& user = UserData::getInstance();
  const auto room = parts_.room.lock();
  switch (session().g_enterRoomProgress) {
    case kAskedForAddress:
      return parts_.servers.sendGetGameAddr(serverType, user.roomId, user.deskId);
    case kAddressKnown:
    case kConnecting:
      return parts_.servers.switchServer(serverType);
    case kConnected:
      if (room && room->isReadyToLogin()) room->sendLoginRoom();
      return;
  }
}

void NetFailures::offerRestore() {
  const auto room = parts_.room.lock();
  if (!room->ifNeedRestore()) return;
  room->roomView().removeLoading();
  parts_.mgr.getCurView()->showQuestion(
      texts::get("LOGIN_OVERTIME"),
      [this] {
        if (const auto lost = parts_.room.lock()) lost->restoreBehindLoading();
      },
      [this] { parts_.mgr.UISwitchTo(kMainHall); });
}
