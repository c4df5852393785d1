#include "engine/desktop.h"

#include <SDL.h>

namespace engine {
namespace {

bool hasWindow() {
  return SDL_WasInit(SDL_INIT_VIDEO) != 0;
}

}  // namespace

void desktop::copy(const std::string& text) {
  if (hasWindow()) SDL_SetClipboardText(text.c_str());
}

void desktop::browse(const std::string& page) {
  const bool isWebPage = page.starts_with("https://") || page.starts_with("http://");
  if (isWebPage && hasWindow()) SDL_OpenURL(page.c_str());
}

}  // namespace engine
