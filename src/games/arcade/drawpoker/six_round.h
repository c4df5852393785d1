// A round of draw poker: five cards of which some are changed once, a sixth one that can be bought, and a
// prize that can be collected, or doubled and lost. Only the first answer names the player's gold; from there
// on it is reckoned.
#pragma once

#include <array>
#include <cstdint>
#include <deque>

#include "games/arcade/drawpoker/keep_rules.h"
#include "net/protocol/races.h"

class SixRound {
 public:
  enum class GameStatus {
    bet = 0,      // the bet can be chosen and the round started
    keep = 1,     // five cards lie on the table
    offer = 2,    // a sixth one can be bought
    prize = 5,    // to be collected or doubled
    compare = 8,  // the stake can be changed, then it is big or small
  };
  enum class Waits { none, enter, deal, change, sixth, guess, restore };

  GameStatus status = GameStatus::bet;
  Waits waits = Waits::enter;
  bool isShowing = false;  // the end of a step: nothing can be pressed
  SixHand hand;
  mtSCCard sixth{}, guessed{};
  std::deque<mtSCCard> record;  // of guesses, at most ten
  int keepFlag = 0;
  bool hasBought = false;     // the last sixth card that was offered
  bool isCollecting = false;  // the server doesn't answer that; until its next word he may still have to

  bool isFree() const { return waits == Waits::none && !isShowing; }
  // No round is going on, and surely not for the server either.
  bool isSettled() const {
    const bool isAsked = waits == Waits::deal || waits == Waits::restore;
    return status == GameStatus::bet && !isAsked && !isCollecting;
  }
  bool may(GameStatus when) const { return isFree() && status == when; }

  // The bet.
  const std::array<int, 6>& levels() const { return levels_; }  // 0: not offered
  int lowest() const;
  int bottomBet() const { return bet_; }
  void setBottomBet(int bet) { bet_ = bet; }

  // Replies. False: refused.
  bool enter(const mtCmdSCCRLogin& reply);
  bool deal(const mtCmdSCCRBet& reply);
  void change(const mtCmdSCCRChange& reply);
  void addSixth(const mtCmdSCCRAppendBuy& reply);
  void guess(const mtCmdSCCRCompare& reply);
  bool restore(const mtCmdSCCRRestore& reply);
  bool isAsTold(const mtCmdSCCRRestore& reply) const;  // it would change nothing

  // Presses.
  void toggleKeep(int card) { keepFlag ^= keepBit(card); }
  void startCompare();
  bool setCompareGoldsNum(bool up, bool longPress);
  std::int64_t collect();  // what the player gets
  void reset();

  std::int64_t gold() const { return gold_; }        // in the purse
  void setGold(std::int64_t gold) { gold_ = gold; }  // it has changed elsewhere
  std::int64_t shownGold() const { return gold_ - (status == GameStatus::compare ? stake_ - prize_ : 0); }
  std::int64_t prize() const { return prize_; }
  std::int64_t stake() const { return status == GameStatus::compare ? stake_ : prize_; }

 private:
  void takeRecord(const mtSCCard* cards, int count);

  std::array<int, 6> levels_{};
  int bet_ = 0;
  std::int64_t gold_ = 0, prize_ = 0, stake_ = 0;
};
