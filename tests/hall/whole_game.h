// The whole program with its own servers: the real screens, the pack, a game server and a web service.
#pragma once

#include <filesystem>
#include <memory>
#include <optional>
#include <string>

#include "app/tables.h"
#include "core/host/host_bridge.h"
#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/session.h"
#include "engine/files.h"
#include "net/transport/msg_queue.h"
#include "net/transport/socket_thread.h"
#include "tests/peer/answers.h"
#include "tests/peer/others.h"
#include "tests/peer/stage_line.h"
#include "tests/stage/in_source.h"

class WholeGame {
 public:
  // Copies the packaged resources into the folder, with the addresses of the servers.
  explicit WholeGame(const std::string& folder) {
    const std::string pack = folder + "pack";
    std::filesystem::copy(inSource("pack"), pack, std::filesystem::copy_options::recursive);
    isReady = engine::files::write(pack + "/config/reset_data.conf", web.configuration());
    engine::files::setPackagedRoot(pack);
    startServer();
    tables::fill();
    forgetRun();
  }
  ~WholeGame() { forgetRun(); }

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
    server = std::make_unique<peer::GameServer>(port);
    auto desks = peer::answerEverything(*server, world);
    fishing = std::move(desks.fishing);
    games = std::move(desks.games);
    peer::answerWeb(web, *server, world);
    if (line) server->putBehind(*line);
  }
  // From now on the game has a phone's line to this server and those that follow it; once in a test.
  void useLine(const peer::Reception& reception) {
    line.emplace(reception);
    server->putBehind(*line);
  }

  bool isReady = false;
  peer::World world;
  peer::WebService web;
  std::optional<StageLine> line;
  std::unique_ptr<peer::GameServer> server;
  std::shared_ptr<peer::Fishing> fishing;  // of that server
  std::shared_ptr<peer::GameTables> games;
};
