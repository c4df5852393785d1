// What the player reads where a server may say itself why it refuses him.
#pragma once

#include <string>

#include "core/texts.h"

namespace texts {

// `said`: its own words; when there are none, the game's text for the result.
inline std::string reason(const std::string& said, int result) {
  return said.empty() ? failure(result) : said;
}

}  // namespace texts
