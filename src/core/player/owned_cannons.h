// The cannon skins that the player owns, and the time that is left for each.
#pragma once

#include <vector>

#include "core/countdown.h"
#include "engine/owner.h"
#include "net/protocol/common.h"

class OwnedCannons : public engine::Owner {
 public:
  void setGunList(int count, const mtPtclUserGun* guns);  // at most 50
  // A skin that is owned gets the new one's time on top, unless `appendOnly`.
  void updateGun(const mtPtclUserGun& gun, bool appendOnly);
  bool isHasGun(mtPtclUserGun& out, int skinId) const;  // false: `out` stays as it is

  // Takes off the time that passes. Ends by itself when nothing runs any more.
  void startScheduleUpdateGunLastTime();
  void unScheduleUpdateGunLastTime();

 private:
  void takeOffTime();

  std::vector<mtPtclUserGun> guns_;
  Elapsed elapsed_;
};
