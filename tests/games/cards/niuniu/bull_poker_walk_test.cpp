// Bull poker by taps: bets, a deal, and what it brings; also for who is away meanwhile.
#include "engine/stage.h"
#include "games/cards/niuniu/niu_niu_main_scene.h"
#include "tests/games/cards/table_walk.h"

namespace {

class BullPokerWalk : public TableWalk {
 protected:
  BullPokerWalk() { enter("EXTEND_NN", 5); }

  const BettingRound& round() { return scene<NiuNiuMainScene>().round(); }
  void placeBets() {
    play("expect Image_btn_selected");
    seconds(1);
    int placed = 0;
    for (const char* const area : {"Panel_bet_pool_01", "Panel_bet_pool_03", "Panel_bet_pool_03"}) {
      stage.tap(area);
      placed += 200;
      EXPECT_TRUE(until([&] { return round().ownPhaseBet() == placed; }, 5)) << round().ownPhaseBet();
    }
    EXPECT_EQ(ownGold(), gold());
  }
  void leave() {
    play(R"(
        tap Image_btn_menu
        tap Image_menu_quit
        tap Image_tips_confirm
        expect EXTEND_NN)");
    seconds(1);
    EXPECT_TRUE(isBooked()) << ownGold() << " of " << gold() << " in the hall";
  }
};

}  // namespace

TEST_F(BullPokerWalk, BetsAreTakenOnceAndSettledAsTheServerSays) {
  const auto before = gold();
  placeBets();
  EXPECT_EQ(gold(), before - 600);
  play("expect Image_confirm");
  EXPECT_NE(gold(), before - 600);
  EXPECT_EQ(ownGold(), gold());
  EXPECT_EQ(drive::shownText("AtlasLabel_gold"), std::to_string(gold()));
  play("tap Image_confirm");
  leave();
}

TEST_F(BullPokerWalk, ADealThatThePlayerHasMissedIsHisAllTheSame) {
  for (const bool losesConnection : {false, true}) {
    placeBets();
    if (losesConnection) game.server->closeAll();
    engine::stage::enterBackground();
    advance(15);
    goesOn = false;
    engine::stage::enterForeground();
    seconds(0.5);  // a new scene is there
    EXPECT_TRUE(until([this] { return ownGold() == gold(); })) << losesConnection;
    goesOn = true;
  }
  leave();
}

TEST_F(BullPokerWalk, GoesOnAfterALossAtAnyMomentOfARound) {
  placeBets();
  for (int moment = 0; moment < 12; ++moment) {
    game.server->closeAll();
    seconds(3.5);
    ASSERT_FALSE(scene<NiuNiuMainScene>().isHeldUp()) << moment;
  }
  EXPECT_EQ(ownGold(), gold());
  play("expect Image_btn_selected");
  leave();
}
