// The two clocks besides the frame's step, both in microseconds since 1970. Any thread.
#pragma once

#include <cstdint>
#include <ctime>

namespace engine {

// For time that has passed: begins at the time of day and only moves on, also while the device sleeps. Nobody
// who sets the device's clock sets this one.
int64_t wallClock();
// What the device's clock says: for the hour and the date, never for how long something takes.
int64_t timeOfDay();
std::tm localTime(std::time_t seconds = timeOfDay() / 1'000'000);

// For tests: from now on both stand still at this value until it is set again; −1 gives the real ones back.
void setWallClock(int64_t microseconds);

}  // namespace engine
