// Six dogs and the fifteen pairs of them on which the player can bet: a pair wins when it comes in first, in
// whatever order. The server plays by the same table.
#pragma once

#include <algorithm>
#include <array>
#include <cstdint>

inline constexpr int kDogs = 6, kDogPairs = 15;

struct DogPair {
  int first, second, multiplier;
};
inline constexpr std::array<DogPair, kDogPairs> kPairs{{{1, 2, 5},
                                                        {1, 3, 7},
                                                        {1, 4, 9},
                                                        {1, 5, 11},
                                                        {1, 6, 13},
                                                        {2, 3, 12},
                                                        {2, 4, 15},
                                                        {2, 5, 18},
                                                        {2, 6, 20},
                                                        {3, 4, 20},
                                                        {3, 5, 25},
                                                        {3, 6, 30},
                                                        {4, 5, 30},
                                                        {4, 6, 50},
                                                        {5, 6, 80}}};

using DogOrder = std::array<int, kDogs>;  // dog numbers, the first one first

// Each of the six once.
inline bool isOrder(const std::uint8_t (&dogs)[kDogs]) {
  for (int dog = 1; dog <= kDogs; ++dog)
    if (std::ranges::count(dogs, dog) != 1) return false;
  return true;
}
