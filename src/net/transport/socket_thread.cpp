#include "net/transport/socket_thread.h"

#include <cstring>
#include <thread>

#include "net/protocol/account.h"
#include "net/protocol/codec.h"
#include "net/protocol/message_key.h"
#include "net/protocol/request.h"
#include "net/transport/msg_queue.h"
#include "net/transport/net_state.h"
#include "net/transport/socket.h"

namespace {

constexpr int kPing = static_cast<int>(Request::ping), kPong = MessageKey::kReply + kPing;

int idOf(const char* record) {
  return Message(record, sizeof(mtPtclHeader)).id();
}

// 0: a ping, 1: a reply that finishes a login, -1: anything else.
int proc_login_resp(const char* record) {
  switch (idOf(record)) {
    case kPing:
      return 0;
    case mtPtclRegsiter_resp::kId:
    case mtPtclLogin_resp::kId:
    case mtPtclReconnect_resp::kId:
    case mtConnectGame_resp::kId:
      return 1;
    default:
      return -1;
  }
}

void put2UIMsgQueue(const char* data, int length, int status) {
  FishMsg msg{MsgKind::network};
  msg.network.status = status;
  if (data) std::memcpy(msg.network.packet, data, length);
  MsgQueue::getInstance().put_RecvQue(msg);
}

void deliver(const char* record) {
  put2UIMsgQueue(record, Message(record, sizeof(mtPtclHeader)).header().usPtclBytes, 1);
}

bool isDisconnect(const FishMsg& entry) {
  return entry.send.cmd == kDisconnect;
}

}  // namespace

struct SocketThread::OpenSocket {
  explicit OpenSocket(int descriptor) : fd(descriptor) {}
  ~OpenSocket() { CloseSocket(fd); }
  OpenSocket(const OpenSocket&) = delete;
  OpenSocket& operator=(const OpenSocket&) = delete;

  int fd;
};

SocketThread& SocketThread::getInstance() {
  static auto& instance = *new SocketThread;  // never destroyed: its threads run until the process has ended
  return instance;
}

SocketThread::SocketThread() {
  std::thread([this] { proc_send_thread(); }).detach();
  std::thread([this] { proc_recv_thread(); }).detach();
}

int SocketThread::put2SendQueue(const void* data, int length, const std::string& host, std::uint16_t port,
                                int cmd, int tag) {
  const std::lock_guard lock(mutex_);
  if (cmd == kConnect) {
    closeConnection();
    clearSendQueue(-1);
  }
  const int result = append(data, length, host, port, cmd, tag);
  if (cmd == kConnect) LoginStatus = result == -1 ? 1 : 2;
  if (!sendQueue_.isFlooded()) return result;
  fail(nullptr);
  return -1;
}

int SocketThread::connect(const std::string& host, std::uint16_t port, int tag) {
  return put2SendQueue(nullptr, 0, host, port, kConnect, tag);
}

void SocketThread::disconnect(int tag) {
  const std::lock_guard lock(mutex_);
  const bool loggingIn = !live_ && (connecting_ || pending_ || !sendQueue_.empty());
  if (loggingIn)
    endConnection(-1);
  else
    append(nullptr, 0, "", 0, kDisconnect, tag);
}

bool SocketThread::waitForDisconnect(std::chrono::milliseconds timeout) {
  std::unique_lock lock(mutex_);
  return changed_.wait_for(lock, timeout,
                           [this] { return !disconnecting_ && !sendQueue_.contains(isDisconnect); });
}

bool SocketThread::adoptPendingConnection() {
  const std::lock_guard lock(mutex_);
  if (!pending_ || !loginFinished_) return false;
  live_ = std::move(pending_);
  ServerSocketTmp = 0;
  ServerSocket = live_->fd;
  LoginStatus = 3;
  changed_.notify_all();
  return true;
}

// The send thread, until the process ends.
void SocketThread::proc_send_thread() {
  for (;;) {
    if (ServerSocket > 0)
      sendNext();
    else
      login_server();
  }
}

void SocketThread::sendNext() {
  std::unique_lock lock(mutex_);
  changed_.wait(lock, [this] { return !live_ || !sendQueue_.empty(); });
  if (!live_) return;  // what is queued now belongs to the next connection
  const SendData send = takeFirst();
  if (send.cmd == kDisconnect) return endConnection(send.tag);
  const Connection connection = live_;
  lock.unlock();
  if (send_msg(send.data, send.length, connection->fd) != 1) lose(connection, &send);
}

// Without a connection: a connect command opens one, and the entry after it logs in on it.
void SocketThread::login_server() {
  std::unique_lock lock(mutex_);
  const SendData request = getSendQueue(lock);
  const Connection connection = pending_;
  if (!connection && request.cmd != kConnect) {
    // A request that was under way when the connection failed needs no second message.
    if (request.cmd == kDisconnect || !failureTold_) fail(nullptr);
    return;
  }
  lock.unlock();
  if (request.cmd == kConnect) return openConnection(request);
  if (send_msg(request.data, request.length, connection->fd) != 1 || !finishLogin(connection))
    lose(connection);
}

void SocketThread::openConnection(const SendData& command) {
  int fd = 0;
  const auto patience = net::patience.load();
  const int result = CreateSocket(command.host, command.port, patience, patience, fd, connecting_);
  const Connection opened = result == 1 ? std::make_shared<const OpenSocket>(fd) : nullptr;
  const std::lock_guard lock(mutex_);
  failureTold_ = false;
  if (!connecting_) return;  // the main thread has given it up meanwhile
  if (!opened) return fail(nullptr);
  connecting_ = false;
  loginFinished_ = false;
  pending_ = opened;
  ServerSocketTmp = fd;
}

// False when the connection is to be given up as failed.
bool SocketThread::finishLogin(const Connection& connection) {
  for (;;) {
    char packet[kPacketCapacity];
    if (recv_msg(packet, connection->fd) < 1) return false;
    char record[kPacketCapacity] = {};
    mtStream2PtclRespClient(record, packet);
    const int kind = proc_login_resp(record);
    if (kind != 0) return kind == 1 && waitForAdoption(connection, record);
  }
}

// Hands the reply to the main thread, whose handler adopts the connection or has it closed.
bool SocketThread::waitForAdoption(const Connection& connection, const char* reply) {
  std::unique_lock lock(mutex_);
  if (pending_ != connection) return true;
  loginFinished_ = true;
  deliver(reply);
  return changed_.wait_for(lock, net::patience.load(), [&] { return pending_ != connection; });
}

SendData SocketThread::getSendQueue(std::unique_lock<std::mutex>& lock) {
  changed_.wait(lock, [this] { return !sendQueue_.empty(); });
  return takeFirst();
}

// The receive thread, until the process ends.
void SocketThread::proc_recv_thread() {
  for (;;) {
    const Connection connection = waitForConnection();
    char packet[kPacketCapacity];
    if (recv_msg(packet, connection->fd) < 1 || !receive(connection, packet)) lose(connection);
  }
}

SocketThread::Connection SocketThread::waitForConnection() {
  std::unique_lock lock(mutex_);
  changed_.wait(lock, [this] { return live_ != nullptr; });
  return live_;
}

// False when far more waits than anybody will read or the server take.
bool SocketThread::receive(const Connection& connection, const char* packet) {
  char record[kPacketCapacity] = {};
  mtStream2PtclRespClient(record, packet);
  const std::lock_guard lock(mutex_);
  if (live_ == connection && !dealPing(record)) deliver(record);
  return !MsgQueue::getInstance().isFlooded() && !sendQueue_.isFlooded();
}

// Answers the server's ping and notes its answer to ours.
bool SocketThread::dealPing(const char* record) {
  const int id = idOf(record);
  if (id == kPong) net::pongArrived = true;
  if (id == kPing) {
    mtPtclHeader pong{};
    pong.usPtclBytes = sizeof pong;
    pong.ucVersion = 1;
    pong.lPtclId = kPong;
    append(&pong, sizeof pong, "", 0, kPong, -1);
  }
  return id == kPing || id == kPong;
}

// Ends a connection that has failed and tells the main thread, unless the other thread has done so already.
void SocketThread::lose(const Connection& connection, const SendData* unsent) {
  const std::lock_guard lock(mutex_);
  if (connection != live_ && connection != pending_) return;
  if (connection && obeyDisconnect()) return;  // the main thread has given it up itself
  fail(unsent);
}

void SocketThread::fail(const SendData* unsent) {
  endConnection(-1);
  failureTold_ = true;
  put2UIMsgQueue(unsent ? unsent->data : nullptr, unsent ? unsent->length : 0, -1);
}

void SocketThread::net_error(int tag) {
  const std::lock_guard lock(mutex_);
  endConnection(tag);
}

// The main thread looks on without the lock: as soon as it finds no socket, it may connect.
void SocketThread::endConnection(int tag) {
  LoginStatus = 1;
  closeConnection();
  clearSendQueue(tag);
}

void SocketThread::closeConnection() {
  ServerSocketTmp = 0;
  ServerSocket = 0;
  for (Connection* connection : {&pending_, &live_}) {
    if (*connection) ShutDownSocket((*connection)->fd);
    connection->reset();
  }
  connecting_ = false;
  disconnecting_ = false;
  changed_.notify_all();
}

void SocketThread::clearSendQueue(int tag) {
  sendQueue_.dropIf([tag](const FishMsg& entry) { return tag == -1 || entry.send.tag != tag; });
}

int SocketThread::append(const void* data, int length, const std::string& host, std::uint16_t port, int cmd,
                         int tag) {
  if (length < 0 || length > kPacketCapacity || host.size() >= sizeof(SendData::host)) return -1;
  if (length == 0 && cmd == kWakeUp) return -1;  // the threads wake by themselves
  FishMsg msg{MsgKind::send};
  if (data) std::memcpy(msg.send.data, data, length);
  msg.send.length = static_cast<std::uint16_t>(length);
  host.copy(msg.send.host, host.size());
  msg.send.port = port;
  msg.send.cmd = cmd;
  msg.send.tag = tag;
  const int slot = sendQueue_.push(msg);
  changed_.notify_all();
  return slot;
}

SendData SocketThread::takeFirst() {
  const SendData entry = sendQueue_.take().send;
  connecting_ = entry.cmd == kConnect;
  disconnecting_ = entry.cmd == kDisconnect;
  return entry;
}

// Carries out a disconnect command and drops what is queued before it; false when there is none.
bool SocketThread::obeyDisconnect() {
  if (!sendQueue_.contains(isDisconnect)) return false;
  SendData entry = takeFirst();
  while (entry.cmd != kDisconnect) entry = takeFirst();
  endConnection(entry.tag);
  return true;
}
