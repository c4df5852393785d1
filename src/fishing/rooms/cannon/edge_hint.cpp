/*
 * Slides a button and its panel in from beyond the left edge and animates them while there is
 * something to gain. take() comes first, then the moving parts, then enter(). A timer on the panel
 * node sends it back after a timed stay, and each new move of the panel cancels that timer.
 */
#include "fishing/rooms/cannon/edge_hint.h"

#include <utility>

#include "engine/animation.h"
#include "engine/named_nodes.h"
#include "engine/sprite.h"
#include "engine/timers.h"

namespace act = engine::act;

namespace {

constexpr char kGoBack[] = "go back";

void showLight(engine::Node* panel, const char* name, bool on, int opacity) {
  auto* const light = engine::find<engine::Sprite>(panel, name);
  if (!light) return;
  light->stopActions();
  light->setVisible(on);
  light->setOpacity(opacity);
  light->setBlend(engine::Blend::additive);
}

}  // namespace

void EdgeHint::take(engine::Node* button, engine::Node* panel) {
  constexpr engine::Vec2 kButtonAway{-200, 0}, kPanelAway{-285, 0};
  *this = {};
  // The panel is brought to the button's height before the slider takes it over.
  if (button && panel) panel->setPosition(0, button->position().y);
  button_.take(button, kButtonAway);
  panel_.take(panel, kPanelAway);
}

void EdgeHint::addMovingPart(const char* name, const std::function<engine::Action(float scale)>& round) {
  // Call it after take(), which empties the list. The scale is kept so that shine() can restore
  // it.
  engine::Node* const part = engine::find(button_.node(), name);
  if (part) movingParts_.push_back({engine::weak(part), part->scaleX(), round(part->scaleX())});
}

void EdgeHint::hide() {
  for (engine::Node* const node : {button_.node(), panel_.node()})
    if (node) node->setVisible(false);
  *this = {};
}

void EdgeHint::enter(std::function<void()> arrived) {
  constexpr double kAfterTheRoom = 0.7;
  button_.slide(true, kAfterTheRoom, std::move(arrived));
}

void EdgeHint::comeOut() {
  // Without this, a return left from comeOutFor() would pull back a panel that is meant to stay.
  if (engine::Node* const node = panel()) engine::cancel(*node, kGoBack);
  panel_.slide(true);
}

void EdgeHint::comeOutFor(double seconds, std::function<void()> gone) {
  comeOut();
  if (engine::Node* const node = panel())
    engine::once(*node, kGoBack, SlidingPanel::kSeconds + seconds,
                 [this, gone = std::move(gone)] { goBack(gone); });
}

void EdgeHint::goBack(std::function<void()> gone) {
  if (engine::Node* const node = panel()) engine::cancel(*node, kGoBack);
  panel_.slide(false, 0, std::move(gone));
}

void EdgeHint::shine(bool on) {
  // Callers repeat the same state at each update; leaving early keeps the animations from starting
  // over.
  if (std::exchange(isShining_, on) == on) return;
  showLights(on);
  for (const MovingPart& part : movingParts_) {
    const auto node = part.node.lock();
    if (!node) continue;
    // A part may be stopped in mid-round, so scale and rotation are put back before the next round
    // or the rest.
    node->stopActions();
    node->setScale(part.scale);
    node->setRotation(0);
    if (on) node->run(act::forever(part.round));
  }
}

void EdgeHint::showLights(bool on) const {
  showLight(panel(), "SpriteLight1", on, 102);
  showLight(panel(), "SpriteLight2", on, 191);
  engine::Node* const rays = engine::find(panel(), "SpriteLight2");
  if (rays && on) rays->run(act::forever(act::animate(engine::makeAnimation("ray_%02d.png", 0, 18, 0.1))));
}
