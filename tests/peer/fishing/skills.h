// What players do besides shooting: skills, locks, other cannons and higher levels.
#pragma once

#include <functional>

#include "tests/peer/fishing/desk_core.h"

namespace peer {

class Skills {
 public:
  explicit Skills(DeskCore& desk) : desk_(desk) {}

  void use(const mtDeskCIFishSkill& request);  // the player's
  void lock(const mtDeskCIFishLock& request);
  void switchGun(const mtDeskCIGunSwitch& request);
  void levelUp(const mtDeskCIGunLevelup& request);

  void grant(int seat, int skill, int diamondsPaid = 0, int target = 0);  // it begins; `target`: a seat
  void aimAt(int seat, int skill, std::uint32_t uid);                     // at a fish that is there

  // In place of the boss that a call brings elsewhere.
  std::function<void()> summoned;

 private:
  std::int16_t refusal(const mtDeskCIFishSkill& request) const;
  void giveBack(int skill);
  void bringFish(int seat, int skill);

  DeskCore& desk_;
};

}  // namespace peer
