// What stands between a player and a room, and the one text that tells him all that he lacks.
#pragma once

#include <cstdint>
#include <string>
#include <utility>

class RunningView;

namespace room_entry {

struct Limits {  // the least of each; 0: none
  std::uint32_t gold = 0;
  int gunLevel = 0, vipLevel = 0;
};

struct Refusal {
  Refusal() = default;  // he may enter
  Refusal(std::string why, bool shop = false) : text(std::move(why)), offersGold(shop), isRefused_(true) {}
  explicit operator bool() const { return isRefused_; }  // even when the text is missing

  std::string text;
  bool offersGold = false;  // confirming opens the shop

 private:
  bool isRefused_ = false;
};

Refusal check(const Limits& limits);  // of the current player
Refusal checkRoom(int roomId);        // of the hall's list: it may be closed, too
// Tells him why he may not enter; true when that is so.
bool refuse(RunningView& view, const Refusal& refusal);

// The opening hours of the competition of that space, a line for each stretch.
std::string stringToString(int spaceId);

}  // namespace room_entry
