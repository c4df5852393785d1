// Picture files, PNG or JPEG, decoded into pixels.
#pragma once

#include <string>

namespace engine {

// RGBA, row by row from the top, the colours multiplied by their alpha.
struct Pixels {
  int width = 0, height = 0;  // 0: damaged, or larger than any picture of ours
  std::string rgba;
};

// Both may be called from any thread.
Pixels decode(const std::string& bytes);
// Only the size, without decoding; a PNG file that was cut has none.
Pixels measure(const std::string& bytes);

void multiplyByAlpha(std::string& rgba);

}  // namespace engine
