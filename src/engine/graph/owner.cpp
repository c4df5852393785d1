/*
 * Ends an owner's timers and frame function before dropping the mark they hang on.
 */
#include "engine/owner.h"

#include "engine/graph/loop.h"

namespace engine {

void Owner::endLife() {
  if (!mark_) return;
  if (mark_->timers) loop::endTimers(*mark_);
  if (mark_->frameFunction) loop::endFrameFunction(*mark_);
  mark_.reset();
}

}  // namespace engine
