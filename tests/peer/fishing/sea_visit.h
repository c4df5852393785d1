// The rooms of the sea map: when his time is over the player is sent out. It is kept from visit to visit: that in
// the cave always, that in the hidden sea until it is used up. Then the way there costs a whole map again.
#pragma once

#include <algorithm>

#include "tests/peer/fishing/contest.h"

namespace peer {

inline constexpr int kCave = 28, kHiddenSea = 29;  // rooms

class SeaVisit final : public Contest {
 public:
  using Contest::Contest;
  // It may go on into a day that has brought him new time.
  void rest() override {
    const int spent = left_ - secondsLeft();
    left_ -= spent;
    if (isCave())
      desk_.world.caveSeconds = std::max(desk_.world.caveSeconds - spent, 0);
    else
      desk_.world.seaMapVisit = {secondsLeft(), desk_.player(desk_.own).bullets};
  }

 private:
  bool isCave() const { return desk_.plan.roomId == kCave; }
  int length() const override {
    if (desk_.plan.seconds > 0) return desk_.plan.seconds;
    if (isCave()) return desk_.world.caveSeconds;
    const int left = desk_.world.seaMapVisit.seconds;
    return left > 0 ? left : desk_.contestSeconds();
  }
  void tick() override {
    rest();
    if (secondsLeft() == 0) finish();
  }
  void tellResult() override {
    end([this] { desk_.push(mtDeskSIAutoLeave{.sResult = FAIL_DESK_NO_TIME}); });
  }

  int left_ = length();
};

}  // namespace peer
