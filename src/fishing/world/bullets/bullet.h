// One shot in flight. It moves by the wall clock; the fish layer tests what it hits.
#pragma once

#include <cmath>
#include <cstdint>
#include <memory>

#include "core/countdown.h"
#include "core/tables/cannon_rows.h"
#include "engine/sprite.h"
#include "fishing/world/bullets/bullet_flight.h"
#include "fishing/world/fish_object.h"

class Bullet : public engine::Node {
 public:
  struct Shot {
    int seat = 0;  // of the server
    stCannonMuliInfo level;
    stCannonInfo cannon;
    bool isOwn = false;
    int skillId = 0;
  };
  static std::uint8_t getBulletId();  // the next one: 1 to 255, then 1 again
  static void setBulletId(std::uint8_t id);

  static std::shared_ptr<Bullet> create(const Shot& shot);
  explicit Bullet(const Shot& shot);

  void setId(std::uint8_t id) { id_ = id; }
  std::uint8_t getId() const { return id_; }
  int getUserSeatId() const { return shot_.seat; }
  int getSkillId() const { return shot_.skillId; }
  bool isTorpedo() const;
  bool isSelf() const { return shot_.isOwn; }
  int multiple() const { return shot_.level.GOLD_VALE; }
  void setCanHurt(bool on) { canHurt_ = on; }
  bool canHurt() const { return canHurt_; }

  void setRunAngle(float degrees);
  void setHeld(bool on) { isHeld_ = on; }  // others move it meanwhile
  void setSpeed(float speed) { flight_.speed = speed; }
  void setLockedFish(const FishPtr& fish);
  const FishPtr& getLockedFish() const { return locked_; }
  bool isLocked() const { return locked_ && !locked_->isDead(); }
  void setFixedPoint(engine::Vec2 point) { flight_.fixedPoint = point; }
  int getEffectType() const;  // 1: a shot at a fixed point
  bool isCollisionBoundary() const { return flight_.hasBounced; }
  bool isCollisionFixedPoint();
  void runTime(float seconds);

  // Hit tests.
  bool ifHurtCircle(float radius, engine::Vec2 point) const;
  bool ifBlurHurt(engine::Vec2 fish, engine::Size size) const {  // the boxes of both touch
    const engine::Vec2 way = fish - position();
    return std::abs(way.x) * 2 <= impact_.width + size.width &&
           std::abs(way.y) * 2 <= impact_.height + size.height;
  }
  bool ifHurted(const Fish& fish) const;      // the outlines of both touch
  bool ifNetsHurted(const Fish& fish) const;  // its net would reach the fish

  // `angle`: of the place on a shield that was hit.
  void showNets(bool shieldHit, float angle);

 protected:
  void onEnter() override;

 private:
  void addPictures();

  Shot shot_;
  BulletFlight flight_;
  FishPtr locked_;
  engine::Size impact_;
  Elapsed elapsed_;
  std::uint8_t id_ = 0;
  bool canHurt_ = true, isHeld_ = false;
};
