/*
 * Keeps the bets of a round from sending to reply. A bet waits in sent_ until confirmed books it
 * into own_ and last_ or refused drops it. After connectionLost no reply is matched to the waiting
 * bets, and settle compares them with the table instead.
 */
#include "games/arcade/dograce/race_bets.h"

#include <algorithm>
#include <numeric>
#include <utility>

std::int64_t RaceBets::sumOf(const Stakes& stakes) {
  return std::accumulate(stakes.begin(), stakes.end(), std::int64_t{0});
}

void RaceBets::sent(int pair, int stake) {
  sent_.push_back({pair, stake});
}

int RaceBets::take(int pair) {
  // Bets are appended when sent, so the first match is the oldest.
  const auto found =
      std::ranges::find_if(sent_, [pair](const Bet& bet) { return bet.pair == pair && !bet.isLost; });
  if (found == sent_.end()) return 0;
  const int stake = found->stake;
  sent_.erase(found);
  return stake;
}

void RaceBets::refused(int pair) {
  take(pair);
}

// The first one of a round begins a new record of what can be repeated.
int RaceBets::confirmed(int pair) {
  const int stake = take(pair);
  if (stake == 0) return 0;
  if (repeat_ != Repeat::hasBet) last_ = {};
  repeat_ = Repeat::hasBet;
  own_[static_cast<std::size_t>(pair)] += stake;
  last_[static_cast<std::size_t>(pair)] += stake;
  return stake;
}

void RaceBets::connectionLost() {
  for (Bet& bet : sent_) bet.isLost = true;
}

std::int64_t RaceBets::settle(const mtCmdDRCRLogin& table) {
  std::int64_t booked = 0;
  for (int pair = 0; pair < kDogPairs; ++pair) {
    std::int64_t open = 0;
    for (const Bet& bet : sent_) open += bet.isLost && bet.pair == pair ? bet.stake : 0;
    std::int64_t& own = own_[static_cast<std::size_t>(pair)];
    const std::int64_t placed = std::max(table.kBetInfo[pair].iBetGoldNum, 0);
    // With 100 booked, lost bets of 50 and 20 and 150 on the table, 150 - 100 = 50 lies within the
    // open 70, so 50 is returned as newly placed. The table's amount then replaces ours.
    booked += std::clamp<std::int64_t>(placed - own, 0, open);
    own = placed;
  }
  std::erase_if(sent_, [](const Bet& bet) { return bet.isLost; });
  repeat_ = ownTotal() > 0 ? Repeat::hasBet : sumOf(last_) > 0 ? Repeat::possible : Repeat::nothing;
  return booked;
}

void RaceBets::nextRound() {
  own_ = {};
  sent_.clear();
  repeat_ = sumOf(last_) > 0 ? Repeat::possible : Repeat::nothing;
}

RaceBets::Stakes RaceBets::takeRepeat() {
  repeat_ = Repeat::hasBet;
  return std::exchange(last_, {});
}
