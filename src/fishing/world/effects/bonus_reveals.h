// Three special fish pay after a short show: two wheels, a rolling number, a bowl of digits. The local player
// sees his large in the middle of the screen, those of the others are small beside their cannons.
#pragma once

#include <cstdint>
#include <memory>

#include "engine/node.h"

class EffectLayer;

class BonusReveals {
 public:
  explicit BonusReveals(EffectLayer& layer) : layer_(layer) {}

  // Wheels stop at 1 to 10.
  void addLingLong(int seat, std::uint8_t wheel1, std::uint8_t wheel2, int gold, int multiple, int fishId);
  void addCriticalJinLongEff(int seat, int number, int gold, int multiple, int fishId);
  void addJuBaoPen(int seat, int gold, int multiple, int fishId);

 private:
  struct Win {
    int seat, gold, multiple, fishId;
    bool isOwn;
  };
  // The dark that the player's own show lies on; others see through it.
  std::shared_ptr<engine::Node> addStage(const char* name, const Win& win, double seconds);
  // The show gives way to the notice of the win; the player's gold follows when he has seen that.
  void endAfter(double seconds, engine::Node& show, const Win& win);
  void landAfter(double seconds, const Win& win);  // also what a show that cannot be shown would have brought

  EffectLayer& layer_;
};
