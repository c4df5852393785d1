/*
 * Runs rounds of hold'em against a banker as a clock-driven state machine: ready, wager, three
 * chances to raise, then the payout, which opens ready again. Requests reach the player's seat
 * through hear, while advance counts down the thinking time and lets choose act for the others, or
 * for a player who stays silent. Both ways end in ready, wager or addWager, where the last
 * decision opens the next phase. The cards are dealt in one go after the wagers, and the phases
 * merely decide how many of them count as open.
 */
#include "tests/peer/games/holdem_table.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "core/field_text.h"

namespace peer {
namespace {

constexpr double kBanner = 2, kStopBanner = 1.5, kEachCard = 0.3, kFlop = 1, kTurnAndRiver = 0.7;
constexpr double kThinkingTime = 12, kEachHand = 1.8, kPayout = 3.3, kReserve = 2;
constexpr std::array<std::uint32_t, 9> kChips{1000, 2000, 5000, 10000, 20000, 50000, 100000, 200000, 500000};
// The worst case is a raise of 4 that loses: the wager itself, four more, and one for the side bet
// make six. Whoever can pay this at the wager can pay for the whole round.
constexpr int kCosts = 6;  // times the wager, at most

int paysFor(int type) {
  // Indexed by the type of hand, 0 to 9; below three of a kind the side bet is lost.
  constexpr int kRates[] = {-1, -1, -1, 3, 4, 6, 8, 20, 50, 100};
  return kRates[type];
}

}  // namespace

HoldemTable::HoldemTable(Place place) : Table(std::move(place)), random_(seed()) {}

void HoldemTable::hear(const Message& request) {
  // Whatever he asks takes back an earlier farewell and counts as a sign of life for countSilence;
  // the farewell itself sets hasLeft_ again below.
  hasLeft_ = false;
  hasSpoken_ = true;
  switch (commandOf(request)) {
    case E_CMD_DZ_DESK_LOGIN:
      return login();
    case E_CMD_DZ_DESK_LEAVE:
      hasLeft_ = true;
      // Between rounds he is gone at once. Otherwise hasLeft_ waits for startWager, and the round
      // under way is played to its end.
      if (phase_ == Phase::ready) phase_ = Phase::empty;
      return reply(mtDzCRLeave{.sResult = OK});
    case E_CMD_DZ_DESK_READY:
      return answer(mtDzCRReady{}, isAsked(Phase::ready), [&] { ready(own_); });
    case E_CMD_DZ_DESK_WAGER: {
      const std::uint32_t chip = recordOf<mtDzCIWager>(request).uiWagerGold;
      // Looking on is free. The chip must be a known one before it is multiplied, which also keeps
      // the product far within 32 bits.
      const bool isAllowed = chip == 0 || (std::ranges::count(kChips, chip) > 0 && chip * kCosts <= gold());
      return answer(mtDzCRWager{.uiWagerGold = chip}, isAsked(Phase::wager) && isAllowed,
                    [&] { wager(own_, chip); });
    }
    case E_CMD_DZ_DESK_ADDWAGER: {
      const int multiple = recordOf<mtDzCIAddWager>(request).ucMultiple;
      // The later the raise, the smaller: 3 or 4 times the wager before the flop, 2 after it, 1 at
      // the end; 0 lets the chance pass.
      const bool isAllowed = multiple == 0 || (phase_ == Phase::add1   ? multiple == 3 || multiple == 4
                                               : phase_ == Phase::add2 ? multiple == 2
                                                                       : multiple == 1);
      return answer(mtDzCRAddWager{.ucMultiple = static_cast<std::uint8_t>(multiple)},
                    isAllowed && phase_ >= Phase::add1 && own().mustDecide,
                    [&] { addWager(own_, multiple); });
    }
    case E_CMD_DZ_DESK_VOICE: {
      const std::uint8_t phrase = recordOf<mtDzCIVoice>(request).ucTypeId;
      reply(mtDzCRVoice{.ucTypeId = phrase, .sResult = OK});
      return push(mtDzSIVoice{.ucSeatId = static_cast<std::uint8_t>(own_), .ucTypeId = phrase});
    }
    default:
      return hasNoAnswer(request);
  }
}

// The player.

// Who is too late gets the table again.
template <class Reply, class Done>
void HoldemTable::answer(Reply record, bool isAllowed, Done done) {
  record.sResult = isAllowed ? OK : FAIL_DZ_STATE;
  // The reply goes out before the move is made, so that he hears that it counts before he is told
  // what follows from it.
  reply(record);
  if (isAllowed) done();
}

void HoldemTable::login() {
  // Who comes back in the middle of a game keeps his seat and gets the table as it stands.
  if (phase_ == Phase::empty) sitDown();
  mtDzCRLogin table{.ucCurGameStase = static_cast<std::uint8_t>(phaseNumber()),
                    .sResult = OK,
                    .ucClockTotalTime = static_cast<std::uint8_t>(std::ceil(total_)),
                    .ucClockLeftTime = static_cast<std::uint8_t>(std::max(left_, 0.0))};
  for (int seat = 0; seat < kSeats; ++seat) table.kDezhouSeatInfo[seat] = user(seat);
  std::ranges::copy(base_, table.kBaseCardInfo);
  std::ranges::copy(own().cards, table.kSelfCardInfo);
  reply(table);
}

int HoldemTable::phaseNumber() const {
  constexpr int kBetweenRounds = 4;
  // Counted from the wager: 0 for it, 1 to 3 for the chances to raise, and 4 between rounds.
  return phase_ == Phase::ready ? kBetweenRounds : static_cast<int>(phase_) - static_cast<int>(Phase::wager);
}

void HoldemTable::sitDown() {
  seats_ = {};
  own_ = random_.below(kSeats);
  // His gold stays at 0 in the seat, since the player's real gold is read from gold() and changed
  // by earnGold.
  at(own_) = {.name = ownName(), .userId = world().userId};
  for (int others = 2 + random_.below(3); others > 0; --others) addOther();
  silentRounds_ = 0;
  open(Phase::ready, 0, 10);
}

void HoldemTable::leave() {
  while (phase_ > Phase::ready && own().plays()) advance(1);
  // First a round in which he has staked something is played out at full speed, so that it is
  // paid. Who looks on or has not wagered yet has nothing to wait for.
  phase_ = Phase::empty;
}

void HoldemTable::countSilence() {
  constexpr int kMost = 3;
  // Runs once per round and clears the flag, so that one word from him in each round is enough.
  // The third silent round in a row removes him.
  silentRounds_ = std::exchange(hasSpoken_, false) ? 0 : silentRounds_ + 1;
  if (silentRounds_ < kMost) return;
  push(mtDzSIRemove{.ucSeatId = static_cast<std::uint8_t>(own_), .sResult = FAIL_DZ_SI_THREE_WATCH});
  phase_ = Phase::empty;
}

// The round.

void HoldemTable::open(Phase phase, double shown, double time) {
  phase_ = phase;
  // For the flop this makes 1 + 12 + 2 = 15 seconds: what is shown, the time to think, and a
  // reserve for slow lines.
  total_ = left_ = shown + time + kReserve;
  for (int i = 0; i < kSeats; ++i) {
    Seat& seat = at(i);
    // Before the raises everybody who sits here is asked; after that, just those who play and have
    // not raised yet, as one raise per round is the limit.
    seat.mustDecide = !seat.name.empty() && (phase < Phase::add1 || (seat.plays() && seat.multiple == 0));
    // The player is decided for when his whole time is over; the others take one to five seconds
    // once the table has shown its part.
    seat.thinks = i == own_ ? total_ : shown + 1 + random_.between(0, 4);
  }
}

bool HoldemTable::isDecided() const {
  return std::ranges::none_of(seats_, &Seat::mustDecide);
}

int HoldemTable::players() const {
  return static_cast<int>(std::ranges::count_if(seats_, &Seat::plays));
}

void HoldemTable::advance(double seconds) {
  if (phase_ == Phase::empty) return;
  left_ -= seconds;
  // A choice can end the round and empty the table, so the phase is looked at again before each
  // seat.
  for (int i = 0; i < kSeats && phase_ != Phase::empty; ++i) {
    Seat& seat = at(i);
    if (!seat.mustDecide) continue;
    seat.thinks -= seconds;
    if (seat.thinks <= 0) choose(i);
  }
  // All have raised already, or all look on: the cards go on by themselves.
  if (phase_ >= Phase::add1 && isDecided() && left_ <= total_ - kFlop - kReserve) endPhase(kNoSeat, 0);
  // Reached when nobody has wagered; otherwise the last wager would have dealt the cards and
  // opened the next phase.
  if (phase_ == Phase::wager && isDecided() && left_ <= 0) startWager(kNoSeat);
}

void HoldemTable::choose(int seat) {
  const bool isOther = seat != own_;
  // One time in eight another player leaves instead of getting ready. Whoever is silent at the
  // table is ready, but then looks on and raises nothing.
  if (phase_ == Phase::ready) return isOther && random_.below(8) == 0 ? go(seat) : ready(seat);
  if (phase_ == Phase::wager) return wager(seat, isOther ? chooseWager(at(seat)) : 0);
  addWager(seat, isOther ? chooseMultiple(seat) : 0);
}

void HoldemTable::ready(int seat) {
  at(seat).mustDecide = false;
  if (isDecided()) return startWager(seat);
  push(mtDzSIReady{.ucSeatId = static_cast<std::uint8_t>(seat)});
}

void HoldemTable::startWager(int seat) {
  // Must come before the check of the phase below, because it may empty the table; then no new
  // round is announced.
  countSilence();
  if (hasLeft_) phase_ = Phase::empty;
  if (phase_ == Phase::empty) return;
  for (Seat& each : seats_) {
    // Old wagers would make a seat count as playing before it has chosen in this round.
    each.wager = 0;
    each.multiple = 0;
    each.looksOn = false;
  }
  open(Phase::wager, kBanner, kThinkingTime);
  push(mtDzSIReady{
      .ucSeatId = static_cast<std::uint8_t>(seat), .ucIsAllReady = 1, .iTime = static_cast<int>(total_)});
}

void HoldemTable::wager(int seat, std::uint32_t gold) {
  constexpr double kPause = 3;
  at(seat).mustDecide = false;
  at(seat).wager = gold;
  at(seat).looksOn = gold == 0;
  // Whether all are ready is noted before deal, which opens the next phase and so asks the players
  // anew.
  mtDzSIWager told{
      .ucSeatId = static_cast<std::uint8_t>(seat), .ucIsAllReady = isDecided(), .uiWagerGold = gold};
  if (isDecided() && players() > 0) {
    deal();
    // Two places per seat, and just his own are filled: the others' cards stay hidden until the
    // result. The five common cards are sent at once.
    std::ranges::copy(own().cards, told.kCardInfo + 2 * own_);
    std::ranges::copy(base_, told.kBaseCardInfo);
    told.iTime = static_cast<int>(total_);
  } else if (isDecided()) {
    // With nobody playing no cards are dealt, and advance starts the next round after this pause.
    left_ = kPause;
  }
  for (int i = 0; i < kSeats; ++i) told.kucIsPlay[i] = at(i).plays();
  push(told);
}

void HoldemTable::deal() {
  std::vector<CardInfo> deck;
  for (std::uint8_t suit = 1; suit <= 4; ++suit)
    for (std::uint8_t value = 2; value <= 14; ++value) deck.push_back({suit, value});
  const auto draw = [&] {
    // The drawn card changes places with the last and is taken off, so that no card comes twice.
    std::swap(deck[static_cast<std::size_t>(random_.below(static_cast<int>(deck.size())))], deck.back());
    const CardInfo card = deck.back();
    deck.pop_back();
    return card;
  };
  for (Seat& seat : seats_)
    for (CardInfo& card : seat.cards) card = seat.plays() ? draw() : CardInfo{};
  std::ranges::generate(base_, draw);
  std::ranges::generate(banker_, draw);
  // Two cards for each player and for the banker: with three players 1.5 + 0.3 * 8 = 3.9 seconds
  // of dealing.
  open(Phase::add1, kStopBanner + kEachCard * 2 * (players() + 1), kThinkingTime);
}

void HoldemTable::addWager(int seat, int multiple) {
  at(seat).mustDecide = false;
  at(seat).multiple = multiple;
  if (isDecided()) return endPhase(seat, multiple);
  push(mtDzSIAddWager{.ucSeatId = static_cast<std::uint8_t>(seat),
                      .ucMultiple = static_cast<std::uint8_t>(multiple)});
}

void HoldemTable::endPhase(int seat, int multiple) {
  // Noted first, since open changes phase_.
  const bool isLast = phase_ == Phase::add3;
  mtDzSIResult result{};
  if (isLast) {
    // payOut runs before the phase opens, and its length becomes the time shown. Wagers and raises
    // stay in the seats until startWager, so the result can still tell them.
    open(Phase::ready, payOut(result), kThinkingTime);
  } else {
    const bool isFlop = phase_ == Phase::add1;
    open(isFlop ? Phase::add2 : Phase::add3, isFlop ? kFlop : kTurnAndRiver, kThinkingTime);
  }
  push(mtDzSIAddWager{.ucSeatId = static_cast<std::uint8_t>(seat),
                      .ucMultiple = static_cast<std::uint8_t>(multiple),
                      .ucIsAllReady = 1,
                      .ucAddWagerState = static_cast<std::uint8_t>(phaseNumber()),
                      .iTime = static_cast<int>(total_)});
  if (!isLast) return;
  for (int i = 0; i < kSeats; ++i) result.kNewGameUserInfo[i] = user(i);
  result.iTime = static_cast<int>(total_);
  push(result);
}

// The seconds that the table needs to show it.
double HoldemTable::payOut(mtDzSIResult& result) {
  const auto judge = [&](int hand, const std::array<CardInfo, 2>& cards) {
    std::array<CardInfo, 7> all;
    std::ranges::copy(cards, std::ranges::copy(base_, all.begin()).out);
    const HoldemHand best = bestHand(all);
    // Places 0 to 4 belong to the seats, the one after them to the banker.
    std::ranges::copy(best.cards, result.kCardGroupInfo[hand].kCardInfo);
    result.kCardGroupInfo[hand].sGroupType = static_cast<std::int16_t>(best.type);
    std::ranges::copy(cards, result.kCardInfo + 2 * hand);
    return best;
  };
  constexpr int kLeastBonus = 3;
  std::ranges::copy(base_, result.kBaseCardInfo);
  const HoldemHand bankers = judge(kSeats, banker_);
  int shown = 2;  // the banker, and perhaps a banner
  for (int i = 0; i < kSeats; ++i) {
    Seat& seat = at(i);
    if (!seat.plays()) continue;
    const HoldemHand hand = judge(i, seat.cards);
    const bool staysIn = seat.multiple > 0;
    // The side bet pays by the hand alone, even if the banker wins, but is lost by who never
    // raised.
    const int stake = 1 + seat.multiple, side = staysIn && hand.type >= kLeastBonus ? paysFor(hand.type) : -1;
    const int rate = !staysIn || hand < bankers ? -stake : hand > bankers ? stake : 0;
    // A wager of 1000 raised by 4 that wins with a flush brings (5 + 6) * 1000 = 11000. Without a
    // raise, -1 and -1 cost 2000.
    const std::int64_t won = std::int64_t{seat.wager} * (rate + side);
    result.kiUserRateBet[i] = static_cast<std::uint32_t>(rate);
    result.kiUserRateLottery[i] = static_cast<std::uint32_t>(side);
    result.kiUserWinGold[i] = static_cast<std::int32_t>(won);
    i == own_ ? earnGold(won) : static_cast<void>(seat.gold += won);
    shown += staysIn;
  }
  // With two players who stayed in, 1.8 * 4 + 3.3 = 10.5 seconds.
  return kEachHand * shown + kPayout;
}

// The others.

void HoldemTable::addOther() {
  const auto isFree = [](const Seat& seat) { return seat.name.empty(); };
  const auto free = std::ranges::find_if(seats_, isFree);
  if (free == seats_.end()) return;
  std::vector<std::string> names;
  for (const Seat& seat : seats_) names.push_back(seat.name);
  const Other& other = otherThan(names, random_);
  *free = {.name = other.name, .userId = other.userId, .gold = 50'000 + 1000 * random_.below(900)};
}

void HoldemTable::come() {
  const auto before = seats_;
  addOther();
  for (int i = 0; i < kSeats; ++i) {
    // The seat that was empty before and has a name now is the newcomer's; at a full table there
    // is none.
    if (!before[static_cast<std::size_t>(i)].name.empty() || at(i).name.empty()) continue;
    at(i).mustDecide = true;
    at(i).thinks = 2 + random_.between(0, 2);
    push(mtDzSIUserAdd{.ucSeatId = static_cast<std::uint8_t>(i), .kUserInfo = user(i)});
  }
}

void HoldemTable::go(int seat) {
  constexpr int kLeast = 2;
  const auto sits = [](const Seat& each) { return !each.name.empty(); };
  // Clearing the seat also takes back its open decision, so that the round does not wait for him.
  at(seat) = {};
  push(mtDzSIRemove{.ucSeatId = static_cast<std::uint8_t>(seat), .sResult = OK});
  // The player counts as well: with two or fewer left somebody always comes, otherwise every other
  // time.
  if (std::ranges::count_if(seats_, sits) <= kLeast || random_.below(2) == 0) come();
  // He may have been the last one awaited. A newcomer has to decide first and holds this up.
  if (isDecided()) startWager(kNoSeat);
}

std::uint32_t HoldemTable::chooseWager(const Seat& seat) {
  constexpr int kLooksOn = 8, kBoldest = 5;
  if (random_.below(kLooksOn) == 0) return 0;
  // One of the five smallest chips, lowered until six times its value is covered: with 9000 in
  // gold, 5000 goes down to 1000.
  int chip = random_.below(kBoldest);
  while (chip > 0 && kChips[static_cast<std::size_t>(chip)] * kCosts > seat.gold) --chip;
  return kChips[static_cast<std::size_t>(chip)] * kCosts <= seat.gold ? kChips[static_cast<std::size_t>(chip)]
                                                                      : 0;
}

int HoldemTable::chooseMultiple(int seat) {
  const auto& [first, second] = at(seat).cards;
  if (phase_ == Phase::add1) {
    constexpr int kHigh = 12;
    // A pair, a king or an ace is worth raising at once.
    const bool isGood = first.ucValue == second.ucValue || std::max(first.ucValue, second.ucValue) > kHigh;
    return isGood ? 3 + random_.below(2) : 0;
  }
  std::vector<CardInfo> seen{first, second};
  // Just the cards that are open by now, though base_ holds all five: with his own two these make
  // five or seven, enough for bestHand.
  seen.insert(seen.end(), base_.begin(), base_.begin() + openCards());
  const bool hasPair = bestHand(seen).type > 0;
  return !hasPair ? 0 : phase_ == Phase::add2 ? 2 : 1;
}

DezhouUserInfo HoldemTable::user(int index) const {
  const Seat& seat = at(index);
  // The gold is kept from going below 0, as it would wrap around in the unsigned field.
  DezhouUserInfo info{.uiIsExist = !seat.name.empty(),
                      .iUserId = seat.userId,
                      .ucUserState = seat.mustDecide,
                      .uiIsAudience = seat.looksOn,
                      .ucMultiple = static_cast<std::uint8_t>(seat.multiple),
                      .uiWagerGold = seat.wager,
                      .uiUserGold = static_cast<std::uint32_t>(
                          std::max<std::int64_t>(index == own_ ? gold() : seat.gold, 0))};
  putText(info.pcName, seat.name);
  return info;
}

}  // namespace peer
