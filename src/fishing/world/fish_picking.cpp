// The questions of the fish layer about which fish is meant, and its marks on those that can be locked.
#include "fishing/world/fish_picking.h"

#include <algorithm>

#include "fishing/world/bullets/bullet_flight.h"
#include "fishing/world/fish_layer.h"
#include "fishing/world/shapes.h"

using engine::Vec2;
using Fishes = FishLayer::Fishes;

namespace {

// Takes the list by value, so filtering never touches the layer's own list.
template <class Wanted>
Fishes pick(Fishes fishes, const Wanted& wanted) {
  std::erase_if(fishes, [&](const FishPtr& fish) { return !wanted(*fish); });
  return fishes;
}

// The one that aiming prefers; of equals the first.
FishPtr foremost(const Fishes& fishes) {
  const auto found =
      std::ranges::max_element(fishes, {}, [](const FishPtr& fish) { return fish->fish().getAimatLayer(); });
  return found == fishes.end() ? nullptr : *found;
}

}  // namespace

bool meetsCircle(const Fish& fish, Vec2 centre, float radius) {
  float reach = 0;  // turning an outline costs more than finding out that it is too far away
  for (const Vec2 corner : fish.getControlPosition()) reach = std::max(reach, corner.length());
  // The farthest corner bounds the outline however the fish is turned. With radius 40 and reach
  // 60, a fish 102 away is dismissed without building its outline; at 101 the exact test decides.
  return centre.distance(fish.position()) <= radius + reach + 1 &&
         shapes::circleCrossPolygon(centre, radius, fish.outline());
}

Fishes FishLayer::selectFish(Vec2 centre, float radius) const {
  return pick(living(), [&](const FishObject& fish) {
    return !fish.isOutScreen() && meetsCircle(fish.fish(), centre, radius);
  });
}

FishPtr FishLayer::selectFishForAimeat(Vec2 centre, float radius) const {
  return foremost(selectFish(centre, radius));
}

FishPtr FishLayer::selectFishByTouchPos(Vec2 touch) const {
  constexpr float kFingertip = 40;
  return selectFishForAimeat(touch, kFingertip);
}

// Only the position has to lie in the area, and the outline is not looked at.
FishPtr FishLayer::selectFishByRect(const engine::Rect& area) const {
  return foremost(pick(living(), [&](const FishObject& fish) { return area.contains(fish.position()); }));
}

// Measures to the position, not the outline, and unlike selectFish does not leave out fish beyond
// the screen.
Fishes FishLayer::nbombHurtFishes(Vec2 centre, float radius) const {
  return pick(fishes_, [&](const FishObject& fish) {
    return !fish.isDead() && centre.distance(fish.position()) <= radius;
  });
}

Fishes FishLayer::polygonHurtFishes(Vec2 origin, float width, float degrees) const {
  constexpr float kAcrossTheScreen = 1303;
  const shapes::Outline beam = shapes::beam(origin, width, kAcrossTheScreen, degrees);
  const Fishes hit = pick(fishes_, [&](const FishObject& fish) {
    return !fish.isDead() && shapes::polygonCrossPolygon(fish.fish().outline(), beam);
  });
  // Hurt only after the picking is complete, so the reaction of one fish cannot change which
  // others are hit.
  for (const FishPtr& fish : hit) fish->hurt();
  return hit;
}

// The order matters: new candidates are marked in the same update, and a wish to clear comes last,
// so it wins even while selecting is still on.
void FishLayer::updateFishsSelectLocked() {
  if (selectsLockable_) selectLockedFishsInArray();
  showFishesLocked();
  if (clearsMarks_) removeFishsLocked();
}

void FishLayer::selectLockedFishsInArray() {
  constexpr int kLockable = 30;
  for (const FishPtr& fish : living()) {
    const bool isLockable = torpedoMarks_ ? fish->fish().getDeadTrigger() == DeadTrigger::torpedoTarget
                                          : fish->fish().getAimatLayer() >= kLockable;
    // The list survives from update to update, so the search keeps a fish from entering it twice.
    if (isLockable && std::ranges::find(lockable_, fish) == lockable_.end()) lockable_.push_back(fish);
  }
}

void FishLayer::showFishesLocked() {
  std::erase_if(lockable_, [](const FishPtr& fish) { return fish->isDead(); });
  // Does nothing for fish that still carry a mark, and gives a new one to those whose mark has
  // gone.
  for (const FishPtr& fish : lockable_) fish->showLockedAt(torpedoMarks_);
}

void FishLayer::removeFishsLocked() {
  for (const FishPtr& fish : lockable_)
    if (!fish->isDead()) fish->removeLockedAt();
  // Dead fish need no call, since their end has already dealt with the mark. A torpedo mark that
  // is closing stays until its animation ends.
  lockable_.clear();
}
