#include "ui/presses.h"

#include <algorithm>

#include "core/music_mgr.h"
#include "engine/timers.h"
#include "ui/base_view.h"

void Presses::add(std::vector<PressButton> buttons) {
  for (auto& button : buttons) {
    std::string name = button.name;
    buttons_.insert_or_assign(std::move(name), std::move(button));
  }
}

const PressButton* Presses::find(const std::string& name) const {
  const auto found = buttons_.find(name);
  return found == buttons_.end() ? nullptr : &found->second;
}

void Presses::touched(engine::Widget& sender, engine::TouchEvent event) {
  if (event == engine::kMoved) return;
  itemCard_.remove();
  if (itemPictures_.contains(sender.name())) {
    if (event == engine::kBegan) itemCard_.show(view_, sender, sender.tag());
    return;
  }
  scale(sender, event);
  if (event == engine::kEnded) press(sender);
}

void Presses::scale(engine::Widget& sender, engine::TouchEvent event) {
  const auto isSender = [&](const Pressed& pressed) { return pressed.widget.lock().get() == &sender; };
  const auto found = std::find_if(pressed_.begin(), pressed_.end(), isSender);
  if (event != engine::kBegan) {
    if (found == pressed_.end()) return;
    sender.setScale(found->scaleX, found->scaleY);
    pressed_.erase(found);
  } else if (const PressButton* known = find(sender.name());
             found == pressed_.end() && !(known && known->isStill)) {
    pressed_.push_back({engine::weak<engine::Node>(&sender), sender.scaleX(), sender.scaleY()});
    sender.setScale(sender.scaleX() * style.scale, sender.scaleY() * style.scale);
  }
}

void Presses::press(engine::Widget& sender) {
  const PressButton* known = find(sender.name());
  if (!known || !accepts(style.pause)) return;
  if (!known->sound.empty()) MusicMgr::getInstance().playSoundEffet(known->sound, false, style.sounds);
  const PressAction action = known->action;  // it may change the table
  view_.onPress(sender);
  action(sender);
}

bool Presses::accepts(double pause) {
  constexpr const char* kPause = "press pause";
  if (engine::isScheduled(view_, kPause)) return false;
  if (pause > 0) engine::once(view_, kPause, pause, [] {});
  return true;
}
