// How the light finds the places of luck. One step of it is one frame.
#pragma once

#include <cstddef>

#include "games/arcade/fruit/fruit_rules.h"

class LuckRun {
 public:
  LuckRun() = default;
  LuckRun(FruitLuck luck, int place) : luck_(std::move(luck)), place_(place) {}

  struct Frame {
    bool moves = false, hits = false, ends = false;
  };
  Frame frame();
  int place() const { return place_; }
  int found() const { return static_cast<int>(found_); }

 private:
  Frame trainFrame();
  bool isFound() const { return found_ == luck_.at.size(); }

  FruitLuck luck_;
  int place_ = 0, time_ = 0, moves_ = 0;
  std::size_t found_ = 0;
};
