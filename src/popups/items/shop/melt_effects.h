// What glows, steams and flashes around the cannon that is smelted.
#pragma once

#include "engine/node.h"

namespace melt_effects {

void startIdle(engine::Node& view);  // for ever
void playSmelt(engine::Node& view);  // once, over the cannon

}  // namespace melt_effects
