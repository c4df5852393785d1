// What the local player's bullets hit. Made for one tick, from the fish that live then.
#pragma once

#include <optional>
#include <vector>

#include "fishing/world/bullets/bullet.h"

struct BulletHits {
  std::vector<FishPtr> fish;  // each of them once
  bool onShield = false;
  float netAngle = 0;   // of the place on the shield
  bool isLost = false;  // a torpedo whose fish is gone: it ends unseen
};

class HitTest {
 public:
  explicit HitTest(const std::vector<FishPtr>& living);

  // Nothing: the bullet flies on. The fish flash.
  std::optional<BulletHits> hitsOf(Bullet& bullet) const;

 private:
  // What every bullet is compared with, side by side in memory.
  struct Target {
    engine::Vec2 place;
    engine::Size size;
    bool hasShield;
    FishPtr fish;
  };

  std::optional<BulletHits> byTorpedo(const Bullet& torpedo) const;
  BulletHits byBullet(const Bullet& bullet) const;
  BulletHits byNet(const Bullet& bullet) const;

  std::vector<Target> targets_;
};
