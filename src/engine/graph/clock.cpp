#include "engine/clock.h"

#include <atomic>
#include <chrono>

namespace engine {
namespace {

std::atomic<int64_t> standing{-1};

}  // namespace

int64_t wallClock() {
  const int64_t set = standing;
  if (set != -1) return set;
  const auto now = std::chrono::system_clock::now().time_since_epoch();
  return std::chrono::duration_cast<std::chrono::microseconds>(now).count();
}

void setWallClock(int64_t microseconds) {
  standing = microseconds;
}

}  // namespace engine
