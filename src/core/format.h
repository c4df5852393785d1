// Fills texts that come from downloaded files, so a wrong pattern can do no harm.
#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>

// A value with its type; holds texts only for the running call.
class FormatValue {
 public:
  template <std::integral T>
  FormatValue(T value) : value_(static_cast<int64_t>(value)), bytes_(sizeof(T)) {}
  template <class T>
    requires std::is_enum_v<T>
  FormatValue(T value) : FormatValue(static_cast<std::underlying_type_t<T>>(value)) {}
  FormatValue(double value) : value_(value) {}
  FormatValue(const char* text) : value_(std::string_view(text ? text : "")) {}
  FormatValue(const std::string& text) : value_(std::string_view(text)) {}
  FormatValue(std::string_view text) : value_(text) {}

  const int64_t* integer() const { return std::get_if<int64_t>(&value_); }
  const double* real() const { return std::get_if<double>(&value_); }
  const std::string_view* text() const { return std::get_if<std::string_view>(&value_); }
  // Negative numbers as %u and %x show them.
  uint64_t bits() const;

 private:
  std::variant<int64_t, double, std::string_view> value_;
  size_t bytes_ = 8;
};

std::string formatValues(std::string_view pattern, std::initializer_list<FormatValue> values);

// Knows %d %i %u %s %f %c %x %% with flags, width and precision, and skips length letters. Whatever does not
// fit is copied as it stands: other letters, a value of another type, a value that is missing.
template <class... Values>
std::string formatText(std::string_view pattern, const Values&... values) {
  return formatValues(pattern, {FormatValue(values)...});
}
