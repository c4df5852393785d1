// The competitions that the hall brings players together for: the duel, and the hands of the poker room.
#pragma once

#include <array>
#include <vector>

#include "tests/peer/fishing/matches.h"

namespace peer {

// What a room costs in chips, and what its winner gets.
std::uint32_t entryOf(int roomId);
std::uint32_t prizeOf(int roomId, int players);

// Of two hands: by rank, then by the cards that make it.
bool isBetter(const std::vector<mtCompPokerIt>& hand, const std::vector<mtCompPokerIt>& other);

class Duel final : public QuickMatch {
 public:
  using QuickMatch::QuickMatch;
  void catches(int seat,
               const std::vector<Catch>& fish) override;  // each fifth begins a time of double points

 private:
  void tick() override;
  void tellResult() override;
  mtGoodsVal prizeOf(int place) const override;

  std::array<int, kAllSeats> hauls_{};
};

class PokerMatch final : public QuickMatch {
 public:
  PokerMatch(DeskCore& desk, Shots& shots);

  void catches(int seat, const std::vector<Catch>& fish) override;  // some leave a card
  void select(const mtCompPokerIt& card) override;
  void tellAgain() override;

 private:
  struct Lying {
    mtCompPokerIt card;
    double end = 0;  // when it has faded
  };

  void tick() override;
  void tellResult() override;
  bool isBefore(int seat, int other) const override;
  mtGoodsVal prizeOf(int place) const override;
  void drop(int seat, std::uint32_t fish);
  void take(int seat, const mtCompPokerIt& card);
  void tellDeck() const;
  void expire();
  bool hasFinished(int seat) const;

  std::vector<mtCompPokerIt> deck_;
  std::array<std::vector<Lying>, kAllSeats> table_;
};

}  // namespace peer
