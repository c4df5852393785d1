// Items that fly to whoever won them, and the card that waits to be opened.
#pragma once

#include <string>

#include "engine/geometry.h"
#include "fishing/world/fish/fish_dead_info.h"

class EffectLayer;

class ItemFlights {
 public:
  explicit ItemFlights(EffectLayer& layer) : layer_(layer) {}

  void addProp(engine::Vec2 place, const stFishDeadInfo& info);
  void addProp(int seat, engine::Vec2 place, int itemId, int amount);
  void addOpenCardEff(int seat, engine::Vec2 place, bool fly);
  void removeOpenCardEff(int seat);

 private:
  EffectLayer& layer_;
};
