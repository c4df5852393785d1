// What skills of fish and players do to a cannon for a while:
// a faster shot, a shield, silence, stone, poison.
#pragma once

#include <functional>
#include <memory>

#include "fishing/world/cannon/cannon_effects.h"
#include "fishing/world/fish_object.h"

class CannonBuffs {
 public:
  enum Type { kBloodSuck = 1, kShield = 2, kSilence = 5, kShieldEnds = 6, kStone = 7, kPoison = 8 };

  explicit CannonBuffs(PaoTai& cannon) : cannon_(cannon) {}

  void addSkillBuff(int type, int seconds);  // 0: as the table says; of a shield its points
  void removeProtectBuff();
  void removeBloodSuckBuff() { bloodSuck_.end(); }
  void removeSilentBuff();
  void removeLithifyBuff();
  void removePoisonBuff() { poison_.end(); }
  void clearBuffState();    // the marks only
  void removeBuffEffect();  // all of it
  bool isProtect() const { return shieldOn_ && !shield_.expired(); }
  bool isSilent() const { return silence_.isOn(); }
  bool isBloodSuck() const { return bloodSuck_.isOn(); }
  bool isStone() const { return stone_.isOn(); }

  void setSilentCaster(const FishPtr& fish);
  const FishPtr& getSilentFishObject() const { return silencer_; }
  void cleanSilentCaster(const FishPtr& fish);

  void playImmuneEffct(int points);  // absorbed by the shield
  void playCleanBuff();
  // On the cannon of whoever casts a skill. Without its pictures nothing is shown and nobody called.
  void playSkillFirstEffct(std::function<void()> callback);

 private:
  void addProtectBuff(int points);
  void addSilentBuff(double seconds);
  void addLithifyBuff(double seconds);

  PaoTai& cannon_;
  TimedBuff bloodSuck_{cannon_, "BLOOD_SUCK"}, silence_{cannon_, "SILENCE"}, stone_{cannon_, "STONE"},
      poison_{cannon_, "POISON"};
  FishPtr silencer_;
  std::weak_ptr<engine::Sprite> shield_;
  int shieldPoints_ = 0;
  bool shieldOn_ = false;
};
