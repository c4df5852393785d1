/*
 * Carries bytes between game and server on a thread of its own, late and in parts. Each connection
 * has two ways, and each way reads its socket at once, gives every part a time at which it is due,
 * and writes it to the other socket when that time has come. The thread sleeps in poll until a
 * socket stirs, a part is due or the bell rings; advance does the same work on the caller's
 * thread. The mutex guards the connections and the clock, and is released only for the sleep.
 */
#include "tests/peer/phone_line.h"

#include <poll.h>
#include <sys/socket.h>

#include <algorithm>
#include <array>
#include <cerrno>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <deque>
#include <string>
#include <string_view>
#include <utility>

namespace peer {
namespace {

double between(std::mt19937& dice, double from, double to) {
  return from + (to - from) * dice() / static_cast<double>(std::mt19937::max());
}

}  // namespace

// One direction of a connection. Where it cuts, and how long each part takes, depends on the seed and on what came
// before, not on the pieces in which the system hands it over.
class PhoneLine::Way {
 public:
  // Nothing sets out before `opening`. With a greeting the first word arrives a frame before all others: a game has to
  // hear the answer to its login before more is said or the connection ends.
  Way(int from, int to, double opening, bool greets, const Reception& reception, std::uint32_t seed)
      : from_(from), to_(to), opening_(opening), greets_(greets), reception_(reception), dice_(seed) {
    // The first length and delay have to be drawn before any byte comes: a length of 0 would make
    // empty parts, and these mean the end.
    cut();
  }

  void collect(double now) {
    std::array<char, 65536> bytes;
    while (!hasEnded_) {
      const ssize_t count = recv(from_, bytes.data(), bytes.size(), MSG_DONTWAIT);
      if (count == -1 && errno == EAGAIN) return;
      // Zero bytes are the end of the stream, and any failure but EAGAIN counts as one. The end is
      // queued as an empty part, so it arrives behind all that was sent before it.
      hasEnded_ = count <= 0;
      if (hasEnded_) return sendOff(now, {});
      cutUp(now, std::string_view(bytes.data(), count));
      // What the first read brought is the greeting. Its last part is marked, as it may have been
      // cut into several.
      if (std::exchange(greets_, false)) underWay_.back().isGreeting = true;
    }
  }

  void handOver(double now) {
    isJammed_ = false;
    // Once the greeting is through, greeted_ equals now and the loop stops; the rest needs a later
    // time, even if it is due already.
    for (; !underWay_.empty() && underWay_.front().due <= now && now > greeted_; underWay_.pop_front()) {
      std::string& bytes = underWay_.front().bytes;
      // Closes this direction only, so that answers can still come the other way.
      if (bytes.empty()) shutdown(to_, SHUT_WR);
      while (!bytes.empty()) {
        const ssize_t sent = send(to_, bytes.data(), bytes.size(), MSG_DONTWAIT | MSG_NOSIGNAL);
        isJammed_ = sent == -1 && errno == EAGAIN;
        // The unsent rest stays in front and keeps its place. The way then waits for POLLOUT and
        // names no due time, or poll would return at once, again and again.
        if (isJammed_) return;
        bytes.erase(0, sent == -1 ? bytes.size() : sent);  // nobody listens any more
      }
      if (underWay_.front().isGreeting) greeted_ = now;
    }
  }

  bool isOver() const { return hasEnded_ && underWay_.empty(); }
  double nextDue() const { return underWay_.empty() || isJammed_ ? HUGE_VAL : underWay_.front().due; }
  void watch(std::vector<pollfd>& watched) const {
    if (!hasEnded_) watched.push_back({from_, POLLIN, 0});
    if (isJammed_) watched.push_back({to_, POLLOUT, 0});
  }

 private:
  struct Part {
    double due;
    std::string bytes;        // none: the end of the connection
    bool isGreeting = false;  // its last part
  };

  void cutUp(double now, std::string_view bytes) {
    while (!bytes.empty()) {
      // A cut may lie beyond this read: of a part of 30 bytes 10 may go now and 20 with the next
      // read, with the same delay.
      const std::string_view part = bytes.substr(0, untilCut_);
      sendOff(now, part);
      bytes.remove_prefix(part.size());
      untilCut_ -= part.size();
      if (untilCut_ == 0) cut();
    }
  }
  void sendOff(double now, std::string_view part) {
    // Never earlier than the part before: if that one is due at 1.19, one that would be due at
    // 1.16 waits until 1.19 as well.
    lastDue_ = std::max(lastDue_, std::max(now, opening_) + delay_);
    underWay_.push_back({lastDue_, std::string(part)});
  }
  void cut() {
    constexpr unsigned kLongestPart = 40;  // bytes
    // From 1 to 40 bytes. The delay is half a round trip, more or less: for 0.3 seconds and a
    // jitter of 0.3 it lies between 0.105 and 0.195.
    untilCut_ = 1 + dice_() % kLongestPart;
    delay_ = reception_.roundTrip / 2 * between(dice_, 1 - reception_.jitter, 1 + reception_.jitter);
  }

  const int from_, to_;
  const double opening_;
  bool greets_;
  const Reception& reception_;
  std::mt19937 dice_;
  std::size_t untilCut_ = 0;
  double delay_ = 0, lastDue_ = 0, greeted_ = -1;
  std::deque<Part> underWay_;
  bool hasEnded_ = false, isJammed_ = false;
};

// Owns both sockets and closes them when it goes.
struct PhoneLine::Connection {
  Connection(int client, int server, double opening, const Reception& reception, std::uint32_t seed)
      : client(client),
        server(server),
        toServer(client, server, opening, false, reception, seed),
        toClient(server, client, 0, true, reception, seed + 1) {}
  ~Connection() {
    close(client);
    close(server);
  }
  Connection(const Connection&) = delete;
  Connection& operator=(const Connection&) = delete;

  int client, server;
  Way toServer, toClient;
  bool isHeld = false;
};

// The thread is the last member, so all that run uses exists before it starts.
PhoneLine::PhoneLine(const Reception& reception)
    : reception_(reception), stallDice_(reception.seed), thread_([this] { run(); }) {}

PhoneLine::~PhoneLine() {
  {
    const std::lock_guard lock(mutex_);
    ended_ = true;
  }
  bell_.ring();
  thread_.join();
}

int PhoneLine::lead(int client, bool isNew) {
  std::array<int, 2> ends{};
  if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends.data()) != 0) {
    std::perror("the line has no more sockets");
    std::abort();
  }
  const std::lock_guard lock(mutex_);
  // A connect takes a round trip, and the first word half of one more: opened at 10 with 0.3
  // seconds and no jitter, it arrives at 10.45.
  const double opening = isNew ? clock_.now() + reception_.roundTrip : 0;
  // Steps of two, for each connection uses this seed and the next one.
  const std::uint32_t seed = reception_.seed + 2 * ++led_;
  connections_.push_back(std::make_unique<Connection>(client, ends[0], opening, reception_, seed));
  bell_.ring();
  return ends[1];
}

void PhoneLine::advance(double seconds) {
  const std::lock_guard lock(mutex_);
  // Parts are timed from when they are collected. Without this pass, what was sent before the step
  // would count as sent after it, and arrive late by the whole step.
  pass();  // what has been sent until now
  clock_.advance(seconds);
  pass();
}

void PhoneLine::hold() {
  const std::lock_guard lock(mutex_);
  isHeld_ = true;
}

void PhoneLine::holdOldConnections() {
  const std::lock_guard lock(mutex_);
  for (const auto& connection : connections_) connection->isHeld = true;
}

void PhoneLine::letGo() {
  const std::lock_guard lock(mutex_);
  isHeld_ = false;
  for (const auto& connection : connections_) connection->isHeld = false;
  bell_.ring();
}

void PhoneLine::run() {
  std::unique_lock lock(mutex_);
  while (!ended_) {
    pass();
    std::vector<pollfd> watched{{bell_.fd(), POLLIN, 0}};
    for (const auto& connection : connections_)
      for (const Way* way : {&connection->toServer, &connection->toClient}) way->watch(watched);
    const int patience = untilNextArrival();
    lock.unlock();
    poll(watched.data(), watched.size(), patience);
    // A ring follows the change that it tells of. Silenced before the lock is taken, it can't be
    // lost: the next round sees the change.
    bell_.silence();
    lock.lock();
  }
}

void PhoneLine::pass() {
  const double time = clock_.now();
  const bool isOpen = !isHeld_ && !isStalled(time);
  for (const auto& connection : connections_)
    for (Way* way : {&connection->toServer, &connection->toClient}) {
      // Even while the line is held or stalled, so the delay runs from the sending and not from
      // the letting go.
      way->collect(time);
      if (isOpen && !connection->isHeld) way->handOver(time);
    }
  std::erase_if(connections_, [](const auto& connection) {
    return connection->toServer.isOver() && connection->toClient.isOver();
  });
}

bool PhoneLine::isStalled(double time) {
  constexpr double kPause = 30;  // between two, in the middle
  if (reception_.longestStall == 0) return false;
  // With a longest stall of 3 seconds the first begins after 15 to 45 and lasts 0.9 to 3. A large
  // step of the clock may skip several. Past ones are forgotten, so time must not run backwards.
  while (time >= stallEnds_) {
    stallBegins_ = stallEnds_ + kPause * between(stallDice_, 0.5, 1.5);
    stallEnds_ = stallBegins_ + reception_.longestStall * between(stallDice_, 0.3, 1);
  }
  return time >= stallBegins_;
}

// In milliseconds, as poll wants them; −1: nothing arrives by itself.
int PhoneLine::untilNextArrival() {
  // Here time alone brings nothing: letGo rings the bell, and advance passes things on itself.
  if (isHeld_ || clock_.isMoved()) return -1;
  double next = HUGE_VAL;
  for (const auto& connection : connections_)
    next = std::min({next, connection->toServer.nextDue(), connection->toClient.nextDue()});
  if (next == HUGE_VAL) return -1;
  const double time = clock_.now();
  if (isStalled(time)) next = std::max(next, stallEnds_);
  // Rounded up, or the thread would wake just before the part is due; not below 0, which poll
  // takes for no limit.
  return static_cast<int>(std::ceil(std::max(next - time, 0.0) * 1000));
}

}  // namespace peer
