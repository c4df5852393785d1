#include "core/texts.h"

#include <cstdlib>

#include "core/tables/fish_data.h"

std::string texts::plain(const std::string& key) {
  return FishData::getInstance().getString(key);
}

std::string texts::failure(int result) {
  const std::string text = plain(formatText("E_RESULT_FAIL_%d", std::abs(int64_t{result})));
  return text.empty() ? std::to_string(result) : text;
}
