#include "core/scene/background.h"

#include "core/music_mgr.h"
#include "core/scene/fishing_room.h"
#include "core/scene/parts.h"
#include "net/transport/msg_queue.h"
#include "net/transport/net_state.h"

namespace {

constexpr int kEnterBackgroundRequest = 46;

// What a scene that asks the server for its state anew makes of what was waiting.
struct Outdated {
  int tag;
  bool messages;  // besides the kept requests
};
constexpr Outdated kOutdated[] = {
    {kFishingRoom, true}, {kHoldem, true}, {kLandlord, false}, {kDogRace, false}, {kDrawPoker, false},
};

}  // namespace

void Background::enterBackGroud() {
  MusicMgr::getInstance().enterBackground();
  if (parts_.switching.current() == kFishingRoom && ServerSocket > 0)
    parts_.mgr.send(kEnterBackgroundRequest);
  entered_ = net::inBackground = true;
}

void Background::enterForeGroud() {
  MusicMgr::getInstance().enterForeground();
  if (!entered_) return;
  entered_ = net::inBackground = false;
  for (const Outdated& outdated : kOutdated) {
    if (outdated.tag != parts_.switching.current()) continue;
    parts_.requests.clearNetOff();
    if (outdated.messages) MsgQueue::getInstance().clearMsgByType(MsgKind::network);
  }
  if (parts_.switching.current() == kFishingRoom)
    returnToRoom();
  else if (RunningView* view = parts_.mgr.getCurView())
    view->backInForeground();
}

void Background::returnToRoom() {
  const auto room = parts_.room.lock();
  if (!room) return;
  if (!room->hasEntered()) {
    room->roomView().removeLoading();
    room->showLoadingLayer();
  } else if (room->ifNeedRestore()) {
    room->restoreBehindLoading();
  }
}
