/*
 * Checks how a ranking is cut down to a few lines that still hold the player's own, and how bonus
 * points are set against the basic ones. The ranking cases go through shown(), which turns a word
 * into a list of players and the lines made from it back into a string, so a failure prints as two
 * short texts.
 */
#include "fishing/rooms/match/match_rules.h"

#include <gtest/gtest.h>

#include <string>

namespace {

// Players by their letters, the best first; the last letter is the player himself. Shown with places.
std::string shown(const std::string& letters, std::size_t lines) {
  std::vector<mtCompRankItem> list(letters.size());
  for (std::size_t i = 0; i < letters.size(); ++i) list[i].pcNickName[0] = letters[i];
  std::string text;
  for (const auto& line : rankLines(std::span<const mtCompRankItem>(list), lines)) {
    text += (text.empty() ? "" : " ") + std::to_string(line.place) + line.item->pcNickName;
    if (line.isOwn) text += "!";
  }
  return text;
}

TEST(MatchRulesTest, ThePlayerIsAlwaysAmongTheLines) {
  struct Case {
    const char *list, *lines;
  };
  constexpr Case kCases[] = {
      {"", ""},
      {"m", ""},
      {"mm", "1m!"},
      {"abmm", "1a 2b 3m!"},
      {"mabm", "1m! 2a 3b"},
      {"abcm", "1a 2b 3m!"},  // he is missing before
      {"abcdem", "1a 2b 3c 4d 5m!"},
      {"abcdefmhm", "1a 2b 3c 4d 7m!"},  // more players than lines
      {"abmdefghim", "1a 2b 3m! 4d 5e"},
  };
  for (const Case& each : kCases) EXPECT_EQ(shown(each.list, 5), each.lines) << each.list;
}

TEST(MatchRulesTest, BonusesAreSharesOfWhatTheFishHaveBrought) {
  const mtPtclAutoPrixResult_bc result{.iScoreTotal = 1500, .iScoreVip = 200, .iScoreGunLvl = 300};
  // The total holds both bonuses: 1500 - 200 - 300 = 1000.
  EXPECT_EQ(basePoints(result), 1000);
  EXPECT_DOUBLE_EQ(percentOf(300, 1000), 30);
  EXPECT_DOUBLE_EQ(percentOf(300, 0), 0);
  // 1 - 5 would be negative, and the result stops at 0.
  EXPECT_EQ(basePoints({.iScoreTotal = 1, .iScoreVip = 5}), 0);
}

}  // namespace
