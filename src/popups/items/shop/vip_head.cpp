/*
 * Turns the player's standing into the texts, numbers and switches of the head, all in the
 * constructor.
 */
#include "popups/items/shop/vip_head.h"

#include <algorithm>
#include <cmath>

#include "core/format.h"

namespace {

float yuan(double cents) {
  return static_cast<float>(cents / 100);
}

}  // namespace

VipHead::VipHead(const VipStanding& standing)
    : level(standing.level), next(std::min(standing.level + 1, kTopLevel)) {
  constexpr int kTenThousand = 10000;
  // Whoever has charged as much as the last level needs has it, also where the table has fewer levels.
  const bool isTop = level >= kTopLevel || standing.charged >= standing.needed;
  const bool hasRelief = standing.reliefStep > 0;
  const float charged = yuan(standing.charged), needed = yuan(standing.needed),
              step = yuan(standing.reliefStep);
  isTopWithRelief = isTop && hasRelief;
  const float goal = isTopWithRelief ? step : needed;
  progress = formatText("%.2f/%.2f", charged, goal);
  // 3000 of 5000 cents give "30.00/50.00" and 60 per cent. A goal of 0 counts as reached, which
  // also avoids a division by zero.
  percentage = goal == 0 ? 100 : charged * 100 / goal;
  stillNeeded = formatText("%.2f", needed - charged);
  showsProgress = !isTop || hasRelief;
  showsNeeded = !isTop;
  showsTop = isTop && !hasRelief;
  showsRelief = isTopWithRelief && charged < step;
  // Rounded up, so that 19.50 still to charge asks for 20 yuan.
  reliefNeeded = static_cast<int>(std::ceil(step - charged));
  reliefGold = static_cast<int>(standing.relief / kTenThousand);
}
