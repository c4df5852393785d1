// Draw poker without its screen: what is kept, and whole rounds against the server's table.
#include <gtest/gtest.h>

#include <algorithm>

#include "games/arcade/drawpoker/hand_types.h"
#include "games/arcade/drawpoker/six_round.h"
#include "tests/peer/games/draw_poker_table.h"

namespace {

using Status = SixRound::GameStatus;

// Builds a hand as if the server had named it: the type is only stored, not worked out from the
// cards. The default suits hold no four alike, so a case has four of one suit only when it passes
// its own suits.
SixHand hand(std::array<int, 5> numbers, int type, std::array<int, 5> suits = {1, 2, 3, 1, 2}) {
  SixHand hand{.type = type};
  for (std::size_t i = 0; i < 5; ++i)
    hand.cards[i] = {static_cast<std::uint8_t>(suits[i]), static_cast<std::uint8_t>(numbers[i])};
  return hand;
}

// The flag has one bit for each card, with the first card in the highest: 16, 8, 4, 2, 1. So 19 is
// 16 + 2 + 1 and keeps the sevens at the first, fourth and fifth place. Where claims compete, the
// cases fix the choice: of two ghosts and two nines only the ghosts stay (8 + 1), and 29 keeps 3,
// 14, 2 and the ghost but lets the 4 go.
TEST(DrawPoker, SuggestsWhatToKeep) {
  const struct {
    SixHand hand;
    int keeps;
  } kCases[] = {
      {hand({5, 6, 8, 7, 12}, 0), 30},
      {hand({14, 3, 9, 5, 7}, 0), 16},
      {hand({7, 3, 9, 7, 7}, 3), 19},
      {hand({3, 5, 9, 9, 9}, 3), 7},
      {hand({3, 5, 9, 9, 12}, 1), 6},
      {hand({3, 15, 9, 9, 15}, 3), 9},
      {hand({3, 3, 9, 9, 15}, 2), 0},
      {hand({2, 3, 4, 5, 6}, 4), 31},
      {hand({4, 9, 4, 9, 2}, 2), 30},
      {hand({3, 14, 2, 4, 15}, 0), 29},
      {hand({15, 9, 9, 4, 2}, 3), 28},
      {hand({8, 8, 8, 15, 2}, 7), 30},
      {hand({2, 9, 4, 13, 6}, 0, {3, 3, 1, 3, 3}), 27},
  };
  for (const auto& each : kCases) {
    std::string numbers;
    for (const mtSCCard& card : each.hand.cards) numbers += std::to_string(card.ucValue) + " ";
    EXPECT_EQ(getKeepFlagByRule(each.hand), each.keeps) << numbers << "type " << each.hand.type;
  }
  // A sixth card is worth buying for four of one suit, and for four cards of a run with a gap (2,
  // 3, 5, 6). It isn't for a run that is complete already, even when the type given with it is as
  // low as 1.
  EXPECT_TRUE(judgeAppendBuy(hand({2, 9, 4, 13, 6}, -1, {3, 3, 1, 3, 3})));
  EXPECT_FALSE(judgeAppendBuy(hand({2, 3, 4, 5, 6}, 1)));
  EXPECT_TRUE(judgeAppendBuy(hand({2, 3, 9, 5, 6}, 2)));
}

// A type of -1 means that the cards alone don't settle it: there are two ghosts, a value that no
// card has, or fewer than five cards. A ghost can also lower the result, as the same high run in
// one suit is 11 without it and 10 with it. An ace may stand below the 2, and a pair counts from
// kings upward, so queens give 0.
TEST(DrawPoker, TheGhostStandsForTheBestCard) {
  using Cards = std::vector<mtSCCard>;
  const struct {
    Cards cards;
    int type;
  } kCases[] = {
      {{{1, 14}, {1, 13}, {1, 12}, {1, 11}, {1, 10}}, 11},
      {{{1, 14}, {1, 13}, {1, 15}, {1, 11}, {1, 10}}, 10},
      {{{1, 9}, {2, 9}, {3, 9}, {4, 9}, {1, 15}}, 9},
      {{{1, 14}, {2, 2}, {1, 3}, {1, 4}, {1, 5}}, 4},
      {{{1, 12}, {2, 12}, {1, 3}, {1, 4}, {1, 5}}, 0},
      {{{1, 13}, {2, 13}, {1, 3}, {1, 4}, {1, 5}}, 1},
      {{{1, 13}, {2, 13}, {1, 5}, {2, 5}, {1, 9}, {3, 3}}, 2},  // kings alone pay as much
      {{{1, 2}, {2, 2}, {1, 6}, {2, 6}, {1, 9}, {3, 9}}, 12},
      {{{1, 2}, {2, 3}, {1, 4}, {2, 5}, {1, 6}, {3, 7}}, 13},
      {{{1, 2}, {2, 2}, {3, 2}, {2, 6}, {1, 6}, {3, 15}}, 16},
      {{{1, 2}, {2, 2}, {3, 2}, {2, 15}, {3, 15}}, -1},  // what two ghosts are the server alone knows
      {{{1, 2}, {2, 2}, {3, 2}, {2, 6}, {1, 17}}, -1},
      {{{1, 2}, {2, 2}, {3, 2}, {2, 6}}, -1},
  };
  for (const auto& each : kCases) EXPECT_EQ(sixHandType(each.cards), each.type);
}

// Joins a round to a table without a network: say() hands a request to the table, whose answer
// comes back through hear() before say() returns. That is why the tests can check the round on the
// very next line.
struct Player {
  explicit Player(std::uint32_t seed)
      : table({world, [this](const std::vector<char>& message) { hear(message); }, seed}) {
    world.goods[1] = 20'000;
    say(requestOf(MessageKey(E_CMD_FL_SC_LOGIN)));
  }
  void hear(const std::vector<char>& message) {
    // The message is copied into a buffer of full capacity, since that is the size Message is
    // told; the bytes behind a shorter message are zero.
    std::vector<char> packet(kPacketCapacity);
    std::ranges::copy(message, packet.begin());
    const Message said(packet.data(), kPacketCapacity);
    // The table has done its work by now, and only the round misses the answer. This is how the
    // two sides come to differ.
    if (loses) return;
    switch (commandOf(said)) {
      case E_CMD_FL_SC_LOGIN:
        return static_cast<void>(round.enter(said.as<mtCmdSCCRLogin>()));
      case E_CMD_FL_SC_BET:
        return static_cast<void>(round.deal(said.as<mtCmdSCCRBet>()));
      case E_CMD_FL_SC_CHANGE:
        return round.change(said.as<mtCmdSCCRChange>());
      case E_CMD_FL_SC_APPEND_BUY:
        return round.addSixth(said.as<mtCmdSCCRAppendBuy>());
      case E_CMD_FL_SC_COMPARE:
        return round.guess(said.as<mtCmdSCCRCompare>());
      default:
        // Whatever isn't named above is read as a restore, the one answer left in these tests.
        return static_cast<void>(round.restore(said.as<mtCmdSCCRRestore>()));
    }
  }
  void say(const std::vector<char>& message) {
    std::vector<char> packet(kPacketCapacity);
    std::ranges::copy(message, packet.begin());
    table.hear(Message(packet.data(), kPacketCapacity));
  }
  // The answer to this one is lost with the connection.
  void sayAndLose(const std::vector<char>& message) {
    loses = true;
    say(message);
    loses = false;
    // Asked only after the flag is cleared, or the word on how the round stands would be dropped
    // as well.
    say(requestOf(MessageKey(E_CMD_FL_SC_RESTORE)));
  }
  std::int64_t book() const { return world.goods[1]; }

  peer::World world;
  SixRound round;
  bool loses = false;
  // Declared last because members are built in this order: the world, the round and the flag that
  // its callback uses exist before the table does.
  peer::DrawPokerTable table;
};

// Each answer in turn is lost; the round goes on from where the server stands.
TEST(DrawPoker, ARoundGoesOnWhateverAnswerIsLost) {
  int prizes = 0, guesses = 0;
  for (std::uint32_t seed = 1; seed <= 300; ++seed) {
    Player player(seed);
    SixRound& round = player.round;
    // The step whose answer is lost: 1 is the bet, 2 the change, 3 the sixth card, 4 the guess.
    // With 0 nothing is lost, since the count starts at 1; nor is it with 4 when the round gets to
    // no guess.
    const int lost = static_cast<int>(seed % 5);
    // The count lives in the lambda, which has to be mutable to keep it from one call to the next.
    // A failed ASSERT in here leaves only the lambda, not the test.
    auto say = [&, step = 0](const std::vector<char>& message) mutable {
      ++step == lost ? player.sayAndLose(message) : player.say(message);
      ASSERT_EQ(round.gold(), player.book());
      if (const auto hand = player.table.ownHand()) {
        ASSERT_EQ(round.hand.type, hand->type);
        if (round.status == Status::keep) {
          ASSERT_EQ(round.keepFlag, getKeepFlagByRule(*hand));
        }
      }
    };
    ASSERT_EQ(round.status, Status::bet);
    say(requestOf(MessageKey(E_CMD_FL_SC_BET),
                  mtCmdSCCIBet{.sBet = static_cast<std::int16_t>(round.bottomBet())}));
    ASSERT_EQ(round.status, Status::keep);
    say(requestOf(MessageKey(E_CMD_FL_SC_CHANGE),
                  mtCmdSCCIChange{.ucKeepMask = static_cast<std::uint8_t>(round.keepFlag)}));
    ASSERT_EQ(round.status, Status::offer);
    round.hasBought = judgeAppendBuy(round.hand);
    say(requestOf(MessageKey(E_CMD_FL_SC_APPEND_BUY), mtCmdSCCIAppendBuy{.ucIsBuy = round.hasBought}));
    if (round.prize() == 0) continue;
    ++prizes;
    ASSERT_EQ(round.status, Status::prize);
    // Odd seeds guess. Of these 1, 5, 9 and so on raise the stake first, and 3, 7, 11 lower it.
    if (seed % 2) {
      ++guesses;
      round.startCompare();
      round.setCompareGoldsNum(seed % 4 == 1, false);
      say(requestOf(
          MessageKey(E_CMD_FL_SC_COMPARE),
          mtCmdSCCICompare{.ucGuessBig = 1, .iGuessGold = static_cast<std::int32_t>(round.stake())}));
    }
    round.collect();
    // Said without loss, so that the table has closed the round before the collected gold is held
    // against the book.
    player.say(requestOf(MessageKey(E_CMD_FL_SC_LEAVE)));
    ASSERT_EQ(round.gold(), player.book());
  }
  // Keeps the test from passing when hardly any seed gets as far as a prize or a guess.
  EXPECT_GT(prizes, 80);
  EXPECT_GT(guesses, 30);
}

// With two ghosts nobody else knows it.
TEST(DrawPoker, AHandIsWhatTheServerHasCalledItAlsoAfterALoss) {
  SixRound round;
  round.enter({.sResult = OK, .asBetLevels = {100}, .iGold = 1000});
  round.deal({.sResult = OK, .ucHandType = 9, .pkCards = {{1, 2}, {2, 2}, {3, 2}, {2, 15}, {3, 15}}});
  // The restore brings the same five cards but no type, and from two ghosts sixHandType() gives
  // -1. The 9 can only come from the deal before it.
  round.restore({.ucHandNum = 5,
                 .ucGameState = 4,
                 .pkCards = {{1, 2}, {2, 2}, {3, 2}, {2, 15}, {3, 15}},
                 .sResult = OK,
                 .iGold = 900});
  EXPECT_EQ(round.status, Status::keep);
  EXPECT_EQ(round.hand.type, 9);
}

// The count says 4, but two of those places hold nothing but zeros, so two cards remain.
TEST(DrawPoker, EmptyPlacesOfTheRecordAreNoCards) {
  SixRound round;
  EXPECT_TRUE(
      round.enter({.ucRecordNum = 4, .sResult = OK, .pkRecordCards = {{1, 5}, {0, 0}, {2, 14}, {0, 0}}}));
  EXPECT_EQ(round.record.size(), 2U);
}

TEST(DrawPoker, TheStakeStaysBetweenTheLowestBetAndTwiceThePrize) {
  SixRound round;
  round.enter({.sResult = OK, .asBetLevels = {0, 100, 500, 0, 0, 0}, .iGold = 1000});
  EXPECT_EQ(round.bottomBet(), 100) << "the lowest one that is offered";
  EXPECT_FALSE(round.setCompareGoldsNum(true, false)) << "there is no prize";
  // A prize of 500 on 1000 gold. The stake is taken from both together, so what is shown is gold +
  // prize - stake: at the upper end 1000 + 500 - 1000 = 500, at the lower end 1000 + 500 - 100 =
  // 1400. The loops press more often than needed to show that the stake stops at each end.
  round.addSixth({.iWinGold = 500});
  round.startCompare();
  for (int i = 0; i < 8; ++i) round.setCompareGoldsNum(true, false);
  EXPECT_EQ(round.stake(), 1000);
  EXPECT_EQ(round.shownGold(), 500);
  for (int i = 0; i < 12; ++i) round.setCompareGoldsNum(false, false);
  EXPECT_EQ(round.stake(), 100);
  EXPECT_EQ(round.shownGold(), 1400);
}

}  // namespace
