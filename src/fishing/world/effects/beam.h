// A picture that is stretched from one place to another: lightning, a ray, a link.
#pragma once

#include <memory>

#include "engine/animation.h"
#include "engine/sprite.h"

// Its frames look right. Places are those of the beam's parent.
void stretchBeam(engine::Sprite& beam, engine::Vec2 from, engine::Vec2 to);

// Plays its frames and goes.
std::shared_ptr<engine::Sprite> playBeam(engine::Node& parent, engine::Vec2 from, engine::Vec2 to,
                                         std::shared_ptr<const engine::Animation> frames);
