/*
 * Uses the key as the node's name, so finding a child of that name is the whole test for a toast
 * still up; when it removes itself after 3 seconds, the key is free again.
 */
#include "games/cards/frame/game_toast.h"

#include "engine/text.h"
#include "ui/kit/effects.h"

namespace act = engine::act;

void game_toast::show(engine::Node& game, const std::string& key, const std::string& text,
                      const std::string& background) {
  constexpr double kStays = 3;
  constexpr float kHeight = 36, kFont = 20;
  constexpr int kAboveTable = 20;
  if (game.child(key)) return;
  const auto toast = effects::addPicture(game, {568, 320}, background);
  const auto label = engine::make<engine::Text>(text, kFont);
  toast->setName(key);
  toast->setZ(kAboveTable);
  toast->setNineSlice(true);
  // A text 200 wide gives 220, ten free on either side.
  toast->setSize({label->size().width + 20, kHeight});
  label->setPosition(toast->size().width / 2, kHeight / 2);
  toast->add(label);
  toast->run(act::sequence({act::wait(kStays), act::removeSelf()}));
}
