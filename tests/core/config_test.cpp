/*
 * Checks how configuration text becomes sections, values and finally the texts and addresses the
 * game asks for. The tests write small files through ConfigFiles, then either parse them directly
 * or load them into FishData and look keys up. Files have to be written before the load that reads
 * them, since a later change is not noticed by a lookup. FishData is shared by the whole program,
 * which is why the fixture loads it again from an empty folder at the end.
 */
#include <gmock/gmock.h>

#include "core/texts.h"
#include "net/protocol/result.h"
#include "tests/core/config_files.h"

using testing::ElementsAre;

namespace {

// The sections of a file in their order, as "name{key=value;…}" for the keys a, b and "a b".
std::string shown(const ConfigFile& file) {
  std::string text;
  for (const auto& [name, row] : file) {
    text += name + "{";
    // The keys "#a" and "" are asked for as well, so that a comment or a line without a name that
    // was wrongly taken for a row would show up.
    for (const std::string key : {"a", "b", "a b", "#a", ""})
      if (row.has(key)) text += key + "=" + row[key].text() + ";";
    text += "}";
  }
  return text;
}

}  // namespace

TEST_F(ConfigFiles, OddLinesAreReadAsTheTablesNeedThem) {
  // Sections are ordered as text, so "10" comes before "2". A repeated section replaces the
  // earlier one, but within a section the first value of a key wins: a=1, b=1 and then a=2, a=3
  // leave a=2 alone. Rows ahead of the first section are dropped if a section follows and
  // otherwise form a nameless one. A # starts a comment only in the first column, and a line is
  // split at its first equals sign.
  const struct {
    std::string file, sections;
  } cases[] = {
      {"", ""},
      {"\xEF\xBB\xBF[s]\na=1", "s{a=1;}"},
      {"[s]\r\n  a b  =  x y \r\n", "s{a b=x y;}"},
      {"[s]\na=#ff0000\nb=name#3\n #a=1\n#b=2\n", "s{a=#ff0000;b=name#3;#a=1;}"},
      {"[2]\na=1\n[10]\na=2\n", "10{a=2;}2{a=1;}"},
      {"[s]\na=1\nb=1\n[s]\na=2\na=3\n", "s{a=2;}"},
      {"a=1\n[s]\nb=2\n", "s{b=2;}"},
      {"a=1\n", "{a=1;}"},
      {"[x]\n[s]\na=1\n[y]", "s{a=1;}"},
      {"[a]b]\na=1\n", "a]b{a=1;}"},
      {"[s]\na=1=2\n=\nno value\nb=\n", "s{a=1=2;b=;}"},
      {"[s]\na=" + std::string(9000, 'x') + "\nb=1", "s{a=" + std::string(9000, 'x') + ";b=1;}"},
  };
  for (const auto& [file, sections] : cases) EXPECT_EQ(shown(parsed(file)), sections) << file.substr(0, 60);
  EXPECT_TRUE(Util::parseConfigFile("missing.conf").empty());
}

TEST_F(ConfigFiles, ADamagedTableGivesWayToThatOfALaterFolder) {
  engine::files::setSearchPaths({writable(""), ""});
  write("table.conf", "[s]\na=1\n");
  // None of these contents has a section, a row or a comment, so the search goes on to the
  // packaged table.
  for (const char* damaged : {"", "damaged", "\xEF\xBB\xBF"}) {
    ASSERT_TRUE(engine::files::write(writable("table.conf"), damaged));
    EXPECT_EQ(shown(Util::parseConfigFile("table.conf")), "s{a=1;}") << damaged;
  }
  // A file with nothing but a comment counts as deliberately empty and hides the packaged table.
  ASSERT_TRUE(engine::files::write(writable("table.conf"), "# No rows any more.\n"));
  EXPECT_EQ(shown(Util::parseConfigFile("table.conf")), "");
}

TEST(ConfigValueTest, NumbersAreReadUpToTheFirstOtherCharacter) {
  const struct {
    const char* text;
    int integer;
    // An exponent counts for the float alone, so "1e2" is 1 as an integer and 100 as a number. An
    // integer that is too large stops at the greatest int instead of wrapping, and "nan" is read
    // as 0.
    float number;
  } cases[] = {{"12px", 12, 12}, {"px", 0, 0},   {"3.9", 3, 3.9f},
               {" +7", 7, 7},    {"-2", -2, -2}, {"1e2", 1, 100},
               {"nan", 0, 0},    {"", 0, 0},     {"99999999999", 2147483647, 99999999999.f},
               {"--1", 0, 0}};
  for (const auto& [text, integer, number] : cases) {
    EXPECT_EQ(integerOf(text), integer) << text;
    EXPECT_FLOAT_EQ(numberOf(text), number) << text;
  }
}

TEST(ConfigValueTest, ListsHaveNoEmptyItems) {
  // Empty and blank items vanish, but an item that is no number stays as 0, so later items keep
  // their order.
  EXPECT_THAT(ConfigValue("|1||x|3| ").integers(), ElementsAre(1, 0, 3));
  EXPECT_THAT(ConfigValue("a||b").texts(), ElementsAre("a", "b"));
  // A bar separates points and a comma their coordinates. A missing second coordinate is 0.
  EXPECT_THAT(ConfigValue("1.5,2|3").points(), ElementsAre(engine::Vec2{1.5, 2}, engine::Vec2{3, 0}));
  EXPECT_THAT(ConfigValue("1.5,2|3").wholePoints(), ElementsAre(engine::Vec2{1, 2}, engine::Vec2{3, 0}));
  EXPECT_TRUE(ConfigValue("  ").integers().empty());
  EXPECT_TRUE(ConfigValue().texts().empty());
  EXPECT_EQ(ConfigValue("7").pair('-', -1), std::pair(7, -1));
  // The fallback is for an absent value only; a value that is present but empty reads as 0.
  EXPECT_EQ(ConfigValue().integer(5), 5);
  EXPECT_EQ(ConfigValue("").integer(5), 0);
}

TEST_F(ConfigFiles, TextsComeFromTheFirstSectionThatHasTheKey) {
  write("text.conf",
        "[2]\nHELLO=late\n[10]\nHELLO=first\\nline\nGOLD=%d gold for %s\nE_RESULT_FAIL_6=too little gold\n");
  data.loadGameConfig();
  // Section "10" is searched before "2" because the order is that of text. The backslash and n
  // written in the file become a real line break.
  EXPECT_EQ(texts::get("HELLO"), "first\nline");
  EXPECT_EQ(texts::get("GOLD", 5, "you"), "5 gold for you");
  EXPECT_EQ(texts::failure(FAIL_GOLD_NOT_ENOUGH), "too little gold");
  EXPECT_EQ(texts::get("MISSING"), "");
  EXPECT_EQ(texts::get("MISSING", 1), "");
}

TEST_F(ConfigFiles, WhatAnOperatorsTextsLackStandsInTheGamesOwn) {
  write("text.conf", "[t]\nHELLO=theirs");
  write("text_own.conf", "[a]\nHELLO=ours\nNEWS=a key that they cannot know");
  // The operator's file wins wherever it has the key, and text_own.conf fills in the rest.
  data.loadGameConfig();
  EXPECT_EQ(texts::get("HELLO"), "theirs");
  EXPECT_EQ(texts::get("NEWS"), "a key that they cannot know");
}

TEST_F(ConfigFiles, AddressesFollowTheTestSwitch) {
  write("reset_data.conf",
        "[config]\ntest=1\n[url_test]\nURL=t\n[url_fromal]\nURL=f\n[chatinfo]\nchat_interval=3");
  data.loadGameConfig();
  // The second argument chooses the section: 1 reads url_test and 0 reads url_fromal.
  EXPECT_EQ(data.getUrlByKey("URL", data.getAppConfig("test").integer()), "t");
  EXPECT_EQ(data.getUrlByKey("URL", 0), "f");
  EXPECT_EQ(data.getChatConfig("chat_interval").integer(), 3);
}

TEST_F(ConfigFiles, AnAlternateSetReplacesATableOnceUntilTheTablesAreLoadedAnew) {
  const auto name = [&] { return data.getString("NAME"); };
  write("text.conf", "[t]\nNAME=usual");
  data.loadFishConfig();
  data.loadString(true);
  EXPECT_EQ(name(), "usual") << "there is no alternate set";
  write("text_ios.conf", "[t]\nNAME=other");
  // The earlier attempt found no file and did not count as the one replacement, so this one still
  // takes effect.
  data.loadString(true);
  EXPECT_EQ(name(), "other");
  write("text_ios.conf", "[t]\nNAME=changed");
  data.loadString(true);
  EXPECT_EQ(name(), "other");
  // Loading the tables restores the usual text and permits one more replacement, which then reads
  // the changed file.
  data.loadFishConfig();
  EXPECT_EQ(name(), "usual");
  data.loadString(true);
  EXPECT_EQ(name(), "changed");
}
