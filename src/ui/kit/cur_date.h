// The day of a contest, with which the window "PopReward" is opened.
#pragma once

#include <cstdint>

struct CurDate {
  std::uint16_t year;
  std::uint8_t month, day;
};
