/*
 * Runs a countdown on one named half-second timer: a restart replaces the time but keeps the
 * timer, and the tick that finds none left cancels it.
 */
#include "fishing/rooms/contest/contest_clock.h"

#include "engine/timers.h"

void ContestClock::start(double seconds) {
  constexpr double kInterval = 0.5;
  left_.start(seconds);
  if (!engine::isScheduled(view(), name_))
    engine::every(view(), name_, kInterval, [this](double) { tick(); });
  show_(left_.seconds());
}

void ContestClock::stop() {
  engine::cancel(view(), name_);
  left_.stop();
}

void ContestClock::tick() {
  left_.tick(longestGap_);
  if (!left_.running()) engine::cancel(view(), name_);
  show_(left_.seconds());
}
