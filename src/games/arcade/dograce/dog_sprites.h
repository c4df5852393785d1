// The six dogs: waiting, and running.
#pragma once

#include <memory>
#include <string>

#include "engine/sprite.h"

namespace dog_sprites {

std::string nameOf(int dog);  // 1 to 6
// Anchored at its feet.
std::shared_ptr<engine::Sprite> add(engine::Node& parent, int dog, bool runs, engine::Vec2 at);

}  // namespace dog_sprites
