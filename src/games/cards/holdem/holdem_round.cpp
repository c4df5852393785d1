/*
 * Turns the server's view of a round into the screen's seats and answers what the table asks about
 * it. setUserSeatInfo has to come first: it fixes ownServerSeat_, on which both seat conversions
 * rest, and takeResult finds the player's own figures through it. forgetRound then clears the
 * seats for the next round. The free functions at the end need no round: they map gold, amounts
 * and hand types to chips and text keys.
 */
#include "games/cards/holdem/holdem_round.h"

#include <algorithm>
#include <cstring>
#include <iterator>

void DezhouSeat::take(const DezhouUserInfo& info) {
  exists = info.uiIsExist != 0;
  isAudience = info.uiIsAudience != 0;
  hasToDecide = info.ucUserState != 0;
  // The name may fill its array without a closing zero, so the length is bounded by the array's
  // size.
  name.assign(info.pcName, strnlen(info.pcName, sizeof info.pcName));
  userId = info.iUserId;
  gold = info.uiUserGold;
  wager = info.uiWagerGold;
  multiple = std::min<std::uint32_t>(info.ucMultiple, 4);
}

// The player sits in the middle of the near side, the others in their order around the table.
int HoldemRound::cvtSeatIdSer2Cli(int seat) const {
  // With the player on server seat 4, server seat 0 becomes (0 - 4 + 2 + 5) % 5 = 3. The added
  // kSeats keeps the dividend from going negative.
  return 0 <= seat && seat < kSeats ? (seat - ownServerSeat_ + kOwn + kSeats) % kSeats : kBanker;
}

// The inverse for real seats: with the player on 4, screen seat 3 gives (4 + 3 + 5 - 2) % 5 = 0.
// The banker's seat has no inverse here and gives 0 too.
int HoldemRound::cvtSeatIdCli2Ser(int seat) const {
  return 0 <= seat && seat < kSeats ? (ownServerSeat_ + seat + kSeats - kOwn) % kSeats : 0;
}

bool HoldemRound::setUserSeatInfo(const DezhouUserInfo (&users)[kSeats], int userId) {
  const auto* const own = std::ranges::find(users, userId, &DezhouUserInfo::iUserId);
  // Nothing has been changed yet, so a failed call leaves the old seats as they were.
  if (own == std::end(users)) return false;
  // Must be set before the loop, because cvtSeatIdCli2Ser reads it.
  ownServerSeat_ = static_cast<int>(own - users);
  for (int seat = 0; seat < kSeats; ++seat)
    seats[static_cast<std::size_t>(seat)].take(users[cvtSeatIdCli2Ser(seat)]);
  return true;
}

void HoldemRound::forgetRound() {
  summary = {};
  hasPlayed = false;
  for (DezhouSeat& seat : seats) {
    seat.isAudience = false;
    seat.wager = seat.multiple = 0;
  }
}

// Wager and multiple are still those of the round that has ended, the gold is the new one.
void HoldemRound::takeResult(const mtDzSIResult& result) {
  for (int seat = 0; seat < kSeats; ++seat)
    if (const auto& info = result.kNewGameUserInfo[seat]; info.uiIsExist)
      seats[static_cast<std::size_t>(cvtSeatIdSer2Cli(seat))].take(info);
  hasPlayed = own().plays();
  const CardGroupInfo& banker = result.kCardGroupInfo[kBanker];
  summary.bankerType = banker.sGroupType;
  std::ranges::copy(banker.kCardInfo, summary.bankerBest);
  // Without a hand of his own the player gets only the banker's half of the summary.
  if (!isCard(result.kCardInfo[2 * ownServerSeat_])) return;
  const CardGroupInfo& group = result.kCardGroupInfo[ownServerSeat_];
  const std::int64_t wager = result.kNewGameUserInfo[ownServerSeat_].uiWagerGold;
  summary.total = result.kiUserWinGold[ownServerSeat_];
  // The rate becomes a signed number before it meets the 64-bit wager, so a rate of -2 on 1000
  // gives -2000.
  summary.bet = static_cast<std::int32_t>(result.kiUserRateBet[ownServerSeat_]) * wager;
  summary.handsel = static_cast<std::int32_t>(result.kiUserRateLottery[ownServerSeat_]) * wager;
  summary.ownType = group.sGroupType;
  summary.hasFolded = result.kNewGameUserInfo[ownServerSeat_].ucMultiple == 0;
  std::ranges::copy(group.kCardInfo, summary.ownBest);
}

// In the phases for raising, the clock goes once a player has raised; in the others, playing is
// enough.
bool HoldemRound::showsClock(int seat) const {
  const DezhouSeat& player = seats[static_cast<std::size_t>(seat)];
  return player.plays() && (player.multiple == 0 || !isAddWagerState(state));
}

bool HoldemRound::mayAdd() const {
  return own().plays() && own().wager > 0 && own().multiple == 0;
}

bool HoldemRound::everyoneLooksOn() const {
  return std::ranges::none_of(seats, &DezhouSeat::plays);
}

int HoldemRound::players() const {
  return static_cast<int>(std::ranges::count_if(seats, &DezhouSeat::exists));
}

// Richer players are offered a row that starts higher. From 600'000 on, all five chips are
// affordable. Below that a chip must be worth less than a sixth of the gold: 60'000 / 6 = 10'000
// allows 1000, 2000 and 5000, but not 10'000 itself.
WagerChoice wagerChoice(std::int64_t gold) {
  constexpr int kCosts = 6;
  const int first = gold >= 2'400'000 ? 3 : gold >= 1'200'000 ? 2 : gold >= 600'000 ? 1 : 0;
  WagerChoice choice{.affordable = 0};
  for (int i = 0; i < 5; ++i) {
    const int chip = choice.chips[static_cast<std::size_t>(i)] = first + i;
    if (first > 0 || kWagerChips[static_cast<std::size_t>(chip)] < gold / kCosts) choice.affordable = i + 1;
  }
  return choice;
}

// The smallest chip has index 0 as well, so the result alone can't tell 1000 from an unknown
// amount.
int chipIndexOf(std::uint32_t amount) {
  const auto found = std::ranges::find(kWagerChips, amount);
  return found == kWagerChips.end() ? 0 : static_cast<int>(found - kWagerChips.begin());
}

const char* getCardTypeString(int type) {
  constexpr const char* kKeys[] = {"E_CARD_GROUP_HIGH",      "E_CARD_GROUP_PAIR",     "E_CARD_GROUP_TWOPAIR",
                                   "E_CARD_GROUP_THREE",     "E_CARD_GROUP_STRAIGHT", "E_CARD_GROUP_SAMETYPE",
                                   "E_CARD_GROUP_GOURD",     "E_CARD_GROUP_FOUR",     "E_CARD_GROUP_FLUSH",
                                   "E_CARD_GROUP_ROYALFLUSH"};
  return 0 <= type && type < static_cast<int>(std::size(kKeys)) ? kKeys[type] : "";
}
