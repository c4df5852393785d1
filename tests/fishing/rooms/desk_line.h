// The line between the game and its desk, where nobody sits at the other end: a test or a benchmark connects
// it and hands in what a desk would say.
#pragma once

#include <cstring>
#include <vector>

#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "net/protocol/desk.h"
#include "net/transport/msg_queue.h"
#include "net/transport/net_state.h"
#include "net/transport/socket_thread.h"
#include "tests/peer/game_server.h"
#include "tests/peer/patience.h"
#include "tests/stage/stepped_stage.h"

namespace desk_line {

// False when the server, which must accept logins, can't be reached.
inline bool connect(engine::testing::Stage& stage, const peer::GameServer& server) {
  SceneMgr& manager = SceneMgr::getInstance();
  manager.setConnectInfo(0, "127.0.0.1", "", server.port());
  UserData::getInstance().sessionKey = 7;
  SocketThread::getInstance().net_error(-1);
  manager.send(Request::prixInfo);
  return peer::await([] { return ServerSocket > 0; }, [&] { stage.frames(); });
}

// As if it had come from the server; the next frame deals with it.
inline void hear(const std::vector<char>& message) {
  FishMsg msg{MsgKind::network};
  msg.network.status = 1;
  std::copy(message.begin(), message.end(), msg.network.packet);
  MsgQueue::getInstance().put_RecvQue(msg);
}

// What a desk says: to everybody, or to the player alone.
enum : int { kPush = 0x9019, kReply = 0x8019 };
template <class Record>
std::vector<char> said(int id, mteCmdDeskId command, Record record) {
  std::memcpy(static_cast<void*>(&record), &command, sizeof command);
  return messageOf(id, AtDesk<Record>{0, 0, record});
}

// Everybody has the same: cannon level 10, 5000 gold, 100 diamonds.
inline mtDeskSIUserInfo player(int seat, int gold = 5000) {
  mtDeskSIUserInfo user{};
  user.ucSeatId = static_cast<std::uint8_t>(seat);
  user.ucGunLevelBig = 10;
  user.kUserInfo.iUserId = 1001 + seat;
  user.kUserInfo.iUserGold = gold;
  user.kUserInfo.iUserDiamond = 100;
  user.kUserInfo.ucGunLevel = 10;
  user.kUserInfo.ucGunId = 1;
  return user;
}

inline mtPtclLoginRoom_resp welcome(int seat = 0) {
  mtPtclLoginRoom_resp login{};
  login.sResult = OK;
  login.sRoomId = static_cast<std::int16_t>(UserData::getInstance().roomId);
  login.ucSeatId = static_cast<std::uint8_t>(seat);
  login.ucRoomArgD = 10;
  login.kUserInfo = player(seat).kUserInfo;
  return login;
}

}  // namespace desk_line
