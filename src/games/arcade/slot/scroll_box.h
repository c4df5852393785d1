// The reels of the slot machine: a window of one cell behind which a strip of icons runs,
// and the light around it.
#pragma once

#include <memory>
#include <vector>

#include "engine/sprite.h"

class ScrollCell : public engine::Node {
 public:
  enum class ShowState { none, normal, spinning, grey, animated };

  bool init(int icon, engine::Size size);
  void setState(ShowState state);

 private:
  int icon_ = 0;
  ShowState state_ = ShowState::none;
  std::shared_ptr<engine::Sprite> background_, picture_;
};

class ScrollBox : public engine::Clip {
 public:
  bool init(int firstIcon, int icons, engine::Size size);

  // Nothing while it spins. The target counts from the first icon.
  void startScroll(double seconds, int target);
  void stopScroll();  // at once
  int getSelectId() const { return target_; }

  // The icon that is seen, once it stands.
  void runCellAction() { show(ScrollCell::ShowState::animated); }
  void setIconGray() { show(ScrollCell::ShowState::grey); }
  void stopCellAction();

 private:
  void show(ScrollCell::ShowState state);
  void switchPicture();  // the strip moves on by one icon
  int next(int cell) const { return (cell + 1) % static_cast<int>(cells_.size()); }
  ScrollCell& place(int cell, float height);

  std::vector<std::shared_ptr<ScrollCell>> cells_;
  int front_ = 0, target_ = 0;
  bool isSpinning_ = false;
};

class SelectLight : public engine::Node {
 public:
  bool init() override;  // blinks; clear at first
};
