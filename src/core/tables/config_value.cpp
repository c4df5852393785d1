/*
 * Turns the text of a configuration value into numbers, pairs, points and lists. A list is first
 * cut into items, and each item then goes through the same conversions as a single value. Nothing
 * here reports an error: a number that can't be read becomes 0. The pieces are views into the
 * text, so the text has to outlive them.
 */
#include "core/tables/config_value.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>

#include "core/tokens.h"

namespace {

// from_chars takes neither leading blanks nor a "+".
std::string_view numberStart(std::string_view text) {
  // In a text of blanks the search gives npos; the minimum turns that into the full length, which
  // leaves an empty text.
  text.remove_prefix(std::min(text.find_first_not_of(" \t\r\n"), text.size()));
  // "+-5" keeps its plus and so reads as 0, not as -5.
  if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
  return text;
}

// The items of a list; blanks behind the last separator are none.
std::vector<std::string_view> items(std::string_view text, std::string_view separators = "|") {
  auto found = tokens(text, separators);
  // "1|2| " has two items, but the blank one in "1| |2" stays and reads as 0.
  if (!found.empty() && isBlank(found.back())) found.pop_back();
  return found;
}

// "7" gives 7 and `whenMissing`; a part that is there but holds no number gives 0.
std::pair<int, int> pairOf(std::string_view text, char separator, int whenMissing) {
  const auto numbers = tokens(text, {&separator, 1});
  return {!numbers.empty() ? integerOf(numbers[0]) : whenMissing,
          numbers.size() > 1 ? integerOf(numbers[1]) : whenMissing};
}

engine::Vec2 pointOf(std::string_view text) {
  const auto numbers = tokens(text, ",");
  return {!numbers.empty() ? numberOf(numbers[0]) : 0, numbers.size() > 1 ? numberOf(numbers[1]) : 0};
}

template <class Item>
auto listOf(const std::vector<std::string_view>& items, Item item) {
  std::vector<decltype(item(std::string_view()))> list;
  list.reserve(items.size());
  for (const auto text : items) list.push_back(item(text));
  return list;
}

}  // namespace

int integerOf(std::string_view text) {
  text = numberStart(text);
  int value = 0;
  const auto result = std::from_chars(text.data(), text.data() + text.size(), value);
  if (result.ec != std::errc::result_out_of_range) return value;
  // Out of range means that digits were read, so there is a first character to look at.
  return text[0] == '-' ? std::numeric_limits<int>::min() : std::numeric_limits<int>::max();
}

float numberOf(std::string_view text) {
  text = numberStart(text);
  float value = 0;
  std::from_chars(text.data(), text.data() + text.size(), value);
  // from_chars accepts "inf" and "nan" as well; both become 0. A number too large for a float
  // leaves `value` at 0.
  return std::isfinite(value) ? value : 0;
}

std::pair<int, int> ConfigValue::pair(char separator, int whenMissing) const {
  return pairOf(text(), separator, whenMissing);
}

engine::Vec2 ConfigValue::point() const {
  return pointOf(text());
}

std::vector<std::string> ConfigValue::texts() const {
  // text() returns a new string. It needs a name here, as the views from items() point into it
  // until the list is built.
  const std::string all = text();
  return listOf(items(all), [](std::string_view item) { return std::string(item); });
}

std::vector<int> ConfigValue::integers(char separator) const {
  const std::string all = text();
  return listOf(items(all, {&separator, 1}), integerOf);
}

std::vector<std::pair<int, int>> ConfigValue::pairs() const {
  const std::string all = text();
  return listOf(items(all), [](std::string_view item) { return pairOf(item, ',', 0); });
}

std::vector<engine::Vec2> ConfigValue::points() const {
  const std::string all = text();
  return listOf(items(all), pointOf);
}

std::vector<engine::Vec2> ConfigValue::wholePoints() const {
  const std::string all = text();
  return listOf(items(all), [](std::string_view item) {
    // Read as integers, "0.9,-1.5" becomes 0 and -1.
    const auto [x, y] = pairOf(item, ',', 0);
    return engine::Vec2{static_cast<float>(x), static_cast<float>(y)};
  });
}
