/*
 * Checks that a process can exit while requests, a download and background jobs are still under
 * way. A child process starts them against a server that does not answer and exits at once, and
 * the test looks at its exit code and its error output.
 */
#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>

#include <chrono>
#include <cstdlib>
#include <thread>

#include "engine/files.h"
#include "engine/http.h"
#include "engine/post.h"

namespace {

// Takes connections and never answers.
std::string silentServer() {
  // The port is left at 0, so the system picks a free one, and getsockname tells which. The socket
  // stays open until the process ends. Nobody accepts, but the system completes connections up to
  // the backlog, so clients connect and then wait.
  const int listener = socket(AF_INET, SOCK_STREAM, 0);
  sockaddr_in place{};
  place.sin_family = AF_INET;
  place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  socklen_t size = sizeof place;
  bind(listener, reinterpret_cast<sockaddr*>(&place), size);
  listen(listener, 16);
  getsockname(listener, reinterpret_cast<sockaddr*>(&place), &size);
  return "http://127.0.0.1:" + std::to_string(ntohs(place.sin_port)) + "/";
}

[[noreturn]] void endInMidWork() {
  const engine::Owner owner;
  const std::string server = silentServer();
  engine::post(owner, {server}, [](const engine::HttpReply&) {});
  engine::download(owner, {server, "/tmp/never", "never", {}, {}, {}});
  // More jobs than are likely to be done when the exit comes. They use the file layer after their
  // sleep, when static objects may already be being destroyed.
  for (int i = 0; i < 10; ++i)
    engine::inBackground(
        owner,
        [] {
          std::this_thread::sleep_for(std::chrono::milliseconds(5));
          engine::files::exists("anything");
        },
        [] {});
  // Does not unwind the stack, so owner is not destroyed and its work is not cancelled first,
  // while the destructors of static objects do run.
  std::exit(0);
}

}  // namespace

TEST(ExitTest, AProcessEndsInMidWorkWithoutHarm) {
  // Starts the test program anew for the child instead of just forking, as a fork copies none of
  // the other threads.
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  // The pattern demands empty error output, so a message on the way out fails the test even when
  // the code is 0.
  EXPECT_EXIT(endInMidWork(), testing::ExitedWithCode(0), "^$");
}
