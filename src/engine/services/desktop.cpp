/*
 * Exchanges clipboard text and opens web addresses through SDL, but only while its video part is
 * running.
 */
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

std::string desktop::copied() {
  if (!hasWindow()) return {};
  // SDL hands over a buffer that the caller must free, so the text is copied out first.
  char* const text = SDL_GetClipboardText();
  const std::string copied = text ? text : "";
  SDL_free(text);
  return copied;
}

bool desktop::isOfTheWeb(const std::string& page) {
  return page.starts_with("https://") || page.starts_with("http://");
}

void desktop::browse(const std::string& page) {
  if (isOfTheWeb(page) && hasWindow()) SDL_OpenURL(page.c_str());
}

}  // namespace engine
