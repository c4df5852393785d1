/*
 * Writes the local time to the settings as fourteen digits, so that 7 March 2024, 09:05:03 becomes
 * 20240307090503, and at the end of the game a state code too.
 */
#include "core/host/leave_marks.h"

#include "core/format.h"
#include "engine/clock.h"
#include "engine/settings.h"

void leave_marks::storeTime() {
  const std::tm t = engine::localTime();
  engine::settings::setText("GANE_STATE_OUT_TIME",
                            formatText("%04d%02d%02d%02d%02d%02d", t.tm_year + 1900, t.tm_mon + 1, t.tm_mday,
                                       t.tm_hour, t.tm_min, t.tm_sec));
}

void leave_marks::storeEnd() {
  constexpr int kEnded = 100;
  engine::settings::setInt("GANE_STATE_CODE", kEnded);
  storeTime();
}
