// What stands between a player and a room, and the one text that tells him all that he lacks.
#pragma once

#include <cstdint>
#include <string>

class RunningView;

namespace room_entry {

struct Limits {  // the least of each; 0: none
  std::uint32_t gold = 0;
  int gunLevel = 0, vipLevel = 0;
};

struct Refusal {
  std::string text;         // empty: he may enter
  bool offersGold = false;  // confirming opens the shop
  explicit operator bool() const { return !text.empty(); }
};

Refusal check(const Limits& limits);  // of the current player
// Tells him why he may not enter; true when that is so.
bool refuse(RunningView& view, const Refusal& refusal);

}  // namespace room_entry
