// A mark that falls onto its place from five times its size, and swings there for a moment.
#pragma once

#include "engine/action.h"
#include "engine/node.h"

inline void slam(engine::Node& mark) {
  namespace act = engine::act;
  mark.setScale(5);
  mark.run(act::sequence({act::scaleTo(0.1, 2), act::elasticOut(act::scaleTo(0.4, 1))}));
}
