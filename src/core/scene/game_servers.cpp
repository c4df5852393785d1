#include "core/scene/game_servers.h"

#include "core/player/user_data.h"
#include "core/scene/fishing_room.h"
#include "core/scene/parts.h"
#include "core/session.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"
#include "net/protocol/account.h"
#include "net/protocol/hall.h"
#include "net/transport/net_state.h"
#include "net/transport/socket_thread.h"

namespace {

constexpr int kGetGameAddr = 109;

bool isServerType(int serverType) {
  return serverType >= 0 && serverType < server_types::kCount;
}

}  // namespace

int GameServers::getServerTypeByScene() const {
  if (session().g_enterRoomProgress == kAskedForAddress || reconnectHall_) return 0;
  const RunningView* view = parts_.mgr.getCurView();
  return view ? view->serverType() : 0;
}

void GameServers::setConnectInfo(int serverType, const std::string& address, const std::string& secondAddress,
                                 std::uint16_t port) {
  if (isServerType(serverType)) connectInfo_[serverType] = {address, secondAddress, port};
}

std::string GameServers::address(int serverType) const {
  return isServerType(serverType) ? connectInfo_[serverType].address : "";
}

int GameServers::connect(int serverType) {
  if (!isServerType(serverType)) return -1;
  const Address& to = connectInfo_[serverType];
  return SocketThread::getInstance().connect(to.address, to.port, serverType);
}

void GameServers::switchServer(int serverType) {
  parts_.mgr.disconnect(serverType);
  LoginStatus = 2;
  if (connect(serverType) == -1) LoginStatus = 1;
  session().g_enterRoomProgress = kConnecting;
  serverType_ = serverType;
  parts_.requests.sendConnectGame(serverType);
}

void GameServers::sendGetGameAddr(int serverType, int roomId, int deskId) {
  parts_.mgr.send(kGetGameAddr,
                  mtGetGameAddr_invoke{serverType, roomId, deskId, UserData::getInstance().unionId});
}

void GameServers::dealGetAddr(const Message& message) {
  const auto reply = message.as<mtGetGameAddr_resp>();
  parts_.mgr.showWait(false);
  if (reply.sResult != 1) return parts_.showFailure(reply.sResult, [this] { returnToHall(); });
  if (!isServerType(reply.iGameType)) return;
  session().g_enterRoomProgress = kAddressKnown;
  setConnectInfo(reply.iGameType, reply.pcHost, reply.pcAddr, reply.usPort);
  UserData::getInstance().roomId = reply.iRoomId;
  UserData::getInstance().deskId = reply.iDeskId;
  switchServer(reply.iGameType);
}

void GameServers::dealCreateConnect(const Message& message) {
  const auto reply = message.as<mtConnectGame_resp>();
  parts_.mgr.showWait(false);
  SocketThread::getInstance().adoptPendingConnection();
  if (reply.iResult != 1) {
    endEntering(reply.iResult);
    parts_.giveUpConnection(-1);
    return parts_.showFailure(reply.iResult, [this] { returnToHall(); });
  }
  UserData::getInstance().sessionKey = reply.iSessionKey;
  enterScene(reply.iDeskId);
  parts_.requests.sendNetOff();
}

// The fishing room is there already and logs in now.
void GameServers::enterScene(int deskId) {
  if (server_types::isFishing(serverType_)) {
    UserData::getInstance().deskId = deskId;
    int& progress = session().g_enterRoomProgress;
    if (progress == kConnecting) progress = kConnected;
    return;
  }
  const int game = server_types::sceneOfGame(serverType_);
  if (game != kNoScene && game != parts_.switching.current()) parts_.mgr.UISwitchTo(game);
}

void GameServers::endEntering(int result) {
  constexpr int kReconnectRefused = -86;
  parts_.mgr.showWait(false);
  if (const auto room = parts_.room.lock()) room->roomView().removeLoading();
  RunningView* view = parts_.mgr.getCurView();
  if (!view) return;
  view->removeAllSecondPop(false);
  if (result == kReconnectRefused) view->clearReconnectFlag();
}

void GameServers::returnToHall() {
  const int last = parts_.switching.last();
  if (parts_.switching.current() == kMainHall) return;
  parts_.mgr.UISwitchTo(scenes::isHall(last) ? last : kMainHall);
}

void GameServers::dealCheckRoom(const Message& message) {
  const auto reply = message.as<mtPtclCheckRoom_resp>();
  parts_.mgr.showWait(false);
  if (RunningView* view = parts_.mgr.getCurView()) view->checkingRoom = false;
  if (reply.sResult != 1) return refuseRoom(reply.sResult, reply.sRoomId, reply.pcNotice);
  parts_.mgr.enterRoom(reply.sRoomId, static_cast<int>(reply.uiDeskId));
}

void GameServers::refuseRoom(int result, int roomId, const char* notice) {
  switch (result) {
    case -118:
    case -95:
      return parts_.showFailure(result);
    case -66:
      return parts_.showNotice(notice, [this] { parts_.toLogin(); });
    case -6:  // too little gold
      return parts_.showNotice(texts::get("LROOM_ERR_2", FishData::getInstance().getRoomReqGoldMin(roomId)),
                               [this] { parts_.mgr.popBaseViewBuy(); });
    default:
      return parts_.showFailure(result, [this] {
        if (parts_.switching.current() == kFishingRoom) returnToHall();
      });
  }
}

void GameServers::dealRefusePtcl(const Message& message) {
  parts_.showNotice(message.as<mtPtclServerMaintenace_bc>().pcNotice, [this] { parts_.toLogin(); });
}
