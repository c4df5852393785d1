// The fruit machine without its screen: the light, the luck, and the money of whole rounds against the
// server's table.
#include <gtest/gtest.h>

#include <algorithm>

#include "games/arcade/common/coin_count.h"
#include "games/arcade/fruit/fruit_round.h"
#include "games/arcade/fruit/luck_run.h"
#include "tests/peer/games/fruit_machine_table.h"
#include "ui/kit/running_light.h"

namespace {

using State = FruitRound::State;

TEST(Arcade, MoneyIsCountedEverFaster) {
  const struct {
    std::int64_t amount;
    std::vector<std::int64_t> steps;
  } kCases[] = {
      {0, {}},
      {50, std::vector<std::int64_t>(50, 1)},
      {5000, {1, 2, 4, 8, 16, 32, 64, 128, 128, 128}},
      {12345, {1, 2, 4, 8, 16, 32, 64, 128, 230, 414, 745, 1341, 1341}},
  };
  for (const auto& each : kCases) {
    CoinCount count(each.amount);
    for (const std::int64_t step : each.steps) EXPECT_EQ(count.next(), step) << each.amount;
    // Starts with what the listed steps have taken and adds the rest until next() gives 0. For
    // 5000 the ten steps take 511, which leaves 4489. No coin may be lost or counted twice, even
    // in the last step.
    std::int64_t sum = each.amount - count.left();
    while (const std::int64_t step = count.next()) sum += step;
    EXPECT_EQ(sum, each.amount);
  }
}

TEST(Arcade, NoSumIsCountedForMinutes) {
  const struct {
    CoinCount count;
    double longest;
  } kCases[] = {
      {CoinCount::withoutLimit(5'000), 1.5},
      {CoinCount::withoutLimit(300'000), 1.5},
      {CoinCount::withoutLimit(20'000'000), 1.5},
      {CoinCount(9'000'000), 12},
      {CoinCount(2'000'000'000), 12},
  };
  // Taken by value, since counting uses the object up and the cases are const.
  for (auto [count, longest] : kCases) {
    const std::int64_t amount = count.left();
    double seconds = 0;
    std::int64_t sum = 0;
    while (const std::int64_t step = count.next()) {
      sum += step;
      // The time is reckoned from the number of steps and not waited for: 1.5 seconds is the most
      // for a count without limit, 12 for the others.
      seconds += CoinCount::kEach;
    }
    EXPECT_EQ(sum, amount);
    EXPECT_LE(seconds, longest) << amount;
  }
}

TEST(Arcade, TheLightLandsFromAnyPlaceWhereItMust) {
  for (const RunningLight::Pace pace : {RunningLight::Pace{24, 60, 8, 16}, RunningLight::Pace{14, 60, 9, 16}})
    for (int from = 0; from < pace.places; ++from)
      for (int target = 0; target < pace.places; ++target) {
        RunningLight light(pace);
        light.place = from;
        light.start(target);
        // Starts at 1 because the call that arrives ends the loop without being counted. The 400
        // only stops a light that never arrives; the real bound is the 230 below.
        int frames = 1;
        while (!light.frame().arrives && frames < 400) ++frames;
        EXPECT_EQ(light.place, target);
        EXPECT_LT(frames, 230);
      }
}

// A place that is named twice has to be hit twice: {0, 0, 23} needs three hits. Each case runs
// from two opposite places of the 24.
TEST(FruitMachine, LuckFindsAllItsPlacesOnce) {
  const FruitLuck kCases[] = {
      {FruitLuck::places, {5}}, {FruitLuck::places, {0, 0, 23}},      {FruitLuck::train, {8, 7, 6, 5}},
      {FruitLuck::train, {3}},  {FruitLuck::bigFour, {1, 7, 13, 19}}, {FruitLuck::grandSlam, {12}}};
  for (const FruitLuck& luck : kCases)
    for (int from = 0; from < 24; from += 12) {
      LuckRun run(luck, from);
      int hits = 0, frames = 0;
      // A run that doesn't end stops at 3000 frames and then fails the check below.
      for (bool ends = false; !ends && frames < 3000; ++frames) {
        const LuckRun::Frame frame = run.frame();
        hits += frame.hits;
        ends = frame.ends;
      }
      EXPECT_EQ(hits, static_cast<int>(luck.at.size())) << luck.type;
      EXPECT_LT(frames, 3000);
    }
}

// Keeps the gold as the client's side would, changed only by answers, while the round knows what
// has to be held back from view. Both sides start with 20,000.
struct Player {
  explicit Player(std::uint32_t seed)
      : machine({world, [this](const std::vector<char>& message) { hear(message); }, seed}) {
    world.goods[1] = 20'000;
    gold = 20'000;
    round.resetWager();
  }
  void hear(const std::vector<char>& message) {
    std::vector<char> packet(kPacketCapacity);
    std::ranges::copy(message, packet.begin());
    const Message said(packet.data(), kPacketCapacity);
    if (said.id() == mtPtclFruitMachine_resp::kId) {
      const auto reply = said.as<mtPtclFruitMachine_resp>();
      ASSERT_EQ(reply.sResult, OK);
      ASSERT_EQ(round.take(reply), FruitRound::Reply::shown);
      // The wagers are paid here and not when they are laid, so until the answer comes they count
      // as held.
      for (int i = 0; i < kFruits; ++i) gold += reply.pkMoneyWin[i] - reply.pkMoneyYa[i];
    } else if (said.id() == mtPtclGuessNum_resp::kId) {
      const auto reply = said.as<mtPtclGuessNum_resp>();
      ASSERT_EQ(reply.sResult, OK);
      // The wager is read before the round takes the answer and moves on from it.
      gold += reply.iMoneyWin - round.getGuessNumWager();
      ASSERT_TRUE(round.take(reply));
    }
  }
  template <class Record>
  void say(const Record& record) {
    std::vector<char> packet(kPacketCapacity);
    std::ranges::copy(requestOf(keyOf<Record>(), record), packet.begin());
    machine.hear(Message(packet.data(), kPacketCapacity));
  }
  std::int64_t seen() const { return gold - round.held(); }

  peer::World world;
  FruitRound round;
  std::int64_t gold;
  peer::FruitMachineTable machine;
};

// What is seen and what is held back always add up to what the server has booked.
TEST(FruitMachine, EachCoinIsWhereItBelongs) {
  int guesses = 0;
  for (std::uint32_t seed = 1; seed <= 30; ++seed) {
    Player player(seed);
    FruitRound& round = player.round;
    // Stops early below 4,000 gold, which leaves enough for the 800 of each round and for a raised
    // guess.
    for (int i = 0; i < 40 && player.gold > 4'000; ++i) {
      const std::int64_t before = player.seen();
      if (round.state == State::over) round.resetWager();
      // One unit of 100 on each of the eight fruits. With 20,000 gold 800 are then held and 19,200
      // seen. A win of 500 makes the gold 19,700 with 500 held, so he still sees 19,200 until
      // shown() is called.
      for (int fruit = 0; fruit < kFruits; ++fruit) ASSERT_TRUE(round.bet(fruit, player.gold));
      ASSERT_EQ(player.seen(), before - 800);
      ASSERT_EQ(round.start(player.gold), FruitRound::Start::plays);
      player.say(round.request());
      ASSERT_EQ(player.seen(), before - 800) << "a win is shown at the end";
      round.shown();
      if (round.state == State::won && i % 2) {
        ++guesses;
        const std::int64_t seen = player.seen(), win = round.getGuessNumWager();
        // Rounds 1, 5, 9 raise the stake and 3, 7, 11 lower it. Going from 500 to 1000 takes 500
        // from what is seen, and lowering it gives the difference back.
        i % 4 == 1 ? round.doubleWager(player.gold) : round.halveWager();
        ASSERT_EQ(player.seen(), seen + win - round.getGuessNumWager());
        player.say(round.guess(i % 3 == 0));
        round.guessed();
      }
      // Asked anew, since a wrong guess has ended the round and left nothing to collect.
      if (round.state == State::won) {
        // The seen sum is read first, because collect() changes the round.
        const std::int64_t seen = player.seen(), coins = round.collect();
        round.shown();
        ASSERT_EQ(player.seen(), seen + coins);
      }
      ASSERT_EQ(round.state, State::over);
      // Once a round is over nothing is held, so the seen sum, the gold and the book all agree.
      ASSERT_EQ(player.seen(), player.world.goods[1]);
      ASSERT_EQ(player.gold, player.world.goods[1]);
    }
  }
  EXPECT_GT(guesses, 100);
}

TEST(FruitMachine, TakesNoBetThatCannotBe) {
  FruitRound round;
  round.resetWager();
  for (int i = 0; i < 120; ++i) round.bet(7, 1'000'000);
  EXPECT_EQ(round.bets[7], 99);
  EXPECT_FALSE(round.bet(8, 1'000'000));
  // The 99 units on the table are worth 9,900. Of 9,999 gold only 99 remain, one short of another
  // unit.
  EXPECT_FALSE(round.bet(0, 99 * 100 + 99)) << "the coins on the table are spent";
  round.isAsking = true;
  EXPECT_FALSE(round.bet(0, 1'000'000));
  // The reply names no wagers, while 99 units lie on the table. The first take() finds that and
  // clears them to match the server; the second finds the bets equal and only then stumbles over
  // 24, as the places run from 0 to 23.
  mtPtclFruitMachine_resp reply{.sResult = OK, .ucLotteryId = 24};
  EXPECT_EQ(round.take(reply), FruitRound::Reply::otherBets);
  EXPECT_EQ(round.getWagerTotalNum(), 0);
  EXPECT_EQ(round.take(reply), FruitRound::Reply::unknown);
  EXPECT_EQ(round.state, State::over);
  reply.ucLotteryId = 12;
  reply.ucLuckType = FruitLuck::train;
  EXPECT_EQ(round.take(reply), FruitRound::Reply::shown);
  EXPECT_EQ(round.luck.type, FruitLuck::none) << "luck without places is none";
}

}  // namespace
