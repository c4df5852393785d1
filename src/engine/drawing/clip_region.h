// The part of the design space in which clipped nodes may show: a convex shape, most often an upright box.
#pragma once

#include <vector>

#include "engine/drawing/canvas.h"
#include "engine/geometry.h"

namespace engine {

class ClipRegion {
 public:
  explicit ClipRegion(const std::vector<Vec2>& convex);
  void cut(const ClipRegion& outer);

  enum class Part { none, some, all };
  Part shownPart(const Corner* corners, size_t count) const;
  // Leaves of a convex shape what lies inside.
  void clip(std::vector<Corner>& shape) const;

 private:
  void measure();

  std::vector<Vec2> corners_;  // against the clock; none: nothing shows
  Rect bounds_;
  bool isUpright_ = false;
};

}  // namespace engine
