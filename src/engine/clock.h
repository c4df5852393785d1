// The wall clock in microseconds. It may jump, also back; tests set it.
#pragma once

#include <cstdint>

namespace engine {

int64_t wallClock();
// From now on the wall clock stands still at this value until it is set again; −1 gives the real one back.
void setWallClock(int64_t microseconds);

}  // namespace engine
