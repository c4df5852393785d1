// Both servers in one program, to play against. It writes where they listen and runs until it is interrupted.
#include <csignal>
#include <cstdio>

#include "tests/peer/answers.h"

int main() {
  sigset_t end;
  sigemptyset(&end);
  sigaddset(&end, SIGINT);
  sigaddset(&end, SIGTERM);
  pthread_sigmask(SIG_BLOCK, &end, nullptr);  // for the servers' threads too

  peer::World world;
  peer::GameServer server;
  peer::WebService web("127.0.0.1");
  peer::answerEverything(server, world);
  peer::answerWeb(web, server, world);
  std::printf("game server at 127.0.0.1:%d, web service at %s\n", server.port(), web.url("/").c_str());
  std::fflush(stdout);

  int signal = 0;
  sigwait(&end, &signal);
}
