// The fixture for ways through the whole program, played from scripts.
#pragma once

#include <functional>
#include <string>

#include "app/start_up.h"
#include "net/transport/net_state.h"
#include "tests/drive/script.h"
#include "tests/engine/stage_test.h"
#include "tests/hall/whole_game.h"

class Walk : public StageTest {
 protected:
  Walk() { EXPECT_TRUE(game.isReady); }

  void launch() { start_up::finishLaunching(engine::window::Kind::none); }
  void frame() { stage.frames(); }
  void play(const std::string& script) {
    drive::Script run([this] {
      frame();
      return true;
    });
    EXPECT_EQ(run.run("patience 60\n" + script), "");
  }

  void seconds(double seconds) {
    for (int i = 0; i < static_cast<int>(seconds * 60); ++i) frame();
  }

  bool until(const std::function<bool()>& condition) {
    constexpr int kPatience = 600 * 60;  // frames
    for (int i = 0; i < kPatience && !condition(); ++i) frame();
    return condition();
  }

  // At the server, so many requests of this id in all.
  bool arrives(int request, int count = 1) {
    return until([&] { return game.server->received(request) >= count; });
  }

  // The frame in which the game hears of it can already bring the next connection.
  void loseConnection() {
    const int newest = game.server->newestClient();
    game.server->closeAll();
    game.server->release();
    EXPECT_TRUE(until([&] { return ServerSocket == 0 || game.server->newestClient() > newest; }));
  }

  // One answer leads to the next request. A loss in the midst of them brings its question at once.
  void calmDown() {
    int calmFrames = 0;
    EXPECT_TRUE(until([&] {
      calmFrames = SceneMgr::getInstance().isShowWait() ? 0 : calmFrames + 1;
      return calmFrames > 400;
    }));
  }

  WholeGame game{stage.folder()};
  const UserData& user = UserData::getInstance();
};
