// Time by the wall clock, which also goes on in the background.
#pragma once

#include <cstdint>
#include <limits>
#include <string>

// What has passed between two looks.
class Elapsed {
 public:
  Elapsed() { restart(); }
  void restart();
  double seconds();        // since the last look
  int64_t wholeSeconds();  // the same, cut; the fraction counts at the next look

 private:
  int64_t last_ = 0;
};

// Seconds left. Whoever shows it calls `tick` from a timer.
class Countdown {
 public:
  void start(double seconds);
  void stop() { left_ = 0; }
  bool running() const { return left_ > 0; }
  // Takes off what has passed; true when it has just run out. A longer gap than that costs nothing.
  bool tick(double longestGap = std::numeric_limits<double>::infinity());

  double left() const { return left_; }
  int seconds() const { return static_cast<int>(left_); }

 private:
  Elapsed elapsed_;
  double left_ = 0;
};

// For digit strips, in which "/" looks like a colon.
std::string time2Str(int seconds);  // minutes, also above 59, and seconds: "83/20"
std::string time3Str(int seconds);  // hours, too: "01/02/05"
