// The reward items of the clown boss: they line up, gather, and are settled. The local player sees his large
// over the middle of the screen, those of the others are small beside their cannons.
#pragma once

#include <string>

#include "fishing/world/effects/clown_rating.h"
#include "fishing/world/fish/fish_dead_info.h"

class EffectLayer;

class ClownRewards {
 public:
  explicit ClownRewards(EffectLayer& layer) : layer_(layer) {}

  void addClownBossReward(int seat, int set, const clown::Kinds& kinds, int kind, engine::Vec2 from);
  void addCurClownBossReward(int seat, int set, const clown::Kinds& kinds);
  void removeClownBossReward(float delay, int seat, const clown::Kinds& kinds, int set);  // gathers them
  void removeClownBossReward(int seat, int set);                                          // at once
  void removeAllClownBossReward();
  void showClownBossTreasures(float delay, int seat, int set, const clown::Kinds& kinds, int gold);
  void showCriticalEffect(float delay, int seat, int multiple);
  void showClownBossProp(float delay, int seat, int set, engine::Vec2 from, const stFishDeadInfo& items);

 private:
  void displayClownBossRewardType(double delay, engine::Vec2 place, int kind, float scale);
  void settle(int seat, const std::string& rating, int gold);

  EffectLayer& layer_;
};
