// The modes that skills put a cannon into: aiming at a locked fish, rage, the torpedo launcher, rapid fire.
#pragma once

#include <memory>
#include <string>

#include "engine/skeleton.h"
#include "fishing/world/cannon/cannon_effects.h"
#include "fishing/world/fish_object.h"

class CannonModes {
 public:
  explicit CannonModes(PaoTai& cannon) : cannon_(cannon) {}

  // Lock mode: the barrel follows the locked fish. A second call begins the time anew.
  void displayPaoLocking(float seconds);
  void completePaoLocking();
  void removePaoLocking();
  void setLockedFish(const FishPtr& fish);
  const FishPtr& getLockedFish() const { return locked_; }
  void handleOutLockedFish(const FishPtr& fish);  // it has left the screen; locked again when it comes back
  const FishPtr& getOutLockedFish() const { return outLocked_; }
  engine::Vec2 getLastOutLockedFishPos() const { return lastOutPlace_; }
  void removeLockDots();
  bool isLocking() const { return isLocking_; }
  void setLockFiring(bool on) { isLockFiring_ = on; }  // the room fires at the locked fish
  bool isLockFiring() const { return isLockFiring_; }

  // Rage: lock mode with another look and dearer shots.
  void displayPaoRaging(float seconds);
  void completePaoRaging();
  void removePaoRaging();
  bool isRaging() const { return isRaging_; }

  // A launcher in place of the barrel. The type is the skill.
  void displayPaoTorpedo(int type);
  void playShotTorpedo(bool second);
  void removePaoTorpedo();
  bool isTorpedo() const { return torpedoMode_; }
  int torpedoType() const { return torpedoType_; }
  static std::string getTorpedoAniName(int type);
  static int getTorpedoShotId(int type);

  void addRapidFire(float seconds);
  void removeRapidFire() { rapidFire_.end(); }
  bool isRapidFire() const { return rapidFire_.isOn(); }

  void placeParts();

 private:
  void endAfter(float seconds);
  void startFollowing();
  void followLockedFish();
  void aimAt(const FishObject& fish);
  void showAimMarker();
  void placeAimMarker(engine::Vec2 place);
  void watchOutLockedFish();
  void animate(float seconds, const char* frames, const char* name, int z);
  engine::Node& burn(engine::Node& parent, const std::string& skeleton, const std::string& name,
                     engine::Vec2 place, int z, engine::Skeleton::Loop loop);
  void buildLauncher();
  void launcherIsUp();
  void showGun(bool show);
  engine::Skeleton* launcherFigure() const;

  PaoTai& cannon_;
  FishPtr locked_, outLocked_;
  engine::Vec2 lastOutPlace_;
  std::weak_ptr<engine::Sprite> aimMarker_;  // in the effect layer
  std::weak_ptr<engine::Node> launcher_;
  TimedBuff rapidFire_{cannon_, "RAPID_FIRE"};
  int torpedoType_ = 0;
  bool isLocking_ = false, isLockFiring_ = false, isRaging_ = false, torpedoMode_ = false;
};
