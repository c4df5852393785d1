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
constexpr int64_t kMostPixels = 4096 * 4096;
constexpr std::string_view kPngStart("\x89PNG\r\n\x1a\n", 8), kJpegStart("\xFF\xD8\xFF", 3);

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

bool isUsable(int64_t width, int64_t height) {
  return width > 0 && height > 0 && width <= kLargestSide && height <= kLargestSide &&
         width * height <= kMostPixels;
}

uint32_t bigEndian(std::string_view bytes, size_t length = 4) {
  uint32_t number = 0;
  for (const char byte : bytes.substr(0, length)) number = number << 8 | static_cast<uint8_t>(byte);
  return number;
}

// Walks through the chunks: length, type, content, checksum.
Pixels measurePng(std::string_view bytes) {
  constexpr size_t kFrame = 12;
  constexpr int kMostPackedTexts = 8;  // the decoder unpacks them all, up to 8 MB each
  int packedTexts = 0;
  Pixels size;
  bytes.remove_prefix(kPngStart.size());
  while (bytes.size() >= kFrame) {
    const size_t length = bigEndian(bytes);
    const std::string_view type = bytes.substr(4, 4);
    if (length > bytes.size() - kFrame) return {};
    if (type == "IEND") return size;
    if ((type == "zTXt" || type == "iTXt") && ++packedTexts > kMostPackedTexts) return {};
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

// In each scan the decoder goes over the whole picture, even when nothing is in it.
bool hasFewScans(std::string_view bytes) {
  constexpr int kMost = 100;
  int scans = 0;
  for (size_t at = 0; (at = bytes.find("\xFF\xDA", at)) != bytes.npos; ++at) ++scans;
  return scans <= kMost;
}

// Walks through the segments up to the one that begins the picture: a mark, length, content.
Pixels measureJpeg(std::string_view bytes) {
  constexpr std::string_view kTables("\xC4\xC8\xCC", 3);  // among the marks 0xC0 to 0xCF that begin pictures
  bytes.remove_prefix(2);
  while (bytes.size() >= 9 && bytes[0] == '\xFF') {
    const auto mark = static_cast<uint8_t>(bytes[1]);
    if (mark == 0xFF) {  // may be repeated
      bytes.remove_prefix(1);
      continue;
    }
    if ((mark & 0xF0) == 0xC0 && kTables.find(bytes[1]) == kTables.npos) {
      const uint32_t height = bigEndian(bytes.substr(5), 2), width = bigEndian(bytes.substr(7), 2);
      if (!isUsable(width, height) || !hasFewScans(bytes)) return {};
      return {static_cast<int>(width), static_cast<int>(height), {}};
    }
    const bool hasLength =
        mark >= 0xC0 && (mark < 0xD0 || mark > 0xD9);  // else the decoder goes on behind it
    const size_t length = 2 + bigEndian(bytes.substr(2), 2);
    if (!hasLength || length < 4 || length > bytes.size()) return {};
    bytes.remove_prefix(length);
  }
  return {};
}

// Of a picture that has been measured.
Surface read(const std::string& bytes) {
  static const int formats = IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG);
  (void)formats;
  SDL_RWops* source = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
  if (!source) return {nullptr, &SDL_FreeSurface};
  Surface surface(bytes.starts_with(kPngStart) ? IMG_LoadPNG_RW(source) : IMG_LoadJPG_RW(source),
                  &SDL_FreeSurface);
  SDL_RWclose(source);
  return surface;
}

}  // namespace

Pixels decode(const std::string& bytes) {
  if (measure(bytes).width == 0) return {};  // before any memory is given for what it claims to be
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
  return bytes.starts_with(kJpegStart) ? measureJpeg(bytes) : Pixels{};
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
