// What a fish may carry: a shield that takes hits, and an aura of blood. Both are drawn in the effect layer,
// above all fish, and follow theirs.
#pragma once

#include <memory>

#include "engine/sprite.h"

class Fish;

class FishBuffs {
 public:
  enum Type { kBlood = 1, kShield = 2 };

  explicit FishBuffs(Fish& fish) : fish_(fish) {}
  FishBuffs(const FishBuffs&) = delete;
  FishBuffs& operator=(const FishBuffs&) = delete;
  ~FishBuffs() { removeAllBuff(); }

  void addSkillBuff(int type, int seconds);
  void removeSkillBuff(int type);
  void removeAllBuff();

  void addProtectBuff();
  void removeProtectBuff();
  void updateProtctNum(int delta);  // of hits that the shield still takes
  void playProtectBreakEffct();
  bool isProtect() const { return shieldOn_; }
  float getShieldRadiu() const;
  engine::Vec2 getShieldPos() const;

  void addBloodSuckBuff(int seconds);  // below 1: as long as the table says
  void removeBloodSuckBuff();
  void playCleanBuff();
  void addGetBuffTips(int type);
  bool isBloodSuck() const { return bloodOn_; }
  bool isCanClean() const { return bloodOn_; }

  void follow();  // the fish has moved

 private:
  float shieldScale() const;
  engine::Vec2 bloodPlace() const;
  void showShield();
  void showHits(engine::Node& shield) const;
  void showBlood();

  Fish& fish_;
  std::weak_ptr<engine::Sprite> shield_, blood_;  // a reset of the effect layer may take them
  bool shieldOn_ = false, bloodOn_ = false;
  int hits_ = 0;
};
