/*
 * Turns amounts, durations and rule texts into strings for display. Words come from the text
 * tables, and an amount whose unit has no usable word there is written with all its digits
 * instead. Rules pass through a chain: the numbered entries are collected, each is broken into
 * lines of a fixed width, and the pieces are joined.
 */
#include "popups/social/reading.h"

#include <algorithm>
#include <string_view>

#include "core/texts.h"
#include "engine/characters.h"

std::string convertValueToUnit(std::int64_t value) {
  constexpr std::int64_t kTenThousand = 10'000, kHundredMillion = 100'000'000;
  // Negative amounts of any size end here too and get no unit.
  if (value < kTenThousand) return std::to_string(value);
  const bool isHuge = value >= kHundredMillion;
  const std::string word = texts::get(isHuge ? "BYDSS_UNIT_1" : "BYDSS_UNIT_0");
  if (word.empty() || word.find_first_of("0123456789") != word.npos) return convertValueToEnglish(value);
  const std::int64_t unit = isHuge ? kHundredMillion : kTenThousand;
  // Decimals appear only if something is left over: 12,345 gives 1.23 and 20,000 gives 2, each
  // followed by the word.
  return formatText(value % unit ? "%.2f%s" : "%.0f%s",
                    static_cast<double>(value) / static_cast<double>(unit), word);
}

std::string convertValueToEnglish(std::int64_t value) {
  std::string text = std::to_string(value);
  // The lowest place for a comma, so that none stands before the first digit. "-123456" has 7
  // characters: a comma goes in at 4, the next place would be 1, below 2, and the result is
  // "-123,456".
  const std::ptrdiff_t first = value < 0 ? 2 : 1;
  for (auto at = std::ssize(text) - 3; at >= first; at -= 3) text.insert(static_cast<size_t>(at), ",");
  return text;
}

std::string convertTimeValToStrTip(std::int64_t seconds, bool never) {
  if (never) return texts::get("TVAL_TIP_1");
  constexpr struct {
    std::int64_t seconds;
    const char* key;
  } kUnits[] = {{604'800, "TVAL_TIP_5"}, {86'400, "TVAL_TIP_4"}, {3'600, "TVAL_TIP_3"}, {60, "TVAL_TIP_2"}};
  // The largest unit comes first and the rest is dropped: 90,000 seconds count as 1 day. Less than
  // a minute falls through and counts as 1 of the smallest unit.
  for (const auto& unit : kUnits)
    if (seconds >= unit.seconds) return texts::get(unit.key, seconds / unit.seconds);
  return texts::get("TVAL_TIP_2", 1);
}

std::string strDivision(const std::string& text, int width) {
  std::string result;
  int left = width;
  for (std::string_view rest = text; !rest.empty();) {
    // At least one byte is taken even if headLength() gives 0; otherwise the loop would not end.
    const std::string_view character = rest.substr(0, std::max<size_t>(engine::headLength(rest), 1));
    rest.remove_prefix(character.size());
    const int columns = character.size() == 1 ? 1 : 2;
    // A character of two columns that meets a single free one moves to the next line whole.
    if (!rest.empty() && columns > left) {
      result += '\n';
      left = width;
    }
    result += character;
    left -= columns;
    if (!rest.empty() && left == 0) {
      result += '\n';
      left = width;
    }
  }
  return result;
}

std::vector<std::string> numberedTexts(const std::string& key, int most) {
  std::vector<std::string> found;
  for (int i = 1; i <= most; ++i) {
    found.push_back(texts::get(key + "_" + std::to_string(i)));
    if (!found.back().starts_with("END")) continue;
    found.pop_back();
    break;
  }
  return found;
}

std::string numberedRules(const std::string& key, int width, int most) {
  std::string rules;
  for (const std::string& text : numberedTexts(key, most)) rules += "\n" + strDivision(text, width) + "\n";
  return rules;
}
