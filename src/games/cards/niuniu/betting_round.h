// The course of the bull-poker table, without its show: when bets are taken, what the player has bet and can
// bet, and what a deal brings him. The server's messages and a tick each second move it.
#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "games/cards/niuniu/niu_hands.h"
#include "net/protocol/arcade.h"

enum class PlayStatus : int {
  bet = 0,     // bets are taken
  stop = 1,    // no more; the cards are awaited
  deal = 2,    // they are on the table
  result = 3,  // who has won is paid
  leave = 4,   // the server doesn't let the player play on
  wait = 5,    // for the next bets
};

// A deal as the table shows it: the banker's hand first.
struct NiuDeal {
  std::array<NiuHand, 5> hands{};
  std::array<int, 5> types{};
  std::array<std::int32_t, kNiuAreas> rates{};  // above 0: pays so many times the bet; below: takes them
  std::array<std::int32_t, kNiuAreas> bets{};   // the player's
  std::int64_t gold = 0;                        // of the player, when all is settled
  std::array<std::int32_t, kNiuAreas> tableBets{};
  std::int64_t bankerResult = 0;
  std::vector<mtNNWinner> winners;

  NiuDeal() = default;
  explicit NiuDeal(const mtPtclNNResult_broadcast& record);
  std::int64_t net() const;                          // what the player has won or lost
  std::int64_t beyondStake(std::size_t area) const;  // a hand can lose more than what lies there
};

class BettingRound {
 public:
  static constexpr std::array<int, 5> kChips{200, 1000, 5000, 10000, 100000};
  using Amounts = std::array<std::int32_t, kNiuAreas>;

  PlayStatus status = PlayStatus::wait;
  bool isFirstPending = true;  // no betting has begun since the player came
  int countdown = 0;           // seconds
  Amounts totals{};            // everybody's bets
  NiuDeal deal;

  // Of each second. `lost`: the server has missed its turn three times.
  enum class Tick { stays, changes, lost };
  Tick tick();
  void enter(PlayStatus next);
  bool takesBets() const { return status == PlayStatus::bet && !isFirstPending && !cardsArrived_; }

  // The first answer of the table. True: bets are running, and the player looks on; else an old deal shows.
  bool join(const mtPtclNNEnter_resp& table);
  void moneyCame(const mtPtclNNMoney_broadcast& money);
  void toldHowLong(const mtPtclNNEnter_resp& table);  // until the next bets, which are late
  void waitAnew() { waitTicks_ = 0; }                 // the server can't have missed its turn yet
  void cardsCame(const NiuDeal& dealt);

  // Chips.
  int activeChip() const { return activeChip_; }  // 0: the player can't pay for any
  int dearestChip() const { return dearestChip_; }
  void pick(int chip, std::int64_t gold);
  void updateCurAndMaxBet(std::int64_t gold);

  // Bets. Automatic betting repeats them in each phase, until one has ended without any.
  void book(std::size_t area, std::int32_t amount);
  const Amounts& ownBets() const { return ownBets_; }
  std::int64_t ownPhaseBet() const { return ownPhaseBet_; }
  bool isAutoBet() const { return isAutoBet_; }
  bool switchAutoBet(bool on);                     // false: there is nothing to repeat yet
  Amounts takeAutoBets();                          // those to be placed now; only once in a phase
  void connectionLost() { areRepeated_ = false; }  // and has perhaps taken them along

  // What of the totals is seen already: it grows while bets are taken.
  float revealFraction();
  std::int32_t shownTotal(std::size_t area, float fraction) const;

 private:
  bool takesBetsLonger() const;
  int getBetRate(int divisor, std::int64_t gold) const;

  int restTime_ = 0, waitTicks_ = 0;
  bool cardsArrived_ = false, nextPhase_ = false, isRevealed_ = false;
  bool hasMissedDeal_ = false;  // another one came before the last was shown
  int activeChip_ = 0, pickedChip_ = 0, dearestChip_ = 0;
  Amounts ownBets_{}, autoBets_{};
  bool isAutoBet_ = false, areRepeated_ = false;
  std::int64_t ownPhaseBet_ = 0;
};
