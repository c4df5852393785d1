// Who has raced in the grand prix or the challenges, the player among the others.
#pragma once

#include <string>
#include <vector>

#include "tests/peer/world.h"

namespace peer {

struct Racer {
  int userId = 0;
  std::string name;  // empty: somebody far behind, whom nobody knows
  std::uint8_t vip = 0;
  int score = 0;
};

// A hundred others and the player, the best first, by the sum of what they reach each day before `end`.
std::vector<Racer> racersOf(const World& world, List contest, Date first, Date end);

}  // namespace peer
