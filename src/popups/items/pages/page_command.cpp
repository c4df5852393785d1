/*
 * Reads the numbers of a command out of an address by searching for each key separately, so their
 * order does not matter.
 */
#include "popups/items/pages/page_command.h"

#include "core/tables/config_value.h"

// In "go?btntype=1&" the key starts at 3, before is 10 and end is 12, which leaves "1". The result
// is a view into the address and must not outlive it.
std::string_view valueOf(std::string_view address, std::string_view key) {
  const size_t found = address.find(key);
  if (found == std::string_view::npos) return {};
  const size_t before = found + key.size(), end = address.find('&', before);
  if (end == std::string_view::npos || end == before) return {};
  return address.substr(before + 1, end - before - 1);
}

PageCommand pageCommand(std::string_view address) {
  const auto number = [address](std::string_view key) { return integerOf(valueOf(address, key)); };
  return {.btntype = number("btntype"),
          .switchpop = number("switchpop"),
          .money = number("money"),
          .chargetype = number("chargetype"),
          .entrance = number("entrance")};
}
