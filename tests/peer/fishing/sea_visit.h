// The rooms of the sea map: when his time is over the player is sent out.
// In the cave it is kept from visit to visit.
#pragma once

#include "tests/peer/fishing/contest.h"

namespace peer {

class SeaVisit final : public Contest {
 public:
  using Contest::Contest;

 private:
  bool isCave() const { return desk_.plan.roomId == 28; }
  int length() const override {
    return isCave() && desk_.plan.seconds == 0 ? desk_.world.caveSeconds : desk_.contestSeconds();
  }
  void tick() override {
    if (isCave()) desk_.world.caveSeconds = secondsLeft();
    if (secondsLeft() == 0) finish();
  }
  void tellResult() override {
    constexpr std::int32_t kMinutesUntilNext = 30;
    desk_.push(mtDeskSIAutoLeave{
        .sResult = FAIL_DESK_TIME_REFRESH, .ucHasValue = !isCave(), .iValue = kMinutesUntilNext});
  }
};

}  // namespace peer
