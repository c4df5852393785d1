/*
 * Turns records into whole messages and either queues them to the socket thread or keeps them in
 * netOff_ until they can go out. A request passes through send_SendQue(), which decides between
 * the two and, when there is no connection, may have connectAgain() open one and put a login in
 * front. The logins themselves go past that path, straight to the socket thread. sendNetOff()
 * later runs the kept messages through send_SendQue() again, in their old order.
 */
#include "core/scene/requests.h"

#include <algorithm>
#include <cstddef>
#include <cstdlib>
#include <utility>

#include "core/host/java_bridge.h"
#include "core/player/user_data.h"
#include "core/scene/connection.h"
#include "core/scene/fishing_room.h"
#include "core/scene/message_rows.h"
#include "core/scene/screen.h"
#include "core/scene/waits.h"
#include "core/session.h"
#include "core/util.h"
#include "net/protocol/account.h"
#include "net/protocol/charge.h"
#include "net/protocol/hall.h"
#include "net/transport/msg_queue.h"
#include "net/transport/net_state.h"
#include "net/transport/socket_thread.h"

namespace {

int idOf(const std::vector<char>& message) {
  return Message(message.data(), static_cast<int>(message.size())).id();
}

// Text that does not begin with a number gives 0.
int number(const std::string& text) {
  return std::atoi(text.c_str());
}

}  // namespace

// The size stored in the header counts the header as well as the body. A body that is negative in
// length or would not fit behind the header is dropped without a word to the caller.
void Requests::send_withhead(int id, const void* body, int length) {
  constexpr int kHeader = sizeof(mtPtclHeader);
  if (length < 0 || length > kPacketCapacity - kHeader) return;
  mtPtclHeader header{};
  header.usPtclBytes = static_cast<std::uint16_t>(length + kHeader);
  header.lPtclId = static_cast<std::uint16_t>(id);
  char packet[kPacketCapacity] = {};
  std::memcpy(packet, &header, kHeader);
  if (length > 0) std::memcpy(packet + kHeader, body, static_cast<size_t>(length));
  send_SendQue(packet, length + kHeader);
}

void Requests::send_SendQue(const void* packet, int length) {
  if (length < static_cast<int>(sizeof(mtPtclHeader)) || length > kPacketCapacity) return;
  const char* bytes = static_cast<const char*>(packet);
  std::vector<char> message(bytes, bytes + length);
  message[offsetof(mtPtclHeader, ucVersion)] = 1;
  const int id = idOf(message);
  message_rows::checkSent(message);

  RunningView* view = screen_.view();
  if (view && screen_.tag() == kMainHall) view->lastRequestTime = Util::getTime();
  // While the session flag is set this one command is neither sent nor kept.
  if (session().g_norFishingToComp && id == kRequestId<mteCmdDeskId>) return;
  if (ServerSocket > 0) {
    SocketThread::getInstance().put2SendQueue(message.data(), length, "", 0, id, connection_.serverType());
    return;
  }
  // With LoginStatus at 1 the first request opens the connection; if connectAgain() refuses, the
  // message is dropped, not kept. With any other status, or during an Admission for a new
  // connection, it is only kept.
  if (LoginStatus == 1 && !staysConnected_ && !connectAgain()) return;
  netOff_.push_back(std::move(message));
}

// False as long as nobody has logged in: the login scene does that by itself.
bool Requests::connectAgain() {
  if (screen_.isSentAway()) return false;
  const int serverType = connection_.getServerTypeByScene();
  connection_.connect(serverType);
  if (UserData::getInstance().sessionKey <= 0) {
    // Back to 1, so that a later request may try to connect again.
    LoginStatus = 1;
    return false;
  }
  serverType == 0 ? sendReconnet() : sendConnectGame(serverType);
  return true;
}

void Requests::sendHallRefresh() {
  mtPtclHallRefresh_body refresh{};
  refresh.usHallCfgVer = UserData::getInstance().roomConfigVersion;
  sendAndWait(refresh);
}

void Requests::sendReconnet() {
  const UserData& user = UserData::getInstance();
  mtPtclReconnect_body login{};
  login.iUserId = user.userId;
  login.iSessionKey = user.sessionKey;
  login.iVTID = number(CppCallJava::getVtid());
  login.sSVID = static_cast<std::int16_t>(number(CppCallJava::getSvid()));
  login.usChargeVer = static_cast<std::uint16_t>(number(CppCallJava::getChargeVer()));
  login.lVersion = CppCallJava::getVersionCode();
  login.ucNet = static_cast<std::uint8_t>(CppCallJava::getConnectState());
  login.usApkVersion = static_cast<std::uint16_t>(CppCallJava::getVersionCodeApk());
  // copy() writes no terminating zero. The record starts out zeroed and the last byte is left
  // alone, so a name that is too long is cut but still ends.
  CppCallJava::getPackageName().copy(login.pcPackageName, sizeof login.pcPackageName - 1);
  CppCallJava::getDeviceID().copy(login.pcDeviceID, sizeof login.pcDeviceID - 1);
  message_rows::checkSent(messageOf(login));
  SocketThread::getInstance().put2SendQueue(login, connection_.serverType());
}

void Requests::sendConnectGame(int serverType) {
  const UserData& user = UserData::getInstance();
  const mtConnectGame_invoke login{user.userId, user.sessionKey, user.deskId, user.unionId};
  message_rows::checkSent(messageOf(login));
  SocketThread::getInstance().put2SendQueue(login, serverType);
}

// What cannot be sent now is kept anew.
void Requests::sendNetOff() {
  // The list is emptied before the loop, because send_SendQue() may append to netOff_ again;
  // growing the vector being walked would invalidate its iterators.
  for (const std::vector<char>& message : std::exchange(netOff_, {}))
    send_SendQue(message.data(), static_cast<int>(message.size()));
}

void Requests::dropThoseOfGame() {
  std::erase_if(netOff_,
                [](const std::vector<char>& message) { return idOf(message) != mtPctlCharge_body::kId; });
}

bool Requests::isKept(int id) const {
  return std::any_of(netOff_.begin(), netOff_.end(),
                     [id](const std::vector<char>& message) { return idOf(message) == id; });
}

// Compares byte for byte. Kept messages carry the version byte 1 that send_SendQue() writes, so a
// message without it is not found.
bool Requests::isKept(const std::vector<char>& message) const {
  return std::ranges::find(netOff_, message) != netOff_.end();
}

void Requests::giveUpConnection(int tag) {
  // The room is told first, before its requests and unread messages are thrown away and the
  // connection is closed.
  if (const auto room = screen_.fishingRoom()) room->beLeft();
  clearNetOff();
  MsgQueue::getInstance().clear();
  Connection::disconnect(tag);
}

// A request that the server answers with another message needs a wait of its own.
void Requests::waitForAnswer(const MessageKey& request) {
  // The reply's id lies at a fixed distance from the request's. sendAndWait() begins this wait
  // before it sends, so the wait is already there when the answer arrives.
  const int reply = MessageKey::kReply + request.id;
  message_rows::checkHeard(reply);
  waits_.beginFor(reply);
}
