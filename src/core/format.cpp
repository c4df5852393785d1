/*
 * Fills printf-like patterns without giving them to printf, so a pattern can't reach for values
 * that were not passed. formatValues walks through the pattern, readDirective takes a directive
 * apart, `filled` chooses the conversion by its letter and the type of the value, and `padded`
 * brings the result to its width. What can't be filled stays in the result as it was written.
 */
#include "core/format.h"

#include <algorithm>
#include <charconv>
#include <cstdio>
#include <optional>

namespace {

constexpr int kWidest = 999;  // a larger width or precision is no sensible wish

struct Directive {
  bool left = false, plus = false, blank = false, zeros = false, prefix = false;
  int width = 0;
  int precision = -1;  // not given
  char letter = 0;
};

// Stops growing at 1000, one above the limit, so a long row of digits can't overflow and is still
// refused. Without digits it gives 0, which makes "%.f" a precision of 0.
int readNumber(std::string_view text, size_t& at) {
  int number = 0;
  for (; at < text.size() && text[at] >= '0' && text[at] <= '9'; ++at)
    number = std::min(number * 10 + text[at] - '0', kWidest + 1);
  return number;
}

void readFlags(std::string_view text, size_t& at, Directive& d) {
  for (; at < text.size(); ++at) {
    const char flag = text[at];
    if (flag == '-')
      d.left = true;
    else if (flag == '+')
      d.plus = true;
    else if (flag == ' ')
      d.blank = true;
    else if (flag == '0')
      d.zeros = true;
    else if (flag == '#')
      d.prefix = true;
    else
      return;
  }
}

// Reads what follows a "%" and moves `at` behind it; nothing when it is no directive that we know.
std::optional<Directive> readDirective(std::string_view text, size_t& at) {
  Directive d;
  readFlags(text, at, d);
  d.width = readNumber(text, at);
  if (at < text.size() && text[at] == '.') d.precision = readNumber(text, ++at);
  // Length letters carry no meaning here, since a FormatValue knows its own size: "%lld" works
  // like "%d".
  at = std::min(text.find_first_not_of("hlLqjzt", at), text.size());
  if (at == text.size() || d.width > kWidest || d.precision > kWidest) return {};
  d.letter = text[at++];
  if (std::string_view("diusfcx%").find(d.letter) == std::string_view::npos) return {};
  return d;
}

// The left flag wins over zeros, and zeros go between sign and digits. With width 6, -42 becomes
// "-42   ", "-00042" or "   -42".
std::string padded(const Directive& d, std::string_view sign, std::string body, bool zeros) {
  const size_t length = sign.size() + body.size();
  const size_t missing = static_cast<size_t>(d.width) > length ? d.width - length : 0;
  if (d.left) return std::string(sign) + body + std::string(missing, ' ');
  if (zeros) return std::string(sign) + std::string(missing, '0') + body;
  return std::string(missing, ' ') + std::string(sign) + body;
}

std::string_view signOf(const Directive& d, bool negative) {
  return negative ? "-" : d.plus ? "+" : d.blank ? " " : "";
}

std::string integer(const Directive& d, const FormatValue& value) {
  const int64_t number = *value.integer();
  const bool isSigned = d.letter == 'd' || d.letter == 'i';
  const bool negative = isSigned && number < 0;
  // Subtracting without a sign also works for the smallest int64_t, whose plain negation would
  // overflow.
  const uint64_t size = negative ? 0 - static_cast<uint64_t>(number) : value.bits();
  char digits[24];
  const auto end = std::to_chars(digits, digits + sizeof digits, size, d.letter == 'x' ? 16 : 10).ptr;
  std::string body(digits, end);
  if (d.precision > static_cast<int>(body.size())) body.insert(0, d.precision - body.size(), '0');
  const std::string_view sign = isSigned                              ? signOf(d, negative)
                                : d.letter == 'x' && d.prefix && size ? "0x"
                                                                      : "";
  // A precision switches the zero flag off, as in printf: "%05.3d" shows 7 as "  007".
  return padded(d, sign, std::move(body), d.zeros && d.precision < 0);
}

std::string real(const Directive& d, double number) {
  const bool negative = number < 0;
  // 309 digits, the point, 999 decimals and the closing zero take 1310 characters.
  char digits[1400];  // the largest number with the most decimals
  std::snprintf(digits, sizeof digits, "%.*f", d.precision < 0 ? 6 : d.precision,
                negative ? -number : number);
  return padded(d, signOf(d, negative), digits, d.zeros);
}

// Cut between characters, not inside one.
std::string text(const Directive& d, std::string_view text) {
  if (d.precision >= 0 && text.size() > static_cast<size_t>(d.precision)) {
    // The byte at `end` is the first to be dropped. While it continues a UTF-8 character the cut
    // moves back, so precision 2 leaves nothing of a character of three bytes.
    size_t end = d.precision;
    while (end > 0 && (text[end] & 0xC0) == 0x80) --end;
    text = text.substr(0, end);
  }
  return padded(d, "", std::string(text), false);
}

std::optional<std::string> filled(const Directive& d, const FormatValue& value) {
  if (d.letter == 's') return value.text() ? std::optional(text(d, *value.text())) : std::nullopt;
  if (d.letter == 'f' && value.real()) return real(d, *value.real());
  // From here on a whole number is needed: "%d" with 2.5 stays "%d", while "%f" with 3 gives
  // "3.000000".
  if (!value.integer()) return {};
  if (d.letter == 'f') return real(d, static_cast<double>(*value.integer()));
  if (d.letter == 'c') return padded(d, "", std::string(1, static_cast<char>(*value.integer())), false);
  return integer(d, value);
}

}  // namespace

uint64_t FormatValue::bits() const {
  const auto all = static_cast<uint64_t>(*integer());
  // Cuts the widened number back to its own size, so an int of -1 is ffffffff and not sixteen f.
  // Eight bytes are answered apart because a shift by 64 is undefined.
  return bytes_ >= 8 ? all : all & ((uint64_t{1} << bytes_ * 8) - 1);
}

std::string formatValues(std::string_view pattern, std::initializer_list<FormatValue> values) {
  std::string result;
  auto value = values.begin();
  for (size_t at = 0; at < pattern.size();) {
    const size_t start = std::min(pattern.find('%', at), pattern.size());
    result += pattern.substr(at, start - at);
    at = start;
    if (at == pattern.size()) break;
    const auto directive = readDirective(pattern, ++at);
    if (directive && directive->letter == '%') {
      result += '%';
      continue;
    }
    std::optional<std::string> shown;
    // A value of the wrong type is used up as well, so the directives after it still get their
    // own.
    if (directive && value != values.end()) shown = filled(*directive, *value++);
    // Only the "%" is copied and the rest is read again as text, without using a value: "%y%d"
    // with 7 gives "%y7".
    if (!directive) at = start + 1;
    result += shown ? *shown : pattern.substr(start, at - start);
  }
  return result;
}
