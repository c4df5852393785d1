/*
 * Holds formatText against snprintf for a grid of number patterns and values, then against fixed
 * results where the two must differ. Unlike the C library, formatText knows the types of its
 * values, so a placeholder that does not suit its value can be copied to the output unchanged.
 */
#include "core/format.h"

#include <gtest/gtest.h>

#include <climits>

namespace {

// As the C library does it, for everything that fits.
template <class... Values>
std::string likeC(const char* pattern, Values... values) {
  // Longer output would be cut at 199 characters; the patterns compared here stay far below that.
  char text[200];
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wformat-security"
#pragma GCC diagnostic ignored "-Wformat-nonliteral"
  std::snprintf(text, sizeof text, pattern, values...);
#pragma GCC diagnostic pop
  return text;
}

}  // namespace

TEST(Format, WritesNumbersAsTheCLibraryDoes) {
  for (const char* pattern :
       {"%d", "%i", "%5d|", "%-5d|", "%05d", "%+d", "% d", "%.3d", "%6.3d", "%06.3d", "%003d"})
    for (const int value : {0, 42, -7, INT_MAX, INT_MIN})
      EXPECT_EQ(formatText(pattern, value), likeC(pattern, value)) << pattern;
  for (const char* pattern : {"%u", "%x", "%#x", "%08x", "%-8x|"})
    for (const int value : {0, 255, -1})
      EXPECT_EQ(formatText(pattern, value), likeC(pattern, value)) << pattern;
  for (const char* pattern : {"%f", "%.0f", "%.2f", "%8.1f", "%-8.1f|", "%08.1f", "%+.1f"})
    for (const double value : {0.0, 2.5, -1234.567})
      EXPECT_EQ(formatText(pattern, value), likeC(pattern, value)) << pattern;
}

TEST(Format, WritesTexts) {
  EXPECT_EQ(formatText("%s has %d%%, %c", "Ann", 5, 'x'), "Ann has 5%, x");
  EXPECT_EQ(formatText("%5s|%-5s|%.2s", std::string("ab"), "ab", "abc"), "   ab|ab   |ab");
  // Each character takes three bytes, so a limit of four bytes leaves room for one, and the fourth
  // byte is not used.
  EXPECT_EQ(formatText("%.4s", "\xE9\xB1\xBC\xE9\xB1\xBC"), "\xE9\xB1\xBC") << "no half characters";
  EXPECT_EQ(formatText("%lld %lu %hhd", int64_t{1} << 40, 3u, 4), "1099511627776 3 4") << "length letters";
  EXPECT_EQ(formatText("%u", uint32_t{4000000000}), "4000000000");
  EXPECT_EQ(formatText("%f", 2), "2.000000");
}

TEST(Format, CopiesWhateverDoesNotFit) {
  EXPECT_EQ(formatText("%d of %d", 1), "1 of %d");
  // The 1 does not suit %s but is used up all the same, so %d receives the 2.
  EXPECT_EQ(formatText("%s %d", 1, 2), "%s 2") << "the next value still finds its place";
  EXPECT_EQ(formatText("%d %s", "a", "b"), "%d b");
  EXPECT_EQ(formatText("%n%p%*d %q 100%", 1, 2, 3), "%n%p%*d %q 100%");
  EXPECT_EQ(formatText("%99999999999d", 1), "%99999999999d");
  // An excessive precision is treated like an unknown placeholder and copied, as is the excessive
  // width above.
  EXPECT_EQ(formatText("%.5000f", 1.0), "%.5000f");
  EXPECT_EQ(formatText("", 1), "");
}
