/*
 * Turns packed decimal clock values into seconds and finds the window that counts now.
 */
#include "popups/social/contest/challenge_times.h"

#include <optional>
#include <span>

namespace challenge_times {
namespace {

constexpr int kMinute = 60, kHour = 3600;

int minutesOf(int clock) {  // decimal HHMM
  // The result is in seconds: 1930 gives 19 * 3600 + 30 * 60 = 70200.
  return clock / 100 * kHour + clock % 100 * kMinute;
}

}  // namespace

int secondsOf(int clock) {
  return minutesOf(clock / 100) + clock % 100;
}

Outlook outlook(const mtChallengeRoom& room, int now) {
  std::optional<Outlook> next;
  for (const std::uint32_t window : std::span(room.puiOpenTime, room.ucNumTime)) {
    // A window packs both times into one number: 19302100 opens at 1930 and closes at 2100.
    const int opening = static_cast<int>(window / 10000), closing = static_cast<int>(window % 10000);
    const int opens = minutesOf(opening), closes = minutesOf(closing);
    // The closing second is already outside.
    if (opens <= now && now < closes) return {State::open, closes - now, opening / 100, opening % 100};
    if (!next && opens > now) next = {State::waits, opens - now, opening / 100, opening % 100};
  }
  return next.value_or(Outlook{State::over, 0, 0, 0});
}

}  // namespace challenge_times
