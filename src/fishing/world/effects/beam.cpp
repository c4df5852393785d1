/*
 * Lays a picture between two points by pinning its left middle to the start, turning it and
 * stretching its width.
 */
#include "fishing/world/effects/beam.h"

#include <utility>

#include "fishing/world/fish/fish_path.h"
#include "ui/kit/effects.h"

void stretchBeam(engine::Sprite& beam, engine::Vec2 from, engine::Vec2 to) {
  beam.setAnchor(0, 0.5f);
  beam.setPosition(from);
  beam.setRotation(angleTowards(from, to) - 180);
  // A picture 200 wide spans 500 points at scale 2.5, its height unchanged; zero width would
  // divide by zero.
  if (beam.size().width > 0) beam.setScale(from.distance(to) / beam.size().width, 1);
}

std::shared_ptr<engine::Sprite> playBeam(engine::Node& parent, engine::Vec2 from, engine::Vec2 to,
                                         std::shared_ptr<const engine::Animation> frames) {
  auto beam = effects::playFrames(parent, from, std::move(frames));
  stretchBeam(*beam, from, to);
  return beam;
}
