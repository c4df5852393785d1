// The gold of a catch, from the coins over the fish to the player's counter.
#include "core/player/user_data.h"
#include "tests/fishing/world/sea_test.h"
#include "ui/sprite_atlas.h"

namespace {

// Counts how often the check for a new level is stopped and started, since a start that is left
// out would keep it off after the reward.
class LevelRoom : public StandInRoom {
 public:
  void stopCheckPaoIsLevelUp() override { ++stops; }
  void startCheckPaoIsLevelUp() override { ++starts; }
  int stops = 0, starts = 0;
};

class GoldTest : public SeaTest {
 protected:
  GoldTest() { engine::pictures::addSheet("fish_words.plist"); }

  // Six coins at three per row come as three columns of two, which is why two coins are out after
  // the first frame.
  static stDeadGoldInfo sixCoins(int seat, int gold) {
    return {seat, {"gold_100", 0, 3}, 6, 3, gold, {568, 320}};
  }
  size_t coins() { return effects().coinBatch().children().size(); }
  // Looks for a visible number among the direct children of the effects. The strings carry a
  // leading slash, so 120 is looked up as "/120".
  bool shows(const std::string& number) {
    for (const auto& effect : effects().childrenNow())
      if (const auto* atlas = dynamic_cast<SpriteAtlas*>(effect.get());
          atlas && atlas->isVisible() && atlas->getString() == number)
        return true;
    return false;
  }
};

}  // namespace

// The gold counts when the coins reach the counter, not when they appear. The running shower is
// marked until its end, and the room's gold is refreshed once, after the mark has gone back to 0.
TEST_F(GoldTest, CoinsComeColumnByColumnAndBringTheGoldToTheCounter) {
  room().sit(0);
  effects().gold.addGoldArray(sixCoins(0, 120));
  stage.frames();
  EXPECT_EQ(coins(), 2u);
  stage.seconds(0.15);
  EXPECT_EQ(coins(), 6u);
  EXPECT_EQ(worldMarks().g_CountSelfGoldAnimation, 1);
  EXPECT_TRUE(shows("/120"));
  stage.seconds(1.5);
  EXPECT_EQ(room().landedGold, 0) << "still on its way";
  stage.seconds(1);
  EXPECT_EQ(coins(), 0u);
  EXPECT_EQ(room().landedGold, 120);
  EXPECT_EQ(room().goldRefreshes, 0);
  stage.seconds(2);
  EXPECT_EQ(worldMarks().g_CountSelfGoldAnimation, 0);
  EXPECT_EQ(room().goldRefreshes, 1) << "with the last shower";
  EXPECT_EQ(effects().children().size(), 5u) << "nothing is left but the containers";
}

TEST_F(GoldTest, TheOthersCoinsAreNotThePlayersAndEndWhenTheirWinnerLeaves) {
  room().sit(0);
  room().sit(2);
  effects().gold.addGoldArray(sixCoins(2, 120));
  stage.frames();
  EXPECT_EQ(worldMarks().g_CountSelfGoldAnimation, 0);
  // The winner leaves after the first column. Its two coins fly on, but the other two columns must
  // not start any more.
  room().leave(2);
  stage.seconds(0.2);
  EXPECT_EQ(coins(), 2u) << "those that fly end their flight";
  stage.seconds(4);
  EXPECT_EQ(coins(), 0u);
  EXPECT_EQ(room().landedGold, 0);
  EXPECT_EQ(room().goldRefreshes, 0);

  // None of these may begin a shower: the seat just left, a sum of 0, and seats outside the room
  // on both sides.
  for (const auto& nothing : {sixCoins(2, 120), sixCoins(0, 0), sixCoins(7, 120), sixCoins(-9, 120)})
    effects().gold.addGoldArray(nothing);
  EXPECT_EQ(effects().children().size(), 5u);
}

TEST_F(GoldTest, EveryShapeOfAShowerLands) {
  room().sit(0);
  effects().gold.addGoldCircle({0, {"gold_100", 0, 3}, 2, 10, {568, 320}});
  // An unknown coin name must not hold the shower up: its 16 coins appear and land like the 21 of
  // the two rings.
  effects().gold.addGoldRandom({0, {"no such coin", 0, 3}, 16, 10, 20, 10, {568, 320}});
  stage.frames();
  EXPECT_EQ(coins(), 21u + 16u);
  stage.seconds(6);
  EXPECT_EQ(coins(), 0u);
  EXPECT_EQ(effects().children().size(), 5u);
}

// After eight frames 96 of the 1000 have been added, so each way of ending has to pay the other
// 904 exactly once. The check for a new level has to start again exactly once too.
TEST_F(GoldTest, ANewCannonLevelPaysItsWholeRewardHoweverItsCoinsEnd) {
  struct Case {
    const char* end;
    std::function<void(LevelRoom&)> cut;
  };
  for (const auto& [end, cut] : {Case{"by themselves", [&](auto&) { stage.seconds(6); }},
                                 Case{"the cannon leaves", [&](auto& room) { room.leave(0); }},
                                 Case{"a reset", [&](auto&) { effects().clearNodeAndUnschdule(); }},
                                 Case{"the player leaves", [&](auto&) {
                                        // The sea is cleared before the hall is shown, so the rest
                                        // of the reward must reach the player's data without a
                                        // room.
                                        sea.clear();
                                        SceneMgr::getInstance().UISwitchTo(
                                            kMainHall, BaseScene::create(engine::make<BaseView>()));
                                      }}}) {
    SCOPED_TRACE(end);
    // Held here as well, so the counts can still be read after the player has left the room.
    const auto room = std::make_shared<LevelRoom>();
    enter(room).sit(0);
    // Set anew in each round, because the round before leaves 1500.
    UserData::getInstance().setPropNum(kGold, 500);
    effects().gold.addGoldForLevelUp(1000);
    EXPECT_EQ(worldMarks().g_PaoIsLevelUpGivenGold, 1) << "the server's gold waits";
    EXPECT_EQ(room->stops, 1);
    stage.frames(8);
    EXPECT_EQ(UserData::getInstance().getPropNum(kGold), 500u + 6 * 16);
    cut(*room);
    stage.frames(8);
    EXPECT_EQ(UserData::getInstance().getPropNum(kGold), 1500u);
    EXPECT_EQ(room->starts, 1);
    EXPECT_EQ(worldMarks().g_CountSelfGoldAnimation, 0);
  }
}

// The server, too, may tell the new sum in the same frame.
TEST_F(GoldTest, AfterAResetTheServersSumHasTheRewardInIt) {
  room().sit(0);
  effects().gold.addGoldForLevelUp(1000);
  stage.frames(8);
  effects().clearNodeAndUnschdule();
  // The rest must be paid within the reset itself. If it came with a later frame, it would be
  // added on top of the server's 1500, which already contains it.
  UserData::getInstance().setPropNum(kGold, 1500);
  stage.frames(2);
  EXPECT_EQ(UserData::getInstance().getPropNum(kGold), 1500u);
}

// A gain of 0 over the fish, a positive sum at the cannon and a seat without a cannon show
// nothing. The loss of 50 appears without its sign, as "/50", and the counter does show a 0.
TEST_F(GoldTest, NumbersTellGainsOverTheFishAndLossesOverTheCannon) {
  room().sit(0);
  effects().gold.addGoldValueNum(0, {300, 300}, 0);
  effects().gold.showGoldValueNumAtUser(0, 50);
  effects().gold.addGoldValueNum(1, {300, 300}, 70);
  EXPECT_EQ(effects().children().size(), 5u) << "no gain, no loss, no cannon";
  effects().gold.addGoldValueNum(0, {300, 300}, 60);
  effects().gold.showGoldValueNumAtUser(0, -50);
  effects().gold.addGoldValueNumAtUser(0, 0, 0, 0);
  for (const char* number : {"/60", "/50", "/0"}) EXPECT_TRUE(shows(number)) << number;
  stage.seconds(4);
  EXPECT_EQ(effects().children().size(), 5u);
}

TEST_F(GoldTest, AtACounterTheLatestGainTakesThePlaceOfTheOneBefore) {
  room().sit(0);
  room().sit(1);
  effects().gold.addGoldValueNumAtUser(0, 0, 0, 60);
  effects().gold.addGoldValueNumAtUser(0, 0, 1, 70);
  stage.seconds(0.4);
  effects().gold.addGoldValueNumAtUser(0, 0, 0, 80);
  stage.seconds(0.2);
  EXPECT_TRUE(shows("/60")) << "the next one is still faint";
  stage.seconds(0.1);
  EXPECT_FALSE(shows("/60"));
  for (const char* number : {"/70", "/80"}) EXPECT_TRUE(shows(number)) << number;
}

// Kind 324 has a show of its own and a multiple of 1 is nothing special, so neither adds a number.
// A plain fish with 20 adds one for less than three seconds.
TEST_F(GoldTest, ACriticalCatchShowsItsMultipleUnlessTheFishHasAShowForIt) {
  room().sit(0);
  effects().gold.addCriticalNum(324, 0, 20, {});
  effects().gold.addCriticalNum(kPlain, 0, 1, {});
  EXPECT_EQ(effects().children().size(), 5u);
  effects().gold.addCriticalNum(kPlain, 0, 20, {});
  EXPECT_EQ(effects().children().size(), 6u);
  stage.seconds(3);
  EXPECT_EQ(effects().children().size(), 5u);
}
