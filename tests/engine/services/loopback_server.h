// A web server on this machine that answers with exactly the bytes a test gives it,
// then closes the connection.
#pragma once

#include <functional>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

class LoopbackServer {
 public:
  using Answer = std::function<std::string(const std::string& request)>;  // on a thread of the connection

  explicit LoopbackServer(Answer answer);
  ~LoopbackServer();
  std::string address(const std::string& path) const;
  std::vector<std::string> requests();  // heads and bodies, in the order in which they were complete

 private:
  void accept();
  void serve(int connection);

  const Answer answer_;
  int listener_ = -1, port_ = 0;
  std::mutex mutex_;
  std::vector<std::string> requests_;
  std::vector<std::thread> connections_;  // of the accepting thread until it has ended
  std::thread thread_;
};

// The usual head with this status line, and a length that may be more than what follows.
std::string httpAnswer(const std::string& status, const std::string& body, size_t length,
                       const std::string& headers = "");
std::string httpAnswer(const std::string& status, const std::string& body, const std::string& headers = "");
