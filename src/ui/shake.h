// Shakes a node about its place, to which it always returns.
#pragma once

#include "engine/action.h"

namespace Shake {

engine::Action create(double duration, float strength);  // in points
engine::Action create(double duration, float strengthX, float strengthY);

// The whole running scene; a shake that is still going on ends first.
void runToSceneShake(double duration, float strength);
void runToSceneShake(int level);  // the higher, the longer and stronger

}  // namespace Shake
