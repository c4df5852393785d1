// Both servers in one program, to play against. It writes the address of its web service, which leads the
// game to the game server, as soon as both listen, and runs until it is interrupted.
// usage: peer_server PACK [ROOM [SEAT [LINE]]]
//   PACK   the folder of the game's resources: the fishing desks read their tables there
//   ROOM   to which the hall sends the player on; 0: none
//   SEAT   of the player at every fishing desk, whose sea is then the same each time; −1: both are chance
//   LINE   milliseconds there and back on a phone's line to the game server; 0: none lies between
#include <algorithm>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <random>

#include "engine/files.h"
#include "hall/main/timed_reward.h"
#include "tests/peer/answers.h"
#include "tests/peer/phone_line.h"

namespace {

bool isGoldHour() {
  const std::time_t now = std::time(nullptr);
  const int hour = std::localtime(&now)->tm_hour;
  return std::ranges::any_of(
      kGoldHours, [hour](const GoldHours& hours) { return hours.from <= hour && hour < hours.to; });
}

}  // namespace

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
  world.goldOfTheHour = isGoldHour();
  const auto number = [&](int place, int otherwise) {
    return count > place ? std::atoi(arguments[place]) : otherwise;
  };
  world.firstRoom = number(2, 0);
  const int seat = number(3, -1), milliseconds = number(4, 0);
  peer::PhoneLine line(peer::Reception::ofPhone(milliseconds / 1000.0, std::random_device()()));
  peer::GameServer server;
  if (milliseconds > 0) server.putBehind(line);
  peer::WebService web;
  const auto desks = peer::answerEverything(server, world);
  if (seat >= 0) desks.fishing->plan({.seat = seat});
  peer::answerWeb(web, server, world);
  std::puts(web.address().c_str());
  std::fflush(stdout);

  int signal = 0;
  sigwait(&end, &signal);
}
