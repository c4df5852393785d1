// The way of a new player through the whole program: from its launch to the halls and back, over a lost
// connection and a server that dies.
#include <chrono>
#include <thread>

#include "app/start_up.h"
#include "tests/drive/script.h"
#include "tests/engine/stage_test.h"
#include "tests/hall/whole_game.h"

class Walk : public StageTest {
 protected:
  Walk() { EXPECT_TRUE(game.isReady); }

  void launch() { start_up::finishLaunching(engine::window::Kind::none); }
  void play(const std::string& script) {
    drive::Script run([this] {
      stage.frames();
      std::this_thread::sleep_for(std::chrono::microseconds(500));  // the servers answer in their own time
      return true;
    });
    EXPECT_EQ(run.run("patience 60\n" + script), "");
  }

  WholeGame game{stage.folder()};
  const UserData& user = UserData::getInstance();
};

TEST_F(Walk, LeadsANewPlayerThroughTheHallsAndBackAfterEveryLoss) {
  launch();
  play(R"(
      expect Image_quick_start
      tap Panel_Btn_Comp
      tap Image_comp_gdh_start
      tap Image_BackHall
      tap Panel_Btn_YRCX
      tap Image_DnHallClose
      expect Image_quick_start)");
  const auto player = user.userId;
  EXPECT_GT(player, 0) << "a guest is registered without typing anything";

  game.server->closeAll();
  play(R"(
      wait 1
      tap Panel_Btn_YRCX
      expect Image_Quick
      tap Image_DnHallClose
      expect Image_quick_start)");

  const auto port = game.server->port();
  game.server.reset();
  play(R"(
      wait 1
      tap Panel_Btn_Comp
      tap Image_comp_gdh_start
      expect tips_confirm)");
  game.startServer(port);
  play(R"(
      tap tips_confirm
      expect tips_confirm gone
      tap Image_BackHall
      tap Image_backlogin
      tap tips_confirm
      tap quick_login
      expect Image_quick_start)");
  EXPECT_EQ(user.userId, player);

  WholeGame::forgetRun();
  launch();
  play(R"(
      tap quick_login
      expect Image_quick_start)");
  EXPECT_EQ(user.userId, player) << "the saved account lets him in again";
}
