/*
 * Leads the player from button to button of a hall, one tip at a time. showNext asks UserData for
 * the tip that waits, tryToShow looks up its button through `find_` and fills the bubble, and
 * follow places the bubble and starts the hop. A press on that button reports the tip to UserData
 * and moves on to the next. setBubble has to come first, because without a bubble nothing is
 * shown.
 */
#include "ui/kit/button_guide.h"

#include <cmath>
#include <string>

#include "core/player/user_data.h"
#include "ui/kit/speech_bubble.h"

namespace act = engine::act;

namespace {

constexpr int kHop = 4711;  // tag of the action

engine::Action hop() {
  constexpr double kSeconds = 0.6;
  constexpr float kHeight = 10, kHops = 2;
  return act::custom(kSeconds, [](engine::Node& button) {
    const engine::Vec2 home = button.position();
    // Shared by both lambdas, so that the one for the end knows where the last step has put the
    // button.
    const auto last = std::make_shared<engine::Vec2>(home);
    const auto update = [home, last](engine::Node& node, float part) {
      // Each hop is a parabola over half of the time: at part 0.25 the arc is 0.5, and 10 * 4 *
      // 0.5 * 0.5 gives the full height of 10.
      const float arc = std::fmod(part * kHops, 1.0f);
      *last = home + engine::Vec2{0, kHeight * 4 * arc * (1 - arc)};
      node.setPosition(*last);
    };
    return act::Custom{update, [home, last](engine::Node& node) {
                         if (node.position() == *last) node.setPosition(home);  // else the hall has moved it
                       }};
  });
}

// The text may fill its array without a closing zero, so the length is bounded by the array.
std::string textOf(const stTipsInfo& tip) {
  return {tip.tip.pcTips, strnlen(tip.tip.pcTips, sizeof tip.tip.pcTips)};
}

}  // namespace

void ButtonGuide::setBubble(engine::Node* bubble) {
  bubble_ = engine::weak(bubble);
  hideBubble();
}

void ButtonGuide::hideBubble() {
  if (const auto bubble = bubble_.lock()) bubble->setVisible(false);
}

void ButtonGuide::showNext() {
  UserData& user = UserData::getInstance();
  hideBubble();
  if (user.iosReview || bubble_.expired()) return;
  // A tip whose button is missing is reported as done before the next is asked for, which moves
  // the loop on; id 0 means that none is left.
  for (stTipsInfo tip; (tip = user.getNextBtnTips(dragonNest_)).tip.uiId != 0; user.updateBtnTips(tip))
    if (tryToShow(tip)) return;
}

void ButtonGuide::show(const stTipsInfo& tip) {
  if (tryToShow(tip)) return;
  UserData::getInstance().updateBtnTips(tip);
  showNext();
}

bool ButtonGuide::tryToShow(const stTipsInfo& tip) {
  const auto bubble = bubble_.lock();
  const Button button = find_(tip.tip.sBtnTag);
  // Returns before any member changes, so a failed try leaves the state as it was.
  if (!bubble || !button.node) return false;
  current_ = tip.tip.sBtnTag;
  tip_ = tip;
  button_ = engine::weak(button.node);
  speech_bubble::setText(*bubble, textOf(tip));
  follow();
  return true;
}

// The bubble points at the button's place at rest.
void ButtonGuide::follow() {
  constexpr double kPause = 3;  // seconds
  const auto bubble = bubble_.lock(), hopping = button_.lock();
  if (!isShowing() || !bubble) return;
  // Before `find_`, so that the point it returns is not taken in the middle of a hop.
  if (hopping) hopping->stopAction(kHop);
  const Button button = find_(current_);
  bubble->setVisible(button.node && button.node->isVisible());
  speech_bubble::pointAt(*bubble, button.point);
  if (button.node) button.node->run(act::forever(act::sequence({act::wait(kPause), hop()})), kHop);
}

void ButtonGuide::pressed(const engine::Node& node) {
  const auto button = button_.lock();
  if (!isShowing() || button.get() != &node) return;
  button->stopAction(kHop);
  current_ = kNone;
  // Before showNext, which would otherwise be offered the same tip again.
  UserData::getInstance().updateBtnTips(tip_);
  showNext();
}
