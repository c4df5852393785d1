#include "engine/drawing/pixels.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_image.h>

#include <cstdint>
#include <cstring>
#include <memory>
#include <string_view>

namespace engine {
namespace {

constexpr int kLargestSide = 8192;
constexpr std::string_view kPngStart("\x89PNG\r\n\x1a\n", 8);

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

bool isUsable(int64_t width, int64_t height) {
  return width > 0 && height > 0 && width <= kLargestSide && height <= kLargestSide;
}

uint32_t bigEndian(std::string_view bytes) {
  uint32_t number = 0;
  for (const char byte : bytes.substr(0, 4)) number = number << 8 | static_cast<uint8_t>(byte);
  return number;
}

// Walks through the chunks: length, type, content, checksum.
Pixels measurePng(std::string_view bytes) {
  constexpr size_t kFrame = 12;
  Pixels size;
  bytes.remove_prefix(kPngStart.size());
  while (bytes.size() >= kFrame) {
    const size_t length = bigEndian(bytes);
    const std::string_view type = bytes.substr(4, 4);
    if (length > bytes.size() - kFrame) return {};
    if (type == "IEND") return size;
    if (type == "IHDR") {
      const uint32_t width = bigEndian(bytes.substr(8)), height = bigEndian(bytes.substr(12));
      if (length < 8 || !isUsable(width, height)) return {};
      size.width = static_cast<int>(width);
      size.height = static_cast<int>(height);
    }
    bytes.remove_prefix(kFrame + length);
  }
  return {};
}

Surface read(const std::string& bytes) {
  static const int formats = IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG);
  (void)formats;
  SDL_RWops* source = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
  return {source ? IMG_Load_RW(source, 1) : nullptr, &SDL_FreeSurface};
}

}  // namespace

Pixels decode(const std::string& bytes) {
  if (bytes.starts_with(kPngStart) && measurePng(bytes).width == 0) return {};
  const Surface surface = read(bytes);
  if (!surface || !isUsable(surface->w, surface->h)) return {};
  const Surface colours(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0), &SDL_FreeSurface);
  if (!colours) return {};

  Pixels pixels{colours->w, colours->h, {}};
  const size_t row = static_cast<size_t>(pixels.width) * 4;
  pixels.rgba.resize(row * static_cast<size_t>(pixels.height));
  for (int y = 0; y < pixels.height; ++y)
    std::memcpy(pixels.rgba.data() + row * static_cast<size_t>(y),
                static_cast<const char*>(colours->pixels) + static_cast<ptrdiff_t>(y) * colours->pitch, row);
  multiplyByAlpha(pixels.rgba);
  return pixels;
}

Pixels measure(const std::string& bytes) {
  if (bytes.starts_with(kPngStart)) return measurePng(bytes);
  const Surface surface = read(bytes);
  return surface && isUsable(surface->w, surface->h) ? Pixels{surface->w, surface->h, {}} : Pixels{};
}

void multiplyByAlpha(std::string& rgba) {
  auto* byte = reinterpret_cast<uint8_t*>(rgba.data());
  for (const uint8_t* end = byte + rgba.size() / 4 * 4; byte != end; byte += 4) {
    const unsigned alpha = byte[3];
    if (alpha == 255) continue;
    for (int i = 0; i < 3; ++i) byte[i] = static_cast<uint8_t>((byte[i] * alpha + 127) / 255);
  }
}

}  // namespace engine
