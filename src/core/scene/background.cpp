#include "core/scene/background.h"

#include "core/music_mgr.h"
#include "core/player/user_data.h"
#include "core/scene/events.h"
#include "core/scene/fishing_room.h"
#include "core/scene/net_failures.h"
#include "core/scene/requests.h"
#include "core/scene/screen.h"
#include "net/transport/msg_queue.h"
#include "net/transport/net_state.h"
#include "net/transport/socket_thread.h"

namespace {

// What a scene that asks the server for its state anew makes of what was waiting.
struct Outdated {
  int tag;
  bool messages;  // besides the kept requests
};
constexpr Outdated kOutdated[] = {
    {kFishingRoom, true}, {kHoldem, true}, {kLandlord, true}, {kDogRace, false}, {kDrawPoker, false},
};

}  // namespace

void Background::enterBackGroud() {
  MusicMgr::getInstance().enterBackground();
  if (screen_.tag() == kFishingRoom && ServerSocket > 0) requests_.send(Request::enterBack);
  entered_ = net::inBackground = true;
  UserData::getInstance().writeUnsaved();  // the system may end the program there
}

void Background::enterForeGroud() {
  MusicMgr::getInstance().enterForeground();
  if (!entered_) return;
  entered_ = net::inBackground = false;
  for (const Outdated& outdated : kOutdated)
    if (outdated.tag == screen_.tag()) dropAnswers(outdated.messages);
  if (screen_.tag() == kFishingRoom)
    returnToRoom();
  else if (RunningView* view = screen_.view())
    view->backInForeground();
}

// The answer to a login may be among them: it would be waited for in vain.
void Background::dropAnswers(bool messages) {
  requests_.clearNetOff();
  if (messages) {
    if (ServerSocket == 0) SocketThread::getInstance().net_error(-1);
    MsgQueue::getInstance().clearMsgByType(MsgKind::network);
  }
  engine::send(events::kAnswersDropped);
}

void Background::returnToRoom() {
  const auto room = screen_.fishingRoom();
  if (!room) return;
  if (!room->hasEntered()) {
    room->roomView().removeLoading();
    room->showLoadingLayer();
    failures_.enterAgain();
  } else if (room->ifNeedRestore()) {
    room->restoreBehindLoading();
  }
}
