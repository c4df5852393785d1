/*
 * The state and the money of one round, without any display. Coins are laid while betting,
 * `request` puts them into a message and `take` checks the reply and moves on to running; `shown`
 * then leads to won or over. From won the stake can be doubled, halved, guessed with or collected,
 * and a guess leads through guessing back to `shown`. `held` ties the money together: what it
 * returns is taken off the purse before a payment is allowed.
 */
#include "games/arcade/fruit/fruit_round.h"

#include <algorithm>
#include <numeric>

// Money.

std::int64_t FruitRound::getWagerTotalNum() const {
  return std::accumulate(bets.begin(), bets.end(), std::int64_t{0}) * unit();
}

// While the light runs or a number is being shown, the purse may already contain the win, so all
// of it is held back. Once won, only the stake is held: with a win of 100 that is 200 after
// doubling and 50 after halving.
std::int64_t FruitRound::held() const {
  switch (state) {
    case State::betting:
      return getWagerTotalNum();
    case State::running:
    case State::guessing:
      return win_;
    case State::won:
      return getGuessNumWager();
    default:
      return 0;
  }
}

std::int64_t FruitRound::shownWin() const {
  return state == State::won ? getGuessNumWager() : state == State::guessing ? staked_ : 0;
}

// Betting.

bool FruitRound::setMultiple(int multiple) {
  if (multiple < 1 || multiple > static_cast<int>(kFruitUnits.size()) || multiple == multiple_) return false;
  // Bets are counted in units, so coins left lying would change their value with the multiple.
  resetWager();
  multiple_ = multiple;
  return true;
}

void FruitRound::resetWager() {
  bets = {};
  state = State::betting;
}

bool FruitRound::bet(int fruit, std::int64_t gold) {
  if (!mayBet() || fruit < 0 || fruit >= kFruits) return false;
  if (state == State::over) resetWager();
  int& units = bets[static_cast<std::size_t>(fruit)];
  // `held` already counts the coins on the table, so only the new one is tested. With 1000 gold
  // and a unit of 500 the second coin still fits, the third doesn't.
  if (units >= kMostUnits || !canPay(unit(), gold)) return false;
  ++units;
  return true;
}

// After a round its coins are laid down again first.
bool FruitRound::betAll(std::int64_t gold) {
  // In `over` nothing is held, so the old bets are tested by themselves; as soon as the state is
  // `betting` they count as held. With one coin of 100 on each fruit and 1500 gold, the old 800
  // can be paid but not 800 more: the answer is false, and the old coins lie on the table again.
  if (state == State::over && !canPay(getWagerTotalNum(), gold)) return false;
  state = State::betting;
  if (!canPay(std::int64_t{kFruits} * unit(), gold)) return false;
  for (int& units : bets) units = std::min(units + 1, kMostUnits);
  return true;
}

FruitRound::Start FruitRound::start(std::int64_t gold) const {
  if (isAsking) return Start::nothing;
  switch (state) {
    case State::betting:
    case State::over:
      if (getWagerTotalNum() == 0) return Start::noBet;
      // Coins laid while betting were tested one by one. Those of the last round were not tested
      // against the present purse, so it is done here.
      return state == State::over && gold < getWagerTotalNum() ? Start::tooLittleGold : Start::plays;
    case State::won:
      return win_ > 0 ? Start::collects : Start::ends;
    default:
      return Start::nothing;
  }
}

// The round.

mtPtclFruitMachine_invoke FruitRound::request() const {
  mtPtclFruitMachine_invoke request{};
  std::ranges::transform(bets, request.pkMoneyYa, [this](int units) { return units * unit(); });
  return request;
}

FruitRound::Reply FruitRound::take(const mtPtclFruitMachine_resp& reply) {
  isAsking = false;
  // The reply must repeat the amounts that were sent, so bets and multiple have to stay unchanged
  // while the request is out.
  if (!std::ranges::equal(reply.pkMoneyYa, request().pkMoneyYa)) {
    resetWager();
    return Reply::otherBets;
  }
  const auto isPlace = [](int place) { return place < 24; };
  luck = {};
  if (isLuck(reply.ucLotteryId)) {
    luck.type = reply.ucLuckType;
    // At most 24 places are copied, whatever number the reply gives, and those off the ring are
    // dropped.
    luck.at.assign(reply.kucLuckId, reply.kucLuckId + std::min<int>(reply.ucLuckIdNum, 24));
    std::erase_if(luck.at, [&](int place) { return !isPlace(place); });
    // The grand slam goes to the other luck place: from 0 to 12, or from 12 to 0. Another kind
    // left without places becomes no luck, as `LuckRun` reads the first place without asking
    // whether there is one.
    if (luck.type == FruitLuck::grandSlam)
      luck.at = {reply.ucLotteryId == 0 ? 12 : 0};
    else if (luck.at.empty() || luck.type > FruitLuck::grandSlam)
      luck = {};
  }
  win_ = std::max<std::int64_t>(
      std::accumulate(std::begin(reply.pkMoneyWin), std::end(reply.pkMoneyWin), std::int64_t{0}), 0);
  level_ = 0;
  if (!isPlace(reply.ucLotteryId)) {
    state = State::over;  // the purse has it already
    return Reply::unknown;
  }
  stop = reply.ucLotteryId;
  state = State::running;
  return Reply::shown;
}

// The state stays `won` until `shown` is called; with `win_` at zero nothing is held any more.
std::int64_t FruitRound::collect() {
  const std::int64_t coins = getGuessNumWager();
  win_ = 0;
  level_ = 0;
  return coins;
}

// The guess.

std::int64_t FruitRound::getGuessNumWager() const {
  std::int64_t wager = win_;
  if (level_ > 0) wager *= 2;
  // Halving rounds up, and 1 becomes 0: a win of 5 goes to 3, 2, 1 and then 0.
  for (int i = level_; i < 0; ++i) wager = wager > 1 ? (wager + 1) / 2 : 0;
  return wager;
}

bool FruitRound::doubleWager(std::int64_t gold) {
  // Only the step from level 0 to 1 needs fresh gold. As the win itself is held, a win of 300
  // needs a purse of 600. Steps up from a halved stake cost nothing new.
  if (state != State::won || isAsking || win_ <= 0 || level_ > 0 || (level_ == 0 && !canPay(win_, gold)))
    return false;
  ++level_;
  return true;
}

bool FruitRound::halveWager() {
  if (state != State::won || isAsking || getGuessNumWager() <= 0) return false;
  --level_;
  return true;
}

mtPtclGuessNum_invoke FruitRound::guess(bool big) {
  isAsking = true;
  guessedBig_ = big;
  // The reply will overwrite `win_`, so the stake is kept for `shownWin` to display during the
  // guess.
  staked_ = getGuessNumWager();
  return {static_cast<std::int32_t>(staked_), big};
}

bool FruitRound::take(const mtPtclGuessNum_resp& reply) {
  constexpr int kHighest = 14;
  isAsking = false;
  win_ = std::max(reply.iMoneyWin, 0);
  level_ = 0;
  number_ = reply.ucLotteryNum;
  state = State::guessing;
  // A number outside 1 to 14 can't be shown, so the round goes straight on to won or over.
  if (1 <= number_ && number_ <= kHighest) return true;
  shown();
  return false;
}

FruitRound::Guess FruitRound::guessed() {
  constexpr int kMiddle = 7;
  shown();
  // 7 is neither big nor small. A 9 wins for big and loses for small; the state, however, follows
  // from the win in the reply, not from this comparison.
  return number_ == kMiddle ? Guess::again : (number_ > kMiddle) == guessedBig_ ? Guess::won : Guess::lost;
}
