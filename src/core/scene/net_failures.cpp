/*
 * Turns the loss of a connection into what fits the place: silence, a question whether to try
 * again, a notice, or the restoring of a room. onNetFail() first finds out whether a new
 * connection will bring what is awaited, and bothers the player outside a room only with the rest.
 * A room goes through failInRoom(), where g_enterRoomProgress tells whether he is still on his way
 * in; other scenes may deal with the loss in their view's onLinkError(). The callbacks of the
 * questions run later, so they look at the state again instead of relying on that of the failure.
 */
#include "core/scene/net_failures.h"

#include "core/player/user_data.h"
#include "core/scene/events.h"
#include "core/scene/fishing_room.h"
#include "core/scene/game_servers.h"
#include "core/scene/requests.h"
#include "core/scene/screen.h"
#include "core/scene/switching.h"
#include "core/scene/waits.h"
#include "core/session.h"
#include "core/texts.h"
#include "net/protocol/account.h"
#include "net/protocol/dragon_nest.h"
#include "net/protocol/hall.h"
#include "net/protocol/hall_goods.h"
#include "net/transport/msg_queue.h"
#include "net/transport/net_state.h"
#include "net/transport/socket_thread.h"

namespace {

constexpr char kRetry[] = "WARN_NET_RETRY";

// What a hall asks for again, and where the player goes when he gives up.
struct Hall {
  int tag;
  void (*ask)(Requests& requests);
  int otherwise;
};
constexpr Hall kHalls[] = {
    {kMainHall, [](Requests& requests) { requests.sendHallRefresh(); }, kLoginScene},
    {kDragonNestHall, [](Requests& requests) { requests.sendAndWait(mtPtclDragonHall_invoke{}); }, kMainHall},
    {kGoldDiamondHall, [](Requests& requests) { requests.sendAndWait(kAllGoods); }, kMainHall},
};

}  // namespace

void NetFailures::onNetError() {
  onNetFail();
  // Sent after onNetFail(), which has to judge by the state that the failure left, before
  // subscribers react to the event.
  engine::send(events::kNetState, -1);
}

// What is queued goes, too: a late answer would be taken for that to the next request.
void NetFailures::giveUpConnection() {
  SocketThread::getInstance().net_error(-1);
  MsgQueue::getInstance().clearMsgByType(MsgKind::network);
  onNetError();
}

// The news may be older than a new attempt, which brings what was asked for since.
void NetFailures::onNetFail() {
  const bool connectsAgain = LoginStatus != 1;
  if (!connectsAgain) requests_.clearNetOff();
  RunningView* view = screen_.view();
  if (!view) return;
  view->checkingRoom = false;
  if (screen_.isSentAway()) return;
  const int scene = screen_.tag();
  // The new connection brings the main hall's refresh in any case.
  const bool isBrought = waits_.connectionLost(connectsAgain) || (connectsAgain && scene == kMainHall);
  // Only a wait that the player sees, and that no new connection will satisfy, is treated as
  // failed.
  const bool isWaiting = waits_.isShown() && !isBrought;
  if (scene == kFishingRoom) {
    if (isWaiting) waits_.endAll();
    failInRoom(connectsAgain);
  } else if (!view->onLinkError() && isWaiting) {
    failWhileWaiting(scene);
  }
}

void NetFailures::failWhileWaiting(int scene) {
  waits_.endAll();
  RunningView& view = *screen_.view();
  for (const Hall& hall : kHalls) {
    if (hall.tag != scene) continue;
    if (!question_.expired()) return;  // while he reads, something else has connected for a moment
    // Both callbacks share this token and question_ only watches it: once the question is gone
    // with its callbacks, it expires and the next failure may ask again.
    const auto open = std::make_shared<bool>();
    question_ = open;
    return view.showQuestion(
        texts::get(kRetry),
        [this, open, ask = hall.ask] {
          // Released before asking: if the new request fails while the view still holds the
          // callbacks, a new question must be possible.
          question_.reset();
          ask(requests_);
        },
        [this, open, otherwise = hall.otherwise] { switching_.UISwitchTo(otherwise); });
  }
  // Scenes that are not in kHalls have nothing to ask again. A game is left for the main hall once
  // he confirms; elsewhere he stays where he is.
  view.showNotice(texts::get(kRetry), [this, isGame = scenes::isGame(scene)] {
    if (isGame) switching_.UISwitchTo(kMainHall);
  });
}

void NetFailures::failInRoom(bool connectsAgain) {
  const auto room = screen_.fishingRoom();
  if (room) {
    room->onCancelledShootForAuto();
    room->onCancleLocking();
    room->stopFrameCheck();
    room->clearUserInfoArray();
  }
  // Comes before the checks of the room, which may not exist yet while he is on his way. He is
  // asked only if the new connection would not carry the step on by itself.
  if (session().g_enterRoomProgress != kNotEntering) {
    if (!connectsAgain || !entersByItself()) failOnEntering();
    return;
  }
  if (session().g_norFishingToComp)
    return screen_.showNotice(texts::get(kRetry), [this] { switching_.UISwitchTo(kMainHall); });
  if (!room) return;
  // Who was already playing is asked whether to restore; who had only reached the login has it
  // sent again without a question.
  if (room->hasEntered())
    offerRestore();
  else if (room->isReadyToLogin())
    room->sendLoginRoom();
}

// The new connection brings the request of the step that was reached.
bool NetFailures::entersByItself() const {
  switch (session().g_enterRoomProgress) {
    case kAskedForAddress:
      // A request that is still kept goes out with the next connection; if it is no longer kept,
      // he has to ask for it himself.
      return requests_.isKept(mtGetGameAddr_invoke::kId);
    case kConnecting:
      return true;
    case kConnected:
      return requests_.isKept(mtPtclLoginRoom_body::kId);
    // This includes kAddressKnown: no request is under way there that a connection could bring.
    default:
      return false;
  }
}

// The hall may have moved: only the login asks where it is.
void NetFailures::failOnEntering() {
  const int otherwise = session().g_enterRoomProgress == kAskedForAddress ? kLoginScene : kMainHall;
  screen_.view()->showQuestion(
      texts::get(kRetry), [this] { enterAgain(); },
      [this, otherwise] {
        // Reset before he leaves, or the next failure would still be taken for one on the way into
        // a room.
        session().g_enterRoomProgress = kNotEntering;
        switching_.UISwitchTo(otherwise);
      });
}

void NetFailures::enterAgain() {
  const int serverType = servers_.getUISwitchToServerType();
  const UserData& user = UserData::getInstance();
  const auto room = screen_.fishingRoom();
  // Read when he answers, not when the question was shown: the entering may have moved on
  // meanwhile. For example, at kConnecting the server is switched to again, without asking for the
  // address.
  switch (session().g_enterRoomProgress) {
    case kAskedForAddress:
      return servers_.sendGetGameAddr(serverType, user.roomId, user.deskId);
    case kAddressKnown:
    case kConnecting:
      return servers_.switchServer(serverType);
    case kConnected:
      // The login is sent only by a room that is ready for it; otherwise nothing happens here.
      if (room && room->isReadyToLogin()) room->sendLoginRoom();
      return;
  }
}

void NetFailures::offerRestore() {
  const auto room = screen_.fishingRoom();
  if (!room->ifNeedRestore()) return;
  room->roomView().removeLoading();
  screen_.view()->showQuestion(
      texts::get("LOGIN_OVERTIME"),
      [this] {
        // Looked up again, because the room of the failure may be gone by the time he answers.
        if (const auto lost = screen_.fishingRoom()) lost->restoreBehindLoading();
      },
      [this] { switching_.UISwitchTo(kMainHall); });
}
