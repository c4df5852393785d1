// Presents of which a player may take one a day, as they stay with his account.
#pragma once

#include "tests/peer/dates.h"

namespace peer {

struct Presents {
  int taken = 0;
  Date last{};  // when he took the last one

  bool isNextReady() const { return last != today(); }
  void take() {
    ++taken;
    last = today();
  }
  bool operator==(const Presents&) const = default;
};

inline constexpr int kFirstDays = 7;  // of his first days there are so many

}  // namespace peer
