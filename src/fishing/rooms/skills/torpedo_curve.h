// The way of a torpedo: in a high bow out of the screen, from where it dives at its fish.
#pragma once

#include "engine/geometry.h"

struct TorpedoCurve {
  engine::Vec2 control1, control2, end;
  bool isMirrored;  // the launcher leans to the other side

  // `isTop`: the cannon stands at the upper edge and fires downwards.
  TorpedoCurve(engine::Vec2 cannon, engine::Vec2 target, bool isTop);
};
