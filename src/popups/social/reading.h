// Numbers, times and rules as people read them.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

// From 10,000 on with the word for that unit, as "1.23W"; where the language has none, all digits as below.
std::string convertValueToUnit(std::int64_t value);
std::string convertValueToEnglish(std::int64_t value);  // "1,234,567"
// How long ago; `never`: it has not happened yet.
std::string convertTimeValToStrTip(std::int64_t seconds, bool never);

// A line break after each `width` columns, also in the middle of a word.
std::string strDivision(const std::string& text, int width);
// The texts of KEY_1, KEY_2 and so on, up to the one that begins with "END". A missing one is empty.
std::vector<std::string> numberedTexts(const std::string& key, int most = 19);
// These as one text with an empty line between them.
std::string numberedRules(const std::string& key, int width, int most = 19);
