// A player who taps anything at any moment, over a network that breaks at any moment
// and a server that says anything.
//
// STORM_SEED and STORM_ROUNDS make another and a longer one, PHONE_LINE lets it rage over a slow line:
//   STORM_SEED=7 STORM_ROUNDS=20000 hall_tests --gtest_filter='Storm.*'
#pragma once

#include <random>
#include <string>
#include <vector>

#include "app/start_up.h"
#include "engine/stage.h"
#include "engine/widget.h"
#include "tests/drive/script.h"
#include "tests/engine/stage_test.h"
#include "tests/hall/whole_game.h"
#include "tests/stage/other_threads.h"

class Storm : public StageTest {
 protected:
  static constexpr std::chrono::milliseconds kPatience = std::chrono::seconds(15);

  Storm() {
    net::patience = kPatience;
    launch();
  }

  int below(int limit) { return static_cast<int>(dice_() % static_cast<unsigned>(limit)); }

  void launch() {
    engine::stage::reset();
    WholeGame::forgetRun();
    start_up::finishLaunching(engine::window::Kind::none);
  }

  // Mostly on something that can be pressed.
  engine::Vec2 anyPlace() {
    std::vector<engine::Vec2> places{{static_cast<float>(below(1136)), static_cast<float>(below(640))}};
    if (const auto scene = engine::stage::scene(); scene && below(8) > 0) collect(*scene, places);
    return places[static_cast<size_t>(below(static_cast<int>(places.size())))];
  }
  static void collect(const engine::Node& node, std::vector<engine::Vec2>& places) {
    if (!node.isVisible()) return;
    const auto* widget = dynamic_cast<const engine::Widget*>(&node);
    if (widget && widget->isTouchable())
      places.push_back(node.toDesign({node.size().width / 2, node.size().height / 2}));
    for (const auto& child : node.children()) collect(*child, places);
  }

  void tap() {
    stage.press(anyPlace());
    stage.frames();
    stage.release();
  }
  void swipe() {
    stage.press(anyPlace());
    stage.drag(anyPlace());
    stage.release();
  }
  void leaveAndReturn() {
    engine::stage::enterBackground();
    stage.frames(3);
    engine::stage::enterForeground();
  }
  void killServer() {
    const auto port = game.server->port();
    game.server.reset();
    stage.frames(below(60));
    game.startServer(port);
  }
  // A reply or push of any kind with any content, small numbers more often.
  void sayAnything() { sayAnything((below(3) ? 0x8000 : 0x9000) | below(166)); }
  void sayAnything(int id) {
    std::string body(static_cast<size_t>(below(300)), '\0');
    for (char& byte : body) byte = static_cast<char>(below(3) ? below(3) : below(256));
    const int length = static_cast<int>(body.size()) + 5;
    const int header[] = {length & 255, length >> 8, 1, id & 255, id >> 8};
    game.server->pushBytes(std::string(std::begin(header), std::end(header)) + body);
  }

  void play(const std::string& script) {
    drive::Script run([this] {
      stage.frames();
      awaitOtherThreads();
      return true;
    });
    EXPECT_EQ(run.run("patience 60\n" + script), "");
  }

  void round() {
    if (engine::stage::hasEnded()) launch();
    stage.frames(below(12));
    if (below(4) == 0) awaitOtherThreads();  // else answers come when they like
    const int what = below(40);
    if (what == 0) return stage.key(engine::Key::back);
    if (what == 1) return game.server->closeAll();
    if (what == 2) return leaveAndReturn();
    if (what == 3) return swipe();
    if (what == 4) return stage.type("12ab中");
    if (what == 5) return killServer();
    if (what == 6) return stage.frames(below(70) * 60);
    if (what < 10 && talksNonsense) return sayAnything();
    if (what < 13) return stage.press(anyPlace(), 1);  // held while everything else happens
    if (what < 16) return stage.release(1);
    tap();
  }

  WholeGame game{stage.folder(), false};
  bool talksNonsense = true;  // the server

 private:
  std::mt19937 dice_{static_cast<unsigned>(setting("STORM_SEED", 1))};
};
