#include "popups/items/room/bonus_game.h"

#include <string>

#include "engine/timers.h"
#include "fishing/rooms/catch_rules.h"
#include "fishing/world/effect_layer.h"
#include "fishing/world/fish_mgr.h"
#include "fishing/world/room.h"

void tellWin(int fishId, int gold, int cannonLevel) {
  constexpr double kUntilLanded = 3;
  EffectLayer* const effects = FishMgr::getInstance().effectLayer();
  const Room* const room = FishMgr::getInstance().room();
  if (!effects || !room || gold <= 0) return;
  const int multiple = getGoldMulti(static_cast<unsigned>(gold), static_cast<unsigned>(cannonLevel));
  effects->showCenterNoticeByMulti(fishId, room->seats().own(), gold, multiple);
  engine::once(*effects, "win of game " + std::to_string(fishId), kUntilLanded, [gold] {
    if (Room* const winner = FishMgr::getInstance().room()) winner->noticeSelfGold(gold);
  });
}
