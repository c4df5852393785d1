// Both servers in one program, to play against. It writes where they listen and runs until it is interrupted.
// usage: peer_server [PACK [ROOM]]     the folder of the game's resources: the fishing desks read their
// tables
//                                      there; and the room to which the hall sends the player on
#include <csignal>
#include <cstdio>
#include <cstdlib>

#include "engine/files.h"
#include "tests/peer/answers.h"

int main(int count, char** arguments) {
  if (count > 1) engine::files::setPackagedRoot(arguments[1]);
  engine::files::setSearchPaths({"", "config"});
  sigset_t end;
  sigemptyset(&end);
  sigaddset(&end, SIGINT);
  sigaddset(&end, SIGTERM);
  pthread_sigmask(SIG_BLOCK, &end, nullptr);  // for the servers' threads too

  peer::World world;
  world.prix.freeEntries = 1;
  if (count > 2) world.firstRoom = std::atoi(arguments[2]);
  peer::GameServer server;
  peer::WebService web("127.0.0.1");
  peer::answerEverything(server, world);
  peer::answerWeb(web, server, world);
  std::printf("game server at 127.0.0.1:%d, web service at %s\n", server.port(), web.url("/").c_str());
  std::fflush(stdout);

  int signal = 0;
  sigwait(&end, &signal);
}
