// The next level of the own cannon and what it takes. Levels up to a multiple of 1000 are unlocked for
// diamonds in the room, those above are smelted in the hall.
#pragma once

#include <cstdint>

#include "core/tables/cannon_rows.h"

class Seats;

struct CannonStep {
  int highest = 0;  // the level that the player has; 0: he has no cannon, and nothing applies
  stCannonMuliInfo now, next;
  std::uint32_t diamonds = 0;  // his

  bool exists() const { return next.GOLD_VALE > 0; }  // the table may end before the top multiple
  bool isForDiamonds() const;
  bool isSmelted() const;
  bool isAffordable() const;
};

CannonStep ownCannonStep(const Seats& seats);
