// What hands of hold'em are worth, for the server that judges them.
#pragma once

#include <array>
#include <compare>
#include <span>
#include <tuple>

#include "net/protocol/holdem.h"

namespace peer {

struct HoldemHand {
  std::array<CardInfo, 5> cards{};
  int type = 0;                // 0 the high card to 9 the royal flush
  std::array<int, 5> ranks{};  // what decides between two of a type, first things first

  auto operator<=>(const HoldemHand& other) const {
    return std::tie(type, ranks) <=> std::tie(other.type, other.ranks);
  }
};

HoldemHand bestHand(std::span<const CardInfo> cards);  // of five to seven

}  // namespace peer
