#include "popups/social/contest/contest_entry.h"

#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "fishing/world/fish_mgr.h"
#include "fishing/world/room.h"

void enterContest(int roomId, ReturnTarget target) {
  SceneMgr& mgr = SceneMgr::getInstance();
  if (Room* const room = mgr.getCurSceneType() == kFishingRoom ? FishMgr::getInstance().room() : nullptr)
    room->sendLeaveRoom();
  else
    UserData::getInstance().returnTarget = target;
  mgr.enterRoom(roomId);
}
