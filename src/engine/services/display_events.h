// Hands the window's events on to the layer.
#pragma once

#include <SDL2/SDL.h>

namespace engine {

void handleWindowEvent(const SDL_Event& event);

}  // namespace engine
