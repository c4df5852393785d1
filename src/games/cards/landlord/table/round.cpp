/*
 * Keeps one game in step with the server's messages, turning its seats into places relative to the
 * player's own seat. A deal or a restore finds that seat first, because the conversions go through
 * own_. Plays then update the hand, the counts, the unseen cards and last_, the play to beat, on
 * which leads(), standing(), playOf() and hints() rest. The player's own play is booked at once
 * and kept beside what it covered, so that confirm() can take it back.
 */
#include "games/cards/landlord/table/round.h"

#include <algorithm>
#include <numeric>

#include "games/cards/landlord/rules/hints.h"
#include "games/cards/landlord/rules/legal_plays.h"

namespace {

constexpr int kDealt = 17, kOfLandlord = 20;

}  // namespace

// Seats.

int LandlordRound::getUserIdxFromPosId(int seat) const {
  // With own_ at 2, seat 0 gives (0 - 2 + 3) % 3 = 1, the next in turn. Adding kPlayers keeps the
  // remainder from going negative.
  return 0 <= seat && seat < kPlayers ? (seat - own_ + kPlayers) % kPlayers : kNobody;
}

bool LandlordRound::sitDown(const std::array<int, kPlayers>& userIds, int userId) {
  const auto found = std::ranges::find(userIds, userId);
  if (found == userIds.end()) return false;
  own_ = static_cast<int>(found - userIds.begin());
  return true;
}

void LandlordRound::takeTurnLengths(const std::uint8_t (&bySeat)[kPlayers]) {
  for (int position = 0; position < kPlayers; ++position)
    turnLengths[static_cast<std::size_t>(position)] = bySeat[seatOf(position)];
}

// The deal.

LandlordRound::Deal LandlordRound::deal(const mtCmdDDZSICardDeal& deal, int userId) {
  const DdzCards cards = tableCards(deal.pkHandCards);
  // The checks come before any change, and sitDown() writes own_ only when it finds the player, so
  // a deal that isn't taken leaves the round as it was.
  if (state > DDZGameState::call) return Deal::ignored;
  if (deal.ucLandlordGrabId >= kPlayers || cards.size() != kDealt) return Deal::ignored;
  const auto& users = deal.kUserInfo;
  if (!sitDown({users[0].iUserId, users[1].iUserId, users[2].iUserId}, userId)) return Deal::notSeated;
  hand = cards;
  mtCardAI::SortThinkRasal(hand);
  counts.fill(kDealt);
  landlord = kNobody;
  landlordCards = {};
  last_ = beforeOwn_ = {};
  // This and the next line work by place, so sitDown() must have set own_ before.
  takeTurnLengths(deal.pucWaitingTime);
  turn = getUserIdxFromPosId(deal.ucLandlordGrabId);
  countUnseen();
  state = DDZGameState::deal;
  return Deal::dealt;
}

bool LandlordRound::fixLandlord(const mtCmdDDZSICardGrab& grab) {
  const int position = getUserIdxFromPosId(grab.ucSeatId);
  // Once a landlord is fixed a repeated message is turned away, so the three cards can't join the
  // hand twice.
  if (position == kNobody || landlord != kNobody || state > DDZGameState::call) return false;
  state = DDZGameState::call;
  landlord = turn = position;
  landlordCards = tableCards(grab.pkBottomCards);
  counts.fill(kDealt);
  counts[static_cast<std::size_t>(position)] = kOfLandlord;
  if (position == 0) {
    hand.add(landlordCards);
    mtCardAI::SortThinkRasal(hand);
  }
  // Counted afresh from the hand as it is now: 54 - 20 = 34 unseen if the player is landlord, 54 -
  // 17 = 37 if not.
  countUnseen();
  return true;
}

void LandlordRound::countUnseen() {
  constexpr std::size_t kRanks = 13;
  // A whole pack, 13 * 4 + 2 = 54 cards, from which the player's own are then taken.
  std::fill_n(unseen.begin(), kRanks, std::uint8_t{4});
  std::fill(unseen.begin() + kRanks, unseen.end(), std::uint8_t{1});
  see(hand);
}

void LandlordRound::see(const DdzCards& cards) {
  for (const mtDdzCardInfo card : cards)
    if (auto& left = unseen[card.cardValue - 1u]; left > 0) --left;
}

// Plays.

mtEDdzCardType LandlordRound::play(int position, const DdzCards& cards) {
  if (position == 0) {
    ownPlay_ = cards;
    beforeOwn_ = last_;
  }
  const mtEDdzCardType type = std::max(mtCardAI::Type(cards), kDdzNothing);
  // A pass leaves last_ alone. When both others pass, it is still the player's own play, and so
  // leads() is true for him again.
  if (type == kDdzNothing) return type;
  last_ = {position, cards};
  // The player's own cards left unseen when his hand was counted, so only the others' plays are
  // taken out here.
  if (position == 0)
    mtCardAI::Del(hand, cards);
  else
    see(cards);
  int& count = counts[static_cast<std::size_t>(position)];
  count = std::max(count - cards.size(), 0);
  return type;
}

bool LandlordRound::confirm(const DdzCards& cards) {
  if (mtCardAI::isEqual(ownPlay_, cards)) return true;
  // A pass has moved no cards and needs no undoing. Putting beforeOwn_ back relies on nobody else
  // having played since.
  if (mtCardAI::Type(ownPlay_) > kDdzNothing) {
    hand.add(ownPlay_);
    mtCardAI::SortThinkRasal(hand);
    counts[0] = hand.size();
    last_ = beforeOwn_;
  }
  return false;
}

bool LandlordRound::hasBegun() const {
  // Full hands make 17 + 17 + 20 = 54 once the landlord is fixed, so a single card played leaves
  // 53.
  return std::accumulate(counts.begin(), counts.end(), 0) < 2 * kDealt + kOfLandlord;
}

DdzCards LandlordRound::playOf(const DdzCards& selected) const {
  if (selected.empty()) return {};
  const auto plays = leads() ? mtCardAI::First(selected) : mtCardAI::Follow(selected, standing());
  // The play must use up the selection: if three cards are selected and only two of them make a
  // play, nothing is returned.
  const auto whole = [&](const DdzCards& play) { return play.size() == selected.size(); };
  const auto found = std::ranges::find_if(plays, whole);
  return found == plays.end() ? DdzCards() : *found;
}

bool LandlordRound::canBeat() const {
  return leads() || !mtCardAI::Follow(hand, standing()).empty();
}

std::vector<DdzCards> LandlordRound::hints() const {
  return hintsFor(hand, standing());
}

// The end, and coming back.

LandlordResult LandlordRound::over(const mtCmdDDZSICardOver& record) {
  state = DDZGameState::end;
  LandlordResult result{.wasLandlord = landlord == 0,
                        .springs = record.ucIsSpring,
                        .bombs = record.ucBombNum,
                        .grabs = record.ucGrabLandrodTimes,
                        .rockets = record.ucRocketNum,
                        .multiple = record.iTimes,
                        .goldWon = record.kSeat[own_].iGoldWined,
                        .gold = record.kSeat[own_].iGold};
  const auto isOut = [](const mtDDzOverSeatInfo& seat) { return seat.ucCardNum == 0; };
  const auto* const first = std::ranges::find_if(record.kSeat, isOut);
  if (first == std::end(record.kSeat)) {  // the server has broken the game off
    result.won = result.goldWon > 0;
    return result;
  }
  const int winner = getUserIdxFromPosId(static_cast<int>(first - record.kSeat));
  // With landlord 1 and winner 2 the player wins as the other farmer; with landlord 0 and winner 2
  // he loses.
  result.won = winner == 0 || (landlord != 0 && landlord != winner);
  for (int position = 1; position < kPlayers; ++position) {
    const auto at = static_cast<std::size_t>(position);
    if (position != winner) result.left[at] = tableCards(record.kSeat[seatOf(position)].kCards);
    counts[at] = result.left[at].size();
  }
  return result;
}

bool LandlordRound::restore(const mtCmdDDZCRRestore& record, int userId) {
  const auto& seats = record.kSeat;
  if (!sitDown({seats[0].kUserInfo.iUserId, seats[1].kUserInfo.iUserId, seats[2].kUserInfo.iUserId}, userId))
    return false;
  hasCardCounter = record.ucHasCardDevice == 1;
  // The unseen cards come from the record, since the hand alone can't tell what has been played
  // already.
  std::copy_n(record.aucRestoreExt, unseen.size(), unseen.begin());
  hand = tableCards(seats[own_].kCards);
  mtCardAI::SortThinkRasal(hand);
  for (int position = 0; position < kPlayers; ++position) {
    const mtDdzRestoreSeatInfo& seat = seats[seatOf(position)];
    counts[static_cast<std::size_t>(position)] = std::min<int>(seat.ucCardNum, kOfLandlord);
    turnLengths[static_cast<std::size_t>(position)] = seat.ucWaitingTime;
  }
  turn = getUserIdxFromPosId(record.cWaitSeatId);
  state = record.ucDeskStatus == kDdzCalling ? DDZGameState::call : DDZGameState::play;
  if (state == DDZGameState::call) return true;
  landlord = getUserIdxFromPosId(record.cLandlordSeatId);
  landlordCards = tableCards(record.pkBottomCards);
  if (turn == kNobody) return true;
  const DdzCards one = tableCards(record.pkCardOutLastOne), two = tableCards(record.pkCardOutLastTwo);
  last_ = {turn, {}};  // leads, unless one of the two others has played
  if (mtCardAI::Type(two) > kDdzNothing) last_ = {(turn + 1) % kPlayers, two};
  // The order matters, as the later play must win: with turn 0, two belongs to place 1 and one to
  // place 2, which played after it.
  if (mtCardAI::Type(one) > kDdzNothing) last_ = {(turn + 2) % kPlayers, one};
  return true;
}
