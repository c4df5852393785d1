// The days of which the servers speak.
#pragma once

#include <chrono>
#include <cstdint>

namespace peer {

using Date = std::chrono::sys_days;

inline Date today() {
  return std::chrono::floor<std::chrono::days>(std::chrono::system_clock::now());
}

template <class Record>
void putDate(Record& record, Date date) {
  const std::chrono::year_month_day day(date);
  record.usYear = static_cast<std::uint16_t>(static_cast<int>(day.year()));
  record.ucMonth = static_cast<std::uint8_t>(static_cast<unsigned>(day.month()));
  record.ucDay = static_cast<std::uint8_t>(static_cast<unsigned>(day.day()));
}

}  // namespace peer
