// The rules of the nine-line slot machine: what a board of fifteen icons wins, and what a spin of its bonus
// game does. The server decides by the same rules; the client evaluates a board only to know what to show.
#pragma once

#include <array>
#include <cstdint>
#include <span>

inline constexpr int kSlotCells = 15, kSlotLines = 9, kSlotIcons = 9;  // icon 0 is the wild one

// What a whole board is. Full screens of one icon are 2 + icon.
enum WinType : std::uint8_t {
  kNoWin = 0,
  kLineWin = 1,
  kAllWild = 2,
  kMiddleGroup = 11,  // icons 3 to 5
  kLowGroup = 12,     // icons 6 to 8
};

struct LineInfo {
  std::uint8_t line = 0;
  std::uint8_t icon = 0;      // that the line pays for; 0 only for five wild ones
  std::uint8_t wildMark = 0;  // 1 to 3: three, four or five wild ones
  std::uint8_t count = 0;     // 3 to 5 for a win
  std::uint8_t reverse = 0;   // counted from the right
  std::array<std::uint8_t, 5> cells{};
  int multiple = 0;
};

struct SpinResult {
  std::uint8_t winType = kNoWin;
  std::uint8_t bonus = 0;  // the largest wild mark
  std::uint8_t lineCount = 0;
  std::array<LineInfo, 2 * kSlotLines> lines{};
  std::uint32_t multiple = 0;

  std::span<const LineInfo> wins() const { return {lines.data(), lineCount}; }
};

struct BonusSpinResult {
  std::uint8_t ends = 0;         // the light stands on a corner
  std::uint8_t matchedIcon = 0;  // of the ring, when one in the middle equals it
  std::uint8_t combo = 0;        // 1: the first three are equal, 2: the last three, 3: all four
  int multiple = 0;
};

class ShuiHuAI {
 public:
  using Board = std::array<unsigned, kSlotCells>;  // column by column, each from the top

  static const std::array<std::array<unsigned, 5>, kSlotLines> m_kuiWinLineIdxList;
  static const std::array<std::array<unsigned, 3>, kSlotIcons> m_kuiWinMultiple;  // for 3, 4 and 5 cells
  static const std::array<unsigned, 11> m_kuiWinAllMultiple;                      // by win type − 2
  static const std::array<unsigned, 8> m_kuiBonusWinIconMultiple;                 // icons 1 to 8

  static LineInfo findWinLine(const Board& board, unsigned line, bool reverse);
  static int getLineMultiple(LineInfo& line);
  static int checkWinAll(const Board& board);
  static SpinResult calculationResult(const Board& board);
  // Where the light stands, then the four icons in the middle.
  static BonusSpinResult calculationBonusResult(std::span<const std::uint8_t, 5> spin);
  static int ringIcon(int place);  // 0 at the corners and outside
};
