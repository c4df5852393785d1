/*
 * Finds the best hand by trying: a ghost becomes each of 52 cards in turn, six cards are judged as
 * a whole and with each one left out, and lookAt() gives the counts and flags from which a
 * candidate gets its type. Candidates are compared by what they pay first, and by their number
 * only when they pay alike.
 */
#include "games/arcade/drawpoker/hand_types.h"

#include <algorithm>
#include <array>
#include <functional>
#include <utility>
#include <vector>

#include "games/arcade/drawpoker/keep_rules.h"

namespace {

constexpr int kAce = 14, kKing = 13;

struct Look {
  std::vector<int> counts;  // how often each number is there, most often first
  bool isFlush, isStraight, isRoyal, hasHighPair;
};

// Needs at least one card and values up to 14, as it reads cards[0] and uses the value as an
// index. K K 7 7 2 gives the counts {2, 2, 1}.
Look lookAt(const std::vector<mtSCCard>& cards) {
  std::array<int, kAce + 1> numbers{};
  for (const mtSCCard& card : cards) ++numbers[card.ucValue];
  Look look{};
  for (const int count : numbers)
    if (count > 0) look.counts.push_back(count);
  std::ranges::sort(look.counts, std::greater<>());
  look.isFlush = std::ranges::count(cards, cards[0].ucType, &mtSCCard::ucType) == std::ssize(cards);
  look.hasHighPair = numbers[kKing] > 1 || numbers[kAce] > 1;
  const int length = static_cast<int>(cards.size());
  // A number that is there twice rules out a straight, and Look{} has left both flags false.
  if (look.counts.size() != cards.size()) return look;
  const int highest = std::ranges::max(cards, {}, &mtSCCard::ucValue).ucValue;
  const int lowest = std::ranges::min(cards, {}, &mtSCCard::ucValue).ucValue;
  // The ace also stands below the 2: in A 2 3 4 5 four cards are at most 5, which is length - 1.
  const bool isLow = highest == kAce && std::ranges::count_if(cards, [&](const mtSCCard& card) {
                                          return card.ucValue <= length;
                                        }) == length - 1;
  look.isStraight = highest - lowest == length - 1 || isLow;
  look.isRoyal = look.isFlush && look.isStraight && highest == kAce && !isLow;
  return look;
}

// Asks from the highest type down, as a hand can match several: a full house is also three of a
// kind.
int fiveType(const std::vector<mtSCCard>& cards, bool hasGhost) {
  const Look look = lookAt(cards);
  const int most = look.counts[0], next = look.counts.size() > 1 ? look.counts[1] : 0;
  if (look.isRoyal) return hasGhost ? 10 : 11;
  if (most == 5) return 9;
  if (look.isFlush && look.isStraight) return 8;
  if (most == 4) return 7;
  if (most == 3 && next == 2) return 6;
  if (look.isFlush) return 5;
  if (look.isStraight) return 4;
  if (most == 3) return 3;
  if (most == 2 && next == 2) return 2;
  return look.hasHighPair ? 1 : 0;
}

int sixType(const std::vector<mtSCCard>& cards) {
  const Look look = lookAt(cards);
  if (look.isRoyal) return 18;
  if (look.isFlush && look.isStraight) return 17;
  if (look.counts == std::vector{4, 2}) return 16;
  if (look.isFlush) return 15;
  if (look.counts == std::vector{3, 3}) return 14;
  if (look.isStraight) return 13;
  return look.counts == std::vector{2, 2, 2} ? 12 : 0;
}

// Some pay alike: then the one that the table of prizes lists higher.
int better(int a, int b) {
  // 7 and 15 both pay 12, so 15 is taken; 12 loses to 7, as it pays only 4.
  return std::pair(sixHandPays(b), b) > std::pair(sixHandPays(a), a) ? b : a;
}

int bestOf(const std::vector<mtSCCard>& cards, bool hasGhost) {
  if (cards.size() == 5) return fiveType(cards, hasGhost);
  int best = sixType(cards);
  for (std::size_t without = 0; without < cards.size(); ++without) {
    std::vector<mtSCCard> five = cards;
    five.erase(five.begin() + static_cast<std::ptrdiff_t>(without));
    best = better(best, fiveType(five, hasGhost));
  }
  return best;
}

}  // namespace

int sixHandPays(int type) {
  constexpr int kPays[] = {0, 1, 1, 2, 3, 5, 7, 12, 50, 100, 200, 800, 4, 8, 10, 12, 25, 150, 400};
  return 0 <= type && type < static_cast<int>(std::size(kPays)) ? kPays[type] : 0;
}

int sixHandType(std::span<const mtSCCard> cards) {
  const auto isKnown = [](const mtSCCard& card) { return isSixCard(card) && card.ucValue <= kGhost; };
  const auto isGhost = [](const mtSCCard& card) { return card.ucValue == kGhost; };
  const bool isHand = (cards.size() == 5 || cards.size() == 6) && std::ranges::all_of(cards, isKnown);
  if (!isHand || std::ranges::count_if(cards, isGhost) > 1) return -1;
  std::vector<mtSCCard> hand(cards.begin(), cards.end());
  const auto ghost = std::ranges::find_if(hand, isGhost);
  if (ghost == hand.end()) return bestOf(hand, false);
  int best = 0;
  // The card tried may be one that the hand already has. So four nines and a ghost come to five of
  // a kind, type 9.
  for (std::uint8_t suit = 1; suit <= 4; ++suit)
    for (std::uint8_t number = 2; number <= kAce; ++number) {
      *ghost = {suit, number};
      best = better(best, bestOf(hand, true));
    }
  return best;
}
