// Bull poker by taps: bets, a deal, and what it brings; also for who is away meanwhile.
#include "core/format.h"
#include "engine/stage.h"
#include "games/cards/niuniu/niu_niu_main_scene.h"
#include "tests/games/arcade/interruptions.h"

namespace {

// The steps that the tests share. `ownGold` is what the device counts and `gold` what the server
// has booked; many tests end by comparing the two.
class BullPokerWalk : public InterruptedWalk {
 protected:
  BullPokerWalk() { enter("EXTEND_NN", 4); }

  const BettingRound& round() { return scene<NiuNiuMainScene>().round(); }
  // Puts a chip on field 1 and two on field 3, the second by a tap on its cards. With chips of 200
  // that makes 600 in all, as 200, 0, 400, 0, which the tests below reckon with.
  void placeBets() {
    play("expect Image_btn_selected");
    seconds(1);
    std::int64_t placed = 0;
    for (const char* const area : {"Panel_bet_pool_01", "Panel_bet_pool_03", "Panel_bet_pool_03_cards"}) {
      // Read before the tap, so that the sum holds what this tap should add. The next tap waits
      // until the bet has been counted.
      placed += round().activeChip();
      stage.tap(area);
      EXPECT_TRUE(until([&] { return round().ownPhaseBet() == placed; }, 5)) << round().ownPhaseBet();
    }
    EXPECT_EQ(ownGold(), gold());
  }
  // No time passes between the two, so answers still on their way meet the player after his
  // return.
  static void leaveAndReturn() {
    engine::stage::enterBackground();
    engine::stage::enterForeground();
  }
  // Leaves by the menu and waits for the hall, where the gold must be booked already.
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
  // The deal has changed the gold beyond the stakes, so the comparisons below don't pass just
  // because nothing was paid.
  EXPECT_NE(gold(), before - 600);
  EXPECT_EQ(ownGold(), gold());
  EXPECT_EQ(drive::shownText("AtlasLabel_gold"), std::to_string(gold()));
  play("tap Image_confirm");
  leave();
}

TEST_F(BullPokerWalk, EachHandTellsHowManyTimesItPaysOrTakesABetOrThatNobodyWins) {
  placeBets();
  // The table's own messages are stopped, so that the deal pushed next is the one on show.
  game.serverRests = true;
  // Rate times bet: 5 x 200 = 1000 won on field 1, -3 x 400 = -1200 on field 3. Field 4 has a bet
  // and the rate 0, which is a draw and shows no amount.
  game.server->push(mtPtclNNResult_broadcast{.iRates = {5, 1, -3, 0}, .iMyMoneys = {200, 0, 400, 200}});
  play(R"(
      expect Node_anchor_03/Panel_my_result/AtlasLabel_lost = -3
      expect Node_anchor_03/Panel_my_result/AtlasLabel_lost_num = /-1200
      expect Node_anchor_01/Panel_my_result/AtlasLabel_win = 5
      expect Node_anchor_01/Panel_my_result/AtlasLabel_win_num = /1000
      expect Node_anchor_04/draw
      expect Node_anchor_04/Panel_my_result hidden)");
}

TEST_F(BullPokerWalk, TheBankerTakesItAllOnlyWhereNobodyHasHisBetAgain) {
  placeBets();
  game.serverRests = true;
  // Both fields with a bet have the rate 0, so he gets his bets back; the banker wins only on the
  // two where he has none.
  game.server->push(mtPtclNNResult_broadcast{.iRates = {0, -1, 0, -3}, .iMyMoneys = {200, 0, 400, 0}});
  play("expect Panel_dogfall\nexpect Panel_failed_all hidden");
}

TEST_F(BullPokerWalk, TheFourFieldsAddUpToAllBetsAlsoWithTheLastOne) {
  placeBets();
  // A bet in the last seconds, on the field that was still without one of his, must be in the
  // fields and in the sum alike.
  play("expect nn_clock/AtlasLabel_Timer < 2\ntap Panel_bet_pool_02\nexpect AtlasLabel_sum");
  std::int64_t sum = 0;
  for (int field = 1; field <= 4; ++field)
    sum += std::stoll(drive::shownText(formatText("Panel_bet_pool_%02d/Text_Sum", field)));
  EXPECT_EQ(std::to_string(sum), drive::shownText("AtlasLabel_sum"));
}

TEST_F(BullPokerWalk, WhoCannotPayForAnyChipIsToldWhy) {
  constexpr std::uint32_t kLeft = 900;
  play("expect Image_btn_selected");
  // Only the device's gold is lowered, to 900, and the event tells the scene. The refusal must
  // therefore come from the device's own count.
  UserData::getInstance().spendProp(kGold, gold() - kLeft);
  engine::send(events::kUserInfo);
  play("tap Panel_bet_pool_01\nexpect yazhu_failed_11");
  EXPECT_EQ(round().ownPhaseBet(), 0);
}

TEST_F(BullPokerWalk, CardsThatComeSecondsLateAreWaitedFor) {
  constexpr double kMoreThanTheTableIsGiven = 6.5;
  placeBets();
  // The table falls silent just before the bets end, so that the cards are what is late.
  ASSERT_TRUE(until([this] { return round().countdown <= 1; }));
  game.serverRests = true;
  seconds(kMoreThanTheTableIsGiven);
  game.serverRests = false;
  play("expect Image_confirm");
  EXPECT_EQ(ownGold(), gold());
}

TEST_F(BullPokerWalk, WhoLeavesHisBetsBehindKnowsInTheHallWhatTheyHaveBrought) {
  constexpr double kRound = 42;
  placeBets();
  leave();
  // A whole round passes in the hall, so the deal and its payment come when the game's scene is
  // gone.
  advance(kRound);
  EXPECT_TRUE(isBooked()) << ownGold() << " of " << gold();
}

TEST_F(BullPokerWalk, TheBetsOfWhoHasLoggedOutBringTheNextPlayerNothing) {
  constexpr double kRound = 42;
  placeBets();
  game.server->closeAll();
  // Another account is welcomed before the connection is back. The gold is read only after that,
  // so it is the new player's, and the old bets must not move it.
  game.server->whileWaiting([this] { game.world.welcome(game.world.accounts.add("captain", {})); });
  const auto before = gold();
  advance(kRound);
  EXPECT_EQ(gold(), before);
}

TEST_F(BullPokerWalk, ADealThatThePlayerHasMissedIsHisAllTheSame) {
  for (const bool losesConnection : {false, true}) {
    placeBets();
    if (losesConnection) game.server->closeAll();
    engine::stage::enterBackground();
    advance(15);
    // Silent before the return, so that no later message can put right what the return itself has
    // to bring.
    game.serverRests = true;
    engine::stage::enterForeground();
    seconds(0.5);  // a new scene is there
    EXPECT_TRUE(until([this] { return ownGold() == gold(); })) << losesConnection;
    game.serverRests = false;
  }
  leave();
}

TEST_F(BullPokerWalk, GoesOnAfterALossAtAnyMomentOfARound) {
  placeBets();
  // Twelve losses 3.5 s apart make 42 s, a whole round as the other tests count it, so they hit
  // different phases.
  for (int moment = 0; moment < 12; ++moment) {
    game.server->closeAll();
    seconds(3.5);
    ASSERT_FALSE(scene<NiuNiuMainScene>().isHeldUp()) << moment;
  }
  EXPECT_EQ(ownGold(), gold());
  play("expect Image_btn_selected");
  leave();
}

class BullPokerGold : public BullPokerWalk, public testing::WithParamInterface<Interruption> {};
INSTANTIATE_TEST_SUITE_P(BoughtOrWon, BullPokerGold, testing::Values(kPurchase, kGift, kMissedAnswer));

TEST_P(BullPokerGold, ThatComesInAnyPhaseCountsAtOnceAndStaysAndTellsNothingOfTheDeal) {
  constexpr double kUntilABetCostsMoreThanItself = 6 * 42;
  // Six rounds go by first. The test needs a deal in which field 3 loses more than its stake,
  // which is checked further down.
  seconds(kUntilABetCostsMoreThanItself);
  placeBets();
  // What the label should show: the gold after the bets, plus each gain as it comes.
  std::int64_t known = gold();
  const auto isShown = [&] {
    // Until the result the label must not give away the deal. From then on what fields 1 and 3
    // take beyond the stakes is off.
    const NiuDeal& deal = round().deal;
    const bool hasPaid = round().status == PlayStatus::result;
    const std::int64_t beyond = hasPaid ? deal.beyondStake(0) + deal.beyondStake(2) : 0;
    return drive::shownText("AtlasLabel_gold") == std::to_string(known - beyond);
  };
  for (const PlayStatus phase : {PlayStatus::bet, PlayStatus::stop, PlayStatus::deal, PlayStatus::result}) {
    ASSERT_TRUE(until([&] { return round().status == phase; }));
    seconds(1);  // the deal comes with the end of the bets
    interrupt(GetParam());
    known += gain;
    // The offer to confirm ends the wait too, since the final gold is on show by then and is
    // checked after the loop.
    EXPECT_TRUE(until([&] { return isShown() || offers("Image_confirm"); }, 5))
        << drive::shownText("AtlasLabel_gold") << " of " << known;
  }
  // Without a loss beyond the stake, gold that tells of the deal too early would look no
  // different.
  EXPECT_LT(round().deal.rates[2], -1);
  play("expect Image_confirm");
  EXPECT_TRUE(isBooked());
  EXPECT_EQ(drive::shownText("AtlasLabel_gold"), std::to_string(gold()));
  ASSERT_TRUE(until([this] { return round().status == PlayStatus::deal; }));
  interrupt(GetParam());
  EXPECT_TRUE(isBooked());
  leaveAndReturn();
  seconds(2);  // a new scene is there, and has heard of the deal
  EXPECT_EQ(ownGold(), gold());
}

TEST_F(BullPokerWalk, WhoComesBackFindsHisBetsOnceHoweverLateTheTableAnswers) {
  for (const bool leavesTwice : {true, false}) {
    placeBets();
    const auto bets = round().ownBets();
    game.server->keepBack(mtPtclNNEnter_invoke::kId);
    leaveAndReturn();
    seconds(0.4);
    // While the answer to the first entry is held back, either a second entry is sent or a
    // broadcast of the bets arrives. Neither may count the bets twice or lose them.
    leavesTwice ? leaveAndReturn() : game.server->push(mtPtclNNMoney_broadcast{.sNNRestTime = 10});
    seconds(1.2);
    game.server->release();
    EXPECT_TRUE(until([this] { return round().ownPhaseBet() > 0; }, 5));
    seconds(0.5);
    EXPECT_EQ(round().ownBets(), bets) << leavesTwice;
    EXPECT_EQ(ownGold(), gold()) << leavesTwice;
    // Ends this round, so that the second pass can bet anew.
    play("tap Image_confirm");
  }
}

TEST_F(BullPokerWalk, WhoComesBackHasPaidForABetWhoseAnswerWasLost) {
  placeBets();
  game.server->keepBack(mtPtclNNAddMoney_invoke::kId);
  stage.tap("Panel_bet_pool_02");
  // The server has taken the fourth bet and the device doesn't know it yet, as the answer is held
  // back.
  ASSERT_TRUE(until([this] { return ownGold() != gold(); }, 5));
  game.server->closeAll();
  // Let go only after the connection is closed, so the answer reaches nobody and the bet must come
  // from the table's state: 600 + 200 = 800.
  game.server->release();
  leaveAndReturn();
  EXPECT_TRUE(until([this] { return ownGold() == gold(); }, 4));
  EXPECT_EQ(round().ownPhaseBet(), 800);
}

TEST_F(BullPokerWalk, WhoIsBackBeforeTheAnswerToHisBetFindsItOnce) {
  constexpr double kUntilTheTableAnswers = 2;
  placeBets();
  // With a round trip of 0.6 s the player is back before the answer to his bet. It may come with
  // the table's state and as an answer, but must count once.
  game.useLine({.roundTrip = 0.6});
  stage.tap("Panel_bet_pool_02");
  leaveAndReturn();
  seconds(kUntilTheTableAnswers);
  EXPECT_EQ(round().ownPhaseBet(), 800);
  EXPECT_EQ(round().ownBets()[1], 200);
  EXPECT_EQ(ownGold(), gold());
}

TEST_F(BullPokerWalk, WaitsForASlowConnectionAsLongAsItTakes) {
  constexpr double kUntilTheTableAnswers = 5;
  placeBets();
  game.useLine({.roundTrip = 1});
  engine::stage::enterBackground();
  // Closed while in the background, so the return has to connect anew over a line that takes a
  // second for each exchange.
  game.server->closeAll();
  engine::stage::enterForeground();
  seconds(kUntilTheTableAnswers);
  EXPECT_FALSE(scene<NiuNiuMainScene>().isHeldUp());
  EXPECT_EQ(round().ownPhaseBet(), 600);
}

// Away for minutes: the phone's line has died without a word, which shows when nothing has come for 15 s.
TEST_F(BullPokerWalk, WhoComesBackOverADeadLineGoesOnAndIsToldWhenTheTableStaysSilent) {
  constexpr double kUntilItShows = 15;
  game.useLine({.roundTrip = 0.3});
  placeBets();
  // Only connections that exist already fall silent; the game isn't told that they are closed.
  game.line->holdOldConnections();
  leaveAndReturn();
  seconds(kUntilItShows);
  EXPECT_FALSE(scene<NiuNiuMainScene>().isHeldUp());
  game.server->closeAll();
  game.line->letGo();
  play("expect Image_btn_selected");
  EXPECT_TRUE(isBooked());
  // Now the whole line is held, new connections too, so in the end the player must get a message
  // to confirm.
  game.line->hold();
  leaveAndReturn();
  play("patience 30\nexpect tips_confirm");
}

TEST_F(BullPokerWalk, ABetWhoseAnswerIsLostIsShownOverTheNextConnection) {
  placeBets();
  game.server->keepBack(mtPtclNNAddMoney_invoke::kId);
  const auto before = gold();
  stage.tap("Panel_bet_pool_02");
  ASSERT_TRUE(until([&] { return gold() != before; }, 5));
  game.server->closeAll();
  game.server->release();
  // Unlike after a return, the same scene stays here and has to take over the bet from the new
  // connection.
  EXPECT_TRUE(until([this] { return round().ownBets()[1] == 200; }, 5));
  EXPECT_EQ(ownGold(), gold());
}

TEST_F(BullPokerWalk, TheSameBetsThatALostConnectionHasTakenAlongArePlacedAfterAll) {
  constexpr double kOnTheirWay = 3.1;
  placeBets();
  const auto bets = round().ownBets();
  game.useLine({.roundTrip = 0.3});
  // The first tap asks for the same bets again, the second closes the result, so they are placed
  // in the next round.
  play("tap Image_btn_auto\ntap Image_confirm");
  ASSERT_TRUE(until([this] { return round().status == PlayStatus::bet; }));
  // Long enough for the bets to be sent but not answered, given the round trip of 0.3 s; the loss
  // then takes them along.
  seconds(kOnTheirWay);
  game.server->closeAll();
  EXPECT_TRUE(until([&] { return round().ownBets() == bets && round().ownPhaseBet() == 600; }, 5));
  EXPECT_EQ(ownGold(), gold());
}

TEST_F(BullPokerWalk, TheSameBetsWaitForALostConnectionAndArePlacedOnce) {
  constexpr double kBeforeTheyArePlaced = 2.8;
  placeBets();
  const auto bets = round().ownBets();
  play("tap Image_btn_auto\ntap Image_confirm");
  ASSERT_TRUE(until([this] { return round().status == PlayStatus::bet; }));
  // A little less than in the test above, so the connection is lost before the bets are sent.
  seconds(kBeforeTheyArePlaced);
  // The first loss comes before the bets are placed, the second after. The total must be 600 both
  // times, so they are neither forgotten nor repeated.
  for (int loss = 0; loss < 2; ++loss) {
    game.server->closeAll();
    EXPECT_TRUE(until([&] { return round().ownBets() == bets && round().ownPhaseBet() == 600; }, 5)) << loss;
  }
  EXPECT_EQ(ownGold(), gold());
}
