// The codes that players type.
#pragma once

#include <algorithm>
#include <cctype>
#include <string_view>

namespace peer {

// Small letters are as good as capitals, which the code itself has.
inline bool isCode(std::string_view typed, std::string_view code) {
  return std::ranges::equal(typed, code, {}, [](unsigned char c) { return std::toupper(c); });
}

}  // namespace peer
