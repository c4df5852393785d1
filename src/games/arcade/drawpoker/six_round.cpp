/*
 * Holds the state of a round and reckons it on from each reply. deal(), change() and addSixth()
 * lead from bet through keep and offer to prize; startCompare() opens the guess, and restore() can
 * set the status straight to what the table reports. Replies clear waits even when they are
 * refusals. Money leaves gold_ when a reply arrives, not at the press, so bet_, keepFlag and
 * hasBought must still be what they were when the request went out.
 */
#include "games/arcade/drawpoker/six_round.h"

#include <algorithm>
#include <bit>
#include <limits>
#include <utility>

#include "games/arcade/drawpoker/hand_types.h"

namespace {

// Bets above 32767 arrive as negative numbers: -25536 becomes 40000.
constexpr int unsignedOf(std::int16_t bet) {
  return static_cast<std::uint16_t>(bet);
}

}  // namespace

// The first level if it is offered, else the smallest one that is: {0, 500, 200} gives 200. 0
// means that none is offered.
int SixRound::lowest() const {
  int lowest = 0;
  for (const int level : levels_)
    if (level > 0 && (lowest == 0 || level < lowest)) lowest = level;
  return levels_[0] > 0 ? levels_[0] : lowest;
}

void SixRound::takeRecord(const mtSCCard* cards, int count) {
  record.assign(cards, cards + std::clamp(count, 0, 10));
  std::erase_if(record, [](const mtSCCard& card) { return !isSixCard(card); });  // places still empty
}

bool SixRound::enter(const mtCmdSCCRLogin& reply) {
  waits = Waits::none;
  isCollecting = false;
  if (reply.sResult != OK) return false;
  gold_ = reply.iGold;
  std::ranges::transform(reply.asBetLevels, levels_.begin(),
                         [](std::int16_t level) { return unsignedOf(level); });
  takeRecord(reply.pkRecordCards, reply.ucRecordNum);
  // Read before reset(), which puts bet_ back to lowest(). It survives only if the new levels
  // still have it; otherwise the server's bet counts, and without that the lowest.
  const int chosen = bet_;  // before a lost connection
  reset();
  if (chosen > 0 && std::ranges::count(levels_, chosen) > 0)
    bet_ = chosen;
  else if (reply.sBet != 0)
    bet_ = unsignedOf(reply.sBet);
  return true;
}

bool SixRound::deal(const mtCmdSCCRBet& reply) {
  waits = Waits::none;
  isCollecting = false;
  if (reply.sResult != OK) return false;
  gold_ -= bet_;
  std::ranges::copy(reply.pkCards, hand.cards.begin());
  hand.type = static_cast<std::int8_t>(reply.ucHandType);
  keepFlag = getKeepFlagByRule(hand);
  status = GameStatus::keep;
  return true;
}

// The new cards are the last ones of the answer.
void SixRound::change(const mtCmdSCCRChange& reply) {
  waits = Waits::none;
  // The number of kept cards, which is where the new ones begin. With keepFlag 26 (11010) two
  // cards go, so next is 3, and positions 2 and 4 take pkCards[3] and pkCards[4].
  int next = 5 - std::popcount(static_cast<unsigned>(~keepFlag & kKeepAll));
  for (int i = 0; i < 5; ++i)
    if (!(keepFlag & keepBit(i))) hand.cards[static_cast<std::size_t>(i)] = reply.pkCards[next++];
  hand.type = static_cast<std::int8_t>(reply.ucHandType);
  status = GameStatus::offer;
}

void SixRound::addSixth(const mtCmdSCCRAppendBuy& reply) {
  waits = Waits::none;
  if (hasBought) gold_ -= bet_;
  sixth = reply.pkBuyCard;
  hand.type = static_cast<std::int8_t>(reply.ucHandType);
  prize_ = std::max(reply.iWinGold, 0);
  status = GameStatus::prize;
}

// The guess.

void SixRound::startCompare() {
  stake_ = prize_;
  status = GameStatus::compare;
}

// Between the lowest bet and twice the prize; the difference is the player's.
bool SixRound::setCompareGoldsNum(bool up, bool longPress) {
  constexpr int kLongStep = 100;
  constexpr std::int64_t kMost = std::numeric_limits<std::int32_t>::max();  // that can be sent
  const std::int64_t step = longPress ? kLongStep : lowest(), before = stake_;
  if (prize_ <= 0 || (up && shownGold() <= step)) return false;
  // With a prize of 300, a lowest bet of 200 and enough gold, going up gives 500, then 600, then
  // false. On the way down a stake already below the lowest bet stays as it is.
  stake_ = up ? std::min({stake_ + step, 2 * prize_, kMost})
              : std::max(stake_ - step, std::min<std::int64_t>(lowest(), stake_));
  return stake_ != before;
}

void SixRound::guess(const mtCmdSCCRCompare& reply) {
  waits = Waits::none;
  // Comes before prize_ is overwritten. A stake of 500 on a prize of 300 takes 200 from the purse;
  // a stake of 200 puts 100 back.
  gold_ -= stake_ - prize_;
  guessed = reply.pkGuessCard;
  prize_ = stake_ = std::max(reply.iWinGold, 0);
  if (isSixCard(guessed)) record.push_back(guessed);
  while (record.size() > 10) record.pop_front();
}

std::int64_t SixRound::collect() {
  // Comes to gold_ + prize_ with or without a guess: for 1000, a prize of 300 and a stake of 500
  // it is 800 + 500. Both terms need the amounts that are cleared below.
  gold_ = shownGold() + stake();
  const std::int64_t coins = stake();
  isCollecting = true;
  prize_ = stake_ = 0;
  return coins;
}

void SixRound::reset() {
  status = GameStatus::bet;
  hand = {};
  sixth = guessed = {};
  keepFlag = 0;
  prize_ = stake_ = 0;
  bet_ = lowest();
}

// What the table says counts; marks that the player has set stay.
bool SixRound::restore(const mtCmdSCCRRestore& reply) {
  enum { kBetting = 3, kKeeping = 4, kOffered = 5, kPrize = 6 };
  waits = Waits::none;
  isCollecting = false;
  if (reply.sResult != OK || reply.ucGameState < kBetting || reply.ucGameState > kPrize) return false;
  gold_ = reply.iGold;
  takeRecord(reply.pkRecordCards, reply.ucRecordNum);
  const int marks = status == GameStatus::keep && reply.ucGameState == kKeeping ? keepFlag : reply.ucKeepMask;
  const bool hasNoPrize = reply.ucGameState == kPrize && reply.iWinGold <= 0;
  // The player still has to see which sixth card has brought him nothing.
  if (reply.ucGameState == kBetting || (hasNoPrize && status != GameStatus::offer)) {
    const int chosen = status == GameStatus::bet ? bet_ : 0;  // the table hears of it with the deal
    reset();
    if (chosen > 0) bet_ = chosen;
    return true;
  }
  const GameStatus reached = reply.ucGameState == kKeeping   ? GameStatus::keep
                             : reply.ucGameState == kOffered ? GameStatus::offer
                             : status == GameStatus::compare ? GameStatus::compare
                                                             : GameStatus::prize;
  if (reply.sBet != 0) bet_ = unsignedOf(reply.sBet);
  std::copy_n(reply.pkCards, std::min<int>(reply.ucHandNum, 5), hand.cards.begin());
  if (reply.ucHandNum > 5) sixth = reply.pkCards[5];
  const bool countsSixth = reply.ucGameState == kPrize && hasBought;
  // The answer doesn't name it; the one that has brought him here did.
  if (reached != status) hand.type = sixHandType({reply.pkCards, countsSixth ? 6U : 5U});
  keepFlag = marks & kKeepAll;
  // This hand is new to the player, so he gets the suggestion that deal() would have given.
  // hand.type has to be set by then.
  if (status == GameStatus::bet && reply.ucGameState == kKeeping) keepFlag = getKeepFlagByRule(hand);
  prize_ = stake_ = std::max(reply.iWinGold, 0);
  // Comes last, since the lines above still compare with the old status.
  status = reached;
  return true;
}

bool SixRound::isAsTold(const mtCmdSCCRRestore& reply) const {
  const auto faceOf = [](const mtSCCard& card) { return std::pair(card.ucType, card.ucValue); };
  // Tried on a copy, so nothing changes here. The sixth card, the marks and the bet aren't
  // compared.
  SixRound told = *this;
  return told.restore(reply) && told.status == status && told.gold_ == gold_ && told.prize_ == prize_ &&
         std::ranges::equal(told.hand.cards, hand.cards, {}, faceOf, faceOf);
}
