// A panel that slides into the picture and out of it again. Its home is where the layout has it.
#pragma once

#include <functional>
#include <memory>

#include "engine/node.h"

class SlidingPanel {
 public:
  static constexpr double kSeconds = 0.35;

  // Puts the panel `away` from its home, out of sight. Null: a panel that the layout lacks, nothing moves.
  void take(engine::Node* panel, engine::Vec2 away);
  engine::Node* node() const { return panel_.lock().get(); }
  bool isIn() const { return isIn_; }  // or on its way

  // From where it is now. `arrived` runs when it stands there, also when it stood there before.
  void slide(bool in, double delay = 0, std::function<void()> arrived = {});
  void place(bool in);  // at once

 private:
  engine::Vec2 end(bool in) const { return in ? home_ : home_ + away_; }

  std::weak_ptr<engine::Node> panel_;
  engine::Vec2 home_, away_;
  bool isIn_ = false;
};
