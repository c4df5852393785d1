// The boss of all rooms. Hits bring one of four items each; four of them make a set, which pays.
#pragma once

#include <array>
#include <cstdint>

#include "tests/peer/fishing/desk_core.h"

namespace peer {

class Clown {
 public:
  explicit Clown(DeskCore& desk) : desk_(desk) {}

  void announce(int seconds = 20);
  bool takesHit(int seat, std::uint32_t uid, std::int64_t stake);  // whether it was he who was hit
  void tellAgain() const;
  void forget(int seat) { sets_[static_cast<std::size_t>(seat)] = {}; }

  static constexpr std::uint32_t kUid = 65'000u << 16;

 private:
  struct Set {
    std::array<std::uint8_t, 4> items{};
    std::int64_t stakes = 0;  // of the shots that have won them
  };

  bool isThere() const { return desk_.clown != 0; }
  void start(int seconds);
  mtDeskSIClownBossCur current() const;
  void win(int seat, std::int64_t stake);
  void settle(int seat);
  void finish();

  DeskCore& desk_;
  double start_ = 0, end_ = 0;
  std::array<Set, kAllSeats> sets_{};
};

}  // namespace peer
