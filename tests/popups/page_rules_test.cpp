// Addresses by which web pages ask something of the game, and the form of login notices.
#include <gtest/gtest.h>

#include <string>

#include "popups/items/pages/notice_text.h"
#include "popups/items/pages/page_command.h"

// A value is what stands between the key with its ":" or "=" and the next "&". Without that "&" it
// is empty, as it is for a key that is missing or has nothing behind it.
TEST(PageCommand, ReadsValuesThatEndWithAnAmpersand) {
  struct Case {
    const char *address, *key, *value;
  };
  for (const Case& c : {Case{"fishjscall://go?btntype=1&switchpop=3&", "switchpop", "3"},
                        {"fishjscall://go?btntype=1&switchpop=3", "switchpop", ""},
                        {"fishjscall:money:6&", "money", "6"},
                        {"fishjscall:nomoney=5&money=6&", "money", "5"},  // the first place counts
                        {"fishjscall:money&", "money", ""},
                        {"fishjscall:money", "money", ""},
                        {"fishjscall:money=&", "money", ""},
                        {"", "money", ""}})
    EXPECT_EQ(valueOf(c.address, c.key), c.value) << c.address;
  // btntype=3 reads as kCharge, and switchpop, which the address lacks, stays 0.
  const PageCommand purchase = pageCommand("fishjscall://?btntype=3&money=6&chargetype=101&entrance=7&");
  EXPECT_EQ(purchase.btntype, PageCommand::kCharge);
  EXPECT_EQ(purchase.money, 6);
  EXPECT_EQ(purchase.chargetype, 101);
  EXPECT_EQ(purchase.entrance, 7);
  EXPECT_EQ(purchase.switchpop, 0);
}

TEST(NoticeText, HasRoomForItsLinesAndColoursWhenItsBracketsArePaired) {
  struct Case {
    std::string content;
    int lines;
    bool isRich;
  };
  // Three lines are the least. Two line breaks make five, and so do 250 characters without one.
  // Colours need a closed bracket: "[red" is taken as plain text.
  for (const Case& c : {Case{"", 3, false},
                        {std::string(250, 'x'), 5, false},
                        {"a\nb\n", 5, false},
                        {"[red]", 3, true},
                        {"[red", 3, false}}) {
    const auto form = notice_text::formOf(c.content);
    EXPECT_EQ(form.lines, c.lines) << c.content;
    EXPECT_EQ(form.isRich, c.isRich) << c.content;
  }
}
