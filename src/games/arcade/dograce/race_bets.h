// What the player has staked on a race. Each bet waits for its reply, which comes before the answer to whatever
// is asked later. A lost connection takes replies along: then the table tells what has been placed.
#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "games/arcade/dograce/race_rules.h"
#include "net/protocol/races.h"

class RaceBets {
 public:
  using Stakes = std::array<std::int64_t, kDogPairs>;
  enum class Repeat { nothing, hasBet, possible };

  void sent(int pair, int stake);
  int confirmed(int pair);  // what it cost: the oldest one on this pair; 0 for none
  void refused(int pair);

  void connectionLost();
  std::int64_t settle(const mtCmdDRCRLogin& table);  // what of those without a reply has been placed

  void raceIsDecided() { last_ = own_; }
  void nextRound();
  Stakes takeRepeat();  // bets again what was bet last

  const Stakes& own() const { return own_; }
  const Stakes& last() const { return last_; }
  std::int64_t ownTotal() const { return sumOf(own_); }
  Repeat repeat() const { return repeat_; }
  static std::int64_t sumOf(const Stakes& stakes);

 private:
  struct Bet {
    int pair, stake;
    bool isLost = false;  // its reply
  };
  int take(int pair);

  Stakes own_{}, last_{};
  std::vector<Bet> sent_;
  Repeat repeat_ = Repeat::nothing;
};
