// What the machines pay back of each coin, over many rounds.
#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <iterator>
#include <numeric>
#include <set>
#include <utility>
#include <vector>

#include "games/arcade/slot/slot_round.h"
#include "tests/peer/games/fruit_machine_table.h"
#include "tests/peer/games/slot_table.h"

namespace {

// Plays one game table directly, with no network between: play() sets the purse, hands the table a
// request and reads the last message it says as the reply. The tests add up replies, or the change
// of the purse, over many rounds.
template <class Game>
class Machine {
 public:
  explicit Machine(std::int64_t purse = 1'000'000) : purse_(static_cast<std::uint32_t>(purse)) {}
  template <class Reply, class Request>
  Reply play(const Request& request) {
    // The purse is set anew before the request, so earlier wins and losses don't carry over and
    // gain() tells of the latest play alone.
    world_.goods[1] = purse_;
    // Without this a table that says nothing would leave the previous reply to be read as the new
    // one.
    said_.clear();
    game_.hear(viewOf(requestOf(keyOf<Request>(), request)));
    return viewOf(said_).template as<Reply>();  // what is told of others comes before it
  }
  // What was paid less what was staked: a stake of 900 that wins 500 gives -400.
  double gain() const { return static_cast<double>(world_.goods[1]) - purse_; }

 private:
  static Message viewOf(const std::vector<char>& message) {
    return {message.data(), static_cast<int>(message.size())};
  }

  const std::uint32_t purse_;
  peer::World world_;
  std::vector<char> said_;
  // Declared last because it is built from world_ and writes to said_, which must exist before it.
  // A later message replaces an earlier one in said_.
  Game game_{{world_, [this](const std::vector<char>& message) { said_ = message; }, 1}};
};

void expectFair(double paid, double staked, const char* bet) {
  // Both bounds are exclusive. For 200'000 rounds at 100 the stakes are 20'000'000, so between
  // 17'000'000 and 19'600'000 must come back.
  EXPECT_GT(paid / staked, 0.85) << bet;
  EXPECT_LT(paid / staked, 0.98) << bet;
}

TEST(Payback, NoBetAtTheFruitMachineIsBetterThanAnother) {
  constexpr int kRounds = 200'000, kUnit = 100;
  constexpr const char* kNames[] = {"apple",      "orange",      "mango",         "bell",
                                    "watermelon", "double star", "seventy-seven", "bar"};
  Machine<peer::FruitMachineTable> machine;
  mtPtclFruitMachine_invoke bets{};
  std::ranges::fill(bets.pkMoneyYa, kUnit);
  std::array<double, kFruits> won{};
  std::array<double, 2> guesses{}, guessed{};  // small, big
  for (int i = 0; i < kRounds; ++i) {
    const auto reply = machine.play<mtPtclFruitMachine_resp>(bets);
    for (std::size_t fruit = 0; fruit < won.size(); ++fruit) won[fruit] += reply.pkMoneyWin[fruit];
    // Even rounds guess small and odd ones big, so both sides get about as many guesses.
    const std::uint8_t isBig = i % 2;
    const auto guess = machine.play<mtPtclGuessNum_resp>(mtPtclGuessNum_invoke{kUnit, isBig});
    if (guess.sResult != OK) continue;  // the round has won nothing
    guesses[isBig] += kUnit;
    guessed[isBig] += guess.iMoneyWin;
  }
  for (std::size_t fruit = 0; fruit < won.size(); ++fruit)
    expectFair(won[fruit], kRounds * kUnit, kNames[fruit]);
  // A guess must give back its stake on average, within 2 percent, which is more than the 0.98
  // allowed to the bets on fruit.
  for (const int isBig : {0, 1}) EXPECT_NEAR(guessed[isBig] / guesses[isBig], 1, 0.02) << isBig;
}

TEST(Payback, AGuessWonWithAnyStakeTakesNothingAway) {
  constexpr std::int64_t kMost = 2'147'483'647;  // that a client can count
  Machine<peer::FruitMachineTable> machine(kMost);
  mtPtclFruitMachine_invoke bets{};
  std::ranges::fill(bets.pkMoneyYa, 100);
  std::int64_t highest = 0, lowest = 0;
  for (int round = 0; round < 20'000; ++round) {
    const auto reply = machine.play<mtPtclFruitMachine_resp>(bets);
    std::int64_t win = std::accumulate(std::begin(reply.pkMoneyWin), std::end(reply.pkMoneyWin), 0);
    // A won guess is staked again at twice the win, 500 as 1000, until a guess wins nothing.
    while (win > 0) {
      // The doubling is done in 64 bits and capped at kMost before the cast, so the stake fits
      // into 32 bits.
      const auto stake = static_cast<std::int32_t>(std::min(2 * win, kMost));
      win = machine.play<mtPtclGuessNum_resp>(mtPtclGuessNum_invoke{stake, 1}).iMoneyWin;
      highest = std::max(highest, win);
      lowest = std::min(lowest, win);
    }
  }
  // The cap must really be reached, or the test would say nothing of the greatest stakes. A win
  // that wrapped round would be negative and pull lowest below 0.
  EXPECT_EQ(highest, kMost);
  EXPECT_EQ(lowest, 0);
}

TEST(Payback, ASpinOfTheSlotMachine) {
  constexpr int kRounds = 40'000, kStake = 900;
  Machine<peer::SlotTable> machine;
  double gain = 0;
  std::set<std::pair<int, int>> prizes;  // icon and cells
  for (int i = 0; i < kRounds; ++i) {
    const auto reply = machine.play<mtPtclSHZ_resp>(mtPtclSHZ_invoke{.uiGold = kStake});
    gain += machine.gain();
    SlotRound round;
    // A round takes a reply only while it waits for one, so the fresh round is put into that state
    // by hand.
    round.state = SlotRound::GameState::getdata;
    round.take(reply);
    for (const LineInfo& win : round.result.wins()) prizes.emplace(win.icon, win.count);
  }
  // The gain has the stakes taken off already; adding 40'000 times 900 gives what was paid.
  expectFair(gain + kRounds * kStake, kRounds * kStake, "nine lines");
  EXPECT_GE(prizes.size(), 24U) << "all that a line can win, but perhaps for five wild ones";
}

}  // namespace
