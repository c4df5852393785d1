/*
 * Builds numbers from digit strips: one that removes itself after its show, and the label of a
 * critical hit, which the caller animates and removes.
 */
#include "fishing/world/effects/floating_number.h"

#include <utility>

#include "core/resource_mgr.h"

std::shared_ptr<SpriteAtlas> floatNumber(engine::Node& parent, engine::Vec2 place, const DigitStrip& strip,
                                         const std::string& text, engine::Action show, int z) {
  auto number = SpriteAtlas::create(text, strip.picture, strip.width, strip.height, strip.first);
  // Callers use the result at once and hang further actions on it, so it is never null.
  if (!number) number = std::make_shared<SpriteAtlas>();
  number->setPosition(place);
  parent.add(number, z);
  // Removal is the last step, so a `show` without an end would keep the number forever.
  number->run(engine::act::sequence({std::move(show), engine::act::removeSelf()}));
  return number;
}

std::shared_ptr<engine::Sprite> criticalLabel(int multiple) {
  const auto label = std::make_shared<engine::Sprite>();
  label->setPicture(ResourceMgr::getInstance().getTexSprName("baoji_label.png"));
  if (const auto number = SpriteAtlas::create(std::to_string(multiple), "num_baoji.png", 67, 77, '0')) {
    number->setAnchor(0, 0.5f);
    number->setPosition(140, 34);
    label->add(number);
  }
  label->setPassesOpacity(true);
  return label;
}
