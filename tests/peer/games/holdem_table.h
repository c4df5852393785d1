// The server of hold'em: two to four others sit down with the player, and each plays against the banker.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "core/random.h"
#include "tests/peer/games/holdem_hands.h"
#include "tests/peer/games/table.h"

namespace peer {

class HoldemTable : public Table {
 public:
  explicit HoldemTable(Place place);

  void hear(const Message& request) override;
  void advance(double seconds) override;
  void leave() override;

 private:
  static constexpr int kSeats = 5, kNoSeat = 255;
  enum class Phase { empty, ready, wager, add1, add2, add3 };
  struct Seat {
    std::string name;  // empty: nobody
    int userId = 0;
    std::int64_t gold = 0;
    std::uint32_t wager = 0;
    int multiple = 0;
    bool looksOn = false, mustDecide = false;
    double thinks = 0;
    std::array<CardInfo, 2> cards{};
    bool plays() const { return !name.empty() && !looksOn && wager > 0; }
  };

  // The player.
  void login();
  void sitDown();
  template <class Reply, class Done>
  void answer(Reply reply, bool isAllowed, Done done);
  bool isAsked(Phase phase) const { return phase_ == phase && own().mustDecide; }

  // The round. Every choice is told to all; the last one opens the next phase.
  void open(Phase phase, double shown, double time);
  bool isDecided() const;
  void choose(int seat);  // by himself, or for who doesn't
  void ready(int seat);
  void wager(int seat, std::uint32_t gold);
  void addWager(int seat, int multiple);
  void startWager(int seat);
  void deal();
  void endPhase(int seat, int multiple);
  double payOut(mtDzSIResult& result);
  void countSilence();

  // The others.
  void addOther();
  void come();
  void go(int seat);
  std::uint32_t chooseWager(const Seat& seat);
  int chooseMultiple(int seat);

  DezhouUserInfo user(int seat) const;
  Seat& at(int seat) { return seats_[static_cast<std::size_t>(seat)]; }
  const Seat& at(int seat) const { return seats_[static_cast<std::size_t>(seat)]; }
  const Seat& own() const { return at(own_); }
  int players() const;
  int openCards() const { return phase_ == Phase::add1 ? 0 : phase_ == Phase::add2 ? 3 : 5; }
  int phaseNumber() const;

  Random random_;
  std::array<Seat, kSeats> seats_;
  std::array<CardInfo, 5> base_{};
  std::array<CardInfo, 2> banker_{};
  Phase phase_ = Phase::empty;
  double total_ = 0, left_ = 0;
  int own_ = 0, silentRounds_ = 0;
  bool hasLeft_ = false, hasSpoken_ = false;
};

}  // namespace peer
