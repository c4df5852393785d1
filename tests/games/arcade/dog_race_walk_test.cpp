// The dog race by taps: whatever interrupts a race, the player has what the server's book says.
#include "core/format.h"
#include "core/random.h"
#include "core/texts.h"
#include "engine/scrolling.h"
#include "engine/sound.h"
#include "engine/stage.h"
#include "games/arcade/dograce/sai_gou_main_menu_scene.h"
#include "tests/games/arcade/interruptions.h"

namespace {

constexpr char kNoBet[] = "You had no bet on this race.";

class DogRaceWalk : public InterruptedWalk {
 protected:
  DogRaceWalk() { enter("EXTEND_DR", 4); }

  // The pair is drawn before the look at the button, so the sequence of pairs doesn't depend on
  // whether bets are open.
  void bet(Random& random) {
    const DogPair pair = kPairs[static_cast<std::size_t>(random.below(kDogPairs))];
    const std::string button = formatText("pair %d-%d", pair.first, pair.second);
    if (offers(button)) stage.tap(button);
  }
  // Compares the game's count with the server's book, then the number on screen. A prize may still
  // be held back from the latter: 900 shown and 500 held stand for 1400. With an empty clock the
  // screen isn't compared.
  void expectBookedGold() {
    EXPECT_TRUE(isBooked()) << ownGold() << " of " << gold();
    if (drive::shownText("clock").empty()) return;  // the race is on
    EXPECT_EQ(std::stoll(drive::shownText("gold")) + scene<SaiGouMainMenuScene>().heldBonus(), gold());
  }
  // Each look taps whatever is offered, the way back or the confirmation, until the hall's button
  // shows. A failed assertion ends only this method, so loops that call it check HasFailure
  // themselves.
  void leave() {
    ASSERT_TRUE(until([this] {  // the race may take the button from under his finger
      for (const char* const button : {"bt_back.png", "tips_confirm"})
        if (offers(button)) stage.tap(button);
      return offers("EXTEND_DR");
    }));
    seconds(1);
    EXPECT_TRUE(isBooked()) << ownGold() << " of " << gold() << " in the hall";
  }
};

// A table whose races go on whoever is there: it takes no bets, and names these times, one after the other.
class BusyDogRace : public TableWalk {
 protected:
  static constexpr std::int32_t kStakes = 1'000'000'000;

  // Each request other than a bet is answered with the table and uses up one time; the last stays
  // for good. With {0, 0, 12} the third answer and all after it say 12. The handler must be in
  // place before the player enters, as entering already asks.
  void enterAt(std::vector<std::int16_t> times) {
    game.server->on(kRequestId<mteCmdDRId>, [this, times](peer::Client&, const Message& request) mutable {
      if (commandOf(request) == E_CMD_FL_DR_BET)
        return say(E_CMD_FL_DR_BET, mtCmdDRCRBet{.sResult = FAIL_SYSTEM});
      say(E_CMD_FL_DR_LOGIN,
          mtCmdDRCRLogin{
              .sResult = OK, .iTotalBetNum = kStakes, .sLeftSec = times.front(), .iOptionalNum = {100}});
      if (times.size() > 1) times.erase(times.begin());
    });
    enter("EXTEND_DR", 4);
    play("expect all bets > 0");
  }
  void showStakes(std::int32_t sum) {
    say(E_CMD_FL_DR_BET_DETAIL, mtCmdDRSIBetDetail{.iBetGoldNum = {sum}}, MessageKey::kPush);
    seconds(1);
  }
  // The same record can go as a reply or as a push: `way` only changes the key.
  template <class Record>
  void say(mteCmdDRId command, const Record& record, MessageKey::Direction way = MessageKey::kReply) {
    game.server->pushBytes(peer::packetOf(requestOf(MessageKey(command).going(way), record)));
  }
};

}  // namespace

// Bets each second and interrupts right after the tap, while the bet may still be on its way: in
// even seconds by the background, in odd ones by a purchase.
TEST_F(DogRaceWalk, TheBookIsRightWhateverInterruptsTheRaces) {
  constexpr int kTwoRounds = 90;
  Random random{1};
  play("expect clock > 0");
  for (int second = 0; second < kTwoRounds && !HasFailure(); ++second) {
    SCOPED_TRACE("second " + std::to_string(second) + ", clock " + drive::shownText("clock"));
    bet(random);
    interrupt(second % 2 ? kPurchase : kBackground);
    seconds(1);
    expectBookedGold();
  }
  leave();
}

TEST_F(DogRaceWalk, WhoReturnsAfterTheResultSeesHisRace) {
  play("expect clock > 0\ntap pair 1-2");
  seconds(0.5);
  engine::stage::enterBackground();
  // Long enough to outlast the betting time, so the race is decided while he is away.
  advance(22);
  engine::stage::enterForeground();
  seconds(18);
  play("expect outcome\nexpect clock > 0");
  EXPECT_EQ(drive::shownText("gold"), std::to_string(gold()));
}

TEST_F(DogRaceWalk, WaitsForAResultThatIsSecondsLateButNotForEver) {
  // Holds the line with 3 s left, so the result falls into the silence. Letting go after 3 + 1 or
  // 3 + 5 seconds must still show the race; the third time the line stays held, and a message has
  // to appear.
  const auto holdLastSeconds = [this] {
    play("expect clock > 3\ntap pair 1-2");
    ASSERT_TRUE(until([] { return drive::shownText("clock") == "3"; }));
    game.line->hold();
  };
  game.useLine({.roundTrip = 0.3});
  for (const double late : {1.0, 5.0}) {
    holdLastSeconds();
    seconds(3 + late);
    game.line->letGo();
    play("expect outcome");
    EXPECT_NE(drive::shownText("outcome"), kNoBet) << late;
  }
  holdLastSeconds();
  play("patience 12\nexpect tips_confirm");
}

TEST_F(DogRaceWalk, WhoReturnsOverASlowLineSeesTheRaceOnWhichHeHasBet) {
  game.useLine({.roundTrip = 0.6});
  play("expect clock > 0\ntap pair 1-2");
  // Longer than the round trip of 0.6 s, so the bet has been confirmed before he goes.
  seconds(1);
  engine::stage::enterBackground();
  advance(22);
  engine::stage::enterForeground();
  play("expect outcome");
  EXPECT_NE(drive::shownText("outcome"), kNoBet);
}

TEST_F(DogRaceWalk, WhoComesBackOverASlowLineHasPaidForABetOfTheFirstMoment) {
  game.useLine({.roundTrip = 1});
  play("expect clock > 0\nexpect outcome");
  const auto before = gold();
  ASSERT_TRUE(until([] { return offers("pair 1-2"); }));
  // No time passes between the tap and the background, and the line needs a second for a round
  // trip, so the reply can't have come. Once the book changes, the game must have the same sum.
  stage.tap("pair 1-2");
  engine::stage::enterBackground();
  engine::stage::enterForeground();
  ASSERT_TRUE(until([&] { return gold() != before; }, 5));
  EXPECT_TRUE(isBooked()) << ownGold() << " of " << gold();
}

TEST_F(DogRaceWalk, ThePrizeOfARaceThatWasRunWithoutHimIsHisInTheGame) {
  play("expect clock > 0\nwait 1");  // the loading screen is still leaving
  // With a bet on each pair one is sure to win, so there is a prize to miss while the connection
  // is closed.
  for (const DogPair& pair : kPairs) {
    stage.tap(formatText("pair %d-%d", pair.first, pair.second));
    seconds(0.3);
  }
  ASSERT_TRUE(isBooked());
  game.server->closeAll();
  advance(22);
  EXPECT_TRUE(isBooked()) << ownGold() << " of " << gold();
}

TEST_F(DogRaceWalk, SoIsWhatHeHasGotWhileTheServerCouldNotBeReachedForSeconds) {
  play("expect clock > 0");
  // Read before the server goes, so that the new one listens where the game tries again. The book
  // belongs to the world and outlives the server; what is added meanwhile is announced by nobody.
  const auto port = game.server->port();
  game.server.reset();
  game.world.goods[kGold] += gain;
  seconds(4.5);
  game.startServer(port);
  EXPECT_TRUE(isBooked()) << ownGold() << " of " << gold();
}

TEST_F(DogRaceWalk, AResultSaidTwiceIsPaidOnce) {
  play("expect clock > 0");
  const auto before = ownGold();
  const mtCmdDRSIOver won{
      .ucBetState = 2, .sResult = OK, .ucDogNum = {1, 2, 3, 4, 5, 6}, .iUserGetBonus = 500};
  // The book grows by 500 once, though the result is sent twice.
  game.server->whileWaiting([&] {
    game.world.goods[kGold] += 500;
    for (int i = 0; i < 2; ++i)
      game.server->pushBytes(peer::packetOf(requestOf(keyOf<mtCmdDRSIOver>().going(MessageKey::kPush), won)));
  });
  // Waits for at least 500, so a double payment ends the wait too; the half second gives a late
  // second one time to show.
  EXPECT_TRUE(until([&] { return ownGold() >= before + 500; }, 5));
  seconds(0.5);
  EXPECT_EQ(ownGold(), before + 500);
}

TEST_F(DogRaceWalk, AfterALossAtAnyMomentTheHallKnowsWhatTheBookSays) {
  constexpr int kRound = 42, kEach = 3;
  Random random{2};
  // Loses the connection 0, 3, 6 and so on up to 39 s after a start. As the step is odd, the two
  // kinds of loss take turns. A last bet goes out just before each, so it may be cut off
  // unanswered.
  for (int moment = 0; moment < kRound && !HasFailure(); moment += kEach) {
    SCOPED_TRACE("after " + std::to_string(moment) + " s");
    play("expect clock > 0");
    for (int second = 0; second < moment; ++second) {
      bet(random);
      seconds(1);
    }
    bet(random);
    interrupt(moment % 2 ? kLostConnection : kLostInBackground);
    seconds(3);
    leave();
    play("tap EXTEND_DR");
  }
}

// After two losses in a row its bet was taken for lost, and has reached the table all the same.
TEST_F(DogRaceWalk, ABetThatNobodyRemembersIsShownAndPaid) {
  play("expect clock > 8");
  // Sent past the button, so the screen has no record of it and can learn of it only from the
  // table. More than 8 s on the clock leave room for the 5 s of patience before the race.
  SceneMgr::getInstance().send(E_CMD_FL_DR_BET, mtCmdDRCIBet{.ucBetNum = 3, .iBetGoldNum = 100});
  play("patience 5\nexpect own bets = 100");
  expectBookedGold();
}

TEST_F(DogRaceWalk, TheChartComesAfterALoss) {
  play("expect clock > 5");
  game.server->keepBack(kRequestId<mteCmdDRId>);
  play("tap bt_map.png\nwait 0.5");
  const auto* const list = dynamic_cast<const engine::List*>(engine::testing::findTarget("list").node);
  ASSERT_TRUE(list);
  EXPECT_TRUE(list->inner().children().empty());
  // The old connection goes before the replies are released, so the chart can't arrive by the
  // first request. The list found above must then be filled without being opened again.
  game.server->closeAll();
  game.server->release();
  EXPECT_TRUE(until([&] { return !list->inner().children().empty(); }, 10));
}

TEST_F(DogRaceWalk, NothingIsHeardWhenThePlayerHasSwitchedTheSoundOff) {
  play("expect clock > 0\ntap voice.png");
  // Counted after the switch was tapped, as that tap may still be heard.
  const auto before = engine::sound::played().size();
  play("tap bt_map.png\nexpect btn_close\nwait 0.5\ntap btn_close\nexpect btn_close gone");
  EXPECT_EQ(engine::sound::played().size(), before);
}

TEST_F(BusyDogRace, WhoComesTooLateIsToldAndHasTheNextRace) {
  enterAt({0, 0, 12});
  play("tap pair 1-2\nexpect TIPS_CONTENT = " + texts::get("SAIGOU_LESS_THAN_THREE_SEC"));
  // Two answers of 0 mean two waits of 17 s. Above 11, the clock has only just started from 12.
  seconds(2 * 17);
  EXPECT_GT(std::stoi(drive::shownText("clock")), 11);
}

TEST_F(BusyDogRace, WhoComesJustBeforeARaceSeesItAtOnce) {
  enterAt({0});
  say(E_CMD_FL_DR_OVER, mtCmdDRSIOver{.sResult = OK, .ucDogNum = {1, 2, 3, 4, 5, 6}}, MessageKey::kPush);
  play("patience 20\nexpect outcome");
}

// The race before is still on.
TEST_F(BusyDogRace, AnEmptyBoardIsAskedOnceForTheNextRaceAndAgainWhenSomebodyHasBet) {
  // The first time is used on entering. The first empty board asks at once and hears 0, the next
  // ten seconds ask nothing, and after 18 s in all one more request has gone out. A stake on the
  // empty board asks again and gets the 12.
  enterAt({0, 0, 0, 12});
  const auto asked = [this] { return game.server->received(kRequestId<mteCmdDRId>); };
  showStakes(kStakes);
  const int before = asked();
  for (int second = 0; second < 10; ++second) showStakes(0);
  EXPECT_EQ(asked(), before + 1);
  for (int second = 0; second < 8; ++second) showStakes(0);
  EXPECT_EQ(asked(), before + 2)
      << "alone at the table he would never know, and waits no longer than without a board";
  showStakes(100);
  EXPECT_EQ(asked(), before + 3);
  EXPECT_GT(std::stoi(drive::shownText("clock")), 11);
}

TEST_F(BusyDogRace, CountsWhatEverybodyHasStakedOnceAndKnowsAClearedBoard) {
  constexpr std::int32_t kMadeUp = 400'000;
  // The table already names kStakes and the push repeats it: counted twice it would be
  // 2'000'000'000, far above the margin. The later 100 is less than before, which means a new
  // board, so the game must ask and get the 20.
  enterAt({0, 20});
  say(E_CMD_FL_DR_BET_DETAIL, mtCmdDRSIBetDetail{.iBetGoldNum = {kStakes}}, MessageKey::kPush);
  seconds(0.5);
  EXPECT_LE(std::stoll(drive::shownText("all bets")), kStakes + kMadeUp);
  say(E_CMD_FL_DR_BET_DETAIL, mtCmdDRSIBetDetail{.iBetGoldNum = {100}}, MessageKey::kPush);
  play("patience 2\nexpect clock > 19");
}
