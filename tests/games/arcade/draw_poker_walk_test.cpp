// Draw poker by taps: whatever interrupts a round, the player has what the server's book says.
#include <algorithm>
#include <array>
#include <iterator>
#include <set>
#include <utility>

#include "core/random.h"
#include "core/texts.h"
#include "engine/scrolling.h"
#include "engine/stage.h"
#include "games/arcade/drawpoker/happy_six_main_scene.h"
#include "tests/games/arcade/interruptions.h"
#include "tests/peer/games/draw_poker_table.h"

namespace {

using Status = SixRound::GameStatus;

// Plays in the real scene by taps. The checks compare three things with each other: what the
// labels and cards show, what the scene's round holds, and what the server's table and book say.
class DrawPokerWalk : public InterruptedWalk {
 protected:
  DrawPokerWalk() {
    enter("EXTEND_SC", 4);
    play("expect btnStart");
  }

  const SixRound& round() { return scene<HappySixMainScene>().round(); }
  // Over a connection on which the table has heard him.
  bool isAtRest() {
    // This waits rather than asks, and it needs all three: a connection that the table knows, a
    // round with nothing under way, and a start button that can be tapped. Most checks below hold
    // only after it.
    return until([this] { return game.games->isHeard() && round().isFree() && offers("btnStart"); }, 20);
  }
  // Buys every sixth card.
  void winPrize() {
    do {
      ASSERT_TRUE(isAtRest());
      // The answer to the last tap may have brought the prize during the wait above. Another tap
      // on the start button would then collect it, so nothing is tapped.
      if (round().status != Status::prize)
        stage.tap(round().status == Status::offer ? "sixth card" : "btnStart");
    } while (round().status != Status::prize || round().prize() == 0);
    ASSERT_TRUE(isAtRest());
  }
  // What a player could do now, by chance.
  const char* anyButton(Random& random) {
    // Leans towards the buttons that only this status has, two times in three for the prize and
    // the guess, and otherwise falls back to the start button, which moves the round on from any
    // status.
    if (round().status == Status::offer && random.below(2)) return "sixth card";
    if (round().status == Status::prize && random.below(3)) return "btnCompare";
    if (round().status == Status::compare && random.below(3))
      return std::array{"btnAdd", "btnMinus", "btnLarge",
                        "btnSmall"}[static_cast<std::size_t>(random.below(4))];
    return "btnStart";
  }
  void expectBookedGold() {
    EXPECT_TRUE(isBooked()) << ownGold() << " of " << gold();
    ASSERT_TRUE(isAtRest()) << "what has named his gold may have made him ask how the round stands";
    EXPECT_EQ(drive::shownText("textMyGoldNum"), std::to_string(round().shownGold()));
    // While he guesses, the stake is out of the shown gold, but the book has neither taken it nor
    // added the prize. With 1000 booked, a prize of 500 and a stake of 800, he sees 700 and 300
    // are held. A stake below the prize makes this negative: with 100 he sees 1400 and -400 brings
    // it back to 1000.
    const std::int64_t held = round().status == Status::compare ? round().stake() - round().prize() : 0;
    EXPECT_EQ(round().shownGold() + held, gold());
  }
  // Places count from 0 here but from 1 in the names of the nodes. A ghost is known by its hidden
  // number; any other card by the end of its picture's name, so that 7 needs "_7.png".
  static bool isOnTable(int place, const mtSCCard& card) {
    const engine::Node& shown = *engine::testing::findTarget("card " + std::to_string(place + 1)).node;
    const auto* const number = shown.find<engine::Image>("imgNum");
    return card.ucValue >= kGhost ? !number->isVisible()
                                  : number->frame()->name.ends_with(formatText("_%d.png", card.ucValue));
  }
  // With the marks of what is worth keeping, and the row of what it would bring.
  void expectHandOfTheServer() {
    const auto hand = game.games->with<peer::DrawPokerTable>(12, [](auto& table) { return table.ownHand(); });
    // The table has a hand exactly when the round is past the bet. A hand on one side alone means
    // that the two stand in different rounds.
    ASSERT_EQ(round().status != Status::bet, hand.has_value());
    if (!hand) return;
    // Only the values are compared, through the projection; the suits are left out.
    EXPECT_TRUE(
        std::ranges::equal(round().hand.cards, hand->cards, {}, &mtSCCard::ucValue, &mtSCCard::ucValue));
    for (int i = 0; i < 5; ++i)
      EXPECT_TRUE(isOnTable(i, round().hand.cards[static_cast<std::size_t>(i)])) << i;
    EXPECT_EQ(round().hand.type, hand->type);
    if (round().status == Status::keep) {
      EXPECT_EQ(round().keepFlag, getKeepFlagByRule(*hand));
    }
    // A hand that pays nothing lights no row, and neither does any hand during the guess. The row
    // is given a moment to change, so this is a wait and not a single look.
    const bool isLit = hand->type > 0 && round().status != Status::compare;
    const auto* const row = engine::testing::findTarget("lit row").node;
    EXPECT_TRUE(until([&] { return row->isVisible() == isLit; }, 1)) << "type " << hand->type;
  }
};

}  // namespace

TEST_F(DrawPokerWalk, TheBookIsRightWhateverInterruptsAnyStep) {
  // Every pair of one of the five statuses and one interruption has to be met. Interruptions take
  // turns with the presses while the status depends on the cards, so the loop goes on past 150
  // presses, up to 600, until no pair is missing.
  constexpr std::size_t kAll = 5U * kInterruptions;
  Random random{1};
  std::set<std::pair<Status, Interruption>> seen;
  for (int press = 0; press < 150 || (seen.size() < kAll && press < 600); ++press) {
    ASSERT_TRUE(isAtRest()) << press;
    expectBookedGold();
    expectHandOfTheServer();
    const auto what = static_cast<Interruption>(press % kInterruptions);
    seen.insert({round().status, what});
    SCOPED_TRACE("press " + std::to_string(press) + " in status " +
                 std::to_string(static_cast<int>(round().status)) + ", interruption " + std::to_string(what));
    stage.tap(anyButton(random));
    // From 0 to 59 frames pass first, so that the interruption falls now before the answer, now
    // into what the scene shows after it.
    for (int i = random.below(60); i > 0; --i) frame();
    interruptAll(what, random, [&] {
      if (const char* const button = anyButton(random); offers(button)) stage.tap(button);
    });
    // An ASSERT in a helper leaves only that helper. Without this the walk would go on from a
    // broken state and bury the first failure.
    if (HasFailure()) return;
  }
  EXPECT_EQ(seen.size(), kAll);
  ASSERT_TRUE(isAtRest());
  ASSERT_TRUE(until([this] {  // what came last may take a button from under his finger
    for (const char* const button : {"btnExit", "tips_confirm"})
      if (offers(button)) stage.tap(button);
    return offers("EXTEND_SC");
  }));
  seconds(1);
  EXPECT_TRUE(isBooked()) << ownGold() << " of " << gold() << " in the hall";
}

TEST_F(DrawPokerWalk, AnAnswerThatNobodyWaitsForChangesNothing) {
  ASSERT_TRUE(isAtRest());
  stage.tap("btnStart");
  ASSERT_TRUE(until([this] { return round().may(Status::keep); }));
  // Sends a record from the server marked as a reply, though the scene has asked for nothing.
  const auto say = [this](mteCmdSCId command, const auto& record) {
    game.server->pushBytes(peer::packetOf(requestOf(MessageKey(command).going(MessageKey::kReply), record)));
  };
  // The 5 gold in both records is far from what he has, so a record that was taken would show in
  // the status or in the gold.
  say(E_CMD_FL_SC_LOGIN, mtCmdSCCRLogin{.sResult = OK, .sBet = 100, .iGold = 5});
  say(E_CMD_FL_SC_RESTORE, mtCmdSCCRRestore{.ucGameState = 3, .sResult = OK, .sBet = 100, .iGold = 5});
  seconds(1);
  EXPECT_TRUE(round().may(Status::keep));
  expectBookedGold();
}

// His cards are changed already when he is shown once more what he can keep.
TEST_F(DrawPokerWalk, ARoundGoesOnAlsoWhenAnOlderWordOnItWasTakenForTheLast) {
  constexpr int kKeeping = 4;
  ASSERT_TRUE(isAtRest());
  stage.tap("btnStart");
  ASSERT_TRUE(until([this] { return round().may(Status::keep); }));
  // Says that he is still choosing what to keep, with no cards in it: 4 is the state number for
  // that.
  const auto older = requestOf(keyOf<mtCmdSCCRRestore>().going(MessageKey::kReply),
                               mtCmdSCCRRestore{.ucGameState = kKeeping, .sResult = OK});
  // From here to release() the server's handling of this request is held back. Leaving for the
  // background and coming back makes the scene ask again, and the older word pushed now gets in
  // before the true one.
  game.server->keepBack(kRequestId<mteCmdSCId>);
  stage.tap("btnStart");
  engine::stage::enterBackground();
  engine::stage::enterForeground();
  game.server->pushBytes(peer::packetOf(older));
  // First the older word has to be believed, or the test would show nothing. Only then is the true
  // one let through, which must take the round on to the offer.
  ASSERT_TRUE(until([this] { return round().may(Status::keep); }, 5));
  game.server->release();
  EXPECT_TRUE(until([this] { return round().may(Status::offer); }, 5));
  expectHandOfTheServer();
  expectBookedGold();
}

TEST_F(DrawPokerWalk, WhoHasWonNothingIsToldSoAlsoWhenTheAnswerIsLost) {
  // Plays round after round until one brings nothing, so that both ends are checked: a prize
  // without the message, and the message without a prize.
  for (bool hasWon = true; hasWon;) {
    ASSERT_TRUE(isAtRest());
    const bool isOffer = round().status == Status::offer;
    // Only the answer to the refused sixth card is to be lost; bet and change go through as usual.
    if (isOffer) game.server->keepBack(kRequestId<mteCmdSCId>);
    stage.tap("btnStart");
    if (!isOffer) continue;
    seconds(0.2);
    // Closed before the release, so that the held answer can't reach him over the old connection
    // and the result has to come from asking again.
    game.server->closeAll();
    game.server->release();
    const auto isTold = [] { return !drive::shownText("no prize").empty(); };
    ASSERT_TRUE(until([&] { return round().may(Status::prize) || isTold(); }, 10));
    hasWon = round().prize() > 0;
    EXPECT_EQ(isTold(), !hasWon);
  }
}

// Of a sixth card that he hasn't bought a table may tell nothing.
TEST_F(DrawPokerWalk, ACardThatNobodyTellsOfStaysFaceDown) {
  constexpr int kPrize = 6;
  do {
    ASSERT_TRUE(isAtRest());
    stage.tap("btnStart");
    ASSERT_TRUE(until([this] { return round().waits == SixRound::Waits::none; }, 10));
  } while (round().status != Status::offer);
  ASSERT_TRUE(isAtRest());
  // Five cards and the state of a counted prize, with no sixth card and no win. It is captured by
  // reference below and so has to outlive the answering.
  mtCmdSCCRRestore told{
      .ucHandNum = 5, .ucGameState = kPrize, .sResult = OK, .iGold = static_cast<int>(gold())};
  std::ranges::copy(round().hand.cards, told.pkCards);
  // Takes the table's place for this request and answers nothing but a restore. The refusal tapped
  // next therefore stays without an answer until the connection is new.
  game.server->on(kRequestId<mteCmdSCId>, [&](peer::Client& client, const Message& request) {
    const MessageKey reply = keyOf<mtCmdSCCRRestore>().going(MessageKey::kReply);
    if (commandOf(request) == E_CMD_FL_SC_RESTORE) client.sendBytes(peer::packetOf(requestOf(reply, told)));
  });
  stage.tap("btnStart");
  seconds(0.2);
  game.server->closeAll();
  ASSERT_TRUE(until([] { return !drive::shownText("no prize").empty(); }, 10));
  EXPECT_FALSE(engine::testing::findTarget("sixth card").node->find("imgCard")->isVisible());
}

TEST_F(DrawPokerWalk, WhoComesBackThroughTheHallGoesOnWithTheRoundThatHeHasPaidFor) {
  ASSERT_TRUE(isAtRest());
  stage.tap("btnStart");
  ASSERT_TRUE(until([this] { return round().may(Status::keep); }));
  SceneMgr::getInstance().UISwitchTo(kMainHall);  // the table hears no farewell over a lost connection
  play("tap EXTEND_SC\nexpect btnStart");
  ASSERT_TRUE(isAtRest());
  // What counts is where this tap leads: to the choice of cards in the round that the table still
  // has open, with no message box, the table's own hand and an unchanged book.
  stage.tap("btnStart");
  EXPECT_TRUE(until([this] { return round().may(Status::keep); }, 5));
  EXPECT_FALSE(offers("tips_confirm"));
  expectHandOfTheServer();
  expectBookedGold();
}

TEST_F(DrawPokerWalk, APurchaseThatCrossesACollectedPrizeTakesNothingAway) {
  winPrize();
  const std::uint32_t before = gold(), bought = 1000;
  stage.tap("btnStart");
  game.server->whileWaiting([&] { game.world.goods[kGold] += bought; });
  // The total in this message is the gold before the prize plus the purchase. If it had the last
  // word, the prize would be gone from his gold; with 5000 before and a prize of 300 he must end
  // at 6300, not 6000.
  game.server->push(mtPctlCharge_bc{.uiRMB = 1, .usFeeType = bought, .uiGold = before + bought});
  seconds(1);
  ASSERT_TRUE(isAtRest());
  expectBookedGold();
  EXPECT_GT(gold(), before + bought);
}

TEST_F(DrawPokerWalk, APrizeStaysHisWhenAnotherPlayerLogsInBeforeItIsCollected) {
  winPrize();
  const std::uint32_t earned = gold() + static_cast<std::uint32_t>(round().prize());
  game.server->closeAll();
  game.server->whileWaiting([&] {
    // Taken before the other player is welcomed, since the world's own id then no longer names the
    // winner. The prize must be in his belongings though he never tapped to collect it.
    const int winner = game.world.userId;
    game.world.welcome(game.world.accounts.add("captain", {}));
    EXPECT_EQ(game.world.accounts.belongingsOf(winner).goods[kGold], earned);
  });
}

TEST_F(DrawPokerWalk, TheBetStaysWhenWordOfThePlayersGoodsComesAfterACollectedPrize) {
  constexpr std::uint32_t kGift = 1000;
  winPrize();
  stage.tap("btnStart");
  ASSERT_TRUE(isAtRest());
  play("tap btnSelectBet\nwait 0.5\ntap bet 3\nexpect textBetNum = 1000");
  game.server->whileWaiting([&] { game.world.goods[kGold] += kGift; });
  game.server->push(mtPctlCharge_bc{.uiRMB = 1, .usFeeType = kGift, .uiGold = gold()});
  // Counted after the push, so that the wait below ends with a request that follows it. Checking
  // the bet earlier would prove nothing, as the scene might not have acted on the message yet.
  const int before = game.server->received(kRequestId<mteCmdSCId>);
  ASSERT_TRUE(until([&] { return game.server->received(kRequestId<mteCmdSCId>) > before; }, 10));
  ASSERT_TRUE(isAtRest());
  expectBookedGold();
  EXPECT_EQ(round().bottomBet(), 1000);
}

TEST_F(DrawPokerWalk, ABoughtCardJoinsTheOthersWhenItsPrizeIsCounted) {
  winPrize();
  seconds(0.5);
  const auto placeOf = [](const char* card) { return engine::testing::findTarget(card).node->position().x; };
  // The distance between two neighbours is the measure: the sixth card has to lie one such step
  // after the fifth, give or take 30.
  const float step = placeOf("card 5") - placeOf("card 4");
  EXPECT_NEAR(placeOf("sixth card") - placeOf("card 5"), step, 30);
}

TEST_F(DrawPokerWalk, NothingCanBeKeptAnyMoreWhileTheSixthCardIsOffered) {
  const auto showsKeep = [] {
    return std::ranges::any_of(std::array{"card 1", "card 2", "card 3", "card 4", "card 5"}, [](auto* card) {
      return engine::testing::findTarget(card).node->find("imgKeep")->isVisible();
    });
  };
  do {
    ASSERT_TRUE(isAtRest());
    stage.tap("btnStart");
    ASSERT_TRUE(isAtRest());
  } while (round().status != Status::offer || round().keepFlag == 0);
  EXPECT_FALSE(showsKeep());
  const int before = game.server->received(kRequestId<mteCmdSCId>);
  game.server->closeAll();
  // Waits until the scene has asked how the round stands over the new connection. Its answer sets
  // up the offer anew, and that must not bring the marks back.
  ASSERT_TRUE(until([&] { return game.server->received(kRequestId<mteCmdSCId>) > before; }, 10));
  ASSERT_TRUE(isAtRest());
  EXPECT_EQ(round().status, Status::offer);
  EXPECT_FALSE(showsKeep());
}

TEST_F(DrawPokerWalk, WhoLosesTheConnectionBetweenTwoRoundsEntersAgainWithHisBet) {
  constexpr int kRequest = kRequestId<mteCmdSCId>;
  ASSERT_TRUE(isAtRest());
  play("tap btnSelectBet\nwait 0.5\ntap bet 3\nexpect textBetNum = 1000");
  const int before = game.server->received(kRequest);
  game.server->closeAll();
  ASSERT_TRUE(until([&] { return game.server->received(kRequest) > before; }, 10));
  // With no round open there is nothing to restore, so the last request has to be a login. The bet
  // record serves here only to read the command from it.
  EXPECT_EQ(game.server->last<mtCmdSCCIBet>(kRequest).ucCmdId, E_CMD_FL_SC_LOGIN);
  ASSERT_TRUE(isAtRest());
  EXPECT_EQ(drive::shownText("textBetNum"), "1000");
  expectBookedGold();
}

TEST_F(DrawPokerWalk, WhereThereIsNoShopThePlayerIsToldThatGoldIsMissing) {
  constexpr std::uint32_t kTooLittle = 50;
  ASSERT_TRUE(isAtRest());
  game.server->whileWaiting([&] { game.world.goods[kGold] = kTooLittle; });
  game.server->push(mtPctlCharge_bc{.uiRMB = 1, .uiGold = kTooLittle});
  ASSERT_TRUE(until([] { return ownGold() == kTooLittle; }, 5));
  // The message about his gold may have opened a box of its own. It is closed first, so that the
  // box expected next is the one that the start button brings.
  if (offers("tips_confirm")) stage.tap("tips_confirm");
  play("tap btnStart\nexpect tips_confirm");
  const auto* const shown = scene<HappySixMainScene>().find<engine::ScrollView>("Text_ScrollView");
  EXPECT_EQ(dynamic_cast<engine::Text&>(*shown->inner().children().front()).text(),
            texts::failure(FAIL_GOLD_NOT_ENOUGH));
}
