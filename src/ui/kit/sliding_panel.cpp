#include "ui/kit/sliding_panel.h"

#include <utility>

#include "engine/action.h"

namespace act = engine::act;

void SlidingPanel::take(engine::Node* panel, engine::Vec2 away) {
  panel_ = engine::weak(panel);
  if (!panel) return;
  home_ = panel->position();
  away_ = away;
  place(false);
}

void SlidingPanel::slide(bool in, double delay, std::function<void()> arrived) {
  isIn_ = in;
  const auto panel = panel_.lock();
  if (!panel) return;
  panel->stopActions();
  const double seconds = panel->position() == end(in) ? 0 : kSeconds;
  panel->run(act::sequence(
      {act::wait(delay), act::moveTo(seconds, end(in)), act::call([arrived = std::move(arrived)] {
         if (arrived) arrived();
       })}));
}

void SlidingPanel::place(bool in) {
  isIn_ = in;
  const auto panel = panel_.lock();
  if (!panel) return;
  panel->stopActions();
  panel->setPosition(end(in));
}
