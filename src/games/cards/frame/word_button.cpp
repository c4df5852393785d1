/*
 * Builds a card table button from two sprites made alike, one coloured and one grey for the
 * disabled state. Each puts the word in the middle of its background. The menu item takes over the
 * callback and calls it without itself.
 */
#include "games/cards/frame/word_button.h"

#include <utility>

#include "core/resource_mgr.h"
#include "ui/kit/effects.h"

std::shared_ptr<DDMenuItem> wordButton(const std::string& background, const std::string& word,
                                       std::function<void()> pressed) {
  const auto picture = [&](bool grey) {
    auto button = std::make_shared<engine::Sprite>();
    button->setPicture(ResourceMgr::getInstance().getTexSprName(background));
    button->setGrey(grey);
    const engine::Size size = button->size();
    effects::addPicture(*button, {size.width / 2, size.height / 2}, word)->setGrey(grey);
    return button;
  };
  return DDMenuItem::create(
      {.normal = picture(false), .disabled = picture(true)},
      [pressed = std::move(pressed)](DDMenuItem&) { pressed(); }, MenuSelectedMode::shrink);
}
