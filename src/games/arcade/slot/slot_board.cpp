/*
 * Lays out the grid of reels with a light over each and the lines with their marks, then plays a
 * round on them. The spin clears the last show before it starts the reels, and showLost or
 * showWinAction plays the outcome. A win show is started all at once, each action behind its own
 * wait, so resetting has to stop actions as well as set opacities.
 */
#include "games/arcade/slot/slot_board.h"

#include <algorithm>

#include "core/format.h"
#include "core/music_mgr.h"
#include "ui/kit/effects.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

constexpr double kFades = 0.1, kEachLine = 0.5;

// The mark may have been hidden by the caller, so it is made visible at once; opacity 0 keeps it
// unseen until the pause is over.
void fadeIn(engine::Node& node, double pause, double seconds) {
  node.stopActions();
  node.setVisible(true);
  node.setOpacity(0);
  node.run(act::sequence({act::wait(pause), act::fadeIn(seconds)}));
}

}  // namespace

bool SlotBoard::init() {
  constexpr int kRows = 3, kReelZ = 1, kLightZ = 5, kLineZ = 10;
  constexpr engine::Size kReel{152, 137};
  for (int cell = 0; cell < kSlotCells; ++cell) {
    // Cells run down each column: cell 7 is column 2, row 1, and lands at 516, 271.
    const Vec2 at{176 + 170 * static_cast<float>(cell / kRows), 426 - 155 * static_cast<float>(cell % kRows)};
    auto& reel = reels_[static_cast<std::size_t>(cell)] = engine::make<ScrollBox>(0, kSlotIcons, kReel);
    auto& light = lights_[static_cast<std::size_t>(cell)] = engine::make<SelectLight>();
    reel->setPosition(at);
    light->setPosition(at + Vec2{kReel.width / 2, kReel.height / 2});
    add(reel, kReelZ);
    add(light, kLightZ);
  }
  for (int line = 0; line < kSlotLines; ++line) {
    Line& parts = lines_[static_cast<std::size_t>(line)];
    parts.picture = effects::addPicture(*this, {592, 335}, formatText("line_%d.png", line + 1));
    parts.picture->setZ(kLineZ);
    parts.picture->setOpacity(0);
    addMarks(line, parts);
  }
  return true;
}

// Only the lit picture is kept. It is a child in the middle of the grey one, so hiding or fading
// it leaves the grey mark showing.
void SlotBoard::addMarks(int line, Line& parts) {
  constexpr float kHeights[] = {335, 490, 180, 536, 134, 444, 226, 381, 289};
  const auto mark = [&](float x) {
    const auto grey =
        effects::addPicture(*this, {x, kHeights[line]}, formatText("line_light_gray_%d.png", line + 1));
    const engine::Size size = grey->size();
    grey->setZ(1);
    return effects::addPicture(*grey, {size.width / 2, size.height / 2},
                               formatText("line_light_%d.png", line + 1));
  };
  parts.left = mark(120);
  parts.right = mark(1064);
}

// Actions stop first, since a fade still running would overwrite the opacity set here. The marks
// need visibility back too, because both outcome shows hide them.
void SlotBoard::reset() {
  for (const auto& light : lights_) {
    light->stopActions();
    light->setOpacity(0);
  }
  for (const Line& line : lines_) {
    line.picture->stopActions();
    line.picture->setOpacity(0);
    for (const auto& mark : {line.left, line.right}) {
      mark->stopActions();
      mark->setOpacity(255);
      mark->setVisible(true);
    }
  }
}

void SlotBoard::spin(const ShuiHuAI::Board& board) {
  constexpr double kFirst = 1, kNext = 0.15;
  reset();
  for (std::size_t i = 0; i < reels_.size(); ++i)
    reels_[i]->startScroll(kFirst + kNext * static_cast<double>(i), static_cast<int>(board[i]));
}

bool SlotBoard::stands(const ShuiHuAI::Board& board) const {
  return std::ranges::equal(reels_, board, {},
                            [](const auto& reel) { return static_cast<unsigned>(reel->getSelectId()); });
}

void SlotBoard::stopCellAction() {
  for (const auto& reel : reels_) reel->stopCellAction();
}

void SlotBoard::showLost() {
  for (const Line& line : lines_)
    for (const auto& mark : {line.left, line.right}) mark->setVisible(false);
  for (const auto& reel : reels_) reel->setIconGray();
}

// Line after line; then what has won stays lit, and the rest turns grey.
double SlotBoard::showWinAction(const SpinResult& result) {
  constexpr double kAll = 0.5;
  // Three lines start at 0, 0.5 and 1, and the end is 1.5. Without a line it is 0, and the outcome
  // shows with no wait.
  const double end = kEachLine * result.lineCount;
  std::array<bool, kSlotCells> hasWon{};
  // From kAllWild up every cell counts as won, also those on no line.
  hasWon.fill(result.winType >= kAllWild);
  for (const Line& line : lines_)
    for (const auto& mark : {line.left, line.right}) mark->setVisible(false);
  double pause = 0;
  for (const LineInfo& win : result.wins()) {
    showLine(win, pause, end);
    for (int i = 0; i < win.count; ++i) hasWon[win.cells[static_cast<std::size_t>(i)]] = true;
    pause += kEachLine;
  }
  for (std::size_t cell = 0; cell < reels_.size(); ++cell) {
    const auto reel = reels_[cell];
    // A raw pointer is enough, as the action runs on the reel itself; a shared one would let the
    // reel keep itself alive through its own action.
    reel->run(act::sequence({act::wait(end), act::call([reel = reel.get(), won = hasWon[cell]] {
                               won ? reel->runCellAction() : reel->setIconGray();
                             })}));
    if (!hasWon[cell]) continue;
    lights_[cell]->run(act::sequence({act::wait(end), act::fadeTo(0, 0), act::fadeIn(kAll)}));
  }
  return end;
}

void SlotBoard::showLine(const LineInfo& win, double pause, double end) {
  constexpr double kStays = 0.4, kLightStays = kEachLine - 2 * kFades;
  constexpr int kLeast = 3, kWhole = 5;
  const Line& line = lines_[win.line];
  const auto sound = [file = formatText("showLine%d.ogg", win.count - kLeast)] {
    MusicMgr::getInstance().playSoundEffet(file, false, kSoundShuiHu);
  };
  line.picture->run(act::sequence(
      {act::wait(pause), act::call(sound), act::fadeIn(kFades), act::wait(kStays), act::fadeTo(0, 0)}));
  // Brings the won lines back together. The last line goes out at this same moment, with two lines
  // at 1.0, so the 0.01 lets the return finish after it.
  line.picture->run(act::sequence({act::wait(end), act::fadeTo(0.01, 255)}));
  // Five icons light both marks, fewer only the side given by reverse.
  if (win.reverse == 0 || win.count == kWhole) fadeIn(*line.left, pause, kFades);
  if (win.reverse == 1 || win.count == kWhole) fadeIn(*line.right, pause, kFades);
  for (int i = 0; i < win.count; ++i)
    lights_[win.cells[static_cast<std::size_t>(i)]]->run(
        act::sequence({act::wait(pause), act::fadeIn(kFades), act::wait(kLightStays), act::fadeOut(kFades)}));
}
