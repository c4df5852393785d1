// The fixture for playing at a card table by taps: the whole program, and a server that can be stopped, so that
// nothing happens at the table while a test looks at it.
#pragma once

#include <functional>
#include <string>

#include "app/start_up.h"
#include "core/goods.h"
#include "engine/widget.h"
#include "tests/drive/script.h"
#include "tests/engine/stage_test.h"
#include "tests/hall/whole_game.h"

class TableWalk : public StageTest {
 protected:
  TableWalk() { start_up::finishLaunching(engine::window::Kind::none); }

  // `button`: of the list of games.
  void enter(const std::string& button, std::uint32_t seed) {
    game.games->setSeed(seed);
    play("tap Panel_Btn_Extend\nwait 0.5\ntap " + button);
  }
  void advance(double seconds) {  // the tables alone
    game.awaitOthers();
    game.games->advance(seconds);
    game.awaitOthers();
  }
  void frame() { stage.frames(); }
  void seconds(double seconds) {
    for (int i = 0; i < static_cast<int>(seconds * 60); ++i) frame();
  }
  bool until(const std::function<bool()>& condition, double patience = 120) {
    for (int i = 0; i < static_cast<int>(patience * 60) && !condition(); ++i) frame();
    return condition();
  }
  void play(const std::string& script) {
    drive::Script run([this] {
      frame();
      return true;
    });
    EXPECT_EQ(run.run("patience 90\n" + script), "");
  }

  // Whether a finger could press it now.
  static bool offers(const std::string& button) {
    const auto target = engine::testing::findTarget(button);
    const auto* const widget = dynamic_cast<const engine::Widget*>(target.node);
    return target.problem.empty() && widget && widget->isEnabled();
  }
  // In the server's book.
  std::uint32_t gold() {
    return game.server->whileWaiting([&] { return game.world.goods[kGold]; });
  }
  static std::uint32_t ownGold() { return UserData::getInstance().getPropNum(kGold); }
  // Soon: what the server has said is still to be heard.
  bool isBooked() {
    return until([this] { return ownGold() == gold(); }, 10);
  }
  template <class Game>
  static Game& scene() {
    return dynamic_cast<Game&>(*SceneMgr::getInstance().getCurView());
  }

  WholeGame game{stage.folder()};
};
