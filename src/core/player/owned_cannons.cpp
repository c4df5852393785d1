/*
 * Counts down the skins' remaining seconds on a timer that fires every half second. A positive
 * lLastTime is running, 0 has run out and a negative one never does. updateGun starts the timer if
 * need be, setGunList only replaces the list, and the timer cancels itself once no positive time
 * is left.
 */
#include "core/player/owned_cannons.h"

#include <algorithm>
#include <limits>

#include "engine/timers.h"

namespace {

constexpr int kMostCannons = 50;
constexpr char kTimer[] = "UserData_UpdateGunLastTime";

// A skin that is owned for good has a negative time, and stays so.
std::int64_t sumOfTimes(std::int64_t a, std::int64_t b) {
  // The negative one wins: -1 and 3600 give -1.
  if (a < 0 || b < 0) return std::min(a, b);
  return a + std::min(b, std::numeric_limits<std::int64_t>::max() - a);
}

template <class Guns>
auto find(Guns& guns, int skinId) {
  return std::find_if(guns.begin(), guns.end(), [&](const auto& gun) { return gun.ucGunId == skinId; });
}

}  // namespace

void OwnedCannons::setGunList(int count, const mtPtclUserGun* guns) {
  guns_.assign(guns, guns + std::clamp(count, 0, kMostCannons));
}

void OwnedCannons::updateGun(const mtPtclUserGun& gun, bool appendOnly) {
  // With appendOnly the search is skipped, so a second entry with the same id can arise; isHasGun
  // then finds the first.
  const auto owned = appendOnly ? guns_.end() : find(guns_, gun.ucGunId);
  if (owned != guns_.end())
    owned->lLastTime = sumOfTimes(owned->lLastTime, gun.lLastTime);
  else if (guns_.size() < kMostCannons)
    guns_.push_back(gun);
  // A running timer goes on, because a restart would lose the time since its last tick.
  if (!engine::isScheduled(*this, kTimer)) startScheduleUpdateGunLastTime();
}

bool OwnedCannons::isHasGun(mtPtclUserGun& out, int skinId) const {
  const auto owned = find(guns_, skinId);
  if (owned == guns_.end()) return false;
  out = *owned;
  return true;
}

void OwnedCannons::startScheduleUpdateGunLastTime() {
  elapsed_.restart();
  engine::every(*this, kTimer, 0.5, [this](double) { takeOffTime(); });
}

void OwnedCannons::unScheduleUpdateGunLastTime() {
  engine::cancel(*this, kTimer);
}

void OwnedCannons::takeOffTime() {
  const std::int64_t passed = elapsed_.wholeSeconds();
  bool runs = false;
  for (mtPtclUserGun& gun : guns_) {
    if (gun.lLastTime <= 0) continue;
    gun.lLastTime = std::max<std::int64_t>(gun.lLastTime - passed, 0);
    runs = runs || gun.lLastTime > 0;
  }
  if (!runs) unScheduleUpdateGunLastTime();
}
