#include "core/random.h"

#include <random>

// Generators are made in mid-play, and the system takes its time: it is asked once.
Random::Random() {
  thread_local std::mt19937 seeds{std::random_device()()};
  start(static_cast<uint32_t>(seeds()));
}

int32_t Random::next() {
  state_ = (state_ * 0x5DEECE66D + 0xB) & 0xFFFF'FFFF'FFFF;
  return static_cast<int32_t>(state_ >> 17);
}

int Random::below(int count) {
  return count > 0 ? next() % count : 0;
}

float Random::between(float low, float high) {
  return static_cast<float>(next() / 2147483648.0 * (high - low) + low);
}
