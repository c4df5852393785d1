// Hold'em without its table: who sits where, which chips are offered, what a round has brought; and the judge
// of the test server, whose hands the client only shows.
#include <gtest/gtest.h>

#include "games/cards/holdem/de_zhou_card.h"
#include "games/cards/holdem/holdem_round.h"
#include "tests/peer/games/holdem_hands.h"

namespace {

// Checks the rules of a Hold'em round without drawing a table, and the hand judge of the test
// server. The helper below fills all seats with users 100, 101 and so on in the order of the
// server's seats, so a user id tells at once which server seat its owner holds. Most round tests
// start from it and then change seats, state or result by hand. The round keeps its seats in the
// client's order, while the server's records are indexed by server seat.
HoldemRound sittingAt(int own) {
  DezhouUserInfo users[HoldemRound::kSeats]{};
  for (int i = 0; i < HoldemRound::kSeats; ++i) users[i] = {.uiIsExist = 1, .iUserId = 100 + i};
  HoldemRound round;
  EXPECT_TRUE(round.setUserSeatInfo(users, 100 + own));
  return round;
}

TEST(Holdem, ThePlayerSitsInTheMiddleAndTheOthersInTheirOrder) {
  const HoldemRound round = sittingAt(3);
  // The client's seat is the server's, turned so that the player gets 2: with own seat 3, server
  // seat 4 becomes 4 - 3 + 2 = 3, and seat 0 wraps round the five seats to 4.
  EXPECT_EQ(round.cvtSeatIdSer2Cli(3), 2);
  EXPECT_EQ(round.cvtSeatIdSer2Cli(4), 3);
  EXPECT_EQ(round.cvtSeatIdSer2Cli(0), 4);
  EXPECT_EQ(round.cvtSeatIdCli2Ser(0), 1);
  EXPECT_EQ(round.cvtSeatIdSer2Cli(255), HoldemRound::kBanker);
  for (int own = 0; own < HoldemRound::kSeats; ++own)
    for (int seat = 0; seat < HoldemRound::kSeats; ++seat) {
      const HoldemRound other = sittingAt(own);
      EXPECT_EQ(other.cvtSeatIdSer2Cli(other.cvtSeatIdCli2Ser(seat)), seat);
      EXPECT_EQ(other.seats[static_cast<std::size_t>(seat)].userId, 100 + other.cvtSeatIdCli2Ser(seat));
    }
  // A user id that is not among the seated is refused, and no seat is taken for his.
  HoldemRound stranger;
  const DezhouUserInfo users[HoldemRound::kSeats]{{.uiIsExist = 1, .iUserId = 1}};
  EXPECT_FALSE(stranger.setUserSeatInfo(users, 7));
  EXPECT_FALSE(stranger.own().exists);
}

TEST(Holdem, AChipCanBePaidSixTimes) {
  constexpr struct {
    std::int64_t gold;
    std::uint32_t smallest;
    int affordable;
  } kCases[] = {{0, 1000, 0},          {6'000, 1000, 0},         {6'006, 1000, 1},     {30'000, 1000, 2},
                {599'999, 1000, 5},    {600'000, 2000, 5},       {1'199'999, 2000, 5}, {1'200'000, 5000, 5},
                {2'400'000, 10000, 5}, {4'000'000'000, 10000, 5}};
  // The first chip offered is an index into kWagerChips, not an amount. Exactly six times a chip
  // is not enough: 6'000 affords nothing, 6'006 affords the 1000. From 600'000 the smallest chip
  // offered rises to 2000.
  for (const auto& each : kCases) {
    const WagerChoice choice = wagerChoice(each.gold);
    EXPECT_EQ(kWagerChips[static_cast<std::size_t>(choice.chips[0])], each.smallest) << each.gold;
    EXPECT_EQ(choice.affordable, each.affordable) << each.gold;
  }
}

TEST(Holdem, TheClockIsForThoseWhoStillDecide) {
  HoldemRound round = sittingAt(0);
  round.seats[0].isAudience = true;
  round.seats[1].multiple = 3;
  round.state = GAME_STATE_WAGER;
  EXPECT_FALSE(round.showsClock(0));
  EXPECT_TRUE(round.showsClock(1));
  // Seat 1 has chosen its multiple already, so its clock goes out in this state; seat 2, the
  // player's own, has none yet.
  round.state = GAME_STATE_ADDWAGER_2;
  EXPECT_FALSE(round.showsClock(1));
  EXPECT_TRUE(round.showsClock(2));
  EXPECT_FALSE(round.mayAdd()) << "he has no wager";
  round.own().wager = 1000;
  EXPECT_TRUE(round.mayAdd());
}

// Rates are signed, and the wager is that of the round that has ended.
TEST(Holdem, TheDetailsAddUp) {
  HoldemRound round = sittingAt(4);
  mtDzSIResult result{};
  result.kNewGameUserInfo[4] = {
      .uiIsExist = 1, .iUserId = 104, .ucMultiple = 4, .uiWagerGold = 2000, .uiUserGold = 9000};
  // The field is unsigned, so -5 is stored as 4'294'967'291 and has to be read back as signed: -5
  // * 2000 gives -10'000, the handsel 3 * 2000 gives 6'000, and together they make the -4000 won.
  result.kiUserRateBet[4] = static_cast<std::uint32_t>(-5);
  result.kiUserRateLottery[4] = 3;
  result.kiUserWinGold[4] = -4000;
  result.kCardInfo[8] = result.kCardInfo[9] = {1, 14};
  result.kCardGroupInfo[4].sGroupType = 3;
  // The entry after the five seats belongs to the banker.
  result.kCardGroupInfo[5].sGroupType = 4;
  round.takeResult(result);
  EXPECT_TRUE(round.hasPlayed);
  EXPECT_EQ(round.own().gold, 9000);
  EXPECT_EQ(round.summary.bet, -10'000);
  EXPECT_EQ(round.summary.handsel, 6'000);
  EXPECT_EQ(round.summary.total, round.summary.bet + round.summary.handsel);
  EXPECT_EQ(round.summary.ownType, 3);
  EXPECT_EQ(round.summary.bankerType, 4);
}

TEST(Holdem, CardsAndHandsHaveNames) {
  EXPECT_EQ(DeZhouCard::getCardName({2, 14}), "r1.png");
  EXPECT_EQ(DeZhouCard::getCardName({4, 10}), "f10.png");
  EXPECT_EQ(DeZhouCard::getCardName({0, 0}), "0.png");
  EXPECT_STREQ(getCardTypeString(9), "E_CARD_GROUP_ROYALFLUSH");
  // Types outside 0 to 9 give an empty string.
  EXPECT_STREQ(getCardTypeString(10), "");
  EXPECT_STREQ(getCardTypeString(-1), "");
}

TEST(Holdem, TheJudgeFindsTheBestFive) {
  using Cards = std::vector<CardInfo>;
  // Ranks come in the order in which hands of one type are compared: groups first, then side cards
  // from the highest. An ace counts 1 in the straight up to 5. Of three pairs 9, 8 and 3 the
  // lowest is dropped, and the ace is the side card.
  const struct {
    Cards cards;
    int type;
    std::array<int, 5> ranks;
  } kCases[] = {
      {{{1, 14}, {1, 13}, {1, 12}, {1, 11}, {1, 10}, {2, 14}, {3, 14}}, 9, {14, 13, 12, 11, 10}},
      {{{1, 14}, {1, 2}, {1, 3}, {1, 4}, {1, 5}, {2, 6}, {3, 7}}, 8, {5, 4, 3, 2, 1}},
      {{{1, 14}, {2, 2}, {1, 3}, {1, 4}, {1, 5}, {2, 9}, {3, 9}}, 4, {5, 4, 3, 2, 1}},
      {{{1, 9}, {2, 9}, {3, 9}, {4, 9}, {1, 5}, {2, 5}, {3, 5}}, 7, {9, 9, 9, 9, 5}},
      {{{1, 9}, {2, 9}, {3, 9}, {4, 6}, {1, 6}, {2, 5}, {3, 5}}, 6, {9, 9, 9, 6, 6}},
      {{{1, 9}, {1, 2}, {1, 4}, {1, 6}, {1, 13}, {2, 5}, {3, 7}}, 5, {13, 9, 6, 4, 2}},
      {{{1, 9}, {2, 9}, {3, 9}, {4, 6}, {1, 13}, {2, 5}, {3, 2}}, 3, {9, 9, 9, 13, 6}},
      {{{1, 9}, {2, 9}, {3, 8}, {4, 8}, {1, 3}, {2, 3}, {3, 14}}, 2, {9, 9, 8, 8, 14}},
      {{{1, 9}, {2, 9}, {3, 8}, {4, 7}, {1, 3}, {2, 12}, {3, 14}}, 1, {9, 9, 14, 12, 8}},
      {{{1, 9}, {2, 4}, {3, 8}, {4, 7}, {1, 3}, {2, 12}, {3, 14}}, 0, {14, 12, 9, 8, 7}},
  };
  for (const auto& each : kCases) {
    const peer::HoldemHand hand = peer::bestHand(each.cards);
    EXPECT_EQ(hand.type, each.type);
    EXPECT_EQ(hand.ranks, each.ranks) << each.type;
  }
}

}  // namespace
