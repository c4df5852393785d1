/*
 * Reads UTF-8 one character at a time and answers questions of text layout about single
 * characters. headLength decides what counts as a whole character, and decodeHead relies on that
 * length without checks of its own. Both conversions walk the text through forEachCharacter, so
 * they pass over the same bytes.
 */
#include "engine/characters.h"

#include <algorithm>
#include <cstdint>
#include <utility>

#include "engine/text.h"

namespace engine {
namespace {

char32_t decodeHead(std::string_view text, size_t length) {
  const auto first = static_cast<uint8_t>(text[0]);
  // The mask keeps the value bits of the first byte. E4 B8 AD has length 3: 4, then 0x138, then
  // 0x4E2D.
  char32_t character = length == 1 ? first : first & (0x7Fu >> length);
  for (size_t i = 1; i < length; ++i) character = character << 6 | (static_cast<uint8_t>(text[i]) & 0x3F);
  return character;
}

template <class F>
void forEachCharacter(std::string_view text, F f) {
  while (!text.empty()) {
    const size_t length = headLength(text);
    if (length > 0) f(text.substr(0, length));
    // A bad byte is skipped alone, so a good character right behind it is still found and the loop
    // always moves on.
    text.remove_prefix(length > 0 ? length : 1);
  }
}

}  // namespace

size_t headLength(std::string_view text) {
  // The smallest value that needs each length. C0 80 decodes to 0, below 0x80, and is refused as
  // too long a form.
  constexpr char32_t kSmallest[] = {0, 0, 0x80, 0x800, 0x10000};
  if (text.empty()) return 0;
  const auto first = static_cast<uint8_t>(text[0]);
  const size_t length = first < 0x80   ? 1
                        : first < 0xC0 ? 0
                        : first < 0xE0 ? 2
                        : first < 0xF0 ? 3
                        : first < 0xF8 ? 4
                                       : 0;
  // The length is checked against the text before the following bytes are read.
  if (length == 0 || length > text.size()) return 0;
  for (size_t i = 1; i < length; ++i)
    if ((text[i] & 0xC0) != 0x80) return 0;
  const char32_t character = decodeHead(text, length);
  const bool isSurrogate = character >= 0xD800 && character < 0xE000;
  return character < kSmallest[length] || character > 0x10FFFF || isSurrogate ? 0 : length;
}

std::u32string characters(std::string_view text) {
  std::u32string characters;
  forEachCharacter(text, [&](std::string_view head) { characters += decodeHead(head, head.size()); });
  return characters;
}

std::string wholeCharacters(const std::string& text) {
  std::string whole;
  forEachCharacter(text, [&](std::string_view head) { whole += head; });
  return whole;
}

bool isWide(char32_t character) {
  // These forms lie above 0x2E80 but take one column; the full-width ones just below them stay
  // wide.
  const bool isHalfWidthForm = character >= 0xFF61 && character <= 0xFFDC;
  return character >= 0x2E80 && !isHalfWidthForm;
}

bool isUnseen(char32_t character) {
  constexpr std::pair<char32_t, char32_t> kRanges[] = {
      {0x200B, 0x200F}, {0x202A, 0x202E},   {0x2060, 0x2069},  {0xFE00, 0xFE0F},
      {0xFEFF, 0xFEFF}, {0x1F3FB, 0x1F3FF}, {0xE0000, 0xE01EF}};
  return std::ranges::any_of(kRanges, [character](const auto& range) {
    return character >= range.first && character <= range.second;
  });
}

bool isBreakable(char32_t before, char32_t after) {
  constexpr std::u32string_view kClosing = U"!%),.:;?]}’”…、。〉》」』】〕！％），．：；？］｝";
  constexpr std::u32string_view kOpening = U"([{‘“〈《「『【〔（［｛";
  // Blanks decide first: a line may end after the last of several blanks, never before one.
  if (before == ' ' || after == ' ') return after != ' ';
  // Two narrow characters stay together. A break between "中" and "。" is refused, one between "。"
  // and "中" allowed.
  return (isWide(before) || isWide(after)) && kClosing.find(after) == kClosing.npos &&
         kOpening.find(before) == kOpening.npos;
}

}  // namespace engine
