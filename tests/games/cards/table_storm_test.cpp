// Whatever the player does and the network loses, a side game leaves him what the server's book says.
#include <functional>
#include <map>

#include "core/goods.h"
#include "net/transport/net_state.h"
#include "tests/hall/storm.h"

namespace {

class TableStorm : public Storm, public testing::WithParamInterface<int> {
 protected:
  static int sceneTag() { return SceneMgr::getInstance().getCurSceneType(); }
  void tapIfShown(const char* button) {
    if (const auto target = engine::testing::findTarget(button); target.problem.empty())
      stage.tap(target.place);
  }
  // Gives up after 10'000 frames. Meanwhile it launches the program again if it has ended, and
  // taps away a dialog every 60 frames. The condition is asked once more for the result, so one
  // that depends on chance may answer differently.
  bool until(const std::function<bool()>& condition) {
    for (int frame = 0; frame < 10'000 && !condition(); ++frame) {
      if (engine::stage::hasEnded()) launch();
      stage.frames();
      awaitOtherThreads();
      if (frame % 60 == 0) tapIfShown("tips_confirm");
    }
    return condition();
  }
  void toHall() {
    // enter() shortens the patience for the game, so it has to be restored before the launch and
    // login.
    net::patience = kPatience;
    game.world.iosReview = 0;
    launch();
    EXPECT_TRUE(until([this] {
      tapIfShown("quick_login");
      return engine::testing::findTarget("Image_quick_start").problem.empty();
    }));
  }
  void enter() {
    toHall();
    SceneMgr::getInstance().enterGame(GetParam());
    EXPECT_TRUE(until([] { return scenes::isGame(sceneTag()); }));
    // Shortened only when the game is on the screen; the way there keeps the full patience.
    net::patience = std::chrono::milliseconds(500);
  }
};

}  // namespace

TEST_P(TableStorm, LeavesWhatTheBookSays) {
  for (int rounds = setting("STORM_ROUNDS", 300); rounds > 0; --rounds) {
    // A round may have thrown the player out of the game, so each one begins by making sure that
    // he is in it.
    if (!scenes::isGame(sceneTag())) enter();
    round();
  }
  // A storm can end with a finger still down, which would disturb the taps on the way to the hall.
  for (const int finger : {0, 1}) stage.release(finger);
  toHall();
  for (int second = 0; second < 600; ++second)
    game.games->advance(1);  // bets that still lay there are settled, and games played to their end
  // The bets were settled on the server alone; a new launch and login fetch the gold that
  // resulted.
  toHall();
  stage.frames(120);
  EXPECT_EQ(UserData::getInstance().getPropNum(kGold),
            game.server->whileWaiting([&] { return game.world.goods[kGold]; }));
}

TEST_P(TableStorm, HearsAnythingOfItsOwnGame) {
  // The keys must cover the values of the suite below, since at() throws for a game without an
  // entry.
  const std::map<int, std::vector<int>> messages{
      {6, {0x802F}},          {7, {0x8048, 0x9048}},
      {8, {0x803E, 0x8040}},  {9, {0x8035, 0x8036, 0x8037, 0x9038, 0x9039}},
      {10, {0x804D, 0x904D}}, {11, {0x8059, 0x9059}},
      {12, {0x805A}}};
  const std::vector<int>& own = messages.at(GetParam());
  for (int rounds = setting("STORM_ROUNDS", 100); rounds > 0; --rounds) {
    if (!scenes::isGame(sceneTag())) enter();
    // One to four messages, as the loop also runs for 0.
    for (int i = below(4); i >= 0; --i)
      sayAnything(own[static_cast<std::size_t>(below(static_cast<int>(own.size())))]);
    // Lets a random number of frames pass, so that the tap meets the messages at different stages.
    until([this] { return below(20) == 0; });
    tap();
  }
  toHall();
}

INSTANTIATE_TEST_SUITE_P(All, TableStorm, testing::Values(6, 7, 8, 9, 10, 11, 12));
