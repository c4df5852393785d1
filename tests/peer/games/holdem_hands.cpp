/*
 * Finds the best five cards among those given: bestHand tries the choices of five, judge sorts and
 * rates one of them, and typeOf turns its pattern into the number that HoldemHand compares first.
 */
#include "tests/peer/games/holdem_hands.h"

#include <algorithm>
#include <bit>
#include <functional>

namespace peer {
namespace {

constexpr int kAce = 14;

int typeOf(int most, int next, bool isFlush, int straightTo) {
  if (isFlush && straightTo > 0) return straightTo == kAce ? 9 : 8;
  if (most == 4) return 7;
  if (most == 3 && next == 2) return 6;
  if (isFlush) return 5;
  if (straightTo > 0) return 4;
  return most == 3 ? 3 : most == 2 ? next : 0;
}

HoldemHand judge(const std::array<CardInfo, 5>& cards) {
  HoldemHand hand{.cards = cards};
  std::array<int, kAce + 1> counts{};
  for (const CardInfo& card : cards) ++counts[card.ucValue];
  // By count, then by value, both falling: 9 K 9 K 4 becomes K K 9 9 4, so that ranks compare the
  // pairs before the odd card.
  std::ranges::sort(hand.cards, std::greater(),
                    [&](const CardInfo& card) { return std::pair(counts[card.ucValue], card.ucValue); });
  std::ranges::transform(hand.cards, hand.ranks.begin(), &CardInfo::ucValue);
  const bool isFlush = std::ranges::count(cards, cards[0].ucType, &CardInfo::ucType) == 5;
  const bool isLowest = hand.ranks == std::array{kAce, 5, 4, 3, 2};
  const bool isStraight = counts[hand.ranks[0]] == 1 && hand.ranks[0] - hand.ranks[4] == 4;
  if (isLowest) {
    std::ranges::rotate(hand.cards, hand.cards.begin() + 1);
    // The ace counts as 1 here, so that 5 4 3 2 A loses to 6 5 4 3 2.
    hand.ranks = {5, 4, 3, 2, 1};
  }
  const int straightTo = isStraight || isLowest ? hand.ranks[0] : 0;
  const int most = counts[isLowest ? kAce : hand.ranks[0]];
  // The second group begins at index most: for K K 9 9 4 that is ranks[2], whose count of 2 makes
  // two pairs, type 2.
  hand.type = typeOf(most, counts[isLowest ? kAce : hand.ranks[std::min(most, 4)]], isFlush, straightTo);
  return hand;
}

}  // namespace

HoldemHand bestHand(std::span<const CardInfo> cards) {
  HoldemHand best{.type = -1};
  // Each bit stands for a card; of seven cards, 21 of the 128 masks have five bits.
  for (unsigned chosen = 0; chosen < 1U << cards.size(); ++chosen) {
    if (std::popcount(chosen) != 5) continue;
    std::array<CardInfo, 5> five;
    auto next = five.begin();
    for (std::size_t i = 0; i < cards.size(); ++i)
      if (chosen >> i & 1) *next++ = cards[i];
    best = std::max(best, judge(five));
  }
  return best;
}

}  // namespace peer
