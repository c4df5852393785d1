/*
 * left_ counts through one race: from 20 to 0 bets are taken, at −1 `race` draws and pays, at −21
 * `openRound` clears the stakes. A bet leaves the player's gold at once, so a bonus includes the
 * stake. isRaced_ marks stakes that are settled but still shown, and keeps them from being raced
 * again. While the player is away races run on, but nothing is pushed to him.
 */
#include "tests/peer/games/dog_race_table.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "core/field_text.h"

namespace peer {
namespace {

constexpr double kBetting = 20, kResult = 1, kRace = 21;
constexpr std::int32_t kChips[] = {100, 500, 1000, 5000};

}  // namespace

DogRaceTable::DogRaceTable(Place place) : Table(std::move(place)), random_(seed()) {
  for (int i = 0; i < 10; ++i) history_.push_front(past(drawPair(), drawWinners()[0]));
  openRound();
}

void DogRaceTable::hear(const Message& request) {
  switch (commandOf(request)) {
    case E_CMD_FL_DR_LOGIN:
      return login();
    case E_CMD_FL_DR_BET:
      return bet(request.as<mtCmdDRCIBet>());
    case E_CMD_FL_DR_CHART:
      return sendChart();
    case E_CMD_FL_DR_LEAVE:
      return playerIsAway();
    default:
      return hasNoAnswer(request);
  }
}

void DogRaceTable::openRound() {
  own_ = others_ = {};
  left_ = kBetting;
  isRaced_ = false;
}

void DogRaceTable::login() {
  isSeated_ = true;
  const auto last = history_.front();
  // Once betting is over left_ falls below zero and is told as 0. The player's stakes are listed
  // by pair, so after a new login he sees what he has bet.
  mtCmdDRCRLogin table{.sResult = OK,
                       .iUserGoldNum = static_cast<std::int32_t>(gold()),
                       .sLeftSec = static_cast<std::int16_t>(std::max(left_, 0.0))};
  std::ranges::copy(last.ucDogNum, table.ucLastGameDogNum);
  std::ranges::copy(kChips, table.iOptionalNum);
  for (int pair = 0; pair < kDogPairs; ++pair) {
    table.kBetInfo[pair] = {static_cast<std::uint8_t>(pair), own_[static_cast<std::size_t>(pair)]};
    table.iTotalBetNum += own_[static_cast<std::size_t>(pair)] + others_[static_cast<std::size_t>(pair)];
  }
  answer(E_CMD_FL_DR_LOGIN, table);
}

// The player is away first, so the result isn't pushed; then open stakes are raced at once.
// isRaced_ refuses further bets until the next `openRound`.
void DogRaceTable::leave() {
  playerIsAway();
  if (stake() > 0) race();
}

void DogRaceTable::bet(const mtCmdDRCIBet& request) {
  const bool isBet = request.ucBetNum < kDogPairs && request.iBetGoldNum > 0;
  const Result result = !isBet || left_ <= 0 || isRaced_ ? FAIL_SYSTEM
                        : request.iBetGoldNum > gold()   ? FAIL_GOLD_NOT_ENOUGH
                                                         : OK;
  if (result == OK) {
    own_[request.ucBetNum] += request.iBetGoldNum;
    earnGold(-request.iBetGoldNum);
  }
  answer(E_CMD_FL_DR_BET, mtCmdDRCRBet{.ucBetNum = request.ucBetNum, .sResult = result});
}

void DogRaceTable::sendChart() {
  mtCmdDRCRChart chart{.sResult = OK, .iChartItemNum = static_cast<std::int32_t>(history_.size())};
  std::ranges::copy(history_, chart.kChartItem);
  reply(chart);
}

void DogRaceTable::advance(double seconds) {
  left_ -= seconds;
  untilBets_ -= seconds;
  // The race has to come before the opening: one step of 45 seconds takes left_ from 20 to −25,
  // and the stakes must be paid before `openRound` clears them.
  if (!isRaced_ && left_ <= -kResult) race();
  if (left_ <= -kRace) openRound();
  if (untilBets_ > 0 || left_ <= 0) return;
  untilBets_ = 1;
  for (std::int32_t& stake : others_) stake += 100 * random_.below(20);
  tellBets();
}

void DogRaceTable::tellBets() const {
  if (!isSeated_) return;
  mtCmdDRSIBetDetail bets{};
  for (int pair = 0; pair < kDogPairs; ++pair)
    bets.iBetGoldNum[pair] = own_[static_cast<std::size_t>(pair)] + others_[static_cast<std::size_t>(pair)];
  push(bets);
}

// What a pair pays decides how often it wins.
int DogRaceTable::drawPair() {
  // Each pair weighs 1 / multiplier, so a multiplier of 4 wins twice as often as one of 8, and the
  // average return is the same for both. If rounding leaves a remainder after the last pair, pair
  // 0 is taken.
  double whole = 0;
  for (const DogPair& pair : kPairs) whole += 1.0 / pair.multiplier;
  double left = random_.between(0, 1) * whole;
  for (int pair = 0; pair < kDogPairs; ++pair)
    if ((left -= 1.0 / kPairs[static_cast<std::size_t>(pair)].multiplier) < 0) return pair;
  return 0;
}

DogRaceTable::Winners DogRaceTable::drawWinners(std::int32_t own) {
  Winners winners{};
  std::vector<std::string> names{ownName()};
  // The top prize is 80,000 to 169,900, and each further one 45 to 94 percent of the one before.
  // Even the smallest row, 800, 360, 162, 72, 32 hundreds, stays above zero, so own = 0 gets no
  // place.
  int hundreds = 800 + random_.below(900);
  for (mtBigWinnerItem& winner : winners) {
    names.push_back(otherThan(names, random_).name);
    winner.iWinGold = 100 * hundreds;
    putText(winner.pcName, names.back());
    hundreds = hundreds * (45 + random_.below(50)) / 100;
  }
  // The player goes before the first prize he exceeds; those behind move down and the last drops
  // out.
  const auto place =
      std::ranges::find_if(winners, [own](const mtBigWinnerItem& other) { return own > other.iWinGold; });
  if (place == winners.end()) return winners;
  std::shift_right(place, winners.end(), 1);
  *place = {.iWinGold = own};
  putText(place->pcName, ownName());
  return winners;
}

mtDRChartItem DogRaceTable::past(int pair, const mtBigWinnerItem& winner) {
  const DogPair dogs = kPairs[static_cast<std::size_t>(pair)];
  const bool turned = random_.below(2);
  mtDRChartItem item{.iGameNum = ++races_,
                     .ucDogNum = {static_cast<std::uint8_t>(turned ? dogs.second : dogs.first),
                                  static_cast<std::uint8_t>(turned ? dogs.first : dogs.second)},
                     .sMultiple = static_cast<std::int16_t>(dogs.multiplier),
                     .iGetBonus = winner.iWinGold};
  putText(item.pcName, winner.pcName);
  return item;
}

std::int64_t DogRaceTable::stake() const {
  return isRaced_ ? 0 : std::accumulate(own_.begin(), own_.end(), std::int64_t{0});
}

void DogRaceTable::race() {
  // This is asked before isRaced_ is set, as `stake` is 0 from then on and a lost bet would be
  // told as no bet.
  const bool hasBet = stake() > 0;
  isRaced_ = true;
  const int pair = drawPair();
  const std::int32_t bonus =
      own_[static_cast<std::size_t>(pair)] * kPairs[static_cast<std::size_t>(pair)].multiplier;
  const Winners winners = drawWinners(bonus);
  history_.push_front(past(pair, winners[0]));
  history_.pop_back();
  mtCmdDRSIOver result{.ucBetState = static_cast<std::uint8_t>(bonus > 0 ? 2
                                                               : hasBet  ? 1
                                                                         : 0),
                       .sResult = OK,
                       .iUserGetBonus = bonus};
  std::array<std::uint8_t, kDogs> dogs{1, 2, 3, 4, 5, 6};
  random_.mix(dogs);
  // Swapping keeps each dog in the list once: 4 2 6 1 5 3 with winners 1 and 3 becomes 1 2 6 4 5
  // 3, then 1 3 6 4 5 2.
  for (const int place : {0, 1})  // the two that have won come first
    for (std::uint8_t& dog : dogs)
      if (dog == history_.front().ucDogNum[place]) std::swap(dog, dogs[place]);
  std::ranges::copy(dogs, result.ucDogNum);
  std::ranges::copy(winners, result.kBigWinner);
  earnGold(bonus);
  if (isSeated_) push(result);
}

}  // namespace peer
