// What the server says to a hit: which fish are caught, and what each brings.
// The room pays for them and lets them die.
#pragma once

#include <cstdint>
#include <vector>

#include "fishing/world/fish_object.h"

class SeaRoom;

class Catches {
 public:
  explicit Catches(SeaRoom& room) : room_(room) {}

  void setSure(bool on) { isSure_ = on; }  // every hit catches
  bool isSure() const { return isSure_; }

  // A bullet has hit. The answer comes a moment later, as over a network.
  void hit(int seat, std::uint8_t bulletId, const std::vector<FishPtr>& fish);
  // These are caught.
  void settle(int seat, const std::vector<FishPtr>& caught);

 private:
  bool isCaught(const FishObject& fish, std::size_t hits);
  void answer(int seat, std::uint8_t bulletId, const std::vector<FishPtr>& fish);
  void die(int seat, const FishPtr& fish, int gold);
  void showBonus(int seat, const FishObject& fish, int gold);

  SeaRoom& room_;
  bool isSure_ = false;
};
