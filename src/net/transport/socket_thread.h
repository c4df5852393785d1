// The one connection to a game server and its two threads: one opens it, logs in and sends, the other
// receives. Both run until the process ends.
#pragma once

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <cstdint>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "net/protocol/message.h"
#include "net/transport/slot_queue.h"

class SocketThread {
 public:
  // The first call starts the threads.
  static SocketThread& getInstance();

  // Queues a record or a command for the send thread: the slot taken, MsgPool::kSlots when none was free and
  // it waits for one, -1 when it was refused: too long,
  // or thousands wait already and the connection counts as lost.
  int put2SendQueue(const void* data, int length, const std::string& host, std::uint16_t port, int cmd,
                    int tag);
  template <HasId Record>
  int put2SendQueue(const Record& record, int tag) {
    const std::vector<char> message = messageOf(record);
    return put2SendQueue(message.data(), static_cast<int>(message.size()), "", 0, Record::kId, tag);
  }
  // The two commands. The newest connect wins: it ends what is under way or connected and drops what was
  // queued before. It is followed by the first request on the new connection, a login of some kind. A
  // disconnect ends a login that is under way at once, with all that is queued, and a connection after what
  // was queued for it before. What was queued since is dropped then, but for entries of the tag's server
  // type; -1 keeps none.
  int connect(const std::string& host, std::uint16_t port, int tag);
  void disconnect(int tag);
  // Waits until the send thread has carried out every disconnect queued; false when the time ran out first.
  bool waitForDisconnect(std::chrono::milliseconds timeout);

  // Called by the handler of every reply that finishes a login, whatever its result: makes the pending
  // connection the live one. False when it is already gone; the handler goes on, and the next request
  // connects again.
  bool adoptPendingConnection();

  // Ends the connection at once, from any thread and without a message to the main thread.
  void net_error(int tag);

 private:
  struct OpenSocket;  // shut down by whoever ends the connection, closed when the last thread lets go of it
  using Connection = std::shared_ptr<const OpenSocket>;

  SocketThread();

  void proc_send_thread();
  void login_server();
  void openConnection(const SendData& command);
  bool finishLogin(const Connection& connection);
  bool waitForAdoption(const Connection& connection, const char* reply);
  void sendNext();
  SendData getSendQueue(std::unique_lock<std::mutex>& lock);

  void proc_recv_thread();
  Connection waitForConnection();
  bool receive(const Connection& connection, const char* packet);
  bool dealPing(const char* record);

  void lose(const Connection& connection, const SendData* unsent = nullptr);

  // These are called with mutex_ held.
  int append(const void* data, int length, const std::string& host, std::uint16_t port, int cmd, int tag);
  SendData takeFirst();
  bool obeyDisconnect();
  void fail(const SendData* unsent);
  void endConnection(int tag);
  void closeConnection();
  void clearSendQueue(int tag);

  // Guards everything below and every change of the connection's state, so that a message is delivered, and
  // an entry dropped, only for the connection that it belongs to. The queue's and the pool's mutex may be
  // taken inside.
  std::mutex mutex_;
  std::condition_variable changed_;           // the send queue or the connection
  SlotQueue sendQueue_{MsgPool::kSlots / 2};  // the other half is for what arrives
  // The command that is taken from the queue but not carried out yet.
  std::atomic<bool> connecting_{false};  // read without the lock while the connect waits for the server
  bool disconnecting_ = false;
  Connection live_;
  Connection pending_;          // open, but not logged in or not yet adopted
  bool loginFinished_ = false;  // the reply that finishes the pending login is on its way to the main thread
  bool failureTold_ = false;    // the main thread knows that what it queues without a connect command is lost
};
