// Picture files made by the tests themselves.
#pragma once

#include <zlib.h>

#include <array>
#include <functional>
#include <string>

using Rgba = std::array<int, 4>;

// The low 32 bits, highest byte first: 300 becomes 0, 0, 1, 44.
inline std::string bigEndian(size_t number) {
  std::string bytes;
  for (int shift = 24; shift >= 0; shift -= 8) bytes += static_cast<char>(number >> shift);
  return bytes;
}

// The length counts the content alone, while the checksum covers the type as well. Mixing these up
// makes readers reject the chunk.
inline std::string pngChunk(const std::string& type, const std::string& content) {
  const std::string checked = type + content;
  const auto checksum =
      crc32(0, reinterpret_cast<const Bytef*>(checked.data()), static_cast<uInt>(checked.size()));
  return bigEndian(content.size()) + checked + bigEndian(checksum);
}

// A PNG file whose pixels `color` tells, x and y from the top left.
inline std::string pngBytes(int width, int height, const std::function<Rgba(int x, int y)>& color) {
  std::string rows;
  for (int y = 0; y < height; ++y) {
    rows += '\0';  // no filter
    for (int x = 0; x < width; ++x)
      for (const int channel : color(x, y)) rows += static_cast<char>(channel);
  }
  // compress needs room for the worst case and then sets packedSize to what it used. Without the
  // resize below, the unused zeros would end up in the data chunk.
  uLongf packedSize = compressBound(static_cast<uLong>(rows.size()));
  std::string packed(packedSize, '\0');
  compress(reinterpret_cast<Bytef*>(packed.data()), &packedSize, reinterpret_cast<const Bytef*>(rows.data()),
           static_cast<uLong>(rows.size()));
  packed.resize(packedSize);
  const std::string head = bigEndian(static_cast<size_t>(width)) + bigEndian(static_cast<size_t>(height));
  // The five header bytes hold zeros, so their length is given; they fit rows of four one-byte
  // channels.
  return "\x89PNG\r\n\x1a\n" + pngChunk("IHDR", head + std::string("\x08\x06\0\0\0", 5)) +
         pngChunk("IDAT", packed) + pngChunk("IEND", "");
}
