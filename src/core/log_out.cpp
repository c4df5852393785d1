/*
 * Deletes two log files and formats the local time, splitting a count of microseconds into whole
 * seconds for the calendar fields and a remainder for the fraction.
 */
#include "core/log_out.h"

#include "core/format.h"
#include "engine/clock.h"
#include "engine/files.h"

void LogOut::removeLogFile() {
  engine::files::remove("/sdcard/fish.log");
  engine::files::remove("/sdcard/fresh_fish_info.log");
}

std::string LogOut::mtGetStrTime() {
  const int64_t now = engine::timeOfDay();
  const std::tm t = engine::localTime(now / 1'000'000);
  return formatText("%.4d/%.2d/%.2d %.2d:%.2d:%.2d:%.6d", t.tm_year + 1900, t.tm_mon + 1, t.tm_mday,
                    t.tm_hour, t.tm_min, t.tm_sec, now % 1'000'000);
}
