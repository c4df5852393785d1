/*
 * Puts looping and single effects on a layout's view. startIdle() adds the loops for fire, slots
 * and steam and animates the light in place; playSmelt() shows two bursts over the cannon that
 * remove themselves. A missing node costs only the effects tied to it.
 */
#include "popups/items/shop/melt_effects.h"

#include <string>

#include "core/format.h"
#include "engine/animation.h"
#include "engine/sprite.h"
#include "ui/kit/effects.h"

namespace act = engine::act;
using engine::Vec2;

namespace melt_effects {
namespace {

// Frames that are missing are left out.
void loop(engine::Sprite& sprite, const std::string& set, int last) {
  constexpr double kFrame = 0.1;
  const auto frames = engine::makeAnimation(set + "_%02d.png", 0, last, kFrame);
  // Without frames the sprite gets no action, and addLoop() tells by this that it needn't be
  // added.
  if (frames->steps.empty()) return;
  sprite.setFrame(frames->steps.front().frame);
  sprite.run(act::forever(act::animate(frames)));
}

void addLoop(engine::Node& parent, Vec2 place, const std::string& set, int last) {
  const auto sprite = std::make_shared<engine::Sprite>();
  sprite->setPosition(place);
  loop(*sprite, set, last);
  if (sprite->hasActions()) parent.add(sprite);
}

// The way through design coordinates works however deep the node is nested. For a size of 100 by
// 40 and an anchor in the middle, the point (50, 20) is converted.
Vec2 placeIn(const engine::Node& view, const engine::Node& node) {
  const Vec2 anchor{node.anchor().x * node.size().width, node.anchor().y * node.size().height};
  return view.toLocal(node.toDesign(anchor));
}

void addSteam(engine::Node& view) {
  constexpr engine::Size kArea{870, 220};
  constexpr Vec2 kMiddle{568, 415}, kPlaces[] = {{-400, 100}, {-420, -40}, {-500, -100}};
  const auto clip = std::make_shared<engine::Clip>();
  clip->setName("cliper");
  clip->setSize(kArea);
  clip->setRectangle();
  clip->setAnchor(0.5f, 0.5f);
  clip->setPosition(kMiddle);
  // The places count from the middle of the area, but children from its corner: {-400, 100}
  // becomes {35, 210}. What reaches beyond the area is cut off.
  for (const Vec2 place : kPlaces)
    addLoop(*clip, place + Vec2{kArea.width / 2, kArea.height / 2}, "fsmelt_3", 11);
  view.add(clip);
}

}  // namespace

void startIdle(engine::Node& view) {
  constexpr Vec2 kHigher{0, 10};
  constexpr int kSlots = 4;
  if (const engine::Node* const fire = view.find("Node_V"))
    addLoop(view, placeIn(view, *fire), "fsmelt_1", 5);
  for (int i = 1; i <= kSlots; ++i)
    if (const engine::Node* const slot = view.find(formatText("Node_prop_%d", i)))
      addLoop(view, placeIn(view, *slot) + kHigher, "fsmelt_4", 5);
  addSteam(view);
  // This sprite belongs to the layout already, so it is animated where it is.
  if (auto* const light = view.find<engine::Sprite>("Image_fsmelt_confirm/Sprite_light"))
    loop(*light, "fsmelt_0", 11);
}

void playSmelt(engine::Node& view) {
  const engine::Node* const cannon = view.find("Sprite_cannon_res");
  if (!cannon) return;
  const Vec2 place = placeIn(view, *cannon);
  effects::addPicture(view, place, "fsmelt_6_00.png")
      ->run(act::sequence({act::scaleTo(0.125, 1.8f),
                           act::together({act::scaleTo(0.5, 2.4f), act::fadeOut(0.5)}), act::removeSelf()}));
  effects::addPicture(view, place, "fsmelt_6_01.png")
      ->run(act::sequence({act::scaleTo(0.125, 30, -0.1f), act::scaleTo(0.125, 37.5f, -1.45f),
                           act::together({act::scaleTo(0.05, 38.75f, -1.68f), act::fadeOut(0.05)}),
                           act::removeSelf()}));
}

}  // namespace melt_effects
