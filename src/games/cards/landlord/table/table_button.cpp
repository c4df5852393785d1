/*
 * Makes a button that plays the click sound and then runs the caller's function, which is moved
 * into the handler and called unchecked, so it must not be empty.
 */
#include "games/cards/landlord/table/table_button.h"

#include <utility>

#include "core/music_mgr.h"

std::shared_ptr<DDMenuItem> tableButton(const std::string& name, const DDMenuItem::Picture& picture,
                                        engine::Vec2 at, std::function<void()> pressed) {
  auto button = DDMenuItem::create(
      {picture},
      [pressed = std::move(pressed)](DDMenuItem&) {
        MusicMgr::getInstance().playSoundEffet("click_ok.ogg", false, kSoundLandlord, true);
        pressed();
      },
      MenuSelectedMode::shrink);
  button->setName(name);
  button->setPosition(at);
  return button;
}
