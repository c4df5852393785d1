/*
 * Measures time in microseconds of the wall clock and counts down by what has passed between two
 * ticks.
 */
#include "core/countdown.h"

#include <algorithm>

#include "core/format.h"
#include "engine/clock.h"

namespace {
constexpr int64_t kSecond = 1'000'000;
}

void Elapsed::restart() {
  last_ = engine::wallClock();
}

double Elapsed::seconds() {
  const int64_t before = last_;
  restart();
  // A clock that was set back counts as no time.
  return static_cast<double>(std::max<int64_t>(last_ - before, 0)) / kSecond;
}

int64_t Elapsed::wholeSeconds() {
  const int64_t passed = engine::wallClock() - last_;
  if (passed < 0) {
    restart();
    return 0;
  }
  // Moves on by whole seconds only: after 2.7 seconds it returns 2 and keeps 0.7 for the next
  // look.
  last_ += passed / kSecond * kSecond;
  return passed / kSecond;
}

void Countdown::start(double seconds) {
  elapsed_.restart();
  left_ = std::clamp<double>(seconds, 0, std::numeric_limits<int>::max());
}

bool Countdown::tick(double longestGap) {
  // Looks before the test, so a gap that is too long is dropped and not charged later.
  const double passed = elapsed_.seconds();
  if (!running() || passed > longestGap) return false;
  left_ = std::max(left_ - passed, 0.0);
  return !running();
}

std::string time2Str(int seconds) {
  return formatText("%02d/%02d", seconds / 60, seconds % 60);
}

std::string time3Str(int seconds) {
  return formatText("%02d/%02d/%02d", seconds / 3600, seconds / 60 % 60, seconds % 60);
}
