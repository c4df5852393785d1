// The codes that players type.
#pragma once

#include <algorithm>
#include <cctype>
#include <string_view>

namespace peer {

// Small letters are as good as capitals, which the code itself has, and blanks around it don't count.
inline bool isCode(std::string_view typed, std::string_view code) {
  while (typed.starts_with(' ')) typed.remove_prefix(1);
  while (typed.ends_with(' ')) typed.remove_suffix(1);
  return std::ranges::equal(typed, code, {}, [](unsigned char c) { return std::toupper(c); });
}

}  // namespace peer
