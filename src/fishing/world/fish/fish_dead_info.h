// What the server says a caught fish has brought. The room fills it, the dying fish shows it.
#pragma once

#include <array>
#include <cstdint>

struct stFishDeadInfo {
  enum Kind : std::int16_t { kGold = 1, kDiamond = 2, kScore = 15 };  // any other is an item id
  struct Entry {
    std::int16_t kind = 0;
    std::int32_t value = 0;
    std::uint8_t critical = 0;
  };

  std::uint32_t seat = 0;  // of the server
  int count = 0;           // entries that count
  std::array<Entry, 10> entries{};
  int shownElsewhere = 0;  // not 0: the fish shows neither number nor coins
};
