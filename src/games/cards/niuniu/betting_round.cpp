/*
 * Moves the table through bet, stop, deal and result, with wait as the way back in for a device
 * that is late. Messages mostly leave flags, totals and the rest time behind; tick() then decides
 * once a second whether the phase may change, and enter() resets what the new phase needs. Stop
 * can't end before the cards have come, and bets can't open again before moneyCame() has been
 * called after the last stop. What the player has bet in the phase also limits the chips on offer.
 */
#include "games/cards/niuniu/betting_round.h"

#include <algorithm>
#include <iterator>
#include <limits>
#include <numeric>
#include <utility>

namespace {

constexpr int kBetSeconds = 15, kStopSeconds = 3, kDealSeconds = 13, kResultSeconds = 11;
constexpr int kWithoutBets = kStopSeconds + kDealSeconds + kResultSeconds;

}  // namespace

// The server names the banker's hand last.
NiuDeal::NiuDeal(const mtPtclNNResult_broadcast& record) : gold(std::max(record.iMyMoney, 0)) {
  constexpr std::size_t kHands = 5;
  constexpr std::int32_t kMostRate = 1000;  // far beyond any hand's
  for (std::size_t hand = 0; hand < kHands; ++hand) {
    // Turns the order by one: hand 0 takes record 4, hand 1 takes record 0. Rates and bets aren't
    // turned, so area n belongs to hand n + 1.
    const std::size_t from = (hand + kHands - 1) % kHands;
    std::copy_n(record.pcPai + from * kHands, kHands, hands[hand].begin());
    types[hand] = std::clamp(record.iNiuNums[from], 0, 10);
  }
  for (std::size_t area = 0; area < kNiuAreas; ++area)
    rates[area] = std::clamp(record.iRates[area], -kMostRate, kMostRate);
  std::ranges::copy(record.iMyMoneys, bets.begin());
  std::ranges::copy(record.iMoneys, tableBets.begin());
  bankerResult = -std::accumulate(std::begin(record.iMoneys2), std::end(record.iMoneys2), std::int64_t{0});
  // A negative count is raised to 0 before the cast, as it would otherwise become a huge unsigned
  // number and pass for a full list.
  const auto count = std::clamp<std::size_t>(static_cast<std::size_t>(std::max(record.iPlayerCnt, 0)), 0,
                                             std::size(record.kWinner));
  winners.assign(record.kWinner, record.kWinner + count);
}

std::int64_t NiuDeal::net() const {
  return std::inner_product(rates.begin(), rates.end(), bets.begin(), std::int64_t{0}, std::plus<>(),
                            [](std::int64_t rate, std::int64_t bet) { return rate * bet; });
}

std::int64_t NiuDeal::beyondStake(std::size_t area) const {
  // The stake itself already lies on the table: at a rate of -3 a bet of 1,000 costs 2,000 more,
  // at -1 nothing more.
  return rates[area] < -1 ? bets[area] * (-std::int64_t{rates[area]} - 1) : 0;
}

// The course.

BettingRound::Tick BettingRound::tick() {
  constexpr int kPatience = 2;
  if (countdown > 0) --countdown;
  // Runs on in every phase, so that it still tells the server's time when the bets are to open.
  if (restTime_ > 0) --restTime_;
  if (status == PlayStatus::bet && cardsArrived_) countdown = 0;  // the server's clock is ahead
  const auto change = [this](PlayStatus next) {
    waitTicks_ = 0;
    enter(next);
    return Tick::changes;
  };
  if (countdown != 0 || status == PlayStatus::leave) {
    waitTicks_ = 0;
    return Tick::stays;
  }
  if (status == PlayStatus::bet) return change(PlayStatus::stop);
  if (status == PlayStatus::deal) return change(PlayStatus::result);
  if (status == PlayStatus::stop && cardsArrived_) return change(PlayStatus::deal);
  if (status != PlayStatus::stop && nextPhase_) {
    if (restTime_ > 0 && (restTime_ <= kBetSeconds || takesBetsLonger())) return change(PlayStatus::bet);
    if (restTime_ > 0) {  // a slow device has lost its place: the server takes no bets yet
      // With 20 seconds left it waits 5, and then opens the bets with the usual 15.
      countdown = restTime_ - kBetSeconds;
      waitTicks_ = 0;
      return Tick::stays;
    }
    // That was the last word on bets that are closed by now. The next ones open at any moment, unless the device is
    // too late for those of this round.
    if (waitTicks_++ < kPatience) return Tick::stays;
    status = PlayStatus::wait;
    nextPhase_ = false;
    // Of the 27 seconds without bets two have gone by in waiting, so 25 are left. moneyCame() can
    // cut them short.
    countdown = kWithoutBets - kPatience;
    waitTicks_ = 0;
    return Tick::stays;
  }
  return waitTicks_++ < kPatience ? Tick::stays : Tick::lost;
}

// Whoever has seen the last deal to its end is in time: so much is left only where bets are taken longer than usual.
bool BettingRound::takesBetsLonger() const {
  constexpr int kAhead = 3;  // so far a device's own clock may be
  return status == PlayStatus::result && !hasMissedDeal_ && restTime_ > kBetSeconds + kAhead;
}

void BettingRound::enter(PlayStatus next) {
  status = next;
  switch (next) {
    case PlayStatus::bet:
      isFirstPending = cardsArrived_ = hasMissedDeal_ = isRevealed_ = areRepeated_ = false;
      // Has to come before ownBets_ is cleared, since the bets of the last phase are the ones to
      // repeat.
      autoBets_ = isAutoBet_ ? ownBets_ : Amounts{};
      ownBets_ = {};
      ownPhaseBet_ = 0;
      deal = {};
      countdown = restTime_;
      break;
    case PlayStatus::stop:
      // Messages during the bets have set it too; only one that comes from now on may open the
      // next phase.
      nextPhase_ = false;
      if (ownPhaseBet_ == 0) switchAutoBet(false);
      totals = {};
      countdown = kStopSeconds;
      break;
    case PlayStatus::deal:
      countdown = kDealSeconds;
      break;
    case PlayStatus::result:
      countdown = kResultSeconds;
      break;
    default:
      break;
  }
}

bool BettingRound::join(const mtPtclNNEnter_resp& table) {
  constexpr int kUntilNext = 20, kLongest = 60;
  const auto hasBet = std::ranges::any_of(table.iMyMoneys, [](std::int32_t bet) { return bet > 0; });
  ownBets_ = {};  // the answer to one of before has perhaps come first
  ownPhaseBet_ = 0;
  if (table.ucNNState != 0) {
    countdown = std::clamp<int>(table.sNNRestTime, kUntilNext, kLongest);
    return false;
  }
  if (table.sNNRestTime > kBetSeconds) {
    countdown = table.sNNRestTime - kBetSeconds;
    return hasBet;
  }
  countdown = std::max<int>(table.sNNRestTime, 0);
  // Set directly and not by enter(), so isFirstPending stays true and takesBets() false: the
  // player sees these bets run but can't join in.
  status = PlayStatus::bet;
  std::ranges::copy(table.iMoneys, totals.begin());
  for (std::size_t area = 0; area < kNiuAreas; ++area) book(area, table.iMyMoneys[area]);
  return true;
}

void BettingRound::moneyCame(const mtPtclNNMoney_broadcast& money) {
  nextPhase_ = true;
  std::ranges::copy(money.iMoneys, totals.begin());
  restTime_ = std::max<int>(money.sNNRestTime, 0);
  const bool takesBets = money.ucNNState == 0 && restTime_ > 0 && restTime_ <= kBetSeconds;
  if (status == PlayStatus::wait && takesBets) countdown = 0;  // earlier than the player was told
}

void BettingRound::toldHowLong(const mtPtclNNEnter_resp& table) {
  constexpr int kLongest = 60;
  waitAnew();
  if (table.ucNNState != 0 && (status == PlayStatus::result || status == PlayStatus::wait))
    countdown = std::clamp<int>(table.sNNRestTime, 0, kLongest);
}

void BettingRound::cardsCame(const NiuDeal& dealt) {
  cardsArrived_ = true;
  // Bets can't last longer for someone who is still showing an older deal, so takesBetsLonger()
  // refuses then.
  hasMissedDeal_ = status == PlayStatus::deal || status == PlayStatus::result;
  deal = dealt;
}

// Chips.

// So that even the worst hand can be paid.
int BettingRound::getBetRate(int divisor, std::int64_t gold) const {
  // Four times the bets so far is held back. With 60,000 gold, 5,000 bet and a divisor of 5, 8,000
  // remains, so the dearest chip is 5,000. The chip must be strictly below the limit: exactly
  // 1,000 gives only 200.
  const std::int64_t affordable = (gold - 4 * ownPhaseBet_) / divisor;
  const auto found =
      std::find_if(kChips.rbegin(), kChips.rend(), [=](int chip) { return chip < affordable; });
  return found == kChips.rend() ? 0 : *found;
}

void BettingRound::updateCurAndMaxBet(std::int64_t gold) {
  constexpr int kWorstHand = 5, kUsual = 20;
  dearestChip_ = getBetRate(kWorstHand, gold);
  if (pickedChip_ > dearestChip_) pickedChip_ = 0;
  const int usual = getBetRate(kUsual, gold);
  // The player's own pick goes first, then a modest chip, then whatever can be paid at all. With
  // 2,000 gold and no bets the modest limit is 100, too little for any chip, but the other one is
  // 400, so 200 becomes active.
  activeChip_ = pickedChip_ > 0 ? pickedChip_ : usual > 0 ? usual : dearestChip_;
}

void BettingRound::pick(int chip, std::int64_t gold) {
  pickedChip_ = chip;
  updateCurAndMaxBet(gold);
}

// Bets.

void BettingRound::book(std::size_t area, std::int32_t amount) {
  constexpr std::int64_t kMost = std::numeric_limits<std::int32_t>::max();
  if (area >= kNiuAreas || amount <= 0) return;
  // Stops at the largest 32-bit value instead of overflowing; the sum of the phase has 64 bits and
  // keeps the full amount.
  ownBets_[area] = static_cast<std::int32_t>(std::min(std::int64_t{ownBets_[area]} + amount, kMost));
  ownPhaseBet_ += amount;
}

bool BettingRound::switchAutoBet(bool on) {
  if (on && ownPhaseBet_ < 1) return false;
  isAutoBet_ = on;
  // Nothing is repeated in the current phase: enter() fills this in when the next bets open.
  autoBets_ = {};
  return true;
}

BettingRound::Amounts BettingRound::takeAutoBets() {
  // The exchange stands last so that the phase's one chance is used up only if betting is
  // automatic and open. After a lost connection it can run again, and then asks just for the
  // difference: 5,000 wanted and 2,000 placed gives 3,000.
  if (!isAutoBet_ || status != PlayStatus::bet || std::exchange(areRepeated_, true)) return {};
  Amounts missing{};
  std::ranges::transform(autoBets_, ownBets_, missing.begin(), [](std::int32_t wanted, std::int32_t placed) {
    return std::max(wanted - placed, 0);
  });
  return missing;
}

// The totals.

float BettingRound::revealFraction() {
  if (countdown <= 1) isRevealed_ = true;
  // At 15 seconds 0.3 is seen, at 5 seconds 0.8, and from the last second on everything, until the
  // next bets open. Above 21 seconds it is negative, and shownTotal() falls back to the player's
  // own bets.
  return isRevealed_ ? 1 : static_cast<float>(21 - countdown) * 0.05f;
}

std::int32_t BettingRound::shownTotal(std::size_t area, float fraction) const {
  constexpr std::int32_t kSmallestChip = 200;
  if (totals[area] <= 0) return 0;
  // Rounded down to whole chips: 0.3 of 7,000 is 2,100 and shows as 2,000. The player's own bets
  // are the lower limit, so they are never missing from the total.
  const auto seen = static_cast<std::int32_t>(static_cast<double>(totals[area]) * fraction);
  return std::max(seen - seen % kSmallestChip, ownBets_[area]);
}
