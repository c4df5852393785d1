// One value of a configuration table. It is kept as text and converted when it is read.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/geometry.h"

// The number at the start of a text: "12px" is 12, "3.9" is 3 as an integer, "abc" is 0.
int integerOf(std::string_view text);
float numberOf(std::string_view text);

class ConfigValue {
 public:
  ConfigValue() = default;  // of a key that is absent
  explicit ConfigValue(std::string text) : text_(std::move(text)) {}

  bool empty() const { return !text_ || text_->empty(); }  // absent, or nothing behind the "="
  std::string text() const { return text_.value_or(""); }
  int integer(int whenAbsent = 0) const { return text_ ? integerOf(*text_) : whenAbsent; }
  float number(float whenAbsent = 0) const { return text_ ? numberOf(*text_) : whenAbsent; }

  // Two integers: "3,5" or "3-5".
  std::pair<int, int> pair(char separator, int whenMissing) const;
  engine::Vec2 point() const;  // "3.5,5"

  // Lists. Runs of separators count as one, so no item is empty.
  std::vector<std::string> texts() const;                 // "a|b"
  std::vector<int> integers(char separator = '|') const;  // "1|2"
  std::vector<std::pair<int, int>> pairs() const;         // "1,2|3,4"
  std::vector<engine::Vec2> points() const;               // "1.5,2|3,4"
  std::vector<engine::Vec2> wholePoints() const;          // the same, fractions cut off

 private:
  std::optional<std::string> text_;
};
