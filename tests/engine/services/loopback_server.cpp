/*
 * Answers each connection with the bytes that the callback makes from its request. One thread
 * accepts and starts a further thread for each connection, which reads a request, records it under
 * the mutex, sends the answer and closes. The destructor waits for them all, so a callback that
 * never returns blocks it.
 */
#include "tests/engine/services/loopback_server.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cstdlib>

LoopbackServer::LoopbackServer(Answer answer) : answer_(std::move(answer)) {
  listener_ = socket(AF_INET, SOCK_STREAM, 0);
  // The port stays zero, so the system picks a free one, which getsockname then reports.
  sockaddr_in place{};
  place.sin_family = AF_INET;
  place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  socklen_t size = sizeof place;
  bind(listener_, reinterpret_cast<sockaddr*>(&place), size);
  listen(listener_, 16);
  getsockname(listener_, reinterpret_cast<sockaddr*>(&place), &size);
  port_ = ntohs(place.sin_port);
  thread_ = std::thread([this] { accept(); });
}

LoopbackServer::~LoopbackServer() {
  // Shutting down wakes the blocked accept with an error and ends its thread. Only after that join
  // is connections_ no longer growing and fit to be walked.
  shutdown(listener_, SHUT_RDWR);
  thread_.join();
  for (std::thread& connection : connections_) connection.join();
  close(listener_);
}

std::string LoopbackServer::address(const std::string& path) const {
  return "http://127.0.0.1:" + std::to_string(port_) + path;
}

std::vector<std::string> LoopbackServer::requests() {
  const std::lock_guard lock(mutex_);
  return requests_;
}

void LoopbackServer::accept() {
  for (int connection; (connection = ::accept(listener_, nullptr, nullptr)) >= 0;)
    connections_.emplace_back([this, connection] { serve(connection); });
}

void LoopbackServer::serve(int connection) {
  std::string request;
  // Unknown until the blank line after the head arrives. With that line at 100 and a
  // Content-Length of 5, reading stops at 100 + 4 + 5 = 109 bytes.
  size_t wanted = std::string::npos;
  char block[4096];
  while (request.size() < wanted) {
    const ssize_t count = recv(connection, block, sizeof block, 0);
    if (count <= 0) break;
    request.append(block, static_cast<size_t>(count));
    const size_t head = request.find("\r\n\r\n"), length = request.find("Content-Length: ");
    if (head != std::string::npos)
      wanted = head + 4 + (length < head ? std::strtoul(request.c_str() + length + 16, nullptr, 10) : 0);
  }
  {
    const std::lock_guard lock(mutex_);
    // Recorded before the answer is made, so a test that has its reply finds the request.
    requests_.push_back(request);
  }
  const std::string answer = answer_(request);
  send(connection, answer.data(), answer.size(), MSG_NOSIGNAL);
  close(connection);
}

std::string httpAnswer(const std::string& status, const std::string& body, size_t length,
                       const std::string& headers) {
  return "HTTP/1.1 " + status + "\r\nConnection: close\r\nContent-Length: " + std::to_string(length) +
         "\r\n" + headers + "\r\n" + body;
}

std::string httpAnswer(const std::string& status, const std::string& body, const std::string& headers) {
  return httpAnswer(status, body, body.size(), headers);
}
