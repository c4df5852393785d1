// Effects that play once and take themselves away. Each is added to `parent` at this place and returned, so
// that it can be scaled, turned or named. `ended` runs after it has gone; never when it is removed earlier.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/animation.h"
#include "engine/particles.h"
#include "engine/skeleton.h"
#include "engine/sprite.h"

namespace effects {

using Ended = std::function<void()>;

// Frames as makeAnimation names them. What cannot be found ends in the next frame.
std::shared_ptr<engine::Sprite> playFrames(engine::Node& parent, engine::Vec2 place,
                                           std::shared_ptr<const engine::Animation> frames, Ended ended = {});
std::shared_ptr<engine::Skeleton> playSkeleton(engine::Node& parent, engine::Vec2 place,
                                               const std::string& skeleton, const std::string& movement,
                                               Ended ended = {});
// The whole timeline of a layout, with its middle at the place; null when there is no such layout.
std::shared_ptr<engine::Node> playLayout(engine::Node& parent, engine::Vec2 place, const std::string& file,
                                         Ended ended = {});
// The same for what has a fixed time: it plays once and stays until its seconds are over,
// however long it moves.
std::shared_ptr<engine::Skeleton> showSkeleton(engine::Node& parent, engine::Vec2 place,
                                               const std::string& skeleton, const std::string& movement,
                                               double seconds, Ended ended = {});
std::shared_ptr<engine::Node> showLayout(engine::Node& parent, engine::Vec2 place, const std::string& file,
                                         double seconds, Ended ended = {});
// Of a show that moves it itself: the layout stays until it is removed.
std::shared_ptr<engine::Node> addLayout(engine::Node& parent, engine::Vec2 place, const std::string& file);
// A picture of a show that moves it itself; the default one when it is missing.
std::shared_ptr<engine::Sprite> addPicture(engine::Node& parent, engine::Vec2 place,
                                           const std::string& picture);
std::shared_ptr<engine::Particles> playParticles(engine::Node& parent, engine::Vec2 place,
                                                 const std::string& plist);

}  // namespace effects
