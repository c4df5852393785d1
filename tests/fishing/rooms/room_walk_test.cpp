// From the hall into a room and back, against the server that everybody plays with.
#include <functional>
#include <thread>

#include "app/start_up.h"
#include "core/goods.h"
#include "engine/stage.h"
#include "fishing/world/fish_layer.h"
#include "fishing/world/fish_mgr.h"
#include "tests/drive/script.h"
#include "tests/engine/stage_test.h"
#include "tests/hall/whole_game.h"

namespace {

class RoomWalk : public StageTest {
 protected:
  RoomWalk() {
    desk->plan({.seed = 3, .seat = 2, .rivals = 0, .events = false});
    start_up::finishLaunching(engine::window::Kind::none);
  }

  void frame() {
    stage.frames();
    desk->advance(1 / 60.0);
    std::this_thread::sleep_for(std::chrono::microseconds(300));  // the servers answer in their own time
  }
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
  // Nothing covers the room, and its clock goes with that of the desk.
  bool isPlaying() {
    const int there = desk->with([](peer::Desk& desk) { return desk.sea().frame(); });
    return sea.room() && !sea.room()->view().isHeldUp() && std::abs(sea.getCurFrame() - there) < 10;
  }
  int fish() { return sea.fishLayer()->getFishNum(); }
  std::uint32_t book(int goods) {
    return desk->with([&](peer::Desk&) { return game.world.goods[static_cast<std::size_t>(goods)]; });
  }

  WholeGame game{stage.folder()};
  std::shared_ptr<peer::Fishing> desk = game.fishing;
  FishMgr& sea = FishMgr::getInstance();
};

}  // namespace

TEST_F(RoomWalk, FromTheHallToTheDeskThroughEveryGapAndBackWithTheWinnings) {
  play(R"(
      expect Image_quick_start
      tap Image_quick_start
      expect UserInfo_0)");
  seconds(3);
  ASSERT_TRUE(desk->hasDesk());
  EXPECT_GT(fish(), 0);

  game.server->closeAll();
  play("wait 1\ntap tips_confirm\nwait 3");
  EXPECT_TRUE(isPlaying());
  EXPECT_GT(fish(), 0);

  engine::stage::enterBackground();
  desk->advance(20);
  engine::stage::enterForeground();
  seconds(2);
  EXPECT_TRUE(isPlaying());
  EXPECT_GT(fish(), 0);

  const std::uint32_t won = book(kGold);
  EXPECT_EQ(UserData::getInstance().getPropNum(kGold), won);
  sea.room()->showLeaveRoom();
  play(R"(
      tap tips_confirm
      expect Image_quick_start)");
  seconds(1);
  EXPECT_EQ(UserData::getInstance().getPropNum(kGold), won);
  EXPECT_FALSE(desk->hasDesk());
}
