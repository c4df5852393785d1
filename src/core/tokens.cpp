/*
 * Splits text into views or cuts a C string in place, one token a call with `rest` as the next
 * call's `text`, and tests text for being blank.
 */
#include "core/tokens.h"

#include <algorithm>
#include <cstring>

std::vector<std::string_view> tokens(std::string_view text, std::string_view separators) {
  std::vector<std::string_view> found;
  for (size_t start = 0; (start = text.find_first_not_of(separators, start)) != text.npos;) {
    const size_t end = std::min(text.find_first_of(separators, start), text.size());
    // A view into the caller's characters, valid only as long as they are.
    found.push_back(text.substr(start, end - start));
    start = end;
  }
  return found;
}

char* mystrtok(char* text, const char* delimiters, char** rest) {
  *rest = nullptr;
  if (!text) return nullptr;
  char* token = text + std::strspn(text, delimiters);
  if (!*token) return nullptr;
  char* end = token + std::strcspn(token, delimiters);
  if (*end) {
    *end++ = '\0';
    // Skipped already here, so that "a,," leaves `rest` null instead of promising another token.
    end += std::strspn(end, delimiters);
    if (*end) *rest = end;
  }
  return token;
}

bool isBlank(std::string_view text) {
  return text.find_first_not_of(' ') == text.npos;
}

bool isNullStr(const char* text) {
  return !text || isBlank(text);
}
