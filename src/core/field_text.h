// Texts in records, whose fields are as long as they are.
#pragma once

#include <algorithm>
#include <cstddef>
#include <string_view>

#include "core/util.h"

// What is too long is cut at a whole character. A zero ends it, and fills the rest.
template <std::size_t N>
void putText(char (&field)[N], std::string_view text) {
  text = Util::wholeCharacters(text, N - 1);
  std::fill(std::copy(text.begin(), text.end(), field), std::end(field), '\0');
}
