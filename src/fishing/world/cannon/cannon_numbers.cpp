/*
 * Makes an amount near the cannon, shifted at random, that stands upright on the screen, climbs 50
 * points and fades out within a second.
 */
#include "fishing/world/cannon/cannon_numbers.h"

#include "core/format.h"
#include "core/random.h"
#include "engine/lasting.h"
#include "fishing/world/cannon/cannon_effects.h"
#include "fishing/world/cannon/pao_tai.h"

namespace act = engine::act;

std::shared_ptr<SpriteAtlas> cannon_numbers::show(PaoTai& cannon, const Kind& kind, int amount) {
  Random& random = engine::lasting<Random>();
  const engine::Vec2 place{90 + 40 * random.between(-1, 1), 120 + 40 * random.between(-1, 1)};
  auto number = floatNumber(cannon, place, kind.strip, formatText(kind.text, amount),
                            act::sequence({act::wait(kind.delay), act::show(),
                                           act::together({act::moveBy(1, {0, 50}), act::fadeOut(1)})}),
                            10);
  // With a delay the number must start hidden, or it would show during the wait; kHeal appears
  // after 0.5 seconds.
  number->setVisible(kind.delay == 0);
  number->setScale(0.7f);
  number->setRotation(cannon_effects::upright(cannon));
  number->setPassesOpacity(true);
  return number;
}
