// Amounts that rise over fish, cannons and counters, the coins that fly, and how a caught fish bursts.
#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/geometry.h"
#include "fishing/world/effects/drop_gold.h"

class EffectLayer;

class GoldNumbers {
 public:
  explicit GoldNumbers(EffectLayer& layer) : layer_(layer) {}

  void addGoldValueNum(int seat, engine::Vec2 place, int gold);
  // At the counter, after `delay`, in place of the last. Kind 1: own gold that has landed is settled.
  void addGoldValueNumAtUser(int kind, float delay, int seat, int gold);
  void showGoldValueNumAtUser(int seat, int gold);  // losses only
  void addGoldArray(const stDeadGoldInfo& drop);
  void addGoldCircle(const stDeadGoldCircleInfo& drop);
  void addGoldRandom(const stDeadGoldRandomInfo& drop);
  void addGoldForLevelUp(int gold);
  void addCriticalNum(int fishId, int seat, int multiple, engine::Vec2 place);
  void addFishDeadEffect(const std::string& animation, engine::Vec2 place);

 private:
  EffectLayer& layer_;
  std::map<int, std::weak_ptr<engine::Node>> atCounter_;  // the latest number, by seat
};
