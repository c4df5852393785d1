// A client without a game, for tests of what the game server says:
//
//   peer::Caller player(server.port());
//   player.send(mtPtclMonthSign_invoke{1});
//   EXPECT_EQ(player.hear<mtPtclMonthSign_resp>().sResult, OK);
#pragma once

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>
#include <cstdint>
#include <cstring>
#include <string>
#include <string_view>
#include <vector>

#include "net/protocol/codec.h"
#include "net/protocol/message.h"
#include "tests/peer/patience.h"

namespace peer {

// Plays the client's side over a blocking TCP socket to the loopback address. The constructor
// reports no failed connection: `isThere_` stays false, `receive` then fails at once, and the test
// learns of it in `hear`. Each object owns its socket and closes it, so it can't be copied.
class Caller {
 public:
  explicit Caller(std::uint16_t port) : fd_(socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    address.sin_port = htons(port);
    const timeval patience{.tv_sec = kLongestWait.count()};
    setsockopt(fd_, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
    isThere_ = connect(fd_, reinterpret_cast<sockaddr*>(&address), sizeof address) == 0;
  }
  ~Caller() { close(fd_); }
  Caller(const Caller&) = delete;
  Caller& operator=(const Caller&) = delete;

  template <class Record>
  void send(const Record& record) {
    sendBytes(messageOf(record));
  }
  void sendBytes(const std::vector<char>& message) { sendRaw(packetOf(message)); }
  static std::string packetOf(const std::vector<char>& message) {
    char packet[kPacketCapacity];
    const int size = mtPtclInvoke2StreamClient(packet, message.data(), static_cast<int>(message.size()));
    return std::string(packet, static_cast<std::size_t>(size));
  }
  void sendRaw(std::string_view bytes) {
    // With MSG_NOSIGNAL a connection that the server has closed gives an error here; SIGPIPE would
    // end the whole test program.
    EXPECT_EQ(::send(fd_, bytes.data(), bytes.size(), MSG_NOSIGNAL), std::ssize(bytes));
  }
  // The next message of that kind; others before it are dropped.
  template <class Record>
  Record hear(int id = Record::kId) {
    char packet[kPacketCapacity], message[kPacketCapacity];
    while (receive(packet, 2)) {
      std::uint16_t length = 0;
      std::memcpy(&length, packet, sizeof length);
      // The length counts its own two bytes: 10 leaves 8 to read. Below 2 the subtraction would
      // wrap to a huge size, and above the capacity the read would run past `packet`.
      if (length < 2 || length > kPacketCapacity || !receive(packet + 2, length - 2u)) break;
      mtStream2PtclRespClient(message, packet);
      if (const Message view(message, kPacketCapacity); view.id() == id) return view.as<Record>();
    }
    ADD_FAILURE() << "no message " << id;
    return {};
  }
  // Whether the server ends the connection without a word.
  bool isSentAway() {
    char byte;
    const ssize_t count = recv(fd_, &byte, 1, 0);
    // A byte that waits gives 1 and a timeout gives −1 with another errno, so neither counts as
    // sent away.
    return count == 0 || (count < 0 && errno == ECONNRESET);
  }

 private:
  bool receive(char* to, std::size_t bytes) {
    // A stream may deliver a packet in pieces; MSG_WAITALL joins them, and a short count means a
    // timeout, an error or the end.
    return isThere_ && recv(fd_, to, bytes, MSG_WAITALL) == static_cast<ssize_t>(bytes);
  }

  int fd_;
  bool isThere_ = false;
};

}  // namespace peer
