// Seconds that pass by themselves, as in ./play, until somebody moves them: then they pass by that alone, as in
// tests, whose servers go by the frames of the stage.
#pragma once

#include <chrono>
#include <optional>

namespace peer {

class Clock {
 public:
  double now() const {
    return moved_ ? *moved_ : std::chrono::duration<double>(Machine::now() - start_).count();
  }
  void advance(double seconds) { moved_ = moved_.value_or(0) + seconds; }
  bool isMoved() const { return moved_.has_value(); }

 private:
  using Machine = std::chrono::steady_clock;

  Machine::time_point start_ = Machine::now();
  std::optional<double> moved_;
};

}  // namespace peer
