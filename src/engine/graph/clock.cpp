/*
 * Tells the time in microseconds, from the system's clocks or, while one is set, from a fixed
 * value that both functions share; -1 sets the clocks free again.
 */
#include "engine/clock.h"

#include <atomic>

namespace engine {
namespace {

constexpr int64_t kSecond = 1'000'000;

std::atomic<int64_t> standing{-1};

int64_t read(clockid_t clock) {
  timespec now{};
  clock_gettime(clock, &now);
  return now.tv_sec * kSecond + now.tv_nsec / 1000;
}

}  // namespace

int64_t wallClock() {
  const int64_t set = standing;
  if (set != -1) return set;
  // Taken once, so later changes to the device's date do not move this clock.
  static const int64_t deviceStart = read(CLOCK_REALTIME) - read(CLOCK_BOOTTIME);
  return deviceStart + read(CLOCK_BOOTTIME);
}

int64_t timeOfDay() {
  const int64_t set = standing;
  return set != -1 ? set : read(CLOCK_REALTIME);
}

std::tm localTime(std::time_t seconds) {
  std::tm local{};
  localtime_r(&seconds, &local);
  return local;
}

void setWallClock(int64_t microseconds) {
  standing = microseconds;
}

}  // namespace engine
