/*
 * Packs a list of cards into one 64-bit number, unpacks it again and finds groups in it by
 * counting bits. Bits 0 to 51 hold four suits for each rank and bits 52 and 53 the jokers, so
 * going from the lowest bit upwards gives ascending values. The searches look at the count of each
 * value and return copies of its first suits. They remove nothing, so groups from different
 * searches may share cards until the caller deletes them.
 */
#include "games/cards/landlord/rules/cards_group.h"

namespace {

constexpr int kValues = CardsGroup::kBigJoker + 1;

}  // namespace

// Suits count the other way round here, so that hints take squares first.
CardsGroup::CardsGroup(const DdzCards& cards) {
  for (const mtDdzCardInfo card : cards) {
    const int value = card.cardValue - 1;
    if (value > kHighestRank) {
      cards_ |= maskOf(value);
      continue;
    }
    // The remainder brings a wildcard's type back to its suit: a 5 of type 7 gives 3 - 2 = 1 and
    // lands on bit 4 * 2 + 1 = 9. Type 4 gives -1 and no bit, so the test below holds and AddValue
    // picks a free suit.
    const int suit = 3 - card.cardType % 5;
    const std::uint64_t bit = suit < 0 ? 0 : std::uint64_t{1} << (4 * value + suit);
    if ((cards_ & bit) == bit)
      AddValue(value);  // a wildcard, and the real one is there too
    else
      cards_ |= bit;
  }
}

DdzCards CardsGroup::cards(int laizi) const {
  constexpr int kJokerType = 4, kToWild = 5;
  DdzCards list;
  for (std::uint64_t left = cards_; left; left &= left - 1) {
    const int place = std::countr_zero(left), value = place < 52 ? place / 4 : place - 52 + kSmallJoker;
    const int type = place < 52 ? 3 - place % 4 : kJokerType;
    const bool isWild = type != kJokerType && value + 1 == laizi;
    list.add(
        {static_cast<std::uint8_t>(isWild ? type + kToWild : type), static_cast<std::uint8_t>(value + 1)});
  }
  return list;
}

int CardsGroup::lowest() const {
  // Without this an empty group would count 64 zeros and come out as a value above the jokers.
  if (empty()) return -1;
  const int place = std::countr_zero(cards_);
  return place < 52 ? place / 4 : place - 52 + kSmallJoker;
}

int CardsGroup::highest() const {
  if (empty()) return -1;
  const int place = 63 - std::countl_zero(cards_);
  return place < 52 ? place / 4 : place - 52 + kSmallJoker;
}

bool CardsGroup::AddValue(int value) {
  // Zero for jokers as well, so they are never doubled. The next line takes the lowest free bit:
  // with suits 0 and 1 there, suit 2.
  const std::uint64_t free = value <= kHighestRank ? maskOf(value) & ~cards_ : 0;
  cards_ |= free & -free;
  return free;
}

CardsGroup CardsGroup::ofValue(int value, int count) const {
  CardsGroup all;
  all.cards_ = cards_ & maskOf(value);
  return all.lowestCards(count);
}

CardsGroup CardsGroup::lowestCards(int count) const {
  CardsGroup found;
  for (std::uint64_t left = cards_; left && count > 0; left &= left - 1, --count)
    found.cards_ |= left & -left;
  return found;
}

CardsGroup CardsGroup::common(CardsGroup group) const {
  group.cards_ &= cards_;
  return group;
}

Groups CardsGroup::SeekSingle() const {
  Groups found;
  for (int value = 0; value < kValues; ++value)
    if (GetValueCardNum(value)) found.push_back(ofValue(value, 1));
  return found;
}

Groups CardsGroup::seek(int count) const {
  Groups found;
  // At least `count` cards, so four of a kind is also found as a pair and as a triple.
  for (int value = 0; value <= kHighestRank; ++value)
    if (GetValueCardNum(value) >= count) found.push_back(ofValue(value, count));
  return found;
}

CardsGroup CardsGroup::SeekRocket() const {
  CardsGroup jokers;
  jokers.cards_ = maskOf(kSmallJoker) | maskOf(kBigJoker);
  return IsContain(jokers) ? jokers : CardsGroup();
}

Groups CardsGroup::seekRuns(int each) const {
  const int least = each == 1 ? 5 : each == 2 ? 3 : 2;
  Groups found;
  CardsGroup run;
  // Goes one step past the ace. The 2 joins no run, so that step closes a run that ends with the
  // ace, which would otherwise be lost.
  for (int value = 0; value <= kHighestInRun + 1; ++value) {
    if (value <= kHighestInRun && GetValueCardNum(value) >= each) {
      run.Add(ofValue(value, each));
    } else {
      if (run.size() >= least * each) found.push_back(run);
      run = {};
    }
  }
  return found;
}

int CardsGroup::NoApartSeek(int count) const {
  int found = count == 1 && GetValueCardNum(kSmallJoker) != GetValueCardNum(kBigJoker);
  for (int value = 0; value <= kHighestRank; ++value) found += GetValueCardNum(value) == count;
  return found;
}
