// The places where lines of a log would be written. The game keeps none.
#pragma once

#include <string>

class LogOut {
 public:
  template <class... Values>
  static void v(const char*, const Values&...) {}
  template <class... Values>
  static void d(const char*, const Values&...) {}
  template <class... Values>
  static void i(const char*, const Values&...) {}
  template <class... Values>
  static void w(const char*, const Values&...) {}
  template <class... Values>
  static void e(const char*, const Values&...) {}

  static void removeLogFile();        // what older versions left on the SD card
  static std::string mtGetStrTime();  // local time with microseconds
};
