// A game server on loopback, for tests and for playing without a real one. It speaks the protocol from the
// client's own records and does what its table of answers says; an id without an answer gets none.
//
//   peer::GameServer server;
//   server.acceptLogins();
//   server.answer(package);
//   server.on<mtPtclBuyGoods_body>([](peer::Client& client, const mtPtclBuyGoods_body& request) {
//     client.send(priceOf(request));
//   });
//   … the client under test connects to 127.0.0.1, server.port() …
//   server.push(notice);
#pragma once

#include <array>
#include <chrono>
#include <condition_variable>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

#include "net/protocol/message.h"
#include "net/protocol/request.h"
#include "tests/peer/bell.h"
#include "tests/peer/clock.h"

namespace peer {

// What travels: for sending only a part of it, or something else in its place.
std::string packetOf(const std::vector<char>& message);
template <class Record>
std::string packetOf(int id, const Record& record) {
  return packetOf(messageOf(id, record));
}

struct Nothing {};  // the record of a message that is its header alone

// One client's connection, as the answers see it; valid during the answer only.
class Client {
 public:
  Client(int fd, int number) : number(number), fd_(fd) {}
  ~Client();
  Client(const Client&) = delete;
  Client& operator=(const Client&) = delete;

  template <class Record = Nothing>
  void send(int id, const Record& record = {}) {
    sendBytes(packetOf(id, record));
  }
  template <HasId Record>
  void send(const Record& record) {
    send(Record::kId, record);
  }
  void sendBytes(std::string_view bytes);  // as they are: cut packets, absurd lengths
  void close();
  bool isOpen() const { return open_; }

  const int number;  // in the order in which they have connected

 private:
  friend class GameServer;
  bool receive();  // false at the end of the connection
  std::string takePacket();

  int fd_;
  bool open_ = true, keepsBack_ = false;
  bool answered_ = false;  // a login is the first to be answered; nobody is told anything before
  std::string inbox_, keptBack_;
};

class PhoneLine;

class GameServer {
 public:
  using Answer = std::function<void(Client&, const Message&)>;

  explicit GameServer(std::uint16_t port = 0);  // 0: a free one
  ~GameServer();
  std::uint16_t port() const { return port_; }
  // From now on every client, also one that is connected, is reached over this line, which outlives the server.
  // What goes by a test's frames stands still while the test waits without them (`waitFor`).
  void putBehind(PhoneLine& line);

  // Answers run on the server's thread, one at a time; they may call the server. A later answer replaces an
  // earlier one; nullptr keeps the server silent.
  void on(int id, Answer answer);
  void on(Request request, Answer answer) { on(static_cast<int>(request), std::move(answer)); }
  template <HasId Record, class F>
  void on(F answer) {
    on(Record::kId, [answer = std::move(answer)](Client& client, const Message& message) mutable {
      answer(client, message.as<Record>());
    });
  }
  // Hears the ids of requests without an answer. One that wants none has nullptr.
  void onUnknown(std::function<void(int id)> unknown);
  // Always the same reply, to id n as 0x8000 + n.
  template <HasId Record>
  void answer(const Record& reply) {
    answer(Record::kId - 0x8000, reply);
  }
  template <class Record>
  void answer(int id, const Record& reply) {
    on(id, [=](Client& client, const Message&) { client.send(0x8000 + id, reply); });
  }
  // Deals with requests of this id as ever, but keeps back what it would say until `release`. A connection
  // that ends meanwhile takes that along.
  void keepBack(int id);
  void release();
  // Hears when a client's connection has ended; not those that end with the server. Several may listen.
  void onEnd(std::function<void(Client&)> ended);
  int newestClient() const;  // its number
  // What the answers use, too, can be used meanwhile.
  template <class F>
  auto whileWaiting(F f) const {
    const std::lock_guard lock(mutex_);
    return f();
  }
  // For a test whose servers go by its frames, from its own thread. Nothing is answered until the server goes on, and
  // from then on nobody is let in but those who are admitted before; false: nobody waits.
  void standStill();
  bool admit();
  void goOn();
  // Before and after `closeAll`: what is under way arrives.
  void onClosing(std::function<void()> settle) { settle_ = std::move(settle); }
  // From the first call on the server's time begins at 0 and is moved by these alone: by the frames of a test's stage.
  void advance(double seconds);
  double now() const;  // seconds since its start
  // For answers: `f` runs as one more answer when the time has passed, even if the client has gone.
  void after(std::chrono::milliseconds pause, std::function<void()> f);
  // Hears again and again, as one more answer, how many seconds have passed. Several may listen.
  void onTime(std::function<void(double seconds)> passed);
  // Pings every client from now on: they give up a line on which they have heard nothing for `net::patience`.
  static constexpr std::chrono::milliseconds kPingPause{5000};
  void keepInTouch(std::chrono::milliseconds pause = kPingPause);
  // Lets everybody in: registration, login, login after a broken connection, and the entry to a game server.
  void acceptLogins(int userId = 1001, int loginKey = 7);

  // To every client.
  template <class Record = Nothing>
  void push(int id, const Record& record = {}) {
    pushBytes(packetOf(id, record));
  }
  template <HasId Record>
  void push(const Record& record) {
    push(Record::kId, record);
  }
  void pushBytes(std::string_view bytes);
  void closeAll();  // not from within an answer: that puts it off with `after`

  std::vector<int> received() const;  // the ids of all requests, in the order in which they came
  int received(int id) const;         // how many of them have this id
  // The last request of an id, all zeros when none has come.
  template <class Record>
  Record last(int id) const {
    const std::lock_guard lock(mutex_);
    const auto found = last_.find(id);
    return found == last_.end() ? Record{} : Message(found->second.data(), kPacketCapacity).as<Record>();
  }
  // Waits until that many have come; false when they take longer than any test should.
  bool waitFor(int id, int count = 1) const;

 private:
  void run();
  int untilNextTask() const;  // milliseconds, as poll wants them; −1: nothing comes due by itself
  void passTime();            // tells who listens, and runs what has come due
  void acceptClient();
  bool serve(Client& client);

  int listener_;
  std::uint16_t port_ = 0;
  const Bell bell_;
  mutable std::recursive_mutex mutex_;  // guards everything below
  std::unique_lock<std::recursive_mutex> stillness_{mutex_, std::defer_lock};
  mutable std::condition_variable_any arrived_;
  Clock clock_;
  double told_ = 0;  // when those who hear of the time have last done so
  bool ended_ = false, admits_ = true;
  PhoneLine* line_ = nullptr;
  std::map<int, Answer> answers_;
  std::function<void(int)> unknown_;
  std::function<void()> settle_ = [] {};
  std::vector<std::function<void(Client&)>> clientEnded_;
  std::vector<std::function<void(double)>> timePassed_;
  int keptBack_ = 0;  // id
  std::multimap<double, std::function<void()>> tasks_;
  std::vector<int> received_;
  std::map<int, std::array<char, kPacketCapacity>> last_;
  std::vector<std::unique_ptr<Client>> clients_;
  int accepted_ = 0;  // clients until now
  std::thread thread_;
};

}  // namespace peer
