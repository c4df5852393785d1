/*
 * Takes the coins still flying off the sum owned: with 1000 owned and 200 and 50 pending, 750 is
 * shown.
 */
#include "fishing/rooms/purse.h"

#include <algorithm>
#include <numeric>

bool Purse::land(int amount) {
  const auto found = std::ranges::find(pending_, amount);
  if (found == pending_.end()) return false;
  pending_.erase(found);
  return true;
}

std::uint32_t Purse::shown(std::uint32_t owned) {
  // Added up in 64 bits, so many large amounts do not overflow.
  const auto pending = std::accumulate(pending_.begin(), pending_.end(), std::int64_t{0});
  if (pending < 0 || pending > owned) {
    clear();
    return owned;
  }
  return static_cast<std::uint32_t>(owned - pending);
}
