/*
 * Leads the player into another room and first leaves a fishing room that he is in. roomAround()
 * decides for all of this: it gives null outside a fishing room, and then there is neither advice
 * to draw nor a room to leave.
 */
#include "popups/social/contest/contest_entry.h"

#include <utility>

#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/texts.h"
#include "fishing/world/fish_mgr.h"
#include "fishing/world/room.h"

namespace {

Room* roomAround() {
  return SceneMgr::getInstance().getCurSceneType() == kFishingRoom ? FishMgr::getInstance().room() : nullptr;
}

}  // namespace

void enterContest(int roomId, ReturnTarget target) {
  // leaveRoom() must run before enterRoom(). The target is stored only when it returns false, so
  // for a player who comes from a room the earlier target stays.
  if (!leaveRoom()) UserData::getInstance().returnTarget = target;
  SceneMgr::getInstance().enterRoom(roomId);
}

void askBeforeContest(BaseView& view, std::function<void()> enter) {
  const std::string pool = poolText();
  // Without advice to give, enter runs at once and no question appears.
  if (pool.empty()) return enter();
  view.showQuestion(texts::get("LEAVE_FOR_CONTEST") + pool, std::move(enter));
}

std::string poolText() {
  const Room* const room = roomAround();
  return room ? room->poolText() : "";
}

bool leaveRoom() {
  Room* const room = roomAround();
  if (room) room->sendLeaveRoom();
  return room != nullptr;
}
