// Both servers in one program, to play against. It writes the address of its web service, which leads the
// game to the game server, as soon as both listen, and runs until it is interrupted.
// usage: peer_server PACK [ROOM [SEAT [LINE [DATA]]]]
//   PACK   the folder of the game's resources: the fishing desks read their tables there
//   ROOM   to which the hall sends the player on; 0: none
//   SEAT   of the player at every fishing desk, whose sea is then the same each time; −1: both are chance
//   LINE   milliseconds there and back on a phone's line to the game server; 0: none lies between
//   DATA   a folder for the players' records, which several games may use at once; else nothing is kept
// Who comes to play is greeted by everything that a day brings, unless he has a seat of his own.
#include <algorithm>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <random>
#include <utility>

#include "core/field_text.h"
#include "core/forgotten.h"
#include "engine/files.h"
#include "hall/main/timed_reward.h"
#include "net/protocol/social.h"
#include "tests/peer/answers.h"
#include "tests/peer/phone_line.h"

namespace {

int openGoldHour() {
  const std::time_t now = std::time(nullptr);
  const int hour = std::localtime(&now)->tm_hour;
  const auto* const open = std::ranges::find_if(
      kGoldHours, [hour](const GoldHours& hours) { return hours.from <= hour && hour < hours.to; });
  return open == std::end(kGoldHours) ? 0 : 24 * peer::numberOf(peer::today()) + open->from;
}

// Each minute in which his record can't be written.
void warn(peer::GameServer& server) {
  constexpr std::uint8_t kEverywhere = 1;
  mtPctlNoticeBroadCast notice{.ucType = kEverywhere};
  putText(notice.pcContext, "The disk may be full: what you win now can't be kept!");
  server.push(notice);
}

// His name and password are written at once, all else each second. Who logs in from another game goes on there; a
// game in the background doesn't hear so, but finds its connection closed.
void keepRecord(peer::GameServer& server, peer::World& world, peer::Date date = peer::today(),
                int toldAfter = 0, int failures = 0) {
  if (std::exchange(date, peer::today()) != date) world.beginDay();
  const Result result = world.keep();
  failures = result == FAIL_SYSTEM ? failures + 1 : 0;
  if (failures % 60 == 1) warn(server);
  if (result == FAIL_REPLACE && std::exchange(toldAfter, world.logins) != world.logins) {
    mtPtclServerMaintenace_bc notice{};
    putText(notice.pcNotice, "Your game goes on in another window.");
    server.push(notice);
    server.closeAll();
  }
  server.after(std::chrono::seconds(1),
               [&, date, toldAfter, failures] { keepRecord(server, world, date, toldAfter, failures); });
}

// For whoever adds a message.
void tellUnanswered(MessageKey message) {
  const std::string command = message.command < 0 ? "" : ", command " + std::to_string(message.command);
  tellForgotten("the answer to message " + std::to_string(message.id) + command, "tests/peer");
}

}  // namespace

int main(int count, char** arguments) {
  if (count > 1) engine::files::setPackagedRoot(arguments[1]);
  engine::files::setSearchPaths({"", "config"});
  sigset_t end;
  sigemptyset(&end);
  sigaddset(&end, SIGINT);
  sigaddset(&end, SIGTERM);
  sigaddset(&end, SIGHUP);                    // the terminal has been closed
  pthread_sigmask(SIG_BLOCK, &end, nullptr);  // for the servers' threads too

  peer::World world;
  world.freeRaces = 1;
  world.caveSeconds = 30 * 60;  // "Play now" leads there once his cannon and his purse suffice
  world.openGoldHour = openGoldHour;
  const auto number = [&](int place, int otherwise) {
    return count > place ? std::atoi(arguments[place]) : otherwise;
  };
  world.firstRoom = number(2, 0);
  const int seat = number(3, -1), milliseconds = number(4, 0);
  world.greets = seat < 0;
  if (const std::string data = count > 5 ? arguments[5] : ""; !data.empty())
    if (const std::string folder = std::filesystem::absolute(data); !world.accounts.keepIn(folder)) {
      std::fprintf(stderr, "cannot write to %s\n", folder.c_str());
      return 1;
    }
  peer::PhoneLine line(peer::Reception::ofPhone(milliseconds / 1000.0, std::random_device()()));
  peer::GameServer server;
  if (milliseconds > 0) server.putBehind(line);
  peer::WebService web;
  web.keepNoRequests();
  const auto desks = peer::answerEverything(server, world);
  if (seat >= 0) desks.fishing->plan({.seat = seat});
  peer::answerWeb(web, server, world);
  server.onUnknown(tellUnanswered);
  world.hasNoAnswer = tellUnanswered;
  server.whileWaiting([&] { keepRecord(server, world); });
  std::puts(web.address().c_str());
  std::fflush(stdout);

  int signal = 0;
  sigwait(&end, &signal);
  server.whileWaiting([&] { world.leave(); });
}
