// How others fare in lists: as if it were drawn, but by nothing else than the list, its day, and who it is. So a
// list is the same whenever somebody looks at it, also after the next start.
#pragma once

#include <cstdint>

#include "tests/peer/dates.h"

namespace peer {

enum class List {
  gold,
  catches,
  silverTorpedoes,
  goldTorpedoes,
  clown,
  prix,
  challenges,
  nest,
  guild,
  packets
};

// From 0 to 1. `who`: a user id or a place, below 1024.
inline double luck(List list, Date day, int who) {
  auto mixed = static_cast<std::uint32_t>((numberOf(day) * 16 + static_cast<int>(list)) * 1024 + who);
  for (const std::uint32_t factor : {0x7FEB352Du, 0x846CA68Bu}) mixed = (mixed ^ mixed >> 16) * factor;
  return (mixed ^ mixed >> 16) / 4294967296.0;
}

}  // namespace peer
