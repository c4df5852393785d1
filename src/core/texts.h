// The texts shown to the player, by key, as they stand in pack/config/text.conf. A new key that no operator's text.conf
// can know yet goes to text_own.conf beside it, which is looked through last.
#pragma once

#include <string>

#include "core/format.h"

namespace texts {

std::string plain(const std::string& key);  // empty when there is none

// The text of a key; with values it is filled by formatText.
template <class... Values>
std::string get(const std::string& key, const Values&... values) {
  if constexpr (sizeof...(Values) == 0)
    return plain(key);
  else
    return formatText(plain(key), values...);
}

// What the player reads for a failed request. `result` is the negative number of the reply, which he can tell when
// there is no text for it.
std::string failure(int result);
// Where the server may say itself why it refuses him. `said`: its own words; when there are none, the game's.
std::string reason(const std::string& said, int result);

}  // namespace texts
