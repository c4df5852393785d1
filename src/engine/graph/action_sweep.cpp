/*
 * Moves the percentage of a Sweep between two values over time, and leaves nodes of other types
 * alone.
 */
#include "engine/graph/motion.h"
#include "engine/sprite.h"

namespace engine::act {

Action sweep(double seconds, float from, float to) {
  return motion(seconds, [=](Node&) {
    return [=](Node& node, float part) {
      if (auto* sweep = dynamic_cast<Sweep*>(&node)) sweep->setPercentage(mix(from, to, part));
    };
  });
}

}  // namespace engine::act
