// Something happens every minute: a shoal, a boss, a race, cards, a wheel, the clown;
// every third time a tide.
#pragma once

#include <functional>
#include <vector>

#include "tests/peer/fishing/desk_core.h"

namespace peer {

class DeskEvents {
 public:
  DeskEvents(DeskCore& desk, std::function<void()> tide, std::vector<std::function<void()>> others)
      : desk_(desk), tide_(std::move(tide)), others_(std::move(others)) {}

  void start() { next(kFirst); }

 private:
  static constexpr double kFirst = 40;

  void next(double seconds) {
    desk_.time.after(seconds, [this] {
      if (!desk_.sea.mayShoot() || desk_.sea.isFrozen()) return next(10);
      const bool isTide = ++count_ % 3 == 0;
      isTide ? tide_() : others_[static_cast<std::size_t>(last_++) % others_.size()]();
      next(desk_.chance.between(50, 70));
    });
  }

  DeskCore& desk_;
  std::function<void()> tide_;
  std::vector<std::function<void()>> others_;
  int count_ = 0, last_ = 0;
};

}  // namespace peer
