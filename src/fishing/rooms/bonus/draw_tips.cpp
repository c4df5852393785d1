/*
 * Shows a tip beside the cannon of another player and changes its text every half second until
 * remove is called.
 */
#include "fishing/rooms/bonus/draw_tips.h"

#include "engine/timers.h"

namespace {

constexpr int kSteps = 4;

}  // namespace

// The cannon must exist, as show checks beforehand. Seats at the bottom of the screen add the
// distance, the others subtract it.
engine::Vec2 besideCannon(const Seats& seats, int seat, float distance) {
  const UserSeat place = seats.map().onScreen(seat);
  const bool isBelow = place == kBottomLeft || place == kBottomRight;
  return seats.cannon(seat)->position() + engine::Vec2{0, isBelow ? distance : -distance};
}

std::string DrawTips::text(int seat) const {
  return texts::get(what_ + std::to_string(steps_[seat]));
}

void DrawTips::show(int seat) {
  constexpr double kLongest = 100, kInterval = 0.5;
  if (seats_.isOwn(seat) || !seats_.cannon(seat)) return;
  // Begins with text 3, so the first tick moves on to text 0.
  steps_[seat] = kSteps - 1;
  view_.showSmallTips(name(seat), text(seat), besideCannon(seats_, seat, distance_), kLongest);
  // A repeated show starts the texts over but keeps the running timer.
  if (engine::isScheduled(view_, name(seat))) return;
  engine::every(view_, name(seat), kInterval, [this, seat](double) {
    steps_[seat] = (steps_[seat] + 1) % kSteps;
    view_.updateSmallTips(name(seat), text(seat));
  });
}

void DrawTips::remove(int seat) {
  view_.removeSmallTips(name(seat));
  engine::cancel(view_, name(seat));
}
