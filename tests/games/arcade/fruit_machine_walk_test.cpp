// The fruit machine by taps: whatever interrupts a round, the player has what the server's book says.
#include <array>
#include <set>

#include "games/arcade/fruit/fruit_machine_scene.h"
#include "tests/games/arcade/interruptions.h"

namespace {

using State = FruitRound::State;

// Works on the same plan as the poker walk, but an interruption may also leave the player in the
// hall. Code that reads the round therefore asks isThere() first.
class FruitMachineWalk : public InterruptedWalk {
 protected:
  FruitMachineWalk() { enter(kDoor, 4); }

  static const FruitRound& round() { return scene<FruitMachineScene>().round(); }
  static bool isThere() { return dynamic_cast<FruitMachineScene*>(SceneMgr::getInstance().getCurView()); }
  // Rest means that the machine is open and either a round can be started or a win can be
  // collected. While the light runs, neither button is offered.
  bool isAtRest() {
    return isBack(kDoor,
                  [] { return isThere() && (offers("Button_bet_start") || offers("Button_bet_get")); });
  }
  // After a win, one of four guesses or the collecting; with coins on the table, the start two
  // times in three; otherwise some button that changes the bets.
  const char* anyButton(Random& random) const {
    static constexpr std::array kWon{"Button_guess_left", "Button_guess_right", "Button_guess_small",
                                     "Button_guess_big", "Button_bet_get"};
    static constexpr std::array kBets{"Button_bet_all", "Button_bet_3", "Image_reset", "Image_multiple_2",
                                      "Image_multiple_1"};
    if (round().state == State::won) return kWon[static_cast<std::size_t>(random.below(5))];
    if (round().getWagerTotalNum() > 0 && random.below(3)) return "Button_bet_start";
    return kBets[static_cast<std::size_t>(random.below(5))];
  }
  void expectBookedGold() {
    EXPECT_TRUE(isBooked()) << ownGold() << " of " << gold();
    // The label counts up to a new sum coin by coin, so the sum is awaited for a while. What the
    // round holds back is added: coins that lie on the table, and wins that aren't his to see yet.
    EXPECT_TRUE(until([this] { return shownGold() + round().held() == gold(); }, 5))  // once it is counted
        << shownGold() << " and " << round().held() << " of " << gold();
  }
  static std::int64_t shownGold() { return std::stoll(drive::shownText("AtlasLabel_my_gold")); }

  static constexpr const char* kDoor = "EXTEND_SGJ";
};

}  // namespace

TEST_F(FruitMachineWalk, WhatAnotherTableHasPaidSinceTheHallAskedIsHisHere) {
  ASSERT_TRUE(isAtRest());
  play("tap Image_fm_exit\ntap Image_exitconfirm\nexpect " + std::string(kDoor));
  game.server->whileWaiting([this] { game.world.goods[kGold] += gain; });
  play("tap " + std::string(kDoor));
  ASSERT_TRUE(until([] { return isThere() && offers("Button_bet_start"); }));
  expectBookedGold();
  // No message tells the scene of this one. Within the minute it has to find out by itself.
  game.server->whileWaiting([this] { game.world.goods[kGold] += gain; });  // the last bet there is settled
  seconds(60);
  expectBookedGold();
}

TEST_F(FruitMachineWalk, TheBookIsRightWhateverInterruptsAnyStep) {
  Random random{1};
  std::set<State> interrupted;
  for (int press = 0; press < 240; ++press) {
    ASSERT_TRUE(isAtRest()) << press;
    expectBookedGold();
    const char* const button = anyButton(random);
    const auto what = static_cast<Interruption>(press % kInterruptions);
    SCOPED_TRACE("press " + std::to_string(press) + " on " + button + ", interruption " +
                 std::to_string(what));
    if (offers(button)) stage.tap(button);
    // Every third press waits up to 499 frames and so reaches the end of a run; the others wait at
    // most 19 and cut in soon after the tap.
    for (int i = random.below(press % 3 ? 20 : 500); i > 0; --i) frame();
    if (isThere()) interrupted.insert(round().state);
    // He may be back in the hall between two interruptions, and then the only thing to tap is the
    // door.
    interruptAll(what, random, [&] {
      if (const char* const next = isThere() ? anyButton(random) : kDoor; offers(next)) stage.tap(next);
    });
    if (HasFailure()) return;
  }
  EXPECT_GE(interrupted.size(), 4U);
}

TEST_F(FruitMachineWalk, AnAnswerThatNobodyWaitsForChangesNothing) {
  ASSERT_TRUE(isAtRest());
  stage.tap("Button_bet_3");
  // Made to fit as well as it can: there is a bet on the table, and the reply names a wager and a
  // win of 5,000. Only the question is missing, so the round must stay at betting.
  mtPtclFruitMachine_resp reply{.sResult = OK, .pkMoneyWin = {5'000}, .ucLotteryId = 7};
  reply.pkMoneyYa[3] = 100;
  game.server->push(reply);
  game.server->push(mtPtclGuessNum_resp{.sResult = OK, .ucLotteryNum = 9, .iMoneyWin = 5'000});
  seconds(0.5);
  EXPECT_EQ(round().state, State::betting);
  expectBookedGold();
}

TEST_F(FruitMachineWalk, PlaysByItself) {
  ASSERT_TRUE(isAtRest());
  stage.tap("Button_bet_all");
  play("tap Image_guaji");
  // Long enough for more than 15 rounds that nobody starts by hand. The second tap on the same
  // button ends it, and without that the scene wouldn't come to rest.
  seconds(300);
  EXPECT_GT(game.server->received(mtPtclFruitMachine_invoke::kId), 15);
  play("tap Image_guaji");
  ASSERT_TRUE(isAtRest());
  expectBookedGold();
}

TEST_F(FruitMachineWalk, TheCoinsOfTheLastRoundGoAlsoWhenTheNextOneCannotBePaid) {
  ASSERT_TRUE(isAtRest());
  // He has exactly one unit, and the answer below takes it without a win. The next round's bet is
  // thus still shown but can't be paid.
  UserData::getInstance().setPropNum(kGold, kFruitUnits.front());
  game.server->answer(
      mtPtclFruitMachine_resp{.sResult = OK, .pkMoneyYa = {kFruitUnits.front()}, .ucLotteryId = 3});
  const auto opacity = [] { return scene<FruitMachineScene>().find("AtlasLabel_bet_0")->opacity(); };
  stage.tap("Button_bet_0");
  EXPECT_EQ(opacity(), 255);
  stage.tap("Button_bet_start");
  ASSERT_TRUE(until([] { return round().state == State::over; }));
  EXPECT_EQ(drive::shownText("AtlasLabel_bet_0"), "1");
  EXPECT_LT(opacity(), 128) << "not paid for yet";
  // This bet can't be paid either, but the tap must still clear the coins left over from the last
  // round.
  stage.tap("Button_bet_3");
  EXPECT_EQ(drive::shownText("AtlasLabel_bet_0"), "");
}

TEST_F(FruitMachineWalk, AHeldBetIsRaisedUntilItsFingerIsLifted) {
  ASSERT_TRUE(isAtRest());
  const auto units = [] { return round().bets[0]; };
  stage.press("Button_bet_0");
  // Short of half a second a held finger counts as one tap; only then does the bet climb by
  // itself.
  seconds(0.45);
  EXPECT_EQ(units(), 1);
  // A second finger taps another fruit meanwhile. It must add its one unit without ending the
  // first finger's hold.
  stage.press("Button_bet_1", 1);
  stage.release(1);
  seconds(1.05);
  EXPECT_NEAR(units(), 16, 1);
  stage.release();
  const int held = units();
  seconds(0.5);
  EXPECT_EQ(units(), held);
  EXPECT_EQ(round().bets[1], 1);
}
