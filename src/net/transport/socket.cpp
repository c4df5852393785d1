/*
 * Opens TCP connections within a time limit and moves packets over them. CreateSocket finds the
 * address, connects in non-blocking mode so that it can give up early, then switches to blocking
 * reads and writes with a time-out. recv_msg cuts the byte stream into packets by the length at
 * the front of each, and send_msg encodes a record and sends it with one call. The internal
 * helpers report 0 or an error number, which CreateSocket turns into its own results.
 */
#include "net/transport/socket.h"

#include <arpa/inet.h>
#include <fcntl.h>
#include <netdb.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <sys/time.h>
#include <unistd.h>

#include <algorithm>
#include <cctype>
#include <cerrno>
#include <cstring>

#include "net/protocol/codec.h"

namespace {

using std::chrono::milliseconds;

constexpr int kBufferBytes = 0xA0000;

// Repeats a system call that a signal has interrupted.
template <class Call>
int uninterrupted(Call call) {
  for (;;) {
    const int result = static_cast<int>(call());
    if (result != -1 || errno != EINTR) return result;
  }
}

// The functions below answer 0 or the system's error number.

int resultOf(int call) {
  return call == -1 ? errno : 0;
}

template <class T>
int setOption(int fd, int level, int name, const T& value) {
  return resultOf(setsockopt(fd, level, name, &value, sizeof value));
}

int setBlocking(int fd, bool blocking) {
  const int flags = fcntl(fd, F_GETFL);
  if (flags == -1) return errno;
  return resultOf(fcntl(fd, F_SETFL, blocking ? flags & ~O_NONBLOCK : flags | O_NONBLOCK));
}

// Four dotted numbers are taken as they stand, anything else is asked for by name.
int findAddress(const std::string& host, in_addr& address) {
  // The search for a dot comes first, so back() is never called on an empty host.
  const bool numeric =
      host.find('.') != std::string::npos && std::isdigit(static_cast<unsigned char>(host.back()));
  if (numeric) return inet_pton(AF_INET, host.c_str(), &address) == 1 ? 0 : EINVAL;
  addrinfo hints{};
  hints.ai_family = AF_INET;
  hints.ai_socktype = SOCK_STREAM;
  addrinfo* found = nullptr;
  // getaddrinfo has error codes of its own, which are not errno values, so its failures are
  // reported as EHOSTUNREACH.
  if (host.empty() || getaddrinfo(host.c_str(), nullptr, &hints, &found) != 0) return EHOSTUNREACH;
  address = reinterpret_cast<const sockaddr_in*>(found->ai_addr)->sin_addr;
  freeaddrinfo(found);
  return 0;
}

int prepare(int fd) {
  if (const int error = setOption(fd, SOL_SOCKET, SO_REUSEADDR, 1)) return error;
  if (const int error = setOption(fd, SOL_SOCKET, SO_LINGER, linger{})) return error;
  // The buffer sizes, 640 KiB each, are set before connecting because TCP settles its window
  // scaling during the handshake.
  if (const int error = setOption(fd, SOL_SOCKET, SO_SNDBUF, kBufferBytes)) return error;
  if (const int error = setOption(fd, SOL_SOCKET, SO_RCVBUF, kBufferBytes)) return error;
  return setBlocking(fd, false);
}

int waitUntilWritable(int fd, milliseconds timeout, const std::atomic<bool>& isWanted) {
  constexpr milliseconds kStep{50};
  pollfd writable{fd, POLLOUT, 0};
  // Waiting in steps lets a cancelled connect end after about 50 ms instead of the whole time-out.
  // For 120 ms the steps are 50, 50 and 20; a time-out of zero gives ETIMEDOUT without polling.
  for (milliseconds left = timeout; left.count() > 0; left -= kStep) {
    const int step = static_cast<int>(std::min(left, kStep).count());
    const int ready = uninterrupted([&] { return poll(&writable, 1, step); });
    if (ready != 0) return resultOf(ready);
    if (!isWanted) return ECANCELED;
  }
  return ETIMEDOUT;
}

int connectWithin(int fd, const sockaddr_in& server, milliseconds timeout,
                  const std::atomic<bool>& isWanted) {
  if (connect(fd, reinterpret_cast<const sockaddr*>(&server), sizeof server) == 0) return 0;
  if (errno != EINPROGRESS) return errno;
  if (const int error = waitUntilWritable(fd, timeout, isWanted)) return error;
  // poll also wakes for a connect that has failed, so the outcome must be asked for: SO_ERROR is 0
  // when connected, else for instance ECONNREFUSED.
  int error = 0;
  socklen_t size = sizeof error;
  return getsockopt(fd, SOL_SOCKET, SO_ERROR, &error, &size) == -1 ? errno : error;
}

int finish(int fd, milliseconds ioTimeout) {
  const auto seconds = std::chrono::duration_cast<std::chrono::seconds>(ioTimeout);
  // A timeval wants whole seconds and the rest in microseconds: 1500 ms become 1 and 500000. Two
  // zeros would mean no time-out at all.
  const timeval time{seconds.count(), std::chrono::microseconds(ioTimeout - seconds).count()};
  // In non-blocking mode a read with nothing to fetch would fail at once, and the time-outs below
  // would have no effect.
  if (const int error = setBlocking(fd, true)) return error;
  if (const int error = setOption(fd, IPPROTO_TCP, TCP_NODELAY, 1)) return error;
  if (const int error = setOption(fd, SOL_SOCKET, SO_SNDTIMEO, time)) return error;
  return setOption(fd, SOL_SOCKET, SO_RCVTIMEO, time);
}

}  // namespace

int CreateSocket(const std::string& host, std::uint16_t port, milliseconds connectTimeout,
                 milliseconds ioTimeout, int& descriptor, const std::atomic<bool>& isWanted) {
  descriptor = 0;
  sockaddr_in server{};
  server.sin_family = AF_INET;
  server.sin_port = htons(port);
  if (const int error = findAddress(host, server.sin_addr)) return error;
  const int fd = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  if (fd == -1) return -1;
  descriptor = fd;

  int error = prepare(fd);
  if (!error) error = connectWithin(fd, server, connectTimeout, isWanted);
  if (!error) error = finish(fd, ioTimeout);
  if (!error) return 1;
  CloseSocket(descriptor);
  return error == EPERM ? -1 : error;  // a firewall's refusal has the number 1, which means success here
}

int SendSocket(int fd, const void* data, int length) {
  if (fd == 0) return -1;
  // MSG_NOSIGNAL turns a write to a closed connection into an error; otherwise SIGPIPE would by
  // default end the process.
  return uninterrupted([&] { return send(fd, data, length, MSG_NOSIGNAL); });
}

int RecvSocket(int fd, void* buffer, int size) {
  if (fd == 0) return -1;
  return uninterrupted([&] { return recv(fd, buffer, size, 0); });
}

int ShutDownSocket(int fd) {
  // The descriptor stays open, so its number can't be given to another socket while a thread still
  // reads from it.
  return fd != 0 && shutdown(fd, SHUT_RDWR) == 0 ? 1 : -1;
}

void CloseSocket(int& fd) {
  if (fd != 0 && close(fd) == 0) fd = 0;
}

int GetLastErrno() {
  return errno;
}

int dataRecv(void* buffer, int length, int fd) {
  for (int done = 0; done < length;) {
    const int count = RecvSocket(fd, static_cast<char*>(buffer) + done, length - done);
    if (count == 0) return -3;
    if (count < 0) return -4;
    done += count;
  }
  return 1;
}

int recv_msg(char* buffer, int fd) {
  unsigned char prefix[2];
  if (const int result = dataRecv(prefix, sizeof prefix, fd); result != 1) return result;
  // The low byte comes first, and the length counts these two bytes too: 0x2C 0x01 is 300, of
  // which 298 are still to be read.
  const int length = prefix[0] | prefix[1] << 8;
  if (length == 0 || length > kPacketCapacity) return -1;
  std::memcpy(buffer, prefix, sizeof prefix);
  if (length <= 2) return length;
  const int result = dataRecv(buffer + 2, length - 2, fd);
  return result == 1 ? length : result;
}

int send_msg(const char* record, int length, int fd) {
  if (fd == 0) return -1;
  if (!record || length <= 0) return -2;
  char packet[kPacketCapacity];
  const int size = mtPtclInvoke2StreamClient(packet, record, length);
  if (size <= 0) return -3;
  // Part of a packet would leave the receiver waiting for the rest, so a short send counts as a
  // failure.
  return SendSocket(fd, packet, size) == size ? 1 : -4;
}
