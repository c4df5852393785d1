// The rules of the poker room, without the room: what a hand is worth, where cards wait on the table, and
// whose hand nothing can change any more.
#pragma once

#include <span>

#include "fishing/world/seat_map.h"
#include "net/protocol/common.h"

namespace poker {

inline constexpr int kHand = 5, kDeck = 52;

// As the pictures are numbered; fewer than five cards have no rank yet.
enum Rank {
  kNoRank = 0,
  kHighCard,
  kPair,
  kTwoPairs,
  kThree,
  kStraight,
  kFlush,
  kFullHouse,
  kFour,
  kStraightFlush
};
Rank calcPokersType(std::span<const mtCompPokerIt> hand);

// Where the n-th card (from 1) waits: the own ones in the middle above the player, those of others in front
// of their cannon.
engine::Vec2 ownPlace(int number);
engine::Vec2 placeBefore(engine::Vec2 cannon, UserSeat seat, int number);

// Whether a player goes on.
enum class Progress {
  full,     // he has his hand
  playing,  // he has bullets, or cards that wait for him
  over      // neither
};
constexpr Progress progressOf(int held, int bullets, bool hasCardsWaiting) {
  if (held == kHand) return Progress::full;
  return bullets > 0 || hasCardsWaiting ? Progress::playing : Progress::over;
}

}  // namespace poker
