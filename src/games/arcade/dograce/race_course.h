// How a race looks that has already been decided: where each dog is at every step,
// so that they finish in their order.
#pragma once

#include <array>

#include "core/random.h"
#include "games/arcade/dograce/race_rules.h"

class RaceCourse {
 public:
  static constexpr int kSteps = 16;
  static constexpr float kStart = 230;

  RaceCourse() = default;
  RaceCourse(const DogOrder& order, Random& random);

  float at(int dog, int step) const { return ways_[index(dog)][static_cast<std::size_t>(step)]; }
  std::array<int, 2> leaders(int step) const;  // of two that are level the lower number

 private:
  using Way = std::array<float, kSteps>;
  static std::size_t index(int dog) { return static_cast<std::size_t>(dog - 1); }
  static Way createWay(float end, Random& random);

  std::array<Way, kDogs> ways_{};
};
