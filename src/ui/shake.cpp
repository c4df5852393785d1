/*
 * Moves a node at random about the place where it stood and puts it back at the end. For the whole
 * scene the same action runs under one fixed tag, by which a later shake finds the one before it.
 */
#include "ui/shake.h"

#include "core/random.h"
#include "engine/stage.h"

namespace {

constexpr int kSceneShake = 1234;
constexpr double kSecondsOfLevel = 0.8333333;
constexpr float kStrengthOfLevel = 1.5f;

}  // namespace

engine::Action Shake::create(double duration, float strength) {
  return create(duration, strength, strength);
}

engine::Action Shake::create(double duration, float strengthX, float strengthY) {
  return engine::act::custom(duration, [=](engine::Node& target) {
    const engine::Vec2 home = target.position();
    return engine::act::Custom{[=, random = Random()](engine::Node& node, float) mutable {
                                 const float x = random.between(-strengthX, strengthX),
                                             y = random.between(-strengthY, strengthY);
                                 // Each offset is added to home and not to the current place, so
                                 // the node can't drift away.
                                 node.setPosition(home + engine::Vec2{x, y});
                               },
                               [=](engine::Node& node) { node.setPosition(home); }};
  });
}

void Shake::runToSceneShake(double duration, float strength) {
  const auto scene = engine::stage::scene();
  if (!scene) return;
  // The old shake has to end first, or the new one would take a shifted place for its home.
  scene->stopAction(kSceneShake);
  scene->run(create(duration, strength), kSceneShake);
}

void Shake::runToSceneShake(int level) {
  // Level 2 lasts about 1.67 seconds and moves the scene by up to 3 points each way.
  runToSceneShake(level * kSecondsOfLevel, static_cast<float>(level) * kStrengthOfLevel);
}
