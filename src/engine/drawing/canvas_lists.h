// What a frame shows, ready for the graphics card.
#pragma once

#include <vector>

#include "engine/drawing/canvas.h"
#include "engine/drawing/clip_region.h"
#include "engine/drawing/textures.h"

namespace engine {

// One draw call.
struct Batch {
  enum class Kind : uint8_t {
    plain,
    grey,
    mask,   // from here on only what the quads cover is drawn, or only what they leave free
    unmask  // ends the last mask
  };
  Kind kind;
  std::shared_ptr<const Texture> texture;  // null: plain colour
  GreyWeights weights;
  float threshold = 0;  // of a mask: it covers where alpha is above
  bool isInverted = false;
  size_t first = 0, count = 0;  // in quads
};

struct Canvas::Lists {
  struct Clip {
    ClipRegion region;
    bool masks;
  };
  std::vector<Corner> corners;  // four for each quad; the first quad covers the whole design area
  std::vector<Batch> batches;
  std::vector<Clip> clips;  // each cut by those around it
  size_t drawCalls = 0;     // of the last frame drawn

  size_t quads() const { return corners.size() / 4; }
};

}  // namespace engine
