/*
 * Brings the player from a hall into a room or side game, and out again when a server refuses him.
 * dealGetAddr() stores the address that the hall names and changes the connection; the other
 * server's answer reaches dealCreateConnect(), which admits him and brings the scene.
 * dealReconnect() admits him again and leaves the scene as it is. g_enterRoomProgress tells how
 * far the entering has come, and late answers are judged by it. Refusals end in a notice, in a
 * hall or at the login.
 */
#include "core/scene/game_servers.h"

#include "core/host/java_bridge.h"
#include "core/player/user_data.h"
#include "core/scene/connection.h"
#include "core/scene/events.h"
#include "core/scene/fishing_room.h"
#include "core/scene/requests.h"
#include "core/scene/screen.h"
#include "core/scene/switching.h"
#include "core/scene/waits.h"
#include "core/session.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"
#include "net/transport/socket_thread.h"

namespace {

// The next login needs one. Where the server names none, the old one stays.
void takeKey(int sessionKey) {
  if (sessionKey > 0) UserData::getInstance().sessionKey = sessionKey;
}

// What the hall would tell him, too.
bool needsLogin(int result) {
  switch (result) {
    case FAIL_SESSION_KEY:
    case FAIL_REPLACE:
    case FAIL_BLACK_LIST:
    case FAIL_SERVER_MAINTENACE:
    case FAIL_CHARGE_VER:
    case FAIL_ROOM_CFG:
      return true;
    default:
      return false;
  }
}

}  // namespace

// Asks for no address itself: it stores the ids and the server type, then changes the scene. They
// are stored first so that the room finds them when it is built.
void GameServers::enterRoom(int roomId, int deskId, int number) {
  UserData::getInstance().roomId = roomId;
  UserData::getInstance().deskId = session().chosenDeskId = deskId;
  UserData::getInstance().roomNumber = number;
  setUISwitchToServerType(server_types::ofRoom(roomId));
  switching_.UISwitchTo(kFishingRoom);
}

void GameServers::enterGame(int serverType) {
  waits_.beginFor(mtGetGameAddr_resp::kId);
  sendGetGameAddr(serverType, 0, 0);
}

// The old connection is replaced before the introduction is sent, which would otherwise go to the
// server being left.
void GameServers::switchServer(int serverType) {
  connection_.change(serverType);
  session().g_enterRoomProgress = kConnecting;
  requests_.sendConnectGame(serverType);
}

void GameServers::sendGetGameAddr(int serverType, int roomId, int deskId) {
  requests_.send(mtGetGameAddr_invoke{serverType, roomId, deskId, UserData::getInstance().unionId});
}

void GameServers::dealGetAddr(const mtGetGameAddr_resp& reply) {
  // Checked before the result, so that a refusal nobody waits for any more isn't shown either.
  if (screen_.isSentAway() || !isAwaited(reply.iGameType)) return;
  if (reply.sResult != OK) return sendAway(texts::failure(reply.sResult), reply.sResult);
  if (!server_types::isKnown(reply.iGameType)) return;
  session().g_enterRoomProgress = kAddressKnown;
  connection_.setConnectInfo(reply.iGameType, reply.pcHost, reply.pcAddr, reply.usPort);
  // The ids in the reply replace those that enterRoom() stored.
  UserData::getInstance().roomId = reply.iRoomId;
  UserData::getInstance().deskId = reply.iDeskId;
  // Has to precede beginFor() below, or it would end the new wait as well.
  waits_.endAll();  // the hall answers nobody any more
  switchServer(reply.iGameType);
  if (!server_types::isFishing(reply.iGameType))  // a room has its loading layer
    waits_.beginFor(mtConnectGame_resp::kId);
}

// He may have asked twice, or gone on since he has asked.
bool GameServers::isAwaited(int serverType) const {
  // Outside a room, only a hall waits for an address, and only for one of a side game. In a room
  // the progress decides: the first answer moves it from kAskedForAddress to kConnecting, so a
  // second one is refused.
  if (screen_.tag() != kFishingRoom)
    return scenes::isHall(screen_.tag()) && !server_types::isFishing(serverType);
  return session().g_enterRoomProgress == kAskedForAddress &&
         server_types::sceneOfGame(serverType) == kNoScene;
}

void GameServers::dealCreateConnect(const mtConnectGame_resp& reply) {
  const bool isNew = SocketThread::getInstance().adoptPendingConnection();
  waits_.connected();
  if (screen_.isSentAway()) return requests_.giveUpConnection(-1);
  // The type is that of the server last changed to, the scene is the present one. They disagree
  // when a side game answers a player who is in a fishing room by now.
  const bool isForGame = server_types::sceneOfGame(connection_.serverType()) != kNoScene;
  if (isForGame && screen_.tag() == kFishingRoom) return askHallAnew();
  if (reply.iResult != OK) {
    endEntering();
    return sendAway(texts::failure(reply.iResult), reply.iResult);
  }
  // Lives until the function returns, so the new key, the change of scene and sendNetOff() all
  // fall within the admission.
  const Requests::Admission admission(requests_, isNew);
  takeKey(reply.iSessionKey);
  enterScene(reply.iDeskId);
  requests_.sendNetOff();
}

// He has gone on into a room, which waits for the hall to name its own server.
void GameServers::askHallAnew() {
  Connection::disconnect();
  requests_.sendNetOff();
}

void GameServers::dealReconnect(const mtPtclReconnect_resp& reply) {
  const bool isNew = SocketThread::getInstance().adoptPendingConnection();
  waits_.connected();
  if (screen_.isSentAway()) return requests_.giveUpConnection(-1);
  if (reply.sResult != OK) {
    // For these two results the server's own notice is shown, for the others the text that belongs
    // to the code.
    const bool isToldWhy = reply.sResult == FAIL_SERVER_MAINTENACE || reply.sResult == FAIL_CHARGE_VER;
    endEntering();
    return sendToLogin(isToldWhy ? reply.pcNotice : texts::failure(reply.sResult), reply.sResult);
  }
  const Requests::Admission admission(requests_, isNew);
  takeKey(reply.iSessionKey);
  // A refresh that is already kept isn't asked for a second time.
  if (screen_.tag() == kMainHall && !requests_.isKept(mtPtclHallRefresh_body::kId))
    requests_.sendHallRefresh();
  requests_.sendNetOff();
  engine::send(events::kNetState, 1);
}

// The fishing room is there already and logs in now.
void GameServers::enterScene(int deskId) {
  if (server_types::isFishing(connection_.serverType())) {
    UserData::getInstance().deskId = deskId;
    int& progress = session().g_enterRoomProgress;
    // Only kConnecting moves on; any other progress is left as it stands.
    if (progress == kConnecting) progress = kConnected;
    return;
  }
  const int game = server_types::sceneOfGame(connection_.serverType());
  // Only a hall gives way to the game. Elsewhere the answer changes no scene.
  if (game != kNoScene && scenes::isHall(screen_.tag())) switching_.UISwitchTo(game);
}

// Nothing is being waited for any more.
void GameServers::endEntering() {
  requests_.giveUpConnection(-1);
  waits_.endAll();
  if (const auto room = screen_.fishingRoom()) room->roomView().removeLoading();
  if (RunningView* const view = screen_.view()) view->removeAllSecondPop(false);
}

void GameServers::sendAway(const std::string& why, int result) {
  if (needsLogin(result)) return sendToLogin(why, result);
  // Outside a game the notice is all, and the waits stay. In a game the way back to the hall is
  // handed to the screen along with the reason, not taken here.
  if (!scenes::isGame(screen_.tag())) return screen_.showNotice(why);  // he can stay
  waits_.endAll();
  screen_.sendAway({why, [this] { returnToHall(); }});
}

// Without a key nobody connects, not even from the login.
void GameServers::sendToLogin(const std::string& why, int result) {
  // Set before the early return below, so that it holds at the login too.
  if (result == FAIL_ROOM_CFG) UserData::getInstance().reloadRooms = true;
  // Callers that pass only a notice leave the result at OK, which has no failure text to offer;
  // maintenance stands in for it.
  const std::string text = texts::reason(why, result == OK ? FAIL_SERVER_MAINTENACE : result);
  if (screen_.tag() == kLoginScene) return screen_.showNotice(text);
  // takeKey() accepts only values above 0, so the key stays 0 until a server names a new one. At
  // the login the return above leaves key, waits and connection alone.
  UserData::getInstance().sessionKey = 0;
  waits_.endAll();
  requests_.giveUpConnection(-1);
  screen_.sendAway({text, [this] { switching_.toLogin(); }, true});
}

void GameServers::returnToHall() {
  const int last = screen_.last();
  // If the last scene was no hall, the main hall is the way out.
  switching_.UISwitchTo(scenes::isHall(last) ? last : kMainHall);
}

void GameServers::dealCheckRoom(const mtPtclCheckRoom_resp& reply) {
  // Cleared for both outcomes, since a refusal ends the check as well.
  if (RunningView* view = screen_.view()) view->checkingRoom = false;
  if (reply.sResult != OK) return refuseRoom(reply.sResult, reply.sRoomId, reply.pcNotice);
  enterRoom(reply.sRoomId, static_cast<int>(reply.uiDeskId));
}

void GameServers::refuseRoom(int result, int roomId, const char* notice) {
  switch (result) {
    case FAIL_DRAGON:
    case FAIL_NAJIA:
      return screen_.showFailure(result);
    case FAIL_SERVER_MAINTENACE:
      return sendToLogin(notice);
    case FAIL_GOLD_NOT_ENOUGH:
      // The notice names the least gold that the refused room asks for, and its callback leads to
      // the payment if the host has a shop.
      return screen_.showNotice(texts::get("LROOM_ERR_2", FishData::getInstance().getRoomReqGoldMin(roomId)),
                                [] {
                                  if (hostBridge().hasShop()) CppCallJava::startThirdCharge();
                                });
    default:
      return screen_.showFailure(result, [this] {
        // The scene is looked at when the callback runs, not when the failure is shown, so a
        // player who isn't in a room by then stays where he is.
        if (screen_.tag() == kFishingRoom) returnToHall();
      });
  }
}

void GameServers::dealRefusePtcl(const mtPtclServerMaintenace_bc& push) {
  sendToLogin(push.pcNotice);
}
