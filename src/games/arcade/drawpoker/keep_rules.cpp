/*
 * Decides which of five cards to keep, as a mask with one bit per card, and whether a sixth card
 * is worth buying. Both entry points go by the type already stored in the hand and wrap the cards
 * in a Search, which finds ghosts once and then looks for pairs, equal suits and runs. A search
 * that finds nothing gives 0, and that lets firstOf try candidates in order of preference. Nothing
 * here changes the hand.
 */
#include "games/arcade/drawpoker/keep_rules.h"

#include <algorithm>
#include <bit>
#include <initializer_list>
#include <optional>

namespace {

constexpr int kCards = 5, kNowhere = -1, kAce = 14;
enum Key { kSuit, kNumber };

// Positions count from 0; a later one is higher.
class Search {
 public:
  // Holds the hand's cards by reference, so the hand must outlive the Search.
  explicit Search(const SixHand& hand) : cards_(hand.cards) {
    for (int i = 0; i < kCards; ++i)
      if (number(i) == kGhost) ghosts_ |= keepBit(i), ghost_ = ghost_ == kNowhere ? i : ghost_;
  }

  // std::popcount takes unsigned types only, hence the cast.
  int ghosts() const { return std::popcount(static_cast<unsigned>(ghosts_)); }
  int getAllGhostKeepFlag() const { return ghosts_; }

  // Of equal numbers the earliest position wins, because only a strictly higher one replaces it.
  // With withGhost the ghosts are passed over here and added by keep().
  int getMaxCardKeepFlag(bool withGhost) const {
    int best = kNowhere;
    for (int i = 0; i < kCards; ++i)
      if (!(withGhost && number(i) == kGhost) && (best == kNowhere || number(i) > number(best))) best = i;
    return keep({best}, withGhost);
  }

  // The partner is the last match, not the next: numbers 9, 4, 9, 9, 2 keep positions 0 and 3.
  int getOnePairCardsKeepFlag(bool withGhost) const {
    for (int i = 0; i < kCards; ++i)
      if (const int other = last(i, kNumber, number(i), {i}); other != kNowhere)
        return keep({i, other}, withGhost);
    return 0;
  }

  // The second pair may start between the cards of the first: 5, 9, 5, 9, 2 gives 0 and 2, then 1
  // and 3.
  int getTwoPairsCardsKeepFlag() const {
    const auto pair = firstPair(kNumber);
    if (!pair) return 0;
    for (int i = pair->first + 1; i < kCards; ++i) {
      if (i == pair->second) continue;
      const int other = last(i, kNumber, number(i), {pair->second});
      if (other != kNowhere) return keep({pair->first, pair->second, i, other}, false);
    }
    return 0;
  }

  // Works for suits and numbers alike, but tries only the value of the first pair found.
  int getThreeSameCardsKeepFlag(Key key, bool withGhost) const {
    const auto pair = firstPair(key);
    if (!pair) return 0;
    for (int i = pair->first + 1; i < kCards; ++i) {
      if (i == pair->second) continue;
      const int value = of(key, pair->first);
      const int third = of(key, i) == value ? i : last(i, key, value, {pair->second});
      if (third != kNowhere) return keep({pair->first, pair->second, third}, withGhost);
    }
    return 0;
  }

  // The first pair is enough: when four of five cards agree, the single odd one can't form a pair.
  // Five equal suits keep positions 0, 1, 2 and 4.
  int getFourSameCardsKeepFlag(Key key) const {
    const auto pair = firstPair(key);
    if (!pair) return 0;
    const int value = of(key, pair->first);
    for (int i = pair->first + 1; i < kCards; ++i) {
      if (i == pair->second || of(key, i) != value) continue;
      const int other = last(i, key, value, {pair->second});
      if (other != kNowhere) return keep({pair->first, pair->second, i, other}, false);
    }
    return 0;
  }

  // Looks for four numbers in a row; suits play no part.
  int getFourFlushCardsKeepFlag() const {
    const auto sorted = sortedNumbers();
    for (const auto& run : {std::array{0, 1, 2, 3}, std::array{0, 1, 2, 4}, std::array{1, 2, 3, 4}}) {
      const std::array numbers{sorted[at(run[0])], sorted[at(run[1])], sorted[at(run[2])],
                               sorted[at(run[3])]};
      // The ace sorts last as 14, so the low run needs its own test: 2, 3, 4, 9, 14 matches
      // through places 0, 1, 2, 4.
      if (isRun(numbers) || numbers == std::array{2, 3, 4, kAce}) return keepNumbers(numbers, false);
    }
    return 0;
  }

  // Before the ghost's place has been passed a run is only remembered; a later one takes its place.
  int getThreeFlushCardsKeepFlag() const {
    const auto sorted = sortedNumbers();
    std::optional<std::array<int, 3>> found;
    bool hasSeenGhost = false;
    for (int h = 0; h < kCards; ++h)
      for (int j = h + 1; j < kCards; ++j)
        for (int k = j + 1; k < kCards; ++k) {
          // The three need not be neighbours, so a duplicate as in 5, 6, 6, 7 doesn't break the
          // run 5, 6, 7.
          const std::array numbers{sorted[at(h)], sorted[at(j)], sorted[at(k)]};
          const bool matches = isRun(numbers) || numbers == std::array{2, 3, kAce};
          hasSeenGhost |= ghost_ == h || ghost_ == j || ghost_ == k;
          if (hasSeenGhost && found && !matches) return keepNumbers(*found, true);
          if (matches) found = numbers;
          if (hasSeenGhost && matches) return keepNumbers(numbers, true);
        }
    return 0;
  }

 private:
  struct Pair {
    int first, second;
  };
  static std::size_t at(int index) { return static_cast<std::size_t>(index); }
  int number(int position) const { return cards_[at(position)].ucValue; }
  int of(Key key, int position) const {
    return key == kSuit ? cards_[at(position)].ucType : number(position);
  }

  // Takes the lowest first position, then the lowest second; the searches above rely on this when
  // they go on from `first`.
  std::optional<Pair> firstPair(Key key) const {
    for (int i = 0; i < kCards; ++i)
      for (int j = i + 1; j < kCards; ++j)
        if (of(key, i) == of(key, j)) return Pair{i, j};
    return std::nullopt;
  }
  // The last one behind `after` with this value.
  int last(int after, Key key, int value, std::initializer_list<int> without) const {
    for (int i = kCards - 1; i > after; --i)
      if (of(key, i) == value && std::ranges::count(without, i) == 0) return i;
    return kNowhere;
  }
  // kNowhere adds no bit, so a search may pass on a card it didn't find.
  int keep(std::initializer_list<int> positions, bool withGhost) const {
    int mask = 0;
    for (const int position : positions) mask |= position == kNowhere ? 0 : keepBit(position);
    return mask | (withGhost ? ghosts_ : 0);
  }
  // Sorting loses the positions; keepNumbers finds them again by number.
  std::array<int, kCards> sortedNumbers() const {
    std::array<int, kCards> sorted{};
    for (int i = 0; i < kCards; ++i) sorted[at(i)] = number(i);
    std::ranges::sort(sorted);
    return sorted;
  }
  template <std::size_t Count>
  static bool isRun(const std::array<int, Count>& numbers) {
    for (std::size_t i = 1; i < Count; ++i)
      if (numbers[i] != numbers[i - 1] + 1) return false;
    return true;
  }
  // The numbers must come from this hand, or last() returns kNowhere and there is no bit to set.
  // They must also differ, since equal ones would all find the same card.
  template <std::size_t Count>
  int keepNumbers(const std::array<int, Count>& numbers, bool withGhost) const {
    int mask = 0;
    for (const int each : numbers) mask |= keepBit(last(kNowhere, kNumber, each, {}));
    return mask | (withGhost ? ghosts_ : 0);
  }

  const std::array<mtSCCard, kCards>& cards_;
  int ghosts_ = 0, ghost_ = kNowhere;  // all of them, and the place of the first
};

// The order of the list is the order of preference. All masks are worked out before the call, even
// those behind the winner.
int firstOf(std::initializer_list<int> masks) {
  const auto* const found = std::ranges::find_if(masks, [](int mask) { return mask != 0; });
  return found == masks.end() ? 0 : *found;
}

// Hands that are nothing yet, or a single pair.
int keepForMore(const Search& search, bool isPair) {
  if (search.ghosts() == 1)
    return firstOf({isPair ? search.getMaxCardKeepFlag(true) : 0,
                    search.getThreeSameCardsKeepFlag(kSuit, true), search.getThreeFlushCardsKeepFlag(),
                    search.getMaxCardKeepFlag(true)});
  const int pair = search.getOnePairCardsKeepFlag(false);
  // `pair` stands twice: a hand typed as a pair prefers it to three of a suit, other hands only
  // fall back on it. Numbers 4, 4, 9, 11, 13 in suits 1, 2, 1, 1, 3 keep positions 0 and 1 if
  // typed as a pair, otherwise 0, 2 and 3.
  return firstOf({search.getFourSameCardsKeepFlag(kSuit), search.getFourFlushCardsKeepFlag(),
                  isPair ? pair : 0, search.getThreeSameCardsKeepFlag(kSuit, false), pair,
                  search.getMaxCardKeepFlag(false)});
}

}  // namespace

int getKeepFlagByRule(const SixHand& hand) {
  enum { kPair = 1, kTwoPairs = 2, kThree = 3, kFour = 7, kBest = 11 };
  const Search search(hand);
  // Comes before any look at the type: two ghosts or more are kept alone.
  if (search.ghosts() >= 2) return search.getAllGhostKeepFlag();
  const bool hasGhost = search.ghosts() == 1;
  if (hand.type < kTwoPairs || hand.type > kBest) return keepForMore(search, hand.type == kPair);
  if (hand.type == kTwoPairs) return hasGhost ? 0 : search.getTwoPairsCardsKeepFlag();
  // A ghost stands in for one of the equal cards, so only a pair has to be found beside it; four
  // of a kind below likewise needs three.
  if (hand.type == kThree)
    return hasGhost ? search.getOnePairCardsKeepFlag(true) : search.getThreeSameCardsKeepFlag(kNumber, false);
  if (hand.type == kFour)
    return hasGhost ? search.getThreeSameCardsKeepFlag(kNumber, true)
                    : search.getFourSameCardsKeepFlag(kNumber);
  // Types 4 to 6 and 8 to 11 get here and keep all five cards.
  return kKeepAll;
}

bool judgeAppendBuy(const SixHand& hand) {
  constexpr int kLeast = 2, kMost = 11;
  // Types 0 to 11 are settled by number alone: 0 and 1 don't buy, 2 and up do. Only a type outside
  // that range has its cards searched for four of a suit or four in a row.
  if (0 <= hand.type && hand.type <= kMost) return hand.type >= kLeast;
  const Search search(hand);
  return search.getFourSameCardsKeepFlag(kSuit) != 0 || search.getFourFlushCardsKeepFlag() != 0;
}
