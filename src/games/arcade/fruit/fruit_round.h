// A round at the fruit machine: the coins on the table, the win that waits, and what may be done now. The
// player's purse is as the server has booked it; what he sees of it is less what is held back here.
#pragma once

#include <array>
#include <cstdint>

#include "games/arcade/fruit/fruit_rules.h"
#include "net/protocol/arcade.h"

class FruitRound {
 public:
  enum class State { none = 0, betting = 1, running = 2, won = 3, guessing = 4, over = 5 };
  enum class Start { nothing, noBet, tooLittleGold, plays, collects, ends };
  enum class Reply { shown, otherBets, unknown };

  State state = State::none;
  std::array<int, kFruits> bets{};  // units; of the last round while the state is `over`
  FruitLuck luck;
  int stop = 0;
  bool isAsking = false;  // the server: nothing can be staked meanwhile

  int multiple() const { return multiple_; }
  int unit() const { return kFruitUnits[static_cast<std::size_t>(multiple_ - 1)]; }
  std::int64_t getWagerTotalNum() const;
  std::int64_t held() const;  // coins on the table, or a win that is still to be collected
  std::int64_t shownWin() const;

  // Betting. `gold` is the purse.
  bool mayBet() const { return !isAsking && (state == State::betting || state == State::over); }
  bool setMultiple(int multiple);
  bool bet(int fruit, std::int64_t gold);
  bool betAll(std::int64_t gold);  // false: too little gold
  void resetWager();
  Start start(std::int64_t gold) const;

  mtPtclFruitMachine_invoke request() const;
  Reply take(const mtPtclFruitMachine_resp& reply);
  void shown() { state = win_ > 0 ? State::won : State::over; }  // the win, or that there is none

  std::int64_t collect();  // what is to be counted; then `shown`

  // The guess: double or halve what is at stake, then big or small.
  std::int64_t getGuessNumWager() const;
  bool doubleWager(std::int64_t gold);
  bool halveWager();
  mtPtclGuessNum_invoke guess(bool big);
  enum class Guess { won, again, lost };
  bool take(const mtPtclGuessNum_resp& reply);  // false: a number that there isn't
  Guess guessed();                              // the number has been shown
  int number() const { return number_; }

 private:
  bool canPay(std::int64_t coins, std::int64_t gold) const { return gold - held() >= coins; }

  int multiple_ = 1, level_ = 0, number_ = 0;
  std::int64_t win_ = 0, staked_ = 0;
  bool guessedBig_ = false;
};
