// The race of a desk: who first catches so many fish of three kinds.
#pragma once

#include <array>
#include <span>
#include <vector>

#include "tests/peer/fishing/desk_core.h"
#include "tests/peer/fishing/shots.h"

namespace peer {

class DeskTasks {
 public:
  explicit DeskTasks(DeskCore& desk) : desk_(desk) {}

  void announce(int seconds = 60);  // it begins when the announcement has gone
  void start(int seconds);
  void count(int seat, const std::vector<Catch>& caught);
  void tellAgain() const;  // to who has just come back
  bool isRunning() const { return run_ != 0 && desk_.time.now() < end_; }

 private:
  using Numbers = std::array<int, 3>;  // by kind of fish

  std::span<const mtGoodsVal> rewards() const;
  mtDeskSITaskInfo info() const;
  int left(int seat) const;
  void tellRanks();
  void finish(std::uint8_t winner);

  DeskCore& desk_;
  int runs_ = 0, run_ = 0;  // 0: none
  double end_ = 0;
  Numbers kinds_{}, wanted_{};
  std::array<Numbers, kAllSeats> done_{};
  std::array<std::uint8_t, kAllSeats> ranks_{};
};

}  // namespace peer
