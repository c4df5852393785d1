/*
 * Shows a champion's prize as a picture chosen by its kind, with the amount placed to suit that
 * picture.
 */
#include "popups/social/contest/champion_prize.h"

#include <algorithm>

#include "core/format.h"
#include "ui/kit/widget_values.h"

namespace champion_prize {

std::string picture(int kind) {
  return formatText("champion_reward_%03d.png", std::min(kind, kKinds));
}

void show(engine::Node* prize, int kind, int amount) {
  constexpr engine::Vec2 kPlaces[kKinds] = {{60, 53}, {55, 15}, {55, 18}};
  if (!prize) return;
  prize->setVisible(kind >= 1);
  if (kind < 1) return;
  widgets::setPicture(prize, picture(kind));
  engine::setNumber(prize, "AtlasLabel_champion_num", amount);
  // Kind 5 uses index 2, like kind 3, so the place fits the picture that picture() has chosen.
  if (engine::Node* const number = prize->find("AtlasLabel_champion_num"))
    number->setPosition(kPlaces[std::min(kind, kKinds) - 1]);
}

}  // namespace champion_prize
