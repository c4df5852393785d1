/*
 * Finds which fish a bullet hits in one tick and whether the bullet ends. The constructor notes
 * place, size and shield of the living fish, and hitsOf picks one test by the kind of bullet:
 * torpedo, locked, fixed point or free. Hits are gathered through addHit, so a fish that is met
 * twice flashes and counts once.
 */
#include "fishing/world/bullets/bullet_hits.h"

#include <algorithm>
#include <cmath>
#include <numbers>

using engine::Vec2;

namespace {

constexpr float kLockReach = 30;

void addHit(BulletHits& hits, const FishPtr& fish) {
  if (std::ranges::find(hits.fish, fish) != hits.fish.end()) return;
  fish->hurt();
  hits.fish.push_back(fish);
}

void testShield(BulletHits& hits, const Bullet& bullet, const FishPtr& fish) {
  const Vec2 shield = fish->fish().buffs.getShieldPos();
  if (!bullet.ifHurtCircle(fish->fish().buffs.getShieldRadiu(), shield)) return;
  addHit(hits, fish);
  const Vec2 out = bullet.position() - shield;
  hits.onShield = true;
  // A hit straight above the shield's centre gives 90, one to the right of it 180. When several
  // shields are hit, the last one tested sets the angle.
  hits.netAngle = 180 - std::atan2(out.y, out.x) * 180 / std::numbers::pi_v<float>;
}

}  // namespace

HitTest::HitTest(const std::vector<FishPtr>& living) {
  targets_.reserve(living.size());
  for (const FishPtr& fish : living)
    targets_.push_back({fish->position(), fish->fish().getBlurSize(), fish->fish().buffs.isProtect(), fish});
}

std::optional<BulletHits> HitTest::hitsOf(Bullet& bullet) const {
  constexpr int kFixedPointShot = 1;
  std::optional<BulletHits> hits;
  // Torpedoes come first because they are locked too, but also end by a bounce or when their fish
  // is gone.
  if (bullet.isTorpedo()) {
    hits = byTorpedo(bullet);
  } else if (bullet.isLocked()) {
    if (bullet.ifHurtCircle(kLockReach, bullet.getLockedFish()->position()))
      addHit(hits.emplace(), bullet.getLockedFish());
  } else if (bullet.getEffectType() == kFixedPointShot) {
    if (bullet.isCollisionFixedPoint()) hits = byNet(bullet);  // also over empty water
  } else {
    bullet.setLockedFish(nullptr);
    hits = byBullet(bullet);
    if (hits->fish.empty()) hits.reset();
  }
  return hits;
}

std::optional<BulletHits> HitTest::byTorpedo(const Bullet& torpedo) const {
  if (!torpedo.isLocked()) return BulletHits{.isLost = true};
  const FishPtr& target = torpedo.getLockedFish();
  // A torpedo keeps its lock on a fish that leaves the screen, so that and a bounce count as a hit
  // too; otherwise it flies on until it is within 30 points.
  if (!torpedo.isCollisionBoundary() && !torpedo.ifHurtCircle(kLockReach, target->position()) &&
      !target->isOutScreen())
    return std::nullopt;
  BulletHits hits{.onShield = target->fish().buffs.isProtect()};
  addHit(hits, target);
  return hits;
}

BulletHits HitTest::byBullet(const Bullet& bullet) const {
  BulletHits hits;
  for (const Target& target : targets_) {
    // A shield that is hit doesn't end the search, so more fish can follow. The first fish without
    // one that is hit opens the net, which takes in the others within its reach, and the search
    // ends there.
    if (target.hasShield) {
      testShield(hits, bullet, target.fish);
    } else if (bullet.ifBlurHurt(target.place, target.size) && bullet.ifHurted(target.fish->fish())) {
      addHit(hits, target.fish);
      for (const Target& other : targets_) {
        if (&other == &target || !bullet.ifNetsHurted(other.fish->fish())) continue;
        addHit(hits, other.fish);
        hits.onShield |= other.hasShield;
      }
      break;
    }
  }
  return hits;
}

BulletHits HitTest::byNet(const Bullet& bullet) const {
  BulletHits hits;
  for (const Target& target : targets_) {
    if (target.hasShield)
      testShield(hits, bullet, target.fish);
    else if (bullet.ifNetsHurted(target.fish->fish()))
      addHit(hits, target.fish);
  }
  return hits;
}
