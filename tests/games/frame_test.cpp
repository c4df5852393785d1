// What the side games share: how they connect again, give up, and are left while they load.
#include "core/texts.h"
#include "games/cards/frame/side_game_view.h"
#include "net/protocol/social.h"
#include "tests/drive/script.h"
#include "tests/ui/window_test.h"

namespace {

// A side game with nothing in it: it counts how often the base class starts it and has it ask
// again, and opens up the protected calls so that tests can make them directly.
class Game : public SideGameView {
 public:
  explicit Game(int retries, const std::string& loadingLayout = "")
      : SideGameView(
            {.row = sideGame(kLandlord),
             .screen = {.layout = "GoldDiamdHall.csb", .loadingLayout = loadingLayout, .sheets = "gamehall"},
             .music = "bgm_gdh.ogg",
             .retries = retries,
             .lostText = "DDZ_NETERROR"}) {}

  using SideGameView::answered;
  using SideGameView::hasGivenUp;
  using SideGameView::hopeAgain;
  using SideGameView::netNotice;
  using SideGameView::switchSound;
  using SideGameView::turnAway;
  int started = 0, asked = 0;
  // What isAsking() tells the base class; a test sets it to pretend that a reply is outstanding.
  bool asks = false;

 private:
  void start() override { ++started; }
  void retry() override { ++asked; }
  bool needsUpdate() const override { return false; }
  bool isAsking() const override { return asks; }
};

class SideGameTest : public WindowTest {
 protected:
  // The test keeps a share of the game, so its counters can still be read after another scene has
  // replaced it.
  std::shared_ptr<Game> show(std::shared_ptr<Game> game) {
    game->init();
    showScene(kLandlord, game);
    return game;
  }
  // Each attempt fails again.
  void loseConnection(Game& game, int times) {
    // onLinkError() must be true here: the game deals with the loss itself. The retry comes later,
    // so each round lets 1.1 seconds pass before the next loss.
    for (; times > 0; --times) {
      EXPECT_TRUE(game.onLinkError());
      stage.seconds(1.1);
    }
  }
};

}  // namespace

TEST_F(SideGameTest, AsksAgainUntilTheServerAnswersOrItGivesUp) {
  const auto game = show(std::make_shared<Game>(5));
  EXPECT_EQ(game->started, 1);
  loseConnection(*game, 4);
  EXPECT_EQ(game->asked, 4);
  game->answered();
  // Four attempts were used before the answer. Without a fresh start only one would be left, and
  // the count would stop at 5 instead of 9.
  loseConnection(*game, 5);
  EXPECT_EQ(game->asked, 9) << "an answer has given it five more attempts";
  EXPECT_FALSE(game->isHeldUp());
  // The fifth loss still led to an attempt; it takes a further one to give up, and from then on
  // the count stays at 9.
  loseConnection(*game, 3);
  EXPECT_EQ(game->asked, 9);
  EXPECT_TRUE(game->hasGivenUp());
  EXPECT_TRUE(game->isHeldUp()) << "the player is told, once";
  // The dialog is taken away first, so that the game is no longer held up when it hopes again.
  // From there the count goes from 9 to 11, and two losses are enough to give up.
  game->removeAllSecondPop(false);
  game->hopeAgain(3);
  stage.seconds(1.1);
  loseConnection(*game, 2);
  EXPECT_EQ(game->asked, 11);
  EXPECT_TRUE(game->hasGivenUp());
}

// A window over the table has asked for something, and was answered.
TEST_F(SideGameTest, AsksForItselfAlsoOverAConnectionThatAnotherHasBrought) {
  const auto game = show(std::make_shared<Game>(5));
  EXPECT_TRUE(game->onLinkError());
  // The answer comes between the loss and the retry. It must not cancel the retry, because the
  // game's own request has still not been made on the new connection.
  game->answered();
  stage.seconds(1.1);
  EXPECT_EQ(game->asked, 1);
}

TEST_F(SideGameTest, WithoutAttemptsOfItsOwnThePlayerIsAsked) {
  const auto game = show(std::make_shared<Game>(0));
  // False hands the matter back to the caller, who asks the player.
  EXPECT_FALSE(game->onLinkError());
  EXPECT_EQ(game->serverType(), 10) << "the next request connects to its server";
}

TEST_F(SideGameTest, TellsOnceThatAReplyIsLostWhenNobodySeesThePlayerWait) {
  const auto game = show(std::make_shared<Game>(0));
  game->asks = true;
  SceneMgr::getInstance().showWait(true);
  // While the waiting sign is shown the game leaves the loss to others; without it the game has to
  // speak up itself.
  EXPECT_FALSE(game->onLinkError()) << "told with the end of the wait";
  SceneMgr::getInstance().showWait(false);
  EXPECT_TRUE(game->onLinkError());
  EXPECT_TRUE(game->isHeldUp());
  // With the first dialog gone, a second one would show up in isHeldUp(). The loss is still dealt
  // with, but silently.
  game->removeAllSecondPop(false);
  EXPECT_TRUE(game->onLinkError());
  EXPECT_FALSE(game->isHeldUp());
}

TEST_F(SideGameTest, StartsBehindItsLoadingLayerAndNotOnceItHasBeenLeft) {
  const auto game = show(std::make_shared<Game>(5, "LoadingLayer.csb"));
  stage.frames();
  EXPECT_EQ(game->started, 0);
  // The scene changes while the loading layer is still up. Work that finishes later must not start
  // a game that has been left; the second game shows that loading does lead to a start when nobody
  // leaves.
  showScene(kMainHall, engine::make<BaseView>());
  for (int i = 0; i < 10; ++i) stage.settle();
  EXPECT_EQ(game->started, 0);
  const auto again = show(std::make_shared<Game>(5, "LoadingLayer.csb"));
  stage.seconds(0.6);
  for (int i = 0; i < 10; ++i) stage.settle();
  EXPECT_EQ(again->started, 1);
}

TEST_F(SideGameTest, WhoIsTurnedAwayHearsWhyAndGoesToTheHall) {
  const std::pair<Result, const char*> reasons[] = {{FAIL_WINLOSE_LIMIT, "TIPS_OUT_OF_DAILY_RANGE"},
                                                    {FAIL_GOLD_NOT_ENOUGH, "DDZ_GOLD_NOT_ENOUGH"},
                                                    {FAIL_ROOM_FULL, "E_RESULT_FAIL_77"},
                                                    {FAIL_USER_NOT_RECORD, "DDZ_NETERROR"},
                                                    {FAIL_SYSTEM, "DDZ_NETERROR"}};
  // Turning a player away leads to this scene, so it has to be registered before the first dialog
  // is confirmed.
  scenes::add(kMainHall, [] { return BaseScene::create(engine::make<BaseView>()); });
  // Results with a text of their own come first; the last two share the general text about the
  // connection.
  for (const auto& [result, why] : reasons) {
    const auto game = show(std::make_shared<Game>(5));
    game->turnAway(result);
    EXPECT_EQ(dialog(*game), texts::get(why));
    stage.seconds(0.6);
    stage.tap("tips_confirm");
    EXPECT_EQ(SceneMgr::getInstance().getCurSceneType(), kMainHall);
  }
}

TEST_F(SideGameTest, ASilentServerIsNoticedUntilItSpeaks) {
  const auto game = show(std::make_shared<Game>(5));
  game->netNotice().watch();
  // The notice appears somewhere between 2.9 and 3.4 seconds of silence. Any message from the
  // server takes it away, even one that has nothing to do with the game.
  stage.seconds(2.9);
  EXPECT_EQ(drive::shownText("net notice"), "");
  stage.seconds(0.5);
  EXPECT_EQ(drive::shownText("net notice"), texts::get("DDZ_NET_ERROR_NOTICE"));
  answer(mtPctlNoticeBroadCast{});
  EXPECT_EQ(drive::shownText("net notice"), "");
}
