// When the challenge rooms are open. Times are seconds of the server's day.
#pragma once

#include <cstdint>

#include "net/protocol/challenge.h"

namespace challenge_times {

inline constexpr int kDay = 24 * 60 * 60;

int secondsOf(int clock);  // decimal HHMMSS

enum class State { waits, open, over };  // waits: it opens later today
struct Outlook {
  State state;
  int seconds;       // left, or until it opens
  int hour, minute;  // at which it opens
};
// The first window that is open counts, then the first in the record's order that is still to come. None goes
// on past midnight: one that closes at 00:00 never opens.
Outlook outlook(const mtChallengeRoom& room, int now);

}  // namespace challenge_times
