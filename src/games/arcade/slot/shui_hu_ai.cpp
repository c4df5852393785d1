/*
 * Judges a board by reading every line from the left and, unless that gave five, from the right as
 * well, then looks at the board as a whole. calculationResult drives this: findWinLine finds a
 * run, getLineMultiple prices it, and checkWinAll names a full screen, whose prize comes on top of
 * the lines. A bonus spin is judged apart, with ringIcon telling which icon the light points at.
 * Nothing is kept between calls.
 */
#include "games/arcade/slot/shui_hu_ai.h"

#include <algorithm>

// Cells count down each column of three, so a cell is 3 * column + row: 1, 4, 7, 10, 13 is the
// middle row and 0, 4, 8, 10, 12 is a V.
const std::array<std::array<unsigned, 5>, kSlotLines> ShuiHuAI::m_kuiWinLineIdxList{{{1, 4, 7, 10, 13},
                                                                                     {0, 3, 6, 9, 12},
                                                                                     {2, 5, 8, 11, 14},
                                                                                     {0, 4, 8, 10, 12},
                                                                                     {2, 4, 6, 10, 14},
                                                                                     {0, 3, 7, 9, 12},
                                                                                     {2, 5, 7, 11, 14},
                                                                                     {1, 5, 8, 11, 13},
                                                                                     {1, 3, 6, 9, 13}}};
// Icon 0 has no price for three or four, because a shorter run of wild ones takes the icon of its
// real neighbour.
const std::array<std::array<unsigned, 3>, kSlotIcons> ShuiHuAI::m_kuiWinMultiple{{{0, 0, 2000},
                                                                                  {50, 200, 1000},
                                                                                  {20, 80, 400},
                                                                                  {15, 40, 200},
                                                                                  {10, 30, 160},
                                                                                  {7, 20, 100},
                                                                                  {5, 15, 60},
                                                                                  {3, 10, 40},
                                                                                  {2, 5, 20}}};
const std::array<unsigned, 11> ShuiHuAI::m_kuiWinAllMultiple{3000, 2500, 1000, 500, 400, 250,
                                                             150,  100,  50,   50,  15};
const std::array<unsigned, 8> ShuiHuAI::m_kuiBonusWinIconMultiple{200, 100, 70, 50, 20, 10, 5, 2};

namespace {

constexpr int kCells = 5, kLeastWin = 3;

// By the number of wild ones at an end of the line.
std::uint8_t markOf(int wilds) {
  return static_cast<std::uint8_t>(std::clamp(wilds - 2, 0, 3));
}

int groupOf(unsigned icon) {
  return icon >= 6 ? kLowGroup : icon >= 3 ? kMiddleGroup : 0;
}

}  // namespace

// Wild ones stand for any icon; leading ones take the first real icon that follows.
LineInfo ShuiHuAI::findWinLine(const Board& board, unsigned line, bool reverse) {
  LineInfo win{.reverse = reverse};
  const auto cellOf = [&](int i) {
    return m_kuiWinLineIdxList[line][static_cast<std::size_t>(reverse ? kCells - 1 - i : i)];
  };
  unsigned icon = board[cellOf(0)];
  int count = 1;
  for (; count < kCells; ++count) {
    const unsigned next = board[cellOf(count)];
    if (next == icon || next == 0) continue;
    if (icon != 0) break;
    icon = next;
    // All cells before this one were wild, so count is the number of leading wild ones: 0 0 0 5 7
    // gets icon 5 and mark 1 here, then ends with a count of 4.
    win.wildMark = markOf(count);
  }
  // The count in win is still 0 here, and by that the caller knows that the line won nothing.
  if (count < kLeastWin) return win;
  win.line = static_cast<std::uint8_t>(line);
  win.icon = static_cast<std::uint8_t>(icon);
  win.count = static_cast<std::uint8_t>(count);
  for (int i = 0; i < count; ++i)
    win.cells[static_cast<std::size_t>(i)] = static_cast<std::uint8_t>(cellOf(i));
  // Only a full line needs a look at its far end, as calculationResult does not read it again from
  // the right: 5 0 0 0 0 gets mark 2 here.
  if (count < kCells) return win;
  const auto& cells = m_kuiWinLineIdxList[line];
  const auto lastReal =
      std::find_if(cells.rbegin(), cells.rend(), [&](unsigned cell) { return board[cell] != 0; });
  if (const std::uint8_t atEnd = markOf(static_cast<int>(lastReal - cells.rbegin()))) win.wildMark = atEnd;
  return win;
}

int ShuiHuAI::getLineMultiple(LineInfo& line) {
  const bool isWin = kLeastWin <= line.count && line.count <= kCells && line.icon < kSlotIcons;
  // A count below three wraps to a huge column, but isWin is false then and the table is not read.
  const auto column = static_cast<std::size_t>(line.count - kLeastWin);
  return line.multiple = isWin ? static_cast<int>(m_kuiWinMultiple[line.icon][column]) : 0;
}

int ShuiHuAI::checkWinAll(const Board& board) {
  unsigned only = 0;
  int group = 0;
  for (const unsigned icon : board) {
    if (icon == 0 || icon == only) continue;
    if (only == 0) {
      only = icon;
      continue;
    }
    // The group is set when a second real icon turns up, so 0 after the loop means one icon at
    // most. Icons 1 and 2 belong to no group and win only alone.
    if (group == 0) group = groupOf(only);
    if (group == 0 || groupOf(icon) != group) return kNoWin;
  }
  return group != 0 ? group : kAllWild + static_cast<int>(only);
}

// A line can win from both ends at once; five of a kind count once.
SpinResult ShuiHuAI::calculationResult(const Board& board) {
  SpinResult result;
  const auto take = [&](LineInfo win) {
    if (win.count < kLeastWin) return;
    result.multiple += static_cast<std::uint32_t>(getLineMultiple(win));
    result.bonus = std::max(result.bonus, win.wildMark);
    result.lines[result.lineCount++] = win;
  };
  for (unsigned line = 0; line < kSlotLines; ++line) {
    const LineInfo fromLeft = findWinLine(board, line, false);
    take(fromLeft);
    if (fromLeft.count < kCells) take(findWinLine(board, line, true));
  }
  result.winType = static_cast<std::uint8_t>(checkWinAll(board));
  // A full screen of icon 8 has nine lines of 20 and type 10, which adds entry 8 of the table: 180
  // + 50 = 230.
  if (result.winType >= kAllWild)
    result.multiple += m_kuiWinAllMultiple[static_cast<std::size_t>(result.winType - kAllWild)];
  else if (result.lineCount > 0)
    result.winType = kLineWin;
  return result;
}

// The bonus game.

int ShuiHuAI::ringIcon(int place) {
  constexpr std::uint8_t kIcons[] = {0, 5, 7, 1, 8, 6, 0, 3, 5, 7, 8, 2, 0, 4, 6, 8, 5, 3, 0, 4, 7, 8, 6, 2};
  return 0 <= place && place < 24 ? kIcons[place] : 0;
}

BonusSpinResult ShuiHuAI::calculationBonusResult(std::span<const std::uint8_t, 5> spin) {
  constexpr int kCorners = 6, kThree = 20, kFour = 500;
  BonusSpinResult result;
  if (spin[0] < 24 && spin[0] % kCorners == 0) return {.ends = 1};
  const int ring = ringIcon(spin[0]);
  const auto middle = spin.subspan<1>();
  for (const std::uint8_t icon : middle) {
    // The test for 0 also keeps icon - 1 from wrapping. Each equal cell pays: place 3 shows icon
    // 1, so 1 1 1 5 gives 3 * 200, and 20 for the first three.
    if (icon != ring || ring == 0) continue;
    result.matchedIcon = icon;
    result.multiple += static_cast<int>(m_kuiBonusWinIconMultiple[icon - 1U]);
  }
  const bool areFirst = middle[0] == middle[1] && middle[1] == middle[2];
  const bool areLast = middle[1] == middle[2] && middle[2] == middle[3];
  result.combo = static_cast<std::uint8_t>(areFirst && areLast ? 3 : areFirst ? 1 : areLast ? 2 : 0);
  if (result.combo > 0) result.multiple += result.combo == 3 ? kFour : kThree;
  return result;
}
