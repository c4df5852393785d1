// The people behind the boards of the track, who cheer as long as they are there.
#pragma once

#include "engine/sprite.h"

namespace crowd {

void add(engine::Sprite& track);  // a picture of 1280 x 720; they are drawn behind it

}  // namespace crowd
