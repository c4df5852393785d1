// Archives for tests, written byte by byte: a packer would refuse the names that matter here.
#pragma once

#include <zlib.h>

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

// Writes the lowest byte first and drops whatever does not fit: 20 in two bytes gives 20 and 0. A
// value of 0 serves as a run of zero bytes of any length.
inline std::string littleEndian(uint64_t value, int bytes) {
  std::string text;
  for (; bytes > 0; --bytes, value >>= 8) text += static_cast<char>(value);
  return text;
}

// Files by name and content, uncompressed.
inline std::string archiveBytes(const std::vector<std::pair<std::string, std::string>>& files) {
  std::string bytes, directory;
  for (const auto& [name, content] : files) {
    const auto sum = static_cast<uint32_t>(
        crc32(0, reinterpret_cast<const Bytef*>(content.data()), static_cast<uInt>(content.size())));
    const auto size = static_cast<uint32_t>(content.size());
    // The 26 bytes that a file's own header and its directory entry have in common. The content is
    // stored as it is, so the method is 0 and both sizes are the same.
    const std::string common = littleEndian(20, 2) + littleEndian(0, 8) + littleEndian(sum, 4) +
                               littleEndian(size, 4) + littleEndian(size, 4) +
                               littleEndian(static_cast<uint32_t>(name.size()), 2) + littleEndian(0, 2);
    // The entry records where the file's header starts, so it must be written before bytes grows
    // by that file. For "good" with one byte of content that is 30 + 4 + 1 = 35 bytes, the offset
    // of the second file.
    directory += "PK\1\2" + littleEndian(20, 2) + common + littleEndian(0, 10) +
                 littleEndian(static_cast<uint32_t>(bytes.size()), 4) + name;
    bytes += "PK\3\4" + common + name + content;
  }
  const auto count = static_cast<uint32_t>(files.size());
  return bytes + directory + "PK\5\6" + littleEndian(0, 4) + littleEndian(count, 2) + littleEndian(count, 2) +
         littleEndian(static_cast<uint32_t>(directory.size()), 4) +
         littleEndian(static_cast<uint32_t>(bytes.size()), 4) + littleEndian(0, 2);
}
