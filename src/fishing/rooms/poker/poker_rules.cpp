/*
 * Works out what a hand is worth and where waiting cards lie, from the arguments alone. For the
 * rank it counts how often each value occurs among the first five cards, then tests from the best
 * rank down, so that the first match wins. Places on the table fill rows of three.
 */
#include "fishing/rooms/poker/poker_rules.h"

#include <algorithm>
#include <array>

namespace poker {
namespace {

constexpr int kColumns = 3, kAce = 14;

// Row by row, from the middle of the first one.
engine::Vec2 inRows(int number, float step) {
  // Number 5 gives column 1 and row 1, which is the middle of the second row: (0, 1) times the
  // step.
  const int column = (number - 1) % kColumns, row = (number - 1) / kColumns;
  return engine::Vec2{static_cast<float>(column - 1), static_cast<float>(row)} * step;
}

// How often each value is there; what is no card counts nowhere.
std::array<int, kAce + 1> countValues(std::span<const mtCompPokerIt> hand) {
  // The value itself is the index. 9 9 9 4 4 gives values[9] = 3 and values[4] = 2.
  std::array<int, kAce + 1> values{};
  for (const mtCompPokerIt& card : hand)
    if (2 <= card.ucValue && card.ucValue <= kAce) ++values[card.ucValue];
  return values;
}

bool isFlush(std::span<const mtCompPokerIt> hand) {
  constexpr int kSuits = 4;
  // Needs at least one card; calcPokersType has made sure of five before.
  const int suit = hand.front().ucType;
  return 1 <= suit && suit <= kSuits &&
         std::ranges::all_of(hand, [suit](const mtCompPokerIt& card) { return card.ucType == suit; });
}

// The ace is the highest card, or lies below the two.
bool isStraight(const std::array<int, kAce + 1>& values) {
  const auto isRun = [&](int from, int length) {
    return std::all_of(values.begin() + from, values.begin() + from + length,
                       [](int count) { return count == 1; });
  };
  // The lowest card goes from 2 to 10, where the run 10 to 14 ends with the ace.
  for (int lowest = 2; lowest + kHand <= kAce + 1; ++lowest)
    if (isRun(lowest, kHand)) return true;
  return values[kAce] == 1 && isRun(2, kHand - 1);
}

}  // namespace

Rank calcPokersType(std::span<const mtCompPokerIt> hand) {
  if (hand.size() < kHand) return kNoRank;
  hand = hand.first(kHand);
  const auto values = countValues(hand);
  const bool flush = isFlush(hand), straight = isStraight(values);
  // Counts values, not cards: 8 8 3 3 13 gives 2.
  const auto pairs = std::ranges::count(values, 2);
  const bool three = std::ranges::count(values, 3) > 0;
  // The order matters: a full house also contains three of a kind, and a straight flush is both a
  // flush and a straight.
  if (straight && flush) return kStraightFlush;
  if (std::ranges::count(values, 4) > 0) return kFour;
  if (three && pairs > 0) return kFullHouse;
  if (flush) return kFlush;
  if (straight) return kStraight;
  if (three) return kThree;
  return pairs == 2 ? kTwoPairs : pairs == 1 ? kPair : kHighCard;
}

engine::Vec2 ownPlace(int number) {
  constexpr engine::Vec2 kFirstRow{568, 150};
  constexpr float kStep = 93.6f;
  // Number 5 lies at (568, 243.6).
  return kFirstRow + inRows(number, kStep);
}

engine::Vec2 placeBefore(engine::Vec2 cannon, UserSeat seat, int number) {
  constexpr float kStep = 59.8f, kAway = 150;
  const engine::Vec2 place = inRows(number, kStep);
  const float up = kAway + place.y;
  // Rows grow away from the cannon, so they are turned round for the top seats: number 4 is 59.8
  // to the left and 209.8 from the cannon's height.
  return cannon + engine::Vec2{place.x, isTop(seat) ? -up : up};
}

}  // namespace poker
