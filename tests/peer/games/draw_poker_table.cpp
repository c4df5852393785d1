/*
 * A round moves step_ forward: `deal` takes the bet, `change` replaces cards, `addSixth` fixes
 * prize_, and `guess` can stake that prize again and again. The three after `deal` ignore a
 * request that comes at the wrong step, without an answer. A prize stays outside the gold until
 * `leave` pays it out or a guess moves part of it, and while there is one no new hand is dealt.
 */
#include "tests/peer/games/draw_poker_table.h"

#include <algorithm>
#include <bit>
#include <limits>

#include "games/arcade/drawpoker/hand_types.h"

namespace peer {
namespace {

constexpr std::int16_t kLevels[] = {100, 200, 500, 1000, 2000, 5000};

}  // namespace

void DrawPokerTable::hear(const Message& request) {
  switch (commandOf(request)) {
    case E_CMD_FL_SC_LOGIN:
      return enter();
    case E_CMD_FL_SC_BET:
      return deal(request.as<mtCmdSCCIBet>().sBet);
    case E_CMD_FL_SC_CHANGE:
      return change(request.as<mtCmdSCCIChange>().ucKeepMask);
    case E_CMD_FL_SC_APPEND_BUY:
      return addSixth(request.as<mtCmdSCCIAppendBuy>().ucIsBuy != 0);
    case E_CMD_FL_SC_COMPARE:
      return guess(request.as<mtCmdSCCICompare>());
    case E_CMD_FL_SC_RESTORE:
      return restore();
    case E_CMD_FL_SC_LEAVE:
      return leave();
    default:
      return hasNoAnswer(request);
  }
}

void DrawPokerTable::leave() {
  // `stake` depends on step_ and prize_, so it is paid out before both are reset. A player who
  // leaves in the middle of a hand gets what his present cards pay.
  earnGold(stake());
  prize_ = 0;
  step_ = Step::betting;
}

std::optional<SixHand> DrawPokerTable::ownHand() const {
  // Before the first deal hand_ is empty, and this check keeps the copy below from reading it.
  if (isOver()) return std::nullopt;
  SixHand hand{.type = handType_};
  std::copy_n(hand_.begin(), hand.cards.size(), hand.cards.begin());
  return hand;
}

// Also by a hand that he has not finished.
std::int64_t DrawPokerTable::stake() const {
  return step_ == Step::keeping || step_ == Step::offered ? handPays() : prize_;
}

std::int64_t DrawPokerTable::handPays() const {
  return std::int64_t{bet_} * sixHandPays(handType_);
}

void DrawPokerTable::enter() {
  mtCmdSCCRLogin table{.ucRecordNum = static_cast<std::uint8_t>(record_.size()),
                       .sResult = OK,
                       .sBet = kLevels[0],
                       .iGold = static_cast<std::int32_t>(gold())};
  std::ranges::copy(record_, table.pkRecordCards);
  std::ranges::copy(kLevels, table.asBetLevels);
  answer(E_CMD_FL_SC_LOGIN, table);
}

mtSCCard DrawPokerTable::draw() {
  // The drawn card trades places with the last and is cut off, so no card comes twice. A round
  // draws at most 5 + 5 + 1 of the 53, so the deck can't run out.
  std::swap(deck_[static_cast<std::size_t>(random_.below(static_cast<int>(deck_.size())))], deck_.back());
  const mtSCCard card = deck_.back();
  deck_.pop_back();
  return card;
}

void DrawPokerTable::deal(int bet) {
  mtCmdSCCRBet reply{.sResult = OK};
  const bool isAllowed = isOver() && std::ranges::count(kLevels, bet) > 0;
  if (!isAllowed || bet > gold()) {
    reply.sResult = isAllowed ? FAIL_GOLD_NOT_ENOUGH : FAIL_SYSTEM;
    return answer(E_CMD_FL_SC_BET, reply);
  }
  deck_ = {{1, kGhost}};
  for (std::uint8_t suit = 1; suit <= 4; ++suit)
    for (std::uint8_t number = 2; number <= 14; ++number) deck_.push_back({suit, number});
  hand_.resize(5);
  std::ranges::generate(hand_, [this] { return draw(); });
  bet_ = bet;
  keepMask_ = 0;
  earnGold(-bet);
  step_ = Step::keeping;
  handType_ = sixHandType(hand_);
  reply.ucHandType = static_cast<std::uint8_t>(handType_);
  std::ranges::copy(hand_, reply.pkCards);
  answer(E_CMD_FL_SC_BET, reply);
}

// The new cards stand at the end of the answer.
void DrawPokerTable::change(int keepMask) {
  if (step_ != Step::keeping) return;
  mtCmdSCCRChange changed{};
  keepMask_ = keepMask & kKeepAll;
  // With places 0 and 3 kept, next starts at 2, and the new cards of places 1, 2 and 4 go to
  // pkCards[2] to [4], while hand_ holds them in their real places. The entries of the kept cards
  // stay zero.
  int next = std::popcount(static_cast<unsigned>(keepMask_));
  for (int i = 0; i < 5; ++i)
    if (!(keepMask_ & keepBit(i))) changed.pkCards[next++] = hand_[static_cast<std::size_t>(i)] = draw();
  step_ = Step::offered;
  handType_ = sixHandType(hand_);
  changed.ucHandType = static_cast<std::uint8_t>(handType_);
  reply(changed);
}

void DrawPokerTable::addSixth(bool buys) {
  if (step_ != Step::offered) return;
  // A player who can't pay is treated as one who declines. The sixth card is drawn and shown
  // either way, but counts for the hand only if a second bet has paid for it; the prize is still
  // reckoned from one bet_.
  const bool canPay = buys && gold() >= bet_;
  const mtSCCard sixth = draw();
  if (canPay) {
    earnGold(-bet_);
    hand_.push_back(sixth);
  }
  handType_ = sixHandType(hand_);
  prize_ = handPays();
  if (!canPay) hand_.push_back(sixth);
  step_ = Step::prize;
  reply(mtCmdSCCRAppendBuy{.ucHandType = static_cast<std::uint8_t>(handType_),
                           .pkBuyCard = sixth,
                           .iWinGold = static_cast<std::int32_t>(prize_)});
}

void DrawPokerTable::guess(const mtCmdSCCICompare& request) {
  constexpr int kMiddle = 8;  // it never comes
  constexpr std::int64_t kMost = std::numeric_limits<std::int32_t>::max();
  const std::int64_t stake = request.iGuessGold;
  // With a prize of 300 up to 600 can be staked: 100 sends 200 to the gold, 600 takes 300 from it.
  // At prize 0 each stake exceeds the limit, so a lost guess is the last.
  if (step_ != Step::prize || stake <= 0 || stake > 2 * prize_ || stake - prize_ > gold()) return;
  const bool isBig = random_.below(2);
  const auto number =
      static_cast<std::uint8_t>(isBig ? kMiddle + 1 + random_.below(6) : 2 + random_.below(6));
  guessed_ = {static_cast<std::uint8_t>(1 + random_.below(4)), number};
  earnGold(prize_ - stake);
  // Doubling ends at the 32-bit maximum, the most that iWinGold can hold.
  prize_ = isBig == (request.ucGuessBig != 0) ? std::min(2 * stake, kMost) : 0;
  record_.push_back(guessed_);
  if (record_.size() > 10) record_.pop_front();
  reply(mtCmdSCCRCompare{.pkGuessCard = guessed_, .iWinGold = static_cast<std::int32_t>(prize_)});
}

void DrawPokerTable::restore() {
  // After `leave` hand_ still holds the old cards, so the count is 0 then and none are copied.
  mtCmdSCCRRestore table{.ucHandNum = static_cast<std::uint8_t>(step_ == Step::betting ? 0 : hand_.size()),
                         .ucRecordNum = static_cast<std::uint8_t>(record_.size()),
                         .ucGameState = static_cast<std::uint8_t>(step_),
                         .ucKeepMask = static_cast<std::uint8_t>(keepMask_),
                         .pkGuessCard = guessed_,
                         .sResult = OK,
                         .sBet = static_cast<std::int16_t>(bet_),
                         .iGold = static_cast<std::int32_t>(gold()),
                         .iWinGold = static_cast<std::int32_t>(prize_)};
  std::copy_n(hand_.begin(), table.ucHandNum, table.pkCards);
  std::ranges::copy(record_, table.pkRecordCards);
  reply(table);
}

}  // namespace peer
