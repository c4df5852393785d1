// Presents of which a player may take one a day, as they stay with his account.
// Each kind is a member of Belongings, and has a row in the table of account_files.cpp.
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

inline constexpr int kFirstDays = 7;       // of his first days there are so many
inline constexpr int kMonthCardDays = 30;  // a month card brings so many; then the next one begins

}  // namespace peer
