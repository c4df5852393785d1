// The whole program with its own servers: the real screens, the pack, a game server and a web service. The frames
// of the test's stage are the servers' clock, and that of a line.
//
// With PHONE_LINE any test of it is played over a phone's line, of so many milliseconds there and back; STORM_SEED
// makes another one. A test can also put itself behind one, and say what waits:
//   PHONE_LINE=300 popups_tests --gtest_filter='BagWalk.*'
//   game.useLine({.roundTrip = 0.3});
//   game.line->hold();
//
// Six can't be played so. RoomBreaks.WhatWasAskedForInTheBeginningIsShown (1 and 2),
// DuelWalk.WhoComesBackTooLateSeesTheResultAndBeginsNoOther and TorpedoWalk.ComesBackAsHeLeavesTheGame look at once for
// what comes later over a line, and TorpedoWalk.OneThatIsBeingFiredIsUsedOrComesBack knows how late that is on its own.
// In RoomWalk.ANewLevelBringsItsGoodsOnceThoughTheirListComesFirst a shot is still on its way when the server counts the
// player's gold.
#pragma once

#include <chrono>
#include <climits>
#include <cstdlib>
#include <filesystem>
#include <memory>
#include <optional>
#include <string>

#include "app/tables.h"
#include "core/host/host_bridge.h"
#include "core/player/user_data.h"
#include "core/scene/events.h"
#include "core/scene/scene_mgr.h"
#include "core/session.h"
#include "engine/event.h"
#include "engine/files.h"
#include "engine/stage.h"
#include "engine/timers.h"
#include "net/transport/msg_queue.h"
#include "net/transport/net_state.h"
#include "net/transport/socket_thread.h"
#include "tests/peer/answers.h"
#include "tests/peer/others.h"
#include "tests/peer/phone_line.h"
#include "tests/stage/in_source.h"
#include "tests/stage/other_threads.h"
#include "tests/stage/stepped_stage.h"

// From the environment.
inline int setting(const char* name, int otherwise) {
  const char* value = std::getenv(name);
  return value ? std::atoi(value) : otherwise;
}

// For a script, where the player chooses how to log in.
inline std::string loggingIn(const std::string& name, const std::string& password) {
  return "tap nickname_login\nwait 0.6\ntap nickname_input\ntype " + name + "\ntap setpassword_input\ntype " +
         password + "\ntap nickname_login_confirm_btn";
}

class WholeGame {
 public:
  // Copies the packaged resources into the folder, with the addresses of the servers. These go by the frames: what one
  // sets off is done at its end, before the game hears of it and before time passes, so each run is the same. Not so
  // in a storm, where answers come at any moment.
  explicit WholeGame(const std::string& folder, bool goesByFrames = true) : goesByFrames_(goesByFrames) {
    const std::string pack = folder + "pack";
    std::filesystem::copy(inSource("pack"), pack, std::filesystem::copy_options::recursive);
    isReady = engine::files::write(pack + "/config/reset_data.conf", web.configuration());
    engine::files::setPackagedRoot(pack);
    for (const auto& [daysAgo, points] : {std::pair{1, 6450}, {2, 335}, {13, 9000}})  // third, twelfth, first
      world.prix.days[peer::today() - std::chrono::days(daysAgo)].best = points;
    startServer();
    if (const int line = setting("PHONE_LINE", 0); line > 0)
      useLine(peer::Reception::ofPhone(line / 1000.0, static_cast<std::uint32_t>(setting("STORM_SEED", 1))));
    tables::fill();
    forgetRun();
    engine::testing::setCompanion([this](double seconds) { pass(seconds); });
    pass(0);
  }
  ~WholeGame() {
    engine::testing::setCompanion({});
    forgetRun();
    net::patience = usualPatience_;
  }

  // What the end of the process forgets; files and settings stay.
  static void forgetRun() {
    SocketThread::getInstance().net_error(-1);
    MsgQueue::getInstance().clearAtEndOfGame();
    UserData::reset();
    session() = {};
    SceneMgr::getInstance().reset();
    setHostBridge(nullptr);
  }
  void startServer(std::uint16_t port = 0) {
    peer::tryLayouts();
    fishing.reset();  // with the server that is gone: the next may have its first player at once
    games.reset();
    server = std::make_unique<peer::GameServer>(port);
    server->advance(0);  // no time passes but that of the frames
    server->onClosing([this] { awaitOthers(); });
    auto desks = peer::answerEverything(*server, world);
    fishing = std::move(desks.fishing);
    games = std::move(desks.games);
    peer::answerWeb(web, *server, world);
    if (line) server->putBehind(*line);
    if (!goesByFrames_) return;
    fishing->plan({});
    games->setSeed(1);
  }
  // From now on the game has a phone's line to this server and those that follow it, unless it has one.
  void useLine(const peer::Reception& reception) {
    if (line) return;
    line.emplace(reception);
    line->advance(0);
    server->putBehind(*line);
  }

  bool isReady = false;
  bool serverRests = false;  // it answers, but no time passes there
  peer::World world;
  peer::WebService web;
  std::optional<peer::PhoneLine> line;
  std::unique_ptr<peer::GameServer> server;
  std::shared_ptr<peer::Fishing> fishing;  // of that server
  std::shared_ptr<peer::GameTables> games;

  // Until all that is under way has arrived. The game server works during this alone.
  void awaitOthers() {
    if (!goesByFrames_) return;
    if (server) server->goOn();
    awaitOtherThreads();
    if (server) server->standStill();
  }

 private:
  void pass(double seconds) {
    awaitOthers();
    if (server && !serverRests) server->advance(seconds);
    if (line) line->advance(seconds);
    awaitOthers();
    if (goesByFrames_) attendNextFrame();
  }
  void attendNextFrame() {
    engine::everyFrame(frames_, INT_MIN, [this](double) {
      awaitOthers();
      if (server && server->admit()) awaitOthers();
      // It shakes by chance, and with it the cannon that aims.
      if (const auto scene = engine::stage::scene()) scene->setPosition(0, 0);
    });
    engine::every(frames_, "last", 0, [this](double) { awaitOthers(); });
    // Who connects at once after a loss, and is refused, hears it in the same frame: this is the last to be told.
    engine::unsubscribe(frames_, events::kNetState);
    engine::subscribe(frames_, events::kNetState, [this](const engine::Event&) { awaitOtherThreads(); });
  }

  const bool goesByFrames_;
  // The game loses it by the clock, and the frames can be slow.
  const std::chrono::milliseconds usualPatience_ = net::patience.exchange(std::chrono::hours(1));
  engine::Owner frames_;
};
