// Cuts texts at separators. Runs of separators count as one, so no token is empty.
#pragma once

#include <string_view>
#include <vector>

std::vector<std::string_view> tokens(std::string_view text, std::string_view separators);

// The next token, cut out of `text` in place; `rest` is where to go on, null at the end.
char* mystrtok(char* text, const char* delimiters, char** rest);

bool isNullStr(const char* text);  // null, empty or nothing but blanks
bool isBlank(std::string_view text);
