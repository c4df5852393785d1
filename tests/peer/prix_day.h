// The grand prix of today, as its window, its room and the hall speak of it.
#pragma once

#include <algorithm>
#include <iterator>

namespace peer {

// What others have reached today, the best first.
inline constexpr int kPrixScores[] = {9000, 7500, 6400, 5200, 4100, 3300, 2500, 1700, 900, 400};

inline int placeOf(int points) {
  return 1 + static_cast<int>(std::ranges::count_if(kPrixScores, [=](int other) { return other > points; }));
}

struct PrixDay {
  int best = 0;                 // points
  int freeEntries = 0;          // left
  int bullets = 0, points = 0;  // of a race that can go on

  int place() const {  // 0: behind all others
    return placeOf(best) > std::ssize(kPrixScores) ? 0 : placeOf(best);
  }
};

}  // namespace peer
