// Bull poker without its table: hands, the course of a round, and which chips the player can pay for.
#include <gmock/gmock.h>

#include <limits>
#include <string>

#include "games/cards/niuniu/betting_round.h"

namespace {

using testing::ElementsAre;

// The message names no ucNNState, so it keeps its default; tests that mean the other state set it
// to 1 themselves. The first and third fields hold other players' money, which the timing tests
// don't look at.
mtPtclNNMoney_broadcast bets(std::int16_t seconds) {
  return {.iMoneys = {10'000, 0, 4'321, 0}, .sNNRestTime = seconds};
}

// The round comes back with betting open and one second already spent: running(11) has a countdown
// of 10. It suits only values that open at the first tick. A fresh round given 19 would stay quiet
// for three ticks and fail the expectation in here.
BettingRound running(std::int16_t seconds) {
  BettingRound round;
  round.moneyCame(bets(seconds));
  EXPECT_EQ(round.tick(), BettingRound::Tick::changes);
  return round;
}

// The cases fit counting a card as its number divided by four, plus one, but ten at the most. So
// 0, 36, 8, 24, 28 count 1, 10, 3, 7, 8. The three in front make 7 + 10 + 3 = 20, and 1 + 8 leave
// 9. Where no three make a multiple of ten, the worth is 0 and the order stays.
TEST(BullPoker, AHandIsWorthWhatTwoCardsLeaveOver) {
  const struct {
    NiuHand cards;
    int worth;
    NiuHand shown;
  } kCases[] = {
      {{0, 36, 8, 24, 28}, 9, {24, 36, 8, 0, 28}},      {{3, 7, 11, 15, 19}, 5, {19, 7, 11, 3, 15}},
      {{4, 42, 9, 26, 30}, 10, {26, 42, 9, 4, 30}},     {{12, 53, 15, 30, 11}, 0, {12, 53, 15, 30, 11}},
      {{40, 44, 48, 17, 18}, 10, {17, 18, 48, 40, 44}},
  };
  for (const auto& each : kCases) {
    // isNiuNiu rearranges the hand it is given, so it gets a copy and the constant table stays as
    // it is.
    NiuHand hand = each.cards;
    EXPECT_EQ(isNiuNiu(hand), each.worth);
    EXPECT_EQ(hand, each.shown);
  }
}

TEST(BullPoker, EveryExampleIsWhatItShows) {
  // The patterns are decimal numbers whose four digits are 0 or 1, not binary ones. They are
  // written without leading zeros, since 0010 would be octal and mean 8.
  for (const int pattern :
       {0, 1, 10, 11, 100, 101, 110, 111, 1000, 1001, 1010, 1011, 1100, 1101, 1110, 1111}) {
    NiuExample deal = exampleOf(pattern);
    EXPECT_EQ(deal.pattern, pattern);
    for (std::size_t hand = 0; hand < 5; ++hand)
      EXPECT_EQ(isNiuNiu(deal.hands[hand]), deal.types[hand]) << pattern;
  }
  // The reference hands have to come in falling order, from 10 downwards, because the expected
  // worth drops by one with each hand.
  int type = 10;
  for (NiuHand hand : referenceHands()) EXPECT_EQ(isNiuNiu(hand), type--);
}

TEST(BullPoker, TheHistoryHoldsTenDealsAndTheNextOneEntersWithItsResult) {
  NiuHistory history, again;
  // Four flags make one deal, the first flag being the lowest digit, and anything but 0 counts as
  // 1. So 1, 0, 2, 0 becomes 101 and 0, 1, 1, 1 becomes 1110. The 8 passed below says that two
  // deals are real, though the array has room for ten.
  const std::uint8_t flags[40]{1, 0, 2, 0, 0, 1, 1, 1};
  history.syncSeverHistory(flags, 8);
  again.syncSeverHistory(flags, 8);
  EXPECT_EQ(history.entry(0), 101);
  EXPECT_EQ(history.entry(1), 1110);
  for (int i = 0; i < 10; ++i)
    EXPECT_EQ(history.entry(i), again.entry(i)) << "what is filled up stays the same";
  // A recorded deal stays out of sight until show() is called: entry 0 is still 101 here, and
  // afterwards 11 stands in front and 101 has moved to place 1.
  history.record(11);
  EXPECT_EQ(history.entry(0), 101);
  history.show();
  EXPECT_EQ(history.entry(0), 11);
  EXPECT_EQ(history.entry(1), 101);
}

TEST(BullPoker, AWholeRoundTickByTick) {
  BettingRound round = running(11);
  std::string course;
  // Each tick adds one character, so a position in the string is a second of the round: L for
  // lost, a dot for no change, otherwise the number of the status just entered.
  const auto second = [&] {
    const auto result = round.tick();
    course += result == BettingRound::Tick::lost    ? 'L'
              : result == BettingRound::Tick::stays ? '.'
                                                    : static_cast<char>('0' + static_cast<int>(round.status));
  };
  for (int i = 0; i < 13; ++i) second();
  EXPECT_EQ(course, ".........1...") << "ten seconds of bets, then three until the cards must be there";
  round.cardsCame({});
  // One tick enters status 2, the thirteenth after it enters status 3, and eleven quiet ones
  // follow: 25 in all.
  for (int i = 0; i < 13 + 11 + 1; ++i) second();
  EXPECT_EQ(course.substr(13),
            "2............3..........."
            "");
  round.moneyCame(bets(15));
  second();
  EXPECT_EQ(round.status, PlayStatus::bet);
  EXPECT_EQ(round.countdown, 14);
  for (int i = 0; i < 15 + 5; ++i) second();
  EXPECT_EQ(course.back(), 'L') << "no cards came";
}

// The round opens when 15 seconds are left: 19 needs four ticks, of which the last reports the
// change.
TEST(BullPoker, ASlowDeviceWaitsUntilTheServerTakesBets) {
  BettingRound round;
  round.moneyCame(bets(19));
  for (int second = 0; second < 3; ++second) EXPECT_EQ(round.tick(), BettingRound::Tick::stays);
  EXPECT_EQ(round.tick(), BettingRound::Tick::changes);
  EXPECT_EQ(round.countdown, 15);
}

TEST(BullPoker, ADeviceThatIsTooLateToBetWaitsForTheNextRound) {
  BettingRound round;
  round.moneyCame(bets(1));
  for (int second = 0; second < 4; ++second) EXPECT_EQ(round.tick(), BettingRound::Tick::stays);
  // The new message replaces the old second that was too short to bet in. 39 - 15 = 24 ticks, so
  // 23 are quiet and the next one opens the bets.
  round.moneyCame(bets(39));
  for (int second = 0; second < 23; ++second) EXPECT_EQ(round.tick(), BettingRound::Tick::stays);
  EXPECT_EQ(round.tick(), BettingRound::Tick::changes);
  EXPECT_EQ(round.countdown, 15);
}

// The server's last word on the old bets comes when none are taken any more, or it has named a second less.
TEST(BullPoker, TheNextBetsOpenOnTimeHoweverLongTheServerTakesThem) {
  for (const std::int16_t seconds : {14, 30}) {
    BettingRound round = running(5);
    while (round.status != PlayStatus::stop) round.tick();
    // This message arrives after the bets have closed and still speaks of them. It must neither
    // reopen them nor spoil the start of the next ones.
    round.moneyCame(bets(1));
    round.cardsCame({});
    for (int second = 0; second < 3 + 13 + 11 + 1; ++second)
      EXPECT_NE(round.tick(), BettingRound::Tick::lost);
    round.moneyCame(bets(seconds));
    EXPECT_EQ(round.tick(), BettingRound::Tick::changes);
    // A round that has already been played opens at once with what the server names, so 30 leaves
    // 29. A fresh round would first wait until 15 are left.
    EXPECT_EQ(round.countdown, seconds - 1);
  }
}

TEST(BullPoker, ATableWithALongerPauseIsWaitedForAsLongAsItSays) {
  for (const std::int16_t left : {18, 1, 0}) {
    BettingRound round = running(5);
    round.cardsCame({});
    // The loop has no limit of its own and ends only when a tick reports that the round is lost.
    while (round.tick() != BettingRound::Tick::lost) {
    }
    EXPECT_EQ(round.status, PlayStatus::result);
    round.toldHowLong({.ucNNState = 1, .sNNRestTime = left});
    // The wait lasts one tick longer than the server says, so even a rest of 0 gives one quiet
    // tick.
    for (int second = 0; second < left + 1; ++second) EXPECT_EQ(round.tick(), BettingRound::Tick::stays);
    round.moneyCame(bets(14));
    EXPECT_EQ(round.tick(), BettingRound::Tick::changes);
  }
}

TEST(BullPoker, CardsEndTheBetsOfASlowDevice) {
  BettingRound round = running(5);
  EXPECT_TRUE(round.takesBets());
  // Four seconds of betting are left on the device. The cards close the bets at once, before any
  // tick, and the next tick changes the status without waiting for the countdown.
  round.cardsCame({});
  EXPECT_FALSE(round.takesBets()) << "the server would refuse them";
  EXPECT_EQ(round.tick(), BettingRound::Tick::changes);
  EXPECT_EQ(round.status, PlayStatus::stop);
}

// The limits fit a worst loss of five times the bet, with a little to spare: 1'000 and 1'004 gold
// are too little for a chip of 200, and 1'005 is enough. Bets already placed count too: with
// 10'000 booked, 50'000 gold allows no more than a chip of 1'000.
TEST(BullPoker, OnlyChipsThatTheWorstHandCanPay) {
  const struct {
    std::int64_t gold;
    int bet, picked, active, dearest;
  } kCases[] = {{100'000, 0, 0, 1'000, 10'000},
                {100'000, 0, 10'000, 10'000, 10'000},
                {1'000, 0, 0, 0, 0},
                {50'000, 10'000, 5'000, 200, 1'000},
                {1'004, 0, 0, 0, 0},
                {1'005, 0, 0, 200, 200}};
  for (const auto& each : kCases) {
    BettingRound round = running(15);
    round.book(0, each.bet);
    // A picked chip that is too dear does not turn into the dearest one that can be paid: 5'000
    // becomes 200 although 1'000 would do. A pick of 0 leaves the choice to the round.
    round.pick(each.picked, each.gold);
    EXPECT_EQ(round.activeChip(), each.active) << each.gold;
    EXPECT_EQ(round.dearestChip(), each.dearest) << each.gold;
  }
}

TEST(BullPoker, AbsurdBetsAddUpToTheMostThatCanBeRepeated) {
  constexpr std::int32_t kMost = std::numeric_limits<std::int32_t>::max();
  BettingRound round = running(15);
  for (int i = 0; i < 2; ++i) round.book(0, kMost);
  EXPECT_THAT(round.ownBets(), ElementsAre(kMost, 0, 0, 0));
  // The sum for the phase goes beyond 32 bits while the repeatable bet stops at their limit. 2LL
  // keeps the expected value from overflowing as well.
  EXPECT_EQ(round.ownPhaseBet(), 2LL * kMost);
}

TEST(BullPoker, AbsurdRatesLeaveASumThatCanBeShown) {
  constexpr std::int32_t kMost = std::numeric_limits<std::int32_t>::max();
  const NiuDeal won({.iRates = {kMost, kMost, kMost, kMost}, .iMyMoneys = {kMost, kMost, kMost, kMost}});
  // Each product fits into 64 bits but the four together do not: wrapped round, they would give a
  // negative number. So the test asks for a large sum and not for an exact one.
  EXPECT_GT(won.net(), kMost);
}

TEST(BullPoker, BetsAreRepeatedOnceAndOnlyWhileThePlayerHasNotBet) {
  BettingRound round = running(15);
  // There is nothing to repeat before the first bet, so the switch refuses.
  EXPECT_FALSE(round.switchAutoBet(true));
  round.book(0, 1'000);
  round.book(2, 200);
  EXPECT_TRUE(round.switchAutoBet(true));
  // The player has bet in this phase himself; the repeated bets wait for the next one.
  EXPECT_THAT(round.takeAutoBets(), ElementsAre(0, 0, 0, 0));
  round.enter(PlayStatus::bet);
  EXPECT_THAT(round.takeAutoBets(), ElementsAre(1'000, 0, 200, 0));
  EXPECT_THAT(round.takeAutoBets(), ElementsAre(0, 0, 0, 0));
  // After a lost connection the bets are handed out once more, less what the server has booked
  // meanwhile: of 1'000 and 200 only the 200 is still due.
  round.connectionLost();
  round.book(0, 1'000);
  EXPECT_THAT(round.takeAutoBets(), ElementsAre(0, 0, 200, 0)) << "the server has only heard of one";
  EXPECT_TRUE(round.isAutoBet());
  round.enter(PlayStatus::bet);
  round.enter(PlayStatus::stop);
  EXPECT_FALSE(round.isAutoBet()) << "none of them was placed";
}

// Between two rounds some servers say nothing.
TEST(BullPoker, ALateComerMayBetAsSoonAsTheServerTakesBets) {
  BettingRound round;
  round.join({.ucNNState = 1, .sNNRestTime = 26});
  round.moneyCame({.ucNNState = 1, .sNNRestTime = 9});
  EXPECT_EQ(round.tick(), BettingRound::Tick::stays);
  // Neither the 26 seconds of joining nor the 9 named later have run out; a message with open bets
  // is enough to end the wait.
  round.moneyCame(bets(15));
  EXPECT_EQ(round.tick(), BettingRound::Tick::changes);
  EXPECT_TRUE(round.takesBets());
}

// A rest of 3 in state 1 is raised to 20, while 26 stays. In state 0 a rest of 25 means 25 - 15 =
// 10 seconds until the bets open. With 12 left the status is already bet, yet this player may not
// join in.
TEST(BullPoker, ALateComerLooksOnUntilTheNextBets) {
  const struct {
    int state, rest, countdown;
    PlayStatus status;
  } kCases[] = {{1, 3, 20, PlayStatus::wait},
                {1, 26, 26, PlayStatus::wait},
                {0, 25, 10, PlayStatus::wait},
                {0, 12, 12, PlayStatus::bet}};
  for (const auto& each : kCases) {
    BettingRound round;
    round.join({.ucNNState = static_cast<std::uint8_t>(each.state),
                .sNNRestTime = static_cast<std::int16_t>(each.rest)});
    EXPECT_EQ(round.countdown, each.countdown);
    EXPECT_EQ(round.status, each.status);
    EXPECT_FALSE(round.takesBets());
  }
}

TEST(BullPoker, TheBankerIsMovedToTheFrontAndHugeBetsAddUp) {
  // The banker comes last in the record and first in the deal. The odd values test the limits: 99
  // players become 4 winners' places, a type of 77 becomes 10, and gold of -5 becomes 0.
  mtPtclNNResult_broadcast record{.iPlayerCnt = 99,
                                  .iNiuNums = {1, 2, 3, 4, 77},
                                  .iRates = {3, -1, 0, -5},
                                  .iMyMoneys = {200, 1'000, 0, 2'000'000'000},
                                  .iMyMoney = -5};
  // A hand has five cards, so index 20 is the first card of the fifth hand, the banker's.
  record.pcPai[20] = 41;
  const NiuDeal deal(record);
  EXPECT_EQ(deal.hands[0][0], 41);
  EXPECT_THAT(deal.types, ElementsAre(10, 1, 2, 3, 4));
  EXPECT_EQ(deal.net(), 600 - 1'000 - 10'000'000'000);
  // Five times 2'000'000'000 is lost, of which one time was the stake itself; 8'000'000'000 remain
  // beyond it.
  EXPECT_EQ(deal.beyondStake(3), 8'000'000'000);
  EXPECT_EQ(deal.gold, 0);
  EXPECT_EQ(deal.winners.size(), 4u);
}

}  // namespace
