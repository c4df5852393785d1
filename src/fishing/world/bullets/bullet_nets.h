// What is seen where a shot hits: nets that open, sparks on a shield, or the blast of a torpedo.
#pragma once

#include "core/tables/cannon_rows.h"
#include "engine/node.h"

namespace nets {

// Where the bullet is, and turned like it.
void open(engine::Node& bullet, const stCannonInfo& cannon);
void openOnShield(engine::Node& bullet, const stCannonInfo& cannon, float rotation);
void explode(engine::Vec2 place);

}  // namespace nets
