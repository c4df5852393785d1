/*
 * Puts lists of Landlord cards in order, compares them and takes cards out, and turns cards into
 * wildcards and back by shifting their type.
 */
#include "games/cards/landlord/rules/card_list.h"

namespace mtCardAI {

namespace {

constexpr int kToWild = 5;  // from a suit to the wildcard of this suit

constexpr bool isRank(int value) {
  return 1 <= value && value <= 14;
}

}  // namespace

void Sort(DdzCards& cards) {
  std::ranges::sort(cards, {}, orderOf);
}

void SortThinkRasal(DdzCards& cards) {
  std::ranges::sort(cards, {}, [](mtDdzCardInfo card) {
    // More than the highest order of a card, 15 * 256 + 8 = 3848.
    constexpr int kBehindAll = 1 << 16;
    return orderOf(card) + (isRascal(card) ? kBehindAll : 0);
  });
}

bool isEqual(const DdzCards& a, const DdzCards& b) {
  return a.size() == b.size() && Check(a, b);
}

bool Check(const DdzCards& part, const DdzCards& whole) {
  DdzCards left = whole;
  // Each match leaves the copy, so two equal cards in the part need two in the whole.
  return std::ranges::all_of(part, [&](mtDdzCardInfo card) { return left.take(card); });
}

void Del(DdzCards& cards, const DdzCards& gone) {
  for (const mtDdzCardInfo card : gone) cards.take(card);
  Sort(cards);
}

bool cardHasRascal(const DdzCards& cards) {
  return std::ranges::any_of(cards, isRascal);
}

void ChangeToRascal(DdzCards& cards, int rank) {
  for (mtDdzCardInfo& card : cards)
    if (isRank(rank) && card.cardValue == rank && !isRascal(card)) card.cardType += kToWild;
}

void Change(DdzCards& cards, int rank) {
  for (mtDdzCardInfo& card : cards)
    if (isRank(rank) && isRascal(card)) card.cardValue = static_cast<std::uint8_t>(rank);
}

void Change(DdzCards& cards) {
  // Type 6 becomes 1 again but the value stays. To restore values as well, Change(cards, rank) has
  // to come first, while the wildcards can still be told from the others.
  for (mtDdzCardInfo& card : cards)
    if (isRascal(card)) card.cardType -= kToWild;
}

void seperateLaizi(const DdzCards& cards, DdzCards& wild, DdzCards& others) {
  // Both results are emptied first, so neither may be the list that is read.
  wild = others = {};
  for (const mtDdzCardInfo card : cards) (isRascal(card) ? wild : others).add(card);
}

}  // namespace mtCardAI
