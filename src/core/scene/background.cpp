/*
 * Tells the music, the room and the server that the program leaves the screen, and repairs the
 * state when it returns. Leaving sets entered_ and net::inBackground together and stores unsaved
 * data; returning clears both, drops the answers that are out of date, and only then lets the room
 * or the view go on. A return without a departure before it touches nothing but the music.
 */
#include "core/scene/background.h"

#include "core/music_mgr.h"
#include "core/player/user_data.h"
#include "core/scene/events.h"
#include "core/scene/fishing_room.h"
#include "core/scene/net_failures.h"
#include "core/scene/requests.h"
#include "core/scene/screen.h"
#include "core/scene/waits.h"
#include "net/transport/msg_queue.h"
#include "net/transport/net_state.h"
#include "net/transport/socket_thread.h"

void Background::enterBackGroud() {
  MusicMgr::getInstance().enterBackground();
  if (const auto room = screen_.fishingRoom()) room->beLeft();
  if (screen_.tag() == kFishingRoom && ServerSocket > 0) requests_.send(Request::enterBack);
  entered_ = net::inBackground = true;
  UserData::getInstance().writeUnsaved();  // the system may end the program there
}

void Background::enterForeGroud() {
  MusicMgr::getInstance().enterForeground();
  if (!entered_) return;
  entered_ = net::inBackground = false;
  // Both flags are cleared by now, so a player who was sent away still counts as back, but nothing
  // is asked for on his behalf.
  if (screen_.isSentAway()) return;
  if (screen_.tag() == kFishingRoom) {
    // Dropping comes first: endAll() in there would also end a wait that the return itself begins.
    dropAnswers(RunningView::Outdated::messages);
    returnToRoom();
  } else if (RunningView* view = screen_.view()) {
    dropAnswers(view->outdatedOnReturn());
    view->backInForeground();
  }
}

// The answer to a login may be among them: it would be waited for in vain.
void Background::dropAnswers(RunningView::Outdated outdated) {
  if (outdated == RunningView::Outdated::nothing) return;
  requests_.clearNetOff();
  if (outdated == RunningView::Outdated::messages) {
    if (ServerSocket == 0) SocketThread::getInstance().net_error(-1);
    MsgQueue::getInstance().clearMsgByType(MsgKind::network);
  }
  waits_.endAll();  // whoever needs an answer asks again
  engine::send(events::kAnswersDropped);
}

void Background::returnToRoom() {
  const auto room = screen_.fishingRoom();
  if (!room) return;
  // A room whose login was never answered starts entering afresh, and its old loading layer goes
  // before the new one is shown. A room that was entered is restored only if it says that it needs
  // it.
  if (!room->hasEntered()) {
    room->roomView().removeLoading();
    room->showLoadingLayer();
    failures_.enterAgain();
  } else if (room->ifNeedRestore()) {
    room->restoreBehindLoading();
  }
}
