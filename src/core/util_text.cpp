/*
 * Measures, cuts, converts and checks texts, and turns URL escapes and IPv4 addresses into text
 * and back. The functions keep no state, so they can be called in any order. Both that count
 * columns walk through eachCharacter, while wholeCharacters steps back from a byte limit and
 * stringUTF8ToUCS2 decodes for itself. The password rules know ASCII digits and letters only.
 */
#include <arpa/inet.h>

#include <algorithm>
#include <cctype>

#include "core/md5.h"
#include "core/util.h"

namespace {

bool isDigit(char c) {
  return c >= '0' && c <= '9';
}
bool isLetter(char c) {
  return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
}

// Calls f with the bytes and the columns of each character until it answers false.
template <class F>
void eachCharacter(std::string_view text, F f) {
  while (!text.empty()) {
    // One byte and all continuation bytes behind it. At least one byte is taken each time, so the
    // walk ends on malformed text too.
    size_t length = 1;
    while (length < text.size() && (text[length] & 0xC0) == 0x80) ++length;
    if (!f(text.substr(0, length), text[0] & 0x80 ? 2 : 1)) return;
    text.remove_prefix(length);
  }
}

}  // namespace

std::string Util::converString(std::string text) {
  // `at` may stay where it is: the line break put there can't match the backslash again.
  for (size_t at = 0; (at = text.find("\\n", at)) != text.npos;) text.replace(at, 2, "\n");
  return text;
}

int Util::getStringLengthInUTF8(std::string_view text) {
  int width = 0;
  eachCharacter(text, [&](std::string_view, int columns) {
    width += columns;
    return true;
  });
  return width;
}

std::string Util::subStringLengthInUTF8(std::string_view text, int limit) {
  std::string result;
  int width = 0;
  eachCharacter(text, [&](std::string_view character, int columns) {
    // Asked before the character is added: with a limit of 3, two characters of 2 columns both
    // pass, at widths 0 and 2, and make 4.
    if (width >= limit) return false;
    result += character;
    width += columns;
    return true;
  });
  return result;
}

std::string_view Util::wholeCharacters(std::string_view text, size_t bytes) {
  if (text.size() <= bytes) return text;
  // The byte at `bytes` is the first one dropped. If it continues a character, the cut moves back
  // to that character's start: "aé" has 3 bytes, and a limit of 2 leaves "a".
  const auto continues = [](char byte) { return (byte & 0xC0) == 0x80; };
  while (bytes > 0 && continues(text[bytes])) --bytes;
  return text.substr(0, bytes);
}

int Util::stringUTF8ToUCS2(const char* bytes, size_t length, uint16_t* out, size_t capacity) {
  if (!bytes || !out || !length || !capacity) return 0;
  // Zeros everywhere, so the text is closed wherever it ends.
  std::fill_n(out, capacity, uint16_t{0});
  size_t count = 0;
  // A character that is cut off at the end counts as one with a zero in it, which is skipped.
  const auto byte = [&](size_t at) { return at < length ? static_cast<uint8_t>(bytes[at]) : 0; };
  for (size_t at = 0; at < length;) {
    // The last unit is kept for the closing zero. With a capacity of 4, "abc" answers 3 and "abcd"
    // stores "abc" and answers 4.
    if (count + 1 >= capacity) return static_cast<int>(count + 1);
    const int lead = byte(at++);
    if (lead < 0x80) {
      out[count++] = static_cast<uint16_t>(lead);
    } else if (lead < 0xE0) {
      if (const int next = byte(at++))
        out[count++] = static_cast<uint16_t>((lead & 0x1F) << 6 | (next & 0x3F));
    } else if (lead < 0xF0) {
      // The bytes E4 B8 AD give 0x4000, 0x0E00 and 0x2D, together 0x4E2D.
      const int second = byte(at++);
      if (!second) continue;
      if (const int third = byte(at++))
        out[count++] = static_cast<uint16_t>((lead & 0x0F) << 12 | (second & 0x3F) << 6 | (third & 0x3F));
    }
  }
  return static_cast<int>(count);
}

bool Util::isUniCodeValid(uint16_t unit) {
  // isalnum is defined only for values of an unsigned char, so the range is tested first.
  return (unit < 0x80 && std::isalnum(unit)) || (unit >= 0x4E00 && unit <= 0x9FCB);
}

bool Util::pwdIsNumberAndLetter(std::string_view password) {
  return std::ranges::any_of(password, isDigit) && std::ranges::any_of(password, isLetter) &&
         std::ranges::all_of(password, [](char c) { return isDigit(c) || isLetter(c); });
}

bool Util::pwdIsWithInRuleRange(std::string_view password) {
  int run = 0;
  for (size_t i = 0; i < password.size(); ++i) {
    // A run above 0 means that the character before was a digit, so `i - 1` is never out of range.
    const bool goesOn = run > 0 && password[i] == password[i - 1] + 1;
    // "1234" counts 1, 2, 3, 4 and is refused; "1235", "4321" and "1111" never reach 4.
    run = !isDigit(password[i]) ? 0 : goesOn ? run + 1 : 1;
    if (run == 4) return false;
  }
  return true;
}

bool Util::nickHasBlankOrEt(std::string_view name) {
  return name.find_first_of(" &") != name.npos;
}

std::string Util::UrlEncode(std::string_view text) {
  std::string result;
  for (const char c : text) {
    // Unsigned, because a negative char would spoil the comparison and the shift.
    const auto byte = static_cast<uint8_t>(c);
    if (byte < 0x80 && c != ' ') {
      result += c;
    } else {
      result += '%';
      result += "0123456789ABCDEF"[byte >> 4];
      result += "0123456789ABCDEF"[byte & 15];
    }
  }
  return result;
}

std::string Util::UrlDecode(std::string_view text) {
  // These were never encoded, so they stay as they are.
  const auto staysEncoded = [](char c) {
    return isDigit(c) || isLetter(c) ||
           std::string_view("_@!$&'()*+,-./:;=?").find(c) != std::string_view::npos;
  };
  const auto isHex = [&](size_t at) {
    // The bounds test lets a "%4" at the end be copied as it stands.
    return at < text.size() && std::isxdigit(static_cast<uint8_t>(text[at]));
  };
  std::string result;
  for (size_t at = 0; at < text.size(); ++at) {
    if (text[at] == '%' && isHex(at + 1) && isHex(at + 2)) {
      const char byte = static_cast<char>(Hex2Bin(text[at + 1]) << 4 | Hex2Bin(text[at + 2]));
      result += staysEncoded(byte) ? std::string(text.substr(at, 3)) : std::string(1, byte);
      // Steps over the escape, so a decoded "%" isn't read again: "%2541" becomes "%41".
      at += 2;
    } else {
      result += text[at] == '+' ? ' ' : text[at];
    }
  }
  return result;
}

std::string Util::ipLongToChar(uint32_t address) {
  char text[INET_ADDRSTRLEN];
  // inet_ntop answers null only for an unknown family or too little room, and neither can happen
  // here.
  return inet_ntop(AF_INET, &address, text, sizeof text);
}

uint32_t Util::ipCharToLong(const std::string& text) {
  in_addr address{};
  return inet_pton(AF_INET, text.c_str(), &address) == 1 ? address.s_addr : INADDR_NONE;
}
