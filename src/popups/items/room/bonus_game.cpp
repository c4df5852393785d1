/*
 * Holds the steps that the games of a room share: a deadline for the answer to a choice, the
 * message on a refusal and the announcement of a win. What happens later runs in a timer or a
 * callback, which asks for the room again at that moment, because the room may have gone or been
 * replaced by then.
 */
#include "popups/items/room/bonus_game.h"

#include <string>
#include <utility>

#include "core/scene/scene_mgr.h"
#include "engine/timers.h"
#include "fishing/rooms/catch_rules.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/fish_mgr.h"
#include "fishing/world/room.h"
#include "ui/base_view.h"

void limitWaiting(BaseView& game, std::function<bool()> isWaiting, std::function<void()> leave) {
  constexpr double kPatience = 60;  // seconds, as for every request
  engine::once(game, "answer", kPatience, [isWaiting = std::move(isWaiting), leave = std::move(leave)] {
    // Asked only when the time is up, so an answer that came meanwhile makes the timer do nothing.
    if (!isWaiting()) return;
    SceneMgr::getInstance().goodsOutdated();  // it may have been dealt with
    leave();
  });
}

void tellRefusal(BaseView& game, int result, int timesInARow) {
  constexpr int kHopeless = 3;
  // The first two refusals in a row only show the message; from the third on the room is restored
  // as well.
  game.showFailure(result, [isHopeless = timesInARow >= kHopeless] {
    Room* const room = FishMgr::getInstance().room();
    if (isHopeless && room) room->restoreBehindLoading();
  });
}

void tellWin(int fishId, int gold, int cannonLevel) {
  constexpr double kUntilLanded = 3;
  EffectLayer* const effects = FishMgr::getInstance().effectLayer();
  const Room* const room = FishMgr::getInstance().room();
  // Must stay before the casts below, which would turn a negative amount into a huge unsigned one.
  if (!effects || !room || gold <= 0) return;
  const int multiple = getGoldMulti(static_cast<unsigned>(gold), static_cast<unsigned>(cannonLevel));
  effects->notices.showCenterNoticeByMulti(fishId, room->seats().own(), gold, multiple);
  engine::once(*effects, "win of game " + std::to_string(fishId), kUntilLanded, [gold] {
    if (Room* const winner = FishMgr::getInstance().room()) winner->noticeSelfGold(gold);
  });
}
