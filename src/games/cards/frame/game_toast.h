// A word on a game's own screen that goes by itself.
#pragma once

#include <string>

#include "engine/node.h"

namespace game_toast {

// Nothing while the one of this key is there. `background` is stretched behind the text.
void show(engine::Node& game, const std::string& key, const std::string& text, const std::string& background);

}  // namespace game_toast
