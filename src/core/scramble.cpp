/*
 * Works on its own copy; the index wraps, so byte 257 is XORed with 1.
 */
#include "core/scramble.h"

#include <cstddef>

std::string scramble(std::string bytes) {
  for (size_t i = 0; i < bytes.size(); ++i)
    bytes[i] = static_cast<char>(bytes[i] ^ static_cast<char>(i & 0xFF));
  return bytes;
}
