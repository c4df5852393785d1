// Aiming and shooting: the barrel turns, the bullet leaves its muzzle, and both show it.
#pragma once

#include <memory>

#include "engine/geometry.h"
#include "fishing/world/bullets/bullet.h"

class PaoTai;

// Of one shot of a cannon.
struct CannonShot {
  bool makeBullet = true;  // not for one that only turns the barrel
  bool showShot = true, isPaid = true;
  int skillId = 0;
};

class CannonFiring {
 public:
  explicit CannonFiring(PaoTai& cannon) : cannon_(cannon) {}

  engine::Vec2 pivot() const;                    // of the barrel, on the screen
  int getAngleByPos(engine::Vec2 target) const;  // −90 to 90, 0: up
  // The bullet is not in any layer yet.
  std::shared_ptr<Bullet> shotOneBulletToPoint(engine::Vec2 target, const CannonShot& shot);
  std::shared_ptr<Bullet> shotOneBulletByAngle(float angle, const CannonShot& shot);
  float getPaoShotOffsetY() const;
  void turnBarrel(float degrees);
  void removeShotEffect();

 private:
  float angleTo(engine::Vec2 target) const;
  // `flight`: degrees on the screen.
  std::shared_ptr<Bullet> fire(float flight, const CannonShot& shot);
  std::shared_ptr<Bullet> makeBullet(float flight, int skillId) const;
  void recoil();
  void flash();
  void playshotOneBulletMusic(const CannonShot& shot) const;

  PaoTai& cannon_;
};
