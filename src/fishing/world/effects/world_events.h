// Bosses that come, the tide, fish that arrive by magic, lightning and bombs.
#pragma once

#include <cstdint>
#include <vector>

#include "fishing/world/fish_object.h"

class EffectLayer;

// Holds only a reference to the layer, which has to outlive it; all that is shown lives there as
// nodes.
class WorldEvents {
 public:
  explicit WorldEvents(EffectLayer& layer) : layer_(layer) {}

  void addBosscoming(int fishId);
  void addClownBosscoming(bool joins);
  void addBosscomingRedEffect();
  void runTideEffet();
  void addPiranhaBossAppear(engine::Vec2 place);
  void addBossCall(engine::Vec2 place);
  void aladinMove(std::uint32_t fish, int seat, engine::Vec2 target);
  // Needs an aladinMove for the same `fish` before it, or nothing is shown.
  void aladinAnimation(std::uint32_t fish, engine::Vec2 place);
  void removeAllAladin();
  void addLightEffect(const FishObject& fish, const std::vector<engine::Vec2>& places);
  void addRobberMoneyEffect(int seat, engine::Vec2 place);
  void addNbombEffect(engine::Vec2 place);

 private:
  // Not owned. Its tips are used as well, to end the bait when the tide comes.
  EffectLayer& layer_;
};
