// Which of the 54 cards are there. The hints think in such groups: one number each, so that a hand can be
// taken apart in many ways. Values: 0 to 11 are the ranks 3 to A, 12 is the 2, 13 and 14 are the jokers.
#pragma once

#include <bit>
#include <cstdint>
#include <vector>

#include "games/cards/landlord/rules/card_list.h"

class CardsGroup {
 public:
  using Groups = std::vector<CardsGroup>;
  static constexpr int kHighestInRun = 11, kHighestRank = 12, kSmallJoker = 13, kBigJoker = 14;

  constexpr CardsGroup() = default;
  explicit CardsGroup(const DdzCards& cards);     // a wildcard is the rank that it bears
  DdzCards cards(int laizi = kNoWildcard) const;  // ascending; those of this rank are wild

  constexpr int size() const { return std::popcount(cards_); }
  constexpr bool empty() const { return cards_ == 0; }
  constexpr bool operator==(const CardsGroup&) const = default;
  constexpr bool IsContain(CardsGroup group) const { return (group.cards_ & ~cards_) == 0; }
  constexpr int GetValueCardNum(int value) const { return std::popcount(cards_ & maskOf(value)); }
  int lowest() const;  // values; -1 when it is empty
  int highest() const;

  constexpr void Add(CardsGroup group) { cards_ |= group.cards_; }
  constexpr void Delete(CardsGroup group) { cards_ &= ~group.cards_; }
  constexpr void DeleteValueAllCards(int value) { cards_ &= ~maskOf(value); }
  bool AddValue(
      int value);  // one more of a rank, of the first suit that is free; false when all four are there

  // Parts of it, always the first suits.
  CardsGroup ofValue(int value, int count) const;
  CardsGroup lowestCards(int count) const;
  CardsGroup common(CardsGroup group) const;

  // All groups of a kind, lowest first.
  Groups SeekSingle() const;  // one card of each value
  Groups SeekPair() const { return seek(2); }
  Groups SeekTriple() const { return seek(3); }
  Groups SeekBomb() const { return seek(4); }
  CardsGroup SeekRocket() const;
  Groups SeekSingleStraight() const { return seekRuns(1); }  // runs as long as they go
  Groups SeekPairStraight() const { return seekRuns(2); }
  Groups SeekTripleStraight() const { return seekRuns(3); }
  // How many values are there exactly so often. A single joker counts as a value, both together don't.
  int NoApartSeek(int count) const;

 private:
  static constexpr std::uint64_t maskOf(int value) {
    if (0 <= value && value <= kHighestRank) return std::uint64_t{0xF} << (4 * value);
    if (value == kSmallJoker || value == kBigJoker) return std::uint64_t{1} << (52 + value - kSmallJoker);
    return 0;
  }
  Groups seek(int count) const;
  Groups seekRuns(int each) const;

  std::uint64_t cards_ = 0;  // four bits for each rank, then the jokers
};
using Groups = CardsGroup::Groups;
