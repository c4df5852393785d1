// The days of which the servers speak, by the clock that the game reads: in tests it moves with the frames.
#pragma once

#include <chrono>
#include <cstdint>
#include <ctime>

#include "engine/clock.h"

namespace peer {

using Date = std::chrono::sys_days;

inline std::int64_t secondsNow() {
  return engine::timeOfDay() / 1'000'000;
}

// Where the player lives.
inline Date today() {
  const std::tm clock = engine::localTime();
  return std::chrono::year(1900 + clock.tm_year) / (1 + clock.tm_mon) / clock.tm_mday;
}

// The Monday of its week.
inline Date weekOf(Date date) {
  return date - std::chrono::days(std::chrono::weekday(date).iso_encoding() - 1);
}

// Days since 1970.
constexpr int numberOf(Date date) {
  return static_cast<int>(date.time_since_epoch().count());
}
constexpr Date dateOf(int number) {
  return Date(std::chrono::days(number));
}

template <class Record>
void putDate(Record& record, Date date) {
  const std::chrono::year_month_day day(date);
  record.usYear = static_cast<std::uint16_t>(static_cast<int>(day.year()));
  record.ucMonth = static_cast<std::uint8_t>(static_cast<unsigned>(day.month()));
  record.ucDay = static_cast<std::uint8_t>(static_cast<unsigned>(day.day()));
}

}  // namespace peer
