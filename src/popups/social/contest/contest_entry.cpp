#include "popups/social/contest/contest_entry.h"

#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "fishing/world/fish_mgr.h"
#include "fishing/world/room.h"

void enterContest(int roomId, ReturnTarget target) {
  if (!leaveRoom()) UserData::getInstance().returnTarget = target;
  SceneMgr::getInstance().enterRoom(roomId);
}

bool leaveRoom() {
  const bool isInRoom = SceneMgr::getInstance().getCurSceneType() == kFishingRoom;
  Room* const room = isInRoom ? FishMgr::getInstance().room() : nullptr;
  if (room) room->sendLeaveRoom();
  return room != nullptr;
}
