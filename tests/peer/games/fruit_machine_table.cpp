/*
 * A play is a single exchange: the bets are checked, a place is drawn by weight or, about once in
 * twenty, a stroke of luck, and the win less the stakes goes to the gold in one step. lastWin_
 * links the two requests: `play` sets it, and `guess` allows at most twice as much and replaces it
 * with its own result. A refused request changes neither gold nor lastWin_.
 */
#include "tests/peer/games/fruit_machine_table.h"

#include <algorithm>
#include <array>
#include <iterator>
#include <limits>
#include <numeric>

namespace peer {
namespace {

constexpr int kPlaces = 24;

// A place that pays much is rare. Luck brings some fruits more than others, and the light makes up for it: no
// fruit is better than another.
constexpr double weightOf(int place) {
  // Weight times pay, summed over the places of a fruit, gives its value here. Two places paying 2
  // and 10 weigh 1/4 and 1/20 at a value of 1, and each adds 1/2. Luck places weigh 0, so
  // `drawPlace` doesn't stop there.
  constexpr double kLeftByLuck[kFruits] = {1.03, 1.07, 0.96, 0.94, 1, 1.01, 1.06, 0.94};
  if (isLuck(place)) return 0;
  int same = 0;
  for (int other = 0; other < kPlaces; ++other) same += getFruitType(other) == getFruitType(place);
  return kLeftByLuck[getFruitType(place)] / (getFruitPay(place) * same);
}
constexpr std::array<double, kPlaces> kWeights = [] {
  std::array<double, kPlaces> weights{};
  for (int place = 0; place < kPlaces; ++place) weights[static_cast<std::size_t>(place)] = weightOf(place);
  return weights;
}();

}  // namespace

void FruitMachineTable::hear(const Message& request) {
  request.id() == mtPtclGuessNum_invoke::kId ? guess(request.as<mtPtclGuessNum_invoke>())
                                             : play(request.as<mtPtclFruitMachine_invoke>());
}

int FruitMachineTable::drawPlace() {
  double left = random_.between(0, 1) * std::accumulate(kWeights.begin(), kWeights.end(), 0.0);
  for (int place = 0; place < kPlaces; ++place)
    if ((left -= kWeights[static_cast<std::size_t>(place)]) < 0) return place;
  // This is reached only if rounding leaves a remainder after the last place.
  return 1;
}

FruitLuck FruitMachineTable::drawLuck() {
  constexpr int kTrain = 4;
  // Of a hundred draws 15 bring nothing, 40 one place, 25 a train of four places counting down,
  // such as 5, 4, 3, 2, and the last four cases 8, 7, 4 and 1.
  const int chance = random_.below(100);
  if (chance < 15) return {};
  if (chance < 55) return {FruitLuck::places, {drawPlace()}};
  if (chance < 80) {
    constexpr int kFirst[] = {5, 10, 11, 17, 22};
    FruitLuck train{FruitLuck::train, {}};
    const int first = kFirst[random_.below(std::size(kFirst))];
    for (int i = 0; i < kTrain; ++i) train.at.push_back(first - i);
    return train;
  }
  if (chance < 88) return {FruitLuck::bigFour, {1, 7, 13, 19}};
  if (chance < 95) return {FruitLuck::smallThree, {3, 9, 16}};
  if (chance < 99) return {FruitLuck::bigThree, {10, 18, 22}};
  return {FruitLuck::grandSlam, {}};
}

void FruitMachineTable::play(const mtPtclFruitMachine_invoke& request) {
  constexpr int kLuckEvery = 20;
  mtPtclFruitMachine_resp reply{.sResult = OK};
  std::int64_t staked = 0;
  bool isAllowed = true;
  // A bad bet doesn't end the loop, so that even a refusal echoes all bets. Negative ones are
  // caught here, so among allowed bets the sum is 0 only if nothing was staked.
  for (int fruit = 0; fruit < kFruits; ++fruit) {
    const std::int32_t bet = reply.pkMoneyYa[fruit] = request.pkMoneyYa[fruit];
    staked += bet;
    isAllowed &= bet >= 0 && bet <= kMostUnits * kFruitUnits.back() && bet % kFruitUnits.front() == 0;
  }
  if (!isAllowed || staked == 0 || staked > gold()) {
    reply.sResult = isAllowed && staked > 0 ? FAIL_GOLD_NOT_ENOUGH : FAIL_SYSTEM;
    return send(messageOf(reply));
  }
  constexpr std::uint8_t kNotices = 5;
  tellOfOthers(kNotices, random_);
  std::vector<int> paid;
  if (random_.below(kLuckEvery) == 0) {
    const FruitLuck luck = drawLuck();
    reply.ucLotteryId = random_.below(2) ? 12 : 0;
    reply.ucLuckType = static_cast<std::uint8_t>(luck.type);
    reply.ucLuckIdNum = static_cast<std::uint8_t>(luck.at.size());
    std::ranges::copy(luck.at, reply.kucLuckId);
    paid = luck.at;
    // The grand slam is sent without places but pays on all 24, except the luck places, which are
    // skipped below.
    if (luck.type == FruitLuck::grandSlam) {
      paid.resize(kPlaces);
      std::iota(paid.begin(), paid.end(), 0);
    }
  } else {
    reply.ucLotteryId = static_cast<std::uint8_t>(drawPlace());
    paid = {reply.ucLotteryId};
  }
  for (const int place : paid)
    if (!isLuck(place))
      reply.pkMoneyWin[getFruitType(place)] += request.pkMoneyYa[getFruitType(place)] * getFruitPay(place);
  lastWin_ = std::accumulate(std::begin(reply.pkMoneyWin), std::end(reply.pkMoneyWin), std::int64_t{0});
  earnGold(lastWin_ - staked);
  send(messageOf(reply));
}

void FruitMachineTable::guess(const mtPtclGuessNum_invoke& request) {
  constexpr int kMiddle = 7;
  constexpr std::int64_t kMost = std::numeric_limits<std::int32_t>::max();
  // The last win is already in the gold. After a lost guess lastWin_ is 0, and no stake passes.
  const bool isAllowed =
      request.iMoneyYa > 0 && request.iMoneyYa <= 2 * lastWin_ && request.iMoneyYa <= gold();
  mtPtclGuessNum_resp reply{.sResult = isAllowed ? OK : FAIL_SYSTEM, .iMoneyYa = request.iMoneyYa};
  if (!isAllowed) return send(messageOf(reply));
  const bool isBig = random_.below(2);  // six small numbers, seven big ones
  const int number = random_.below(14) == 0 ? kMiddle
                     : isBig                ? kMiddle + 1 + random_.below(7)
                                            : 1 + random_.below(6);
  // The middle gives the stake back. Either side comes 13 times in 28 and pays double, so the
  // average return is 2 · 13/28 + 1/14 = 1: guessing neither gains nor loses in the long run.
  const int times = number == kMiddle ? 1 : (number > kMiddle) == (request.bIsGuessBig != 0) ? 2 : 0;
  reply.ucLotteryNum = static_cast<std::uint8_t>(number);
  reply.iMoneyWin = static_cast<std::int32_t>(std::min(std::int64_t{request.iMoneyYa} * times, kMost));
  lastWin_ = reply.iMoneyWin;
  earnGold(std::int64_t{reply.iMoneyWin} - request.iMoneyYa);
  send(messageOf(reply));
}

}  // namespace peer
