/*
 * Shows a countdown beside the player whose turn it is. setClockTo() places and starts it, a timer
 * on the table refreshes it ten times a second, and clockTimeOut() is called with the place when
 * the time is up.
 */
#include "games/cards/landlord/table/turn_clock.h"

#include <string>

#include "core/resource_mgr.h"
#include "engine/timers.h"
#include "ui/kit/effects.h"

namespace act = engine::act;

namespace {

constexpr int kAboveCards = 50, kHurry = 5;
constexpr char kTick[] = "updateClockTime";
constexpr engine::Vec2 kPlaces[] = {{180, 260}, {930, 400}, {210, 400}};

// The angles, 15 - 30 + 15, add up to 0, and five rounds of 0.2 seconds fill one second, so a
// shake ends about when the next is due.
engine::Action shake() {
  return act::repeat(
      act::sequence({act::rotateBy(0.05, 15), act::rotateBy(0.1, -30), act::rotateBy(0.05, 15)}), 5);
}

}  // namespace

TurnClock::TurnClock(engine::Node& table) : table_(table), node_(std::make_shared<engine::Node>()) {
  constexpr engine::Size kCell{22, 25};
  node_->setVisible(false);
  table_.add(node_, kAboveCards);
  clock_ = effects::addPicture(*node_, {}, "ddz_clock_bg.png");
  digits_ = engine::make<engine::NumberLabel>(
      "", ResourceMgr::getInstance().getTexSprName("ddz_clock_num.png"), kCell, '0');
  digits_->setAnchor(0.5f, 0.5f);
  digits_->setName("turn seconds");
  node_->add(digits_);
}

void TurnClock::setClockTo(int position, int seconds) {
  constexpr double kInterval = 0.1;
  const bool runs = 0 <= position && position < 3 && seconds > 0;
  node_->setVisible(runs);
  if (!runs) return engine::cancel(table_, kTick);
  position_ = position;
  node_->setPosition(kPlaces[position]);
  clock_->stopActions();
  // A shake stopped halfway would leave the clock tilted.
  clock_->setRotation(0);
  countdown_.start(seconds);
  lastShown_ = seconds;
  showSeconds(seconds - 1);  // the first one has begun
  engine::every(table_, kTick, kInterval, [this](double) { updateClockTime(); });
}

void TurnClock::showSeconds(int left) {
  constexpr engine::Color kCalm{245, 255, 250}, kRed{255, 106, 106};
  digits_->setText(std::to_string(left));
  digits_->setColor(left <= kHurry ? kRed : kCalm);
}

void TurnClock::updateClockTime() {
  countdown_.tick();
  const int left = countdown_.seconds();
  if (left < 1) {
    // Stopped first, so that a clock started from within clockTimeOut() isn't stopped again here.
    stop();
    return clockTimeOut(position_);
  }
  showSeconds(left);
  // Several ticks fall within one second; comparing with lastShown_ starts the shake once for each
  // new number from 5 down to 2.
  if (std::exchange(lastShown_, left) != left && 1 < left && left <= kHurry) clock_->run(shake());
}
