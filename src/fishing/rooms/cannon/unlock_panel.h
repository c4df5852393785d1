// The panel of cannon levels: what the player has reached, the next level with its price, and what comes
// after it. A new level moves the cards on by one.
#pragma once

#include <array>
#include <memory>

#include "ui/kit/sub_dialog.h"

class PaoTai;

class UnlockPanel {
 public:
  explicit UnlockPanel(RunningView& view) : dialog_(view) {}

  void open(const PaoTai& cannon);
  bool isOpen() const { return dialog_.isOpen(); }
  void close() { dialog_.close(); }
  void remove();  // at once

  // What the cannon can do has changed: shows it, or moves on to the next level.
  void show(const PaoTai& cannon);
  void moveUnlockPaoItems(const PaoTai& cannon);
  bool isMoving() const;

 private:
  static constexpr int kCards = 5;

  SubDialog dialog_;
  std::array<std::weak_ptr<engine::Node>, kCards> cards_;  // from the left
};
