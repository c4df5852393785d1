// What a shot costs, how far the level may be stepped, and how fast a cannon fires. A level is a row of
// "cannon_multiple.conf", its multiple the gold that a shot costs.
#pragma once

#include <functional>

#include "fishing/world/fish_state.h"

namespace cannon_rules {

inline constexpr int kHighestLevel = 54;

using Multiple = std::function<int(int level)>;

// Milliseconds between two shots.
struct Haste {
  bool rapidFire = false, bloodSuck = false;
};
int shotInterval(int levelInterval, int skinChange, int skinId, Haste haste);

struct Levels {
  int current = 1, highest = 1, lowest = 1;
  // The locked level beyond the highest is being shown; how to leave it.
  enum class Preview { none, leaveUp, leaveDown } preview = Preview::none;
};
// What a step asks for: tell the server, show the lock, or nothing.
enum class Step { none, send, preview };
Step stepUp(Levels& levels, const Multiple& multiple, bool isDragonNest);
Step stepDown(Levels& levels, const Multiple& multiple, bool isDragonNest);

struct Payment {
  bool mayShoot = false;
  int newLevel = 0;  // not 0: the cannon switches to it, and this shot is not fired
};
Payment pay(const Levels& levels, int gold, bool isRaging, bool isOwn, RoomType room,
            const Multiple& multiple);

// The level that suits the gold after a bankruptcy; 0: it stays.
int levelAfterBankruptcy(const Levels& levels, int gold, const Multiple& multiple);

}  // namespace cannon_rules
