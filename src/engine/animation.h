// Frame animations: pictures shown one after the other.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/node.h"
#include "engine/picture.h"

namespace engine {

struct AnimationStep {
  FramePtr frame;
  float units = 1;  // how many delays it lasts
  // When not empty, showing the frame sends "animation_frame" with a FrameShown. Ids of 32 bits stay exact.
  std::map<std::string, double> values;
};

struct Animation {
  std::vector<AnimationStep> steps;
  double delay = 0.1;  // seconds of one unit
  int rounds = 1;
  bool restoresFirst = false;  // shows again afterwards what was shown before
  double seconds() const;
};

struct FrameShown {
  Node* node;
  const AnimationStep* step;
};

// Frames by name pattern ("fish_%02d.png"), from first to last; missing ones are left out.
std::shared_ptr<Animation> makeAnimation(const std::string& pattern, int first, int last, double delay);

}  // namespace engine
