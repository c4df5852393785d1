// Amounts that fly up from a cannon, upright on the screen.
#pragma once

#include <memory>

#include "fishing/world/effects/floating_number.h"

class PaoTai;

namespace cannon_numbers {

struct Kind {
  DigitStrip strip;
  const char* text;  // with the amount
  double delay = 0;  // seconds in which nothing is seen
};
inline constexpr Kind kImmune{{"num_immune.png", 36, 46, '.'}, "/%d"};
inline constexpr Kind kBleed{{"num_bleed.png", 36, 46, '/'}, "/%d"};
inline constexpr Kind kHeal{{"num_heal.png", 36, 46, '.'}, ".%d", 0.5};

std::shared_ptr<SpriteAtlas> show(PaoTai& cannon, const Kind& kind, int amount);

}  // namespace cannon_numbers
