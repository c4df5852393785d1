// The codes that players type.
#pragma once

#include <algorithm>
#include <cctype>
#include <ranges>
#include <string_view>

namespace peer {

// Small letters are as good as capitals, which the code itself has, and blanks don't count.
inline bool isCode(std::string_view typed, std::string_view code) {
  const auto counts = [](char c) { return c != ' '; };
  return std::ranges::equal(typed | std::views::filter(counts), code, {},
                            [](unsigned char c) { return std::toupper(c); });
}

}  // namespace peer
