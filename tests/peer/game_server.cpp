/*
 * Plays the game server on the loopback address. One thread polls the listener, the clients and a
 * bell, cuts what arrives into packets and calls the answer registered for each id, while other
 * threads register answers, push messages or move the clock. They share their state under mutex_,
 * which must be recursive, because methods that hold it call others that lock it again. Timed
 * tasks run in passTime, either on the server's thread or inside advance.
 */
#include "tests/peer/game_server.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <utility>

#include "net/protocol/account.h"
#include "net/protocol/codec.h"
#include "tests/peer/patience.h"
#include "tests/peer/phone_line.h"

namespace peer {
namespace {

// The shortest span that the hearers of onTime are told of. Shorter ones aren't lost: told_ stays
// put until they add up to this.
constexpr double kTick = 0.01;  // seconds; less than a frame

}  // namespace

std::string packetOf(const std::vector<char>& message) {
  char packet[kPacketCapacity];
  const int size = mtPtclResp2StreamServer(packet, message.data(), static_cast<int>(message.size()));
  return std::string(packet, size);
}

Client::~Client() {
  ::close(fd_);
}

// Bytes that are kept back don't count as an answer yet, so pushBytes passes over a client that
// has got nothing else.
void Client::sendBytes(std::string_view bytes) {
  if (keepsBack_) {
    keptBack_ += bytes;
    return;
  }
  answered_ = true;
  while (!bytes.empty()) {
    // send may take just a part, hence the loop. MSG_NOSIGNAL turns a connection closed at the
    // other end into an error instead of a signal that ends the process.
    const ssize_t sent = ::send(fd_, bytes.data(), bytes.size(), MSG_NOSIGNAL);
    if (sent <= 0) return;
    bytes.remove_prefix(sent);
  }
}

// The server's thread sees the end of the connection and drops the client.
void Client::close() {
  open_ = false;
  // The descriptor stays open until the destructor, so its number can't be given to another socket
  // while poll still watches it.
  shutdown(fd_, SHUT_RDWR);
}

bool Client::receive() {
  char bytes[65536];
  const ssize_t count = recv(fd_, bytes, sizeof bytes, 0);
  if (count > 0) inbox_.append(bytes, count);
  return count > 0;
}

// The first whole packet that has arrived, else nothing.
std::string Client::takePacket() {
  if (inbox_.size() < 2) return {};
  // The length comes low byte first and counts its own two bytes: 0x0C 0x01 is 12 + 256 = 268.
  const std::size_t length = static_cast<unsigned char>(inbox_[0]) | static_cast<unsigned char>(inbox_[1])
                                                                         << 8;
  // A length below 2 can't cover its own field and would never use up the inbox. close clears
  // open_, so the next line returns nothing.
  if (length < 2 || length > kPacketCapacity) close();
  if (!open_ || inbox_.size() < length) return {};
  std::string packet = inbox_.substr(0, length);
  inbox_.erase(0, length);
  return packet;
}

// With port 0 the system picks a free one, which getsockname then reads back for port_. The thread
// starts last, when the socket listens and port_ is set.
GameServer::GameServer(std::uint16_t port)
    : listener_(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0)) {
  const int on = 1;
  setsockopt(listener_, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  address.sin_port = htons(port);
  socklen_t size = sizeof address;
  auto* const raw = reinterpret_cast<sockaddr*>(&address);
  if (bind(listener_, raw, size) != 0 || listen(listener_, 16) != 0 ||
      getsockname(listener_, raw, &size) != 0) {
    std::perror("the game server cannot listen");
    std::abort();
  }
  port_ = ntohs(address.sin_port);
  thread_ = std::thread([this] { run(); });
}

GameServer::~GameServer() {
  // The order matters: a server that stands still must be unlocked, or its thread could never get
  // the mutex, and the bell must wake a poll that may have no time limit. The listener is closed
  // once nobody polls it.
  whileWaiting([this] { ended_ = true; });
  if (stillness_) stillness_.unlock();
  bell_.ring();
  thread_.join();
  close(listener_);
}

void GameServer::putBehind(PhoneLine& line) {
  const std::lock_guard lock(mutex_);
  line_ = &line;
  for (const auto& client : clients_) client->fd_ = line.lead(client->fd_, false);
  bell_.ring();  // the thread listens to the old sockets
}

void GameServer::on(int id, Answer answer) {
  const std::lock_guard lock(mutex_);
  answers_[id] = std::move(answer);
}

void GameServer::onUnknown(std::function<void(int id)> unknown) {
  const std::lock_guard lock(mutex_);
  unknown_ = std::move(unknown);
}

void GameServer::keepBack(int id) {
  const std::lock_guard lock(mutex_);
  keptBack_ = id;
}

void GameServer::release() {
  const std::lock_guard lock(mutex_);
  keptBack_ = 0;
  for (const auto& client : clients_) client->sendBytes(std::exchange(client->keptBack_, {}));
}

void GameServer::onEnd(std::function<void(Client&)> ended) {
  const std::lock_guard lock(mutex_);
  clientEnded_.push_back(std::move(ended));
}

void GameServer::advance(double seconds) {
  const std::lock_guard lock(mutex_);
  if (!clock_.isMoved()) told_ = 0;
  clock_.advance(seconds);
  // Runs on the caller's thread, so what was due has been done when advance returns.
  passTime();
}

double GameServer::now() const {
  const std::lock_guard lock(mutex_);
  return clock_.now();
}

void GameServer::after(std::chrono::milliseconds pause, std::function<void()> f) {
  const std::lock_guard lock(mutex_);
  tasks_.emplace(clock_.now() + std::chrono::duration<double>(pause).count(), std::move(f));
}

void GameServer::onTime(std::function<void(double)> passed) {
  const std::lock_guard lock(mutex_);
  timePassed_.push_back(std::move(passed));
}

void GameServer::keepInTouch(std::chrono::milliseconds pause) {
  // Each ping books the next from the clock's present time. After a pause of 3 seconds and a jump
  // of 10, one ping goes out and the next is due at 13; the skipped ones aren't made up for.
  after(pause, [this, pause] {
    push(static_cast<int>(Request::ping));
    keepInTouch(pause);
  });
}

int GameServer::untilNextTask() const {
  const std::lock_guard lock(mutex_);
  double next = timePassed_.empty() ? HUGE_VAL : told_ + kTick;
  if (!tasks_.empty()) next = std::min(next, tasks_.begin()->first);
  // -1 lets poll wait without limit. A clock moved by hand needs no waking, since advance runs the
  // tasks itself.
  if (next == HUGE_VAL || clock_.isMoved()) return -1;
  // Rounded up: 0.4 milliseconds would otherwise become 0, and the thread would spin until the
  // task is due.
  return static_cast<int>(std::ceil(std::max(next - clock_.now(), 0.0) * 1000));
}

void GameServer::passTime() {
  // Taken once for the whole round. A task is removed before it runs, so it may add others, and
  // those already due run in the same loop.
  const double now = clock_.now();
  if (const double passed = now - told_; passed >= kTick) {
    told_ = now;
    for (const auto& hears : timePassed_) hears(passed);
  }
  while (!tasks_.empty() && tasks_.begin()->first <= now) tasks_.extract(tasks_.begin()).mapped()();
}

void GameServer::acceptLogins(int userId, int loginKey) {
  answer(1, mtPtclRegsiter_resp{.sResult = OK, .iUserId = userId, .iSessionKey = loginKey});
  answer(2, mtPtclLogin_resp{.sResult = OK, .iSessionKey = loginKey});
  answer(28, mtPtclReconnect_resp{.sResult = OK, .iSessionKey = loginKey});
  answer(110, mtConnectGame_resp{.iResult = OK, .iUserId = userId, .iSessionKey = loginKey});
}

void GameServer::pushBytes(std::string_view bytes) {
  const std::lock_guard lock(mutex_);
  for (const auto& client : clients_)
    if (client->answered_) client->sendBytes(bytes);
}

void GameServer::standStill() {
  // Holds the mutex beyond this call, which stops the thread at its next lock. goOn has to come
  // from the same thread, because a mutex is unlocked by its owner.
  if (!stillness_) stillness_.lock();
  admits_ = false;
}

bool GameServer::admit() {
  pollfd door{listener_, POLLIN, 0};
  // A look without waiting: true if a connection is at the door. run accepts it once it gets the
  // mutex.
  admits_ = poll(&door, 1, 0) > 0;
  if (admits_) bell_.ring();
  return admits_;
}

void GameServer::goOn() {
  if (stillness_) stillness_.unlock();
}

void GameServer::closeAll() {
  settle_();
  whileWaiting([this] {
    for (const auto& client : clients_) client->close();
  });
  settle_();
}

int GameServer::newestClient() const {
  const std::lock_guard lock(mutex_);
  return accepted_;
}

std::vector<int> GameServer::received() const {
  const std::lock_guard lock(mutex_);
  return received_;
}

int GameServer::received(int id) const {
  const std::lock_guard lock(mutex_);
  return static_cast<int>(std::count(received_.begin(), received_.end(), id));
}

bool GameServer::waitFor(int id, int count) const {
  std::unique_lock lock(mutex_);
  // Packets from before the call count too. False means that kLongestWait passed first.
  return arrived_.wait_for(lock, kLongestWait, [&] { return received(id) >= count; });
}

// Only this thread adds and drops clients.
void GameServer::run() {
  for (;;) {
    std::vector<pollfd> watched = whileWaiting([this] {
      // poll skips a descriptor of -1, so the listener keeps place 0 even when nobody is admitted,
      // and client i is always at i + 1.
      std::vector<pollfd> sockets{{admits_ ? listener_ : -1, POLLIN, 0}};
      for (const auto& client : clients_) sockets.push_back({client->fd_, POLLIN, 0});
      sockets.push_back({bell_.fd(), POLLIN, 0});
      return sockets;
    });
    // Without the mutex, so that other threads can work while this one waits.
    poll(watched.data(), watched.size(), untilNextTask());
    bell_.silence();

    const std::lock_guard lock(mutex_);
    if (ended_) return clients_.clear();
    poll(watched.data(), watched.size(), 0);  // also what has come while the server was locked
    // Backwards, because erasing moves just the clients behind, which have been served. The
    // descriptors are compared since putBehind may have replaced one after the list was made.
    for (std::size_t i = clients_.size(); i > 0; --i)
      if (watched[i].revents && watched[i].fd == clients_[i - 1]->fd_ && !serve(*clients_[i - 1])) {
        // Taken out first: those who hear of the end still get a whole Client, but it is no longer
        // among clients_.
        const auto ended = std::move(clients_[i - 1]);
        clients_.erase(clients_.begin() + i - 1);
        for (const auto& hears : clientEnded_) hears(*ended);
      }
    // After the loop: a client added earlier would be matched with the bell's place in `watched`.
    if (watched[0].revents && admits_) acceptClient();
    passTime();
  }
}

void GameServer::acceptClient() {
  const int fd = accept4(listener_, nullptr, nullptr, SOCK_CLOEXEC);
  if (fd == -1) return;
  const int on = 1;
  setsockopt(fd, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
  clients_.push_back(std::make_unique<Client>(line_ ? line_->lead(fd, true) : fd, ++accepted_));
}

// How long the first packet of each https connection seems to be, whatever its id. Of the requests only a registration
// can have this length.
constexpr std::size_t kHttps = 0x0316;

// Any page in the player's own browser can send something here. What no game would say ends the connection, before a
// later part of it can pass for a request.
bool GameServer::serve(Client& client) {
  if (!client.receive()) return false;
  // One read may bring several packets or a part of one; the rest stays in the inbox for the next
  // round.
  for (std::string packet = client.takePacket(); !packet.empty(); packet = client.takePacket()) {
    std::array<char, kPacketCapacity> record{};
    if (mtStream2PtclInvokeServer(record.data(), packet.data()) == 0) return false;
    const Message request(record.data(), kPacketCapacity);
    // A TLS connection opens with the bytes 0x16 0x03, which takePacket reads as a length of 0x16
    // + 0x300 = 0x0316, or 790.
    if (packet.size() == kHttps && request.id() != mtPtclRegsiter_body::kId) return false;
    received_.push_back(request.id());
    last_[request.id()] = record;
    // Those in waitFor wake up but need the mutex, which run holds until the round is over, so
    // they find the answer already given.
    arrived_.notify_all();
    const auto answer = answers_.find(request.id());
    client.keepsBack_ = request.id() == keptBack_;
    // An id registered with an empty answer is known: it is recorded and gets no response.
    if (answer == answers_.end() && unknown_) unknown_(request.id());
    if (answer != answers_.end() && answer->second) answer->second(client, request);
    client.keepsBack_ = false;
    // The answer may have closed the client; packets left in its inbox are then dropped with it.
    if (!client.open_) return false;
  }
  return client.open_;
}

}  // namespace peer
