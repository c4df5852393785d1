// Which of five cards are worth keeping, and whether a sixth one is worth its price. The server names the
// hand; these are only suggestions, and what automatic play does.
#pragma once

#include <array>

#include "net/protocol/races.h"

inline constexpr int kGhost = 15;  // a number that stands for any

constexpr bool isSixCard(const mtSCCard& card) {
  return 1 <= card.ucType && card.ucType <= 4 && 2 <= card.ucValue && card.ucValue <= 17;
}

struct SixHand {
  std::array<mtSCCard, 5> cards{};
  int type = -1;  // by the server; below 0: unknown
};

constexpr int keepBit(int position) {  // of the mask; the first card is the highest bit
  return 1 << (4 - position);
}
inline constexpr int kKeepAll = 31;

int getKeepFlagByRule(const SixHand& hand);
bool judgeAppendBuy(const SixHand& hand);
