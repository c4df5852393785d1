/*
 * Turns the touch events of widgets into actions. They come in through touched, which brings an
 * item card for widgets listed as item pictures; others are scaled while a finger is on them and
 * act on release, or at once and repeatedly if they are marked so. One timer on the view drives
 * the repetition, and another stands for the pause between two presses.
 */
#include "ui/presses.h"

#include <algorithm>
#include <cassert>

#include "core/music_mgr.h"
#include "engine/timers.h"
#include "ui/base_view.h"

namespace {

constexpr const char* kHeld = "held button";

}  // namespace

void Presses::add(std::vector<PressButton> buttons) {
  for (auto& button : buttons) {
    // The name is copied first because the button that holds it is moved in the same call. If the
    // name is already in the table, the earlier button stays.
    std::string name = button.name;
    [[maybe_unused]] const bool isNew = buttons_.try_emplace(std::move(name), std::move(button)).second;
    assert(isNew && "one action for each name");
  }
}

const PressButton* Presses::find(const std::string& name) const {
  const auto found = buttons_.find(name);
  return found == buttons_.end() ? nullptr : &found->second;
}

void Presses::touched(engine::Widget& sender, engine::TouchEvent event) {
  if (event == engine::kMoved) return;
  itemCard_.remove();
  // An item picture ends here even when it shows no card: with 100 as its first item, tag 99 shows
  // nothing, and neither one scales or acts.
  if (const auto picture = itemPictures_.find(sender.name()); picture != itemPictures_.end()) {
    if (event == engine::kBegan && sender.tag() >= picture->second)
      itemCard_.show(view_, sender, sender.tag());
    return;
  }
  scale(sender, event);
  // Whatever the event, a running repetition ends before hold may start a new one; the other way
  // round, the new one would be cancelled at once.
  engine::cancel(view_, kHeld);
  if (event == engine::kBegan) hold(sender);
  if (event == engine::kEnded) press(sender);
}

void Presses::scale(engine::Widget& sender, engine::TouchEvent event) {
  const auto isSender = [&](const Pressed& pressed) { return pressed.widget.lock().get() == &sender; };
  const auto found = std::find_if(pressed_.begin(), pressed_.end(), isSender);
  if (event != engine::kBegan) {
    if (found == pressed_.end()) return;
    sender.setScale(found->scaleX, found->scaleY);
    pressed_.erase(found);
  } else if (found == pressed_.end()) {
    // A widget already listed doesn't get here: at rest 0.8, it shrinks to 0.76, and a second
    // touch would take 0.76 for its size at rest.
    const PressButton* known = find(sender.name());
    const float scale = known && known->scale ? *known->scale : style.scale;
    if (scale == 1) return;
    pressed_.push_back({engine::weak<engine::Node>(&sender), sender.scaleX(), sender.scaleY()});
    sender.setScale(sender.scaleX() * scale, sender.scaleY() * scale);
  }
}

void Presses::press(engine::Widget& sender) {
  const PressButton* known = find(sender.name());
  // accepts comes last because it starts the pause; a widget without an action must not hold up
  // the next press.
  if (known && !known->repeats && accepts(style.pause)) act(*known, sender);
}

void Presses::act(const PressButton& button, engine::Widget& sender) {
  if (!button.sound.empty()) MusicMgr::getInstance().playSoundEffet(button.sound, false, style.sounds);
  const PressAction action = button.action;  // it may change the table
  view_.onPress(sender);
  action(sender);
}

void Presses::hold(engine::Widget& sender) {
  constexpr double kPause = 1, kInterval = 0.1;
  const PressButton* known = find(sender.name());
  if (!known || !known->repeats) return;
  // It starts below 0 by the length of the pause, so that it counts from the first repetition.
  heldFor_ = -kPause;
  repeat(engine::weak(&sender), kInterval, kPause);
  act(*known, sender);
}

void Presses::repeat(const std::weak_ptr<engine::Widget>& held, double interval, double pause) {
  constexpr double kUntilFast = 4, kFastInterval = 0.025;
  engine::every(
      view_, kHeld, interval,
      [this, held, interval](double seconds) {
        // Widget and button are looked up at each repetition, as an action may have removed
        // either; then the timer ends.
        const auto widget = held.lock();
        const PressButton* known = widget ? find(widget->name()) : nullptr;
        if (!known) return engine::cancel(view_, kHeld);
        heldFor_ += seconds;
        // After more than 4 seconds the timer is set up anew under the same key, going from 10 to
        // 40 times a second. The check of the interval keeps the fast one from starting itself
        // over each time.
        if (heldFor_ > kUntilFast && interval > kFastInterval) repeat(held, kFastInterval, kFastInterval);
        act(*known, *widget);
      },
      engine::kForEver, pause);
}

bool Presses::accepts(double pause) {
  constexpr const char* kPause = "press pause";
  if (engine::isScheduled(view_, kPause)) return false;
  // The timer has nothing to do when it fires; being scheduled is what refuses a press. A refused
  // press doesn't lengthen the pause, and a pause of 0 starts none.
  if (pause > 0) engine::once(view_, kPause, pause, [] {});
  return true;
}
