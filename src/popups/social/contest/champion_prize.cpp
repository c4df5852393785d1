#include "popups/social/contest/champion_prize.h"

#include <algorithm>

#include "core/format.h"
#include "ui/kit/widget_values.h"

namespace champion_prize {

std::string picture(int kind) {
  return formatText("champion_reward_%03d.png", std::min(kind, kKinds));
}

void show(engine::Node* prize, int kind, int amount) {
  constexpr float kWidest = 100;
  constexpr engine::Vec2 kPlaces[kKinds] = {{60, 53}, {55, 15}, {55, 18}};
  if (!prize) return;
  prize->setVisible(kind >= 1);
  if (kind < 1) return;
  widgets::setPicture(prize, picture(kind));
  engine::setNumber(prize, "AtlasLabel_champion_num", amount);
  engine::Node* const number = prize->find("AtlasLabel_champion_num");
  if (!number) return;
  number->setPosition(kPlaces[std::min(kind, kKinds) - 1]);
  number->setScale(std::min(1.0f, kWidest / number->size().width));
}

}  // namespace champion_prize
