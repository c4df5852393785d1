// The player's dragon and the chests in his slots, as they stay with his account.
#pragma once

#include <array>
#include <cstddef>
#include <cstdint>

#include "net/protocol/dragon_nest.h"

namespace peer {

struct OwnNest {
  static constexpr std::array<int, 4> kFirstLevels{5, 4, 3, 2};
  static constexpr int kHighest = 10, kPoints = 100, kBooks = 3;  // of a level; of a step
  static constexpr std::uint16_t kFirstBook = 23;  // goods: a kind of book for each of the four

  // Of the dragon's life, its shield, its cleansing and its healing: raised in the hall, of use in the fights.
  std::array<int, 4> levels = kFirstLevels, points{30, 30, 30, 30};
  int openSlots = 2;
  std::array<int, 4> chests{};             // goods, by slot; 0: none
  std::array<std::int64_t, 4> openFrom{};  // without diamonds, in seconds since 1970

  levelUpInfo line(std::size_t i) const;  // of the four above
  bool operator==(const OwnNest&) const = default;
};

}  // namespace peer
