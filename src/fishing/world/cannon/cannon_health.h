// The hit points of a cannon in the dragon nest. At 0 it is dead until it is revived.
#pragma once

#include <memory>

#include "engine/text.h"
#include "engine/widgets.h"

class PaoTai;

class CannonHealth {
 public:
  explicit CannonHealth(PaoTai& cannon) : cannon_(cannon) {}

  void build();
  void placeParts();
  void setUIPaoTaiForDragonNest(bool show);
  void initUserBlood(float maximum, float current);
  void updateBloodValue(float change);  // nothing while it is dead
  void updateBloodUIShow();
  void playbleed(int points);
  void playTreatBuff(int points);
  void playReviveOrHealFull();
  void judgeIsDead(bool dead);
  bool isDead() const { return isDead_; }
  void revivePicture();  // alive again, with the hit points as they are
  float current() const { return current_; }
  float maximum() const { return maximum_; }

 private:
  void die();
  void removeDeadMark();
  void playHeal();
  void markLow();  // so that others see who wants help

  PaoTai& cannon_;
  std::shared_ptr<engine::Sprite> background_;  // null outside the dragon nest, like the two on it
  std::shared_ptr<engine::LoadingBar> bar_;
  std::shared_ptr<engine::Text> label_;
  std::weak_ptr<engine::Sprite> deadMark_, lowMark_;
  float maximum_ = 0, current_ = 0;
  bool isDead_ = false;
};
