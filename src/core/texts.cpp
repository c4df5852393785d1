#include "core/texts.h"

#include <cstdlib>

#include "core/tables/fish_data.h"
#include "net/protocol/result.h"

std::string texts::plain(const std::string& key) {
  return FishData::getInstance().getString(key);
}

// A server may know more failures than its players' games. Only one reply says how many diamonds are needed, and whoever
// hears that one fills in the text himself.
std::string texts::failure(int result) {
  if (result == FAIL_REQ_DIAMOND_NOT_ENOUGH) result = FAIL_DIAMOND_NOT_ENOUGH;
  const auto textOf = [](std::int64_t code) { return plain(formatText("E_RESULT_FAIL_%d", std::abs(code))); };
  const std::string text = textOf(result);
  return text.empty() ? formatText("%s (%d)", textOf(FAIL_SYSTEM), result) : text;
}

std::string texts::reason(const std::string& said, int result) {
  return said.empty() ? failure(result) : said;
}
