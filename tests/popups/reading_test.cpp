// Numbers, times and texts as the windows of guilds, contests and rankings write them.
#include "popups/social/reading.h"

#include "engine/text.h"
#include "tests/ui/ui_test.h"
#include "ui/kit/widget_values.h"

using Reading = UiTest;

TEST_F(Reading, WritesNumbersAndTimesShort) {
  struct Number {
    std::int64_t value;
    const char *unit, *english;
  };
  // Below 10,000 the first writer sets no comma and the second does: 9,999 gives "9999" and
  // "9,999". The sign does not count towards the size, so -1,234 stays "-1234". No words for units
  // are loaded here; with those of the next test 10,000 would read "1万".
  for (const Number& c : {Number{9'999, "9999", "9,999"},
                          {10'000, "10,000", "10,000"},
                          {150'000'000, "150,000,000", "150,000,000"},
                          {-5, "-5", "-5"},
                          {-123, "-123", "-123"},
                          {-1'234, "-1234", "-1,234"}}) {
    EXPECT_EQ(convertValueToUnit(c.value), c.unit);
    EXPECT_EQ(convertValueToEnglish(c.value), c.english);
  }
  struct Time {
    std::int64_t seconds;
    const char* text;
  };
  // Units are cut, not rounded: 3,599 seconds are 59 minutes and 86,399 are 23 hours. Whatever is
  // under a minute, even a negative span, counts as one minute.
  for (const Time& c : {Time{-1, "1 min ago"},
                        {59, "1 min ago"},
                        {3'599, "59 min ago"},
                        {86'399, "23 h ago"},
                        {604'800, "1 wk ago"}})
    EXPECT_EQ(convertTimeValToStrTip(c.seconds, false), c.text);
  EXPECT_EQ(convertTimeValToStrTip(60, true), "never seen");
}

TEST_F(Reading, CountsInUnitsThatHaveAWord) {
  // The order matters: the file must exist and its folder must be searched before loadString reads
  // the words.
  ASSERT_TRUE(engine::files::write(stage.folder() + "/text.conf", "[t]\nBYDSS_UNIT_0=万\nBYDSS_UNIT_1=亿"));
  engine::files::setSearchPaths({stage.folder()});
  FishData::getInstance().loadString(false);
  // A whole number of units has no decimals, others have two: 10,000 is "1万", but 150,000,000 is
  // "1.50亿" with its zero.
  for (const auto& [value, text] : {std::pair(9'999, "9999"),
                                    {10'000, "1万"},
                                    {12'345, "1.23万"},
                                    {100'000'000, "1亿"},
                                    {150'000'000, "1.50亿"}})
    EXPECT_EQ(convertValueToUnit(value), text);
}

TEST_F(Reading, BreaksLinesAfterTheirWidth) {
  struct Case {
    const char* text;
    int width;
    const char* lines;
  };
  // The width counts columns, and a Chinese character takes two. In "abc海d" three columns and two
  // make five, more than 4, so the break comes before the character. "abc海" is just as wide but
  // stays whole, as nothing follows.
  for (const Case& c : {Case{"abcdef", 4, "abcd\nef"},
                        {"abcd", 4, "abcd"},
                        {"abc海d", 4, "abc\n海d"},  // it would stand out
                        {"abc海", 4, "abc海"},      // the last one causes no break
                        {"海海海", 4, "海海\n海"},
                        {"", 4, ""}})
    EXPECT_EQ(strDivision(c.text, c.width), c.lines);
}

TEST_F(Reading, PutsTheWordsOfOthersIntoOneLine) {
  const auto row = engine::make<engine::Node>();
  const auto text = engine::make<engine::Text>();
  text->setName("name");
  row->add(text);
  // The line break becomes a space, and "%s" has to come through as it is, not be taken for a
  // format.
  widgets::setLine(row.get(), "name", "Two\nlines %s");
  EXPECT_EQ(text->text(), "Two lines %s");

  constexpr float kRoom = 120;
  text->setBox({kRoom, 0});
  widgets::setLine(row.get(), "name", "海阔凭鱼跃天高任鸟飞");
  EXPECT_TRUE(text->text().starts_with("海阔") && text->text().ends_with("…")) << text->text();
  // The ellipsis counts too: the shortened text including it must fit the 120 of the box.
  EXPECT_LE(engine::measureText(text->text(), "", text->fontSize()).width, kRoom);
  // A short name after a long one must show whole, with nothing left of the earlier cut.
  widgets::setLine(row.get(), "name", "Marina");
  EXPECT_EQ(text->text(), "Marina");
}
