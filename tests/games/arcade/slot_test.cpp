// What the slot machine's boards win, and what a round takes from the server.
#include <gtest/gtest.h>

#include "games/arcade/slot/slot_round.h"

namespace {

using Board = ShuiHuAI::Board;

// Gives the tests a screen of one icon, in which they may then change a single cell.
Board filled(unsigned icon) {
  Board board;
  board.fill(icon);
  return board;
}
// The middle row; nothing else wins.
Board row(std::array<unsigned, 5> icons) {
  // A board is kept column by column, three cells each: 1, 0, 8 is the first column. The middle of
  // a column is at 3 * column + 1, so column 2 has its middle at index 7. The zeros are replaced
  // by the icons given.
  Board board{1, 0, 8, 2, 0, 7, 1, 0, 6, 3, 0, 5, 4, 0, 1};
  for (std::size_t column = 0; column < icons.size(); ++column) board[3 * column + 1] = icons[column];
  return board;
}

TEST(Slot, ALineCountsFromBothEnds) {
  // Icon 0 is wild and stands for its neighbour: 0 0 0 4 5 is four of icon 4 from the left, but
  // nothing from the right. In these cases the mark is 0 for three, 1 for four and 2 for five with
  // wild help, and 3 for five wild ones.
  constexpr struct {
    std::array<unsigned, 5> icons;
    bool reverse;
    int icon, count, wildMark;
  } kCases[] = {
      {{0, 0, 0, 4, 5}, false, 4, 4, 1}, {{0, 0, 0, 4, 5}, true, 0, 0, 0},  {{4, 0, 0, 0, 0}, false, 4, 5, 2},
      {{2, 7, 0, 0, 0}, false, 0, 0, 0}, {{2, 7, 0, 0, 0}, true, 7, 4, 1},  {{5, 5, 0, 7, 7}, false, 5, 3, 0},
      {{5, 5, 0, 7, 7}, true, 7, 3, 0},  {{0, 0, 0, 0, 3}, false, 3, 5, 2}, {{0, 0, 0, 0, 0}, false, 0, 5, 3},
  };
  for (const auto& each : kCases) {
    const LineInfo line = ShuiHuAI::findWinLine(row(each.icons), 0, each.reverse);
    SCOPED_TRACE(testing::PrintToString(each.icons) + (each.reverse ? " reverse" : ""));
    EXPECT_EQ(line.count, each.count);
    EXPECT_EQ(line.icon, each.icon);
    // The mark is compared only for a line that wins; what it holds otherwise is left open.
    EXPECT_EQ(each.count > 0 ? line.wildMark : 0, each.wildMark);
  }
}

TEST(Slot, AWholeScreenPaysBesidesItsLines) {
  const SpinResult wild = ShuiHuAI::calculationResult(filled(0));
  EXPECT_EQ(wild.winType, kAllWild);
  EXPECT_EQ(wild.lineCount, kSlotLines);
  EXPECT_EQ(wild.multiple, 21'000U);
  EXPECT_EQ(wild.bonus, 3);
  // One cell differs from the rest. Fourteen of icon 3 and a 4 are still one group, but with a 6
  // they are nothing. Wild ones with a single 8 count as a screen of 8.
  const struct {
    unsigned most, last;
    int type;
  } kCases[] = {{3, 3, 5}, {3, 4, kMiddleGroup}, {3, 6, 0}, {8, 6, kLowGroup}, {0, 8, 10}, {1, 2, 0},
                {5, 2, 0}};
  for (const auto& each : kCases) {
    Board board = filled(each.most);
    board.back() = each.last;
    EXPECT_EQ(ShuiHuAI::checkWinAll(board), each.type) << each.most << ' ' << each.last;
  }
}

TEST(Slot, ABonusSpinComparesTheRingWithTheMiddle) {
  // The first number is a place on the ring, the others are the icons in the middle. Place 3
  // matches icon 1, and a longer run of it gives a higher combo. Place 4 matches nothing although
  // a 4 lies in the middle, so a place is no icon number. Place 12 ends the game even over four
  // equal icons, and 200 wins nothing.
  constexpr struct {
    std::array<std::uint8_t, 5> spin;
    int ends, icon, combo, multiple;
  } kCases[] = {{{12, 1, 1, 1, 1}, 1, 0, 0, 0},  {{3, 1, 1, 1, 1}, 0, 1, 3, 1300},
                {{3, 2, 1, 1, 1}, 0, 1, 2, 620}, {{11, 5, 5, 5, 2}, 0, 2, 1, 120},
                {{200, 1, 2, 3, 4}, 0, 0, 0, 0}, {{4, 1, 2, 3, 4}, 0, 0, 0, 0}};
  for (const auto& each : kCases) {
    const BonusSpinResult result = ShuiHuAI::calculationBonusResult(each.spin);
    SCOPED_TRACE(testing::PrintToString(each.spin));
    EXPECT_EQ(result.ends, each.ends);
    EXPECT_EQ(result.matchedIcon, each.icon);
    EXPECT_EQ(result.combo, each.combo);
    EXPECT_EQ(result.multiple, each.multiple);
  }
}

TEST(Slot, ARoundHearsOneReplyAndTurnsItsRowsIntoColumns) {
  using Reply = SlotRound::Reply;
  SlotRound round;
  mtPtclSHZ_resp reply{
      .sResult = OK, .ucMoneyEarn = 700, .pcData = {1, 2, 3, 4, 5, 6, 7, 8, 1, 2, 3, 4, 5, 6, 7}};
  EXPECT_EQ(round.take(reply), Reply::ignored) << "nobody has asked";
  round.state = SlotRound::GameState::getdata;
  EXPECT_EQ(round.take(reply), Reply::spins);
  // The reply lists rows of five, the board columns of three: 1, 6 and 3 begin the three rows and
  // so make the first column.
  EXPECT_EQ(round.board, (Board{1, 6, 3, 2, 7, 4, 3, 8, 5, 4, 1, 6, 5, 2, 7}));
  EXPECT_EQ(round.held(), 700);
  EXPECT_EQ(round.take(reply), Reply::ignored) << "it spins already";
  // The reply taken above has moved the round on, so it must be made to wait again before it hears
  // another.
  round.state = SlotRound::GameState::getdata;
  // Icons go from 0 to 8. A single 9 makes the whole reply unknown; nothing is held back then, and
  // the player may spin again.
  reply.pcData[14] = 9;
  EXPECT_EQ(round.take(reply), Reply::unknown);
  EXPECT_EQ(round.held(), 0);
  EXPECT_TRUE(round.maySpin());
}

}  // namespace
