// The red dots at the buttons of halls and rooms: something can be claimed there. A window that learns of it
// says so here and needs not know which screen it lies on; the screens listen.
//
//   red_dots::set(&PlayerState::taskDot, false);
#pragma once

#include <functional>

#include "core/player/user_data.h"
#include "engine/event.h"

namespace red_dots {

using Dot = bool PlayerState::*;
struct Change {
  Dot dot;
  bool on;
};
inline constexpr char kChanged[] = "red_dot";

// Remembered with the player, for the screens that he will see later.
inline void set(Dot dot, bool on) {
  UserData::getInstance().*dot = on;
  engine::send(kChanged, Change{dot, on});
}

inline void listen(const engine::Owner& screen, std::function<void(Dot dot, bool on)> f) {
  engine::subscribe(screen, kChanged, [f = std::move(f)](const engine::Event& event) {
    if (const auto* change = event.as<Change>()) f(change->dot, change->on);
  });
}

}  // namespace red_dots
