/*
 * Leads the player from button to button: a speech bubble points at one, which hops until it is
 * pressed. UserData hands out the tips; tryToShow starts one, follow keeps the bubble at its
 * button, and pressed reports the tip as done and goes on through showNext. Bubble and button are
 * held weakly and locked before use.
 */
#include "hall/shared/button_guide.h"

#include <cmath>
#include <string>

#include "core/user_data.h"
#include "ui/kit/speech_bubble.h"

namespace act = engine::act;

namespace {

constexpr int kHop = 4711;  // tag of the action

// The hall may place the button meanwhile: it goes on hopping there.
engine::Action hop() {
  constexpr double kSeconds = 0.6;
  constexpr float kHeight = 10, kHops = 2;
  return act::custom(kSeconds, [](engine::Node& button) {
    struct Places {
      engine::Vec2 home, last;
    };
    const auto places = std::make_shared<Places>(Places{button.position(), button.position()});
    const auto update = [places](engine::Node& node, float part) {
      if (node.position() != places->last) places->home = node.position();
      // Two arcs in a run: part 0.25 gives arc 0.5 and the full height of 10, part 0.5 gives arc
      // 0, which is home again.
      const float arc = std::fmod(part * kHops, 1.0f);
      places->last = places->home + engine::Vec2{0, kHeight * 4 * arc * (1 - arc)};
      node.setPosition(places->last);
    };
    // Goes home only if nobody has moved the button since the last step.
    return act::Custom{update, [places](engine::Node& node) {
                         if (node.position() == places->last) node.setPosition(places->home);
                       }};
  });
}

std::string textOf(const stTipsInfo& tip) {
  // A text that fills pcTips may have no final zero, so the length is bounded by the array.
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
  // Without a bubble every tip would fail in tryToShow and be reported as done, unseen.
  if (user.iosReview || bubble_.expired()) return;
  for (stTipsInfo tip; (tip = user.getNextBtnTips(dragonNest_)).tip.uiId != 0; user.updateBtnTips(tip))
    if (tryToShow(tip)) return;
}

void ButtonGuide::show(const stTipsInfo& tip) {
  if (tryToShow(tip)) return;
  UserData::getInstance().updateBtnTips(tip);
  showNext();
}

bool ButtonGuide::tryToShow(const stTipsInfo& tip) {
  constexpr double kPause = 3;  // seconds
  const auto bubble = bubble_.lock();
  const Button button = find_(tip.tip.sBtnTag);
  if (!bubble || !button.node) return false;
  // Set only after both checks: a failed try leaves the former tip as it was.
  current_ = tip.tip.sBtnTag;
  tip_ = tip;
  button_ = engine::weak(button.node);
  button.node->run(act::forever(act::sequence({act::wait(kPause), hop()})), kHop);
  speech_bubble::setText(*bubble, textOf(tip));
  follow();
  return true;
}

void ButtonGuide::follow() {
  const auto bubble = bubble_.lock();
  if (!isShowing() || !bubble) return;
  const Button button = find_(current_);
  bubble->setVisible(button.node && button.node->isVisible());
  speech_bubble::pointAt(*bubble, button.point);
}

void ButtonGuide::pressed(const engine::Node& node) {
  const auto button = button_.lock();
  // A button that is gone locks to null and so matches no node.
  if (!isShowing() || button.get() != &node) return;
  button->stopAction(kHop);
  current_ = kNone;
  UserData::getInstance().updateBtnTips(tip_);
  showNext();
}
