// What spins and shines on the slot machine: fifteen reels with their lights, nine lines with their marks.
#pragma once

#include <array>
#include <functional>
#include <memory>

#include "games/arcade/slot/scroll_box.h"
#include "games/arcade/slot/shui_hu_ai.h"

class SlotBoard : public engine::Node {
 public:
  bool init() override;

  void reset();  // lines and lights go out, the marks light up
  void spin(const ShuiHuAI::Board& board);
  bool stands(const ShuiHuAI::Board& board) const;  // on these icons
  void showLost();
  double showWinAction(const SpinResult& result);  // answers when all lines have been shown
  void stopCellAction();

 private:
  struct Line {
    std::shared_ptr<engine::Sprite> picture, left, right;  // the lit marks
  };
  void addMarks(int line, Line& parts);
  void showLine(const LineInfo& win, double pause, double end);

  std::array<std::shared_ptr<ScrollBox>, kSlotCells> reels_;
  std::array<std::shared_ptr<SelectLight>, kSlotCells> lights_;
  std::array<Line, kSlotLines> lines_;
};
