/*
 * A reel that shows one icon at a time, the cells it is made of, and a blinking frame.
 * `startScroll` sets the target and the time, `switchPicture` then keeps calling itself through
 * the actions of the incoming cell, and `stopScroll` breaks that chain and drops the target in.
 * Only two cells move at once; the others are hidden. `show` changes the look of the target when
 * the reel rests.
 */
#include "games/arcade/slot/scroll_box.h"

#include "core/format.h"
#include "core/resource_mgr.h"
#include "engine/animation.h"
#include "engine/timers.h"
#include "ui/kit/effects.h"

namespace act = engine::act;
using ShowState = ScrollCell::ShowState;

// A cell.

bool ScrollCell::init(int icon, engine::Size size) {
  icon_ = icon;
  setSize(size);
  const engine::Vec2 middle{size.width / 2, size.height / 2};
  background_ = effects::addPicture(*this, middle, "icon_bg.png");
  picture_ = effects::addPicture(*this, middle, formatText("icon_%d.png", icon));
  for (const auto& picture : {background_, picture_}) {
    const engine::Size own = picture->size();
    // Each axis is scaled by itself, so the picture fills the cell whatever its proportions. A
    // picture without size is left alone, as it would mean dividing by zero.
    if (own.width > 0 && own.height > 0) picture->setScale(size.width / own.width, size.height / own.height);
  }
  setState(ShowState::normal);
  return true;
}

void ScrollCell::setState(ShowState state) {
  constexpr int kFrames = 9;
  constexpr double kFrame = 0.14;
  // Asking again for the same state must not start the animation from its first frame.
  if (state_ == state) return;
  state_ = state;
  background_->setVisible(state != ShowState::spinning);
  picture_->stopActions();
  const char* const name = state == ShowState::grey ? "icon_gray_%d.png" : "icon_%d.png";
  // The still picture is set in every state, since a stopped animation may leave one of its frames
  // behind.
  picture_->setPicture(ResourceMgr::getInstance().getTexSprName(formatText(name, icon_)));
  if (state != ShowState::animated) return;
  // The doubled percent sign survives the first formatting: icon 3 gives `icon_action_3_%d.png`,
  // to be filled with 0 to 8.
  const auto frames =
      engine::makeAnimation(formatText("icon_action_%d_%%d.png", icon_), 0, kFrames - 1, kFrame);
  picture_->run(act::forever(act::animate(frames)));
}

// The strip.

bool ScrollBox::init(int firstIcon, int icons, engine::Size size) {
  setSize(size);
  setRectangle();
  for (int i = 0; i < icons; ++i) {
    cells_.push_back(engine::make<ScrollCell>(firstIcon + i, size));
    cells_.back()->setVisible(i == 0);
    add(cells_.back());
  }
  // A strip without icons fails here, because `startScroll` divides by the number of cells.
  return icons > 0;
}

ScrollCell& ScrollBox::place(int cell, float height) {
  ScrollCell& placed = *cells_[static_cast<std::size_t>(cell)];
  // `moveBy` works from the present position, so an unfinished move would add to the next one.
  placed.stopActions();
  placed.setPosition(0, height);
  placed.setVisible(true);
  return placed;
}

void ScrollBox::startScroll(double seconds, int target) {
  if (isSpinning_) return;
  isSpinning_ = true;
  // A target past the end wraps round: with 8 cells, 9 means cell 1. It must not be negative, as
  // it becomes an index.
  target_ = target % static_cast<int>(cells_.size());
  for (const auto& cell : cells_) cell->setState(ShowState::spinning);
  switchPicture();
  engine::once(*this, "stopScroll", seconds, [this] { stopScroll(); });
}

void ScrollBox::switchPicture() {
  constexpr double kMoves = 0.05;
  const float height = size().height;
  for (const auto& cell : cells_) cell->setVisible(false);
  place(front_, 0).run(act::moveBy(kMoves, {0, -height}));
  front_ = next(front_);
  // The next cell starts one height above the window and follows the leaving one down. Its last
  // action begins the next change, so a new icon comes every 0.05 seconds.
  place(front_, height).run(act::sequence({act::moveBy(kMoves, {0, -height}), act::call([this] {
                                             switchPicture();
                                           })}));
}

// The target drops into the window.
void ScrollBox::stopScroll() {
  constexpr double kDrops = 0.1;
  if (!isSpinning_) return;
  isSpinning_ = false;
  // The stop may also come before its time; the timer must then not fire into a later spin.
  engine::cancel(*this, "stopScroll");
  for (const auto& cell : cells_) {
    // This also removes the pending call of `switchPicture`, which would otherwise keep the strip
    // running.
    cell->stopActions();
    cell->setVisible(false);
    cell->setState(ShowState::normal);
  }
  front_ = target_;
  // The cell after the target plays the one that leaves, whichever icon was in the window before.
  place(next(front_), 0).run(act::moveBy(kDrops, {0, -size().height}));
  place(front_, size().height).run(act::moveBy(kDrops, {0, -size().height}));
}

void ScrollBox::show(ShowState state) {
  // After a stop the target is the cell in the window. During a spin the call has no effect.
  if (!isSpinning_) cells_[static_cast<std::size_t>(target_)]->setState(state);
}

void ScrollBox::stopCellAction() {
  for (const auto& cell : cells_) cell->setState(ShowState::normal);
}

// The light.

bool SelectLight::init() {
  constexpr double kFrame = 0.2;
  const auto frame = effects::addPicture(*this, {}, "select_frame_0.png");
  setSize(frame->size());
  frame->setPosition(size().width / 2, size().height / 2);
  frame->run(act::forever(act::animate(engine::makeAnimation("select_frame_%d.png", 0, 3, kFrame))));
  setAnchor(0.5f, 0.5f);
  // The picture is a child, so it has to follow the opacity of this node. The light starts
  // invisible with its animation already running, and whoever uses it raises the opacity.
  setPassesOpacity(true);
  setOpacity(0);
  return true;
}
