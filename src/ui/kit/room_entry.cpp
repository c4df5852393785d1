#include "ui/kit/room_entry.h"

#include <algorithm>

#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"

namespace room_entry {

Refusal check(const Limits& limits) {
  const UserData& user = UserData::getInstance();
  const bool lacksGold = user.getPropNum(kGold) < limits.gold;
  const bool lacksGun = limits.gunLevel > 0 && user.gunLevel < limits.gunLevel;
  const bool lacksVip = limits.vipLevel > 0 && user.vipLevel() < limits.vipLevel;
  std::string lines;
  if (lacksGold) lines += texts::get("LOGIN_ROOM_TIPS_2", limits.gold);
  if (lacksGun)
    lines +=
        texts::get("LOGIN_ROOM_TIPS_1", FishData::getInstance().getCannonMuliInfo(limits.gunLevel).GOLD_VALE);
  if (lacksVip) lines += texts::get("LOGIN_ROOM_TIPS_4", limits.vipLevel);
  if (!lacksGold && !lacksGun && !lacksVip) return {};
  return {texts::get("LOGIN_ROOM_TIPS_START") + lines + texts::get("LOGIN_ROOM_TIPS_END"),
          lacksGold && !lacksVip};
}

Refusal checkRoom(int roomId) {
  const mtRoomInfo room = UserData::getInstance().getRoomInfoByRoomId(roomId);
  if (!room.ucIsOpen) return texts::failure(FAIL_ROOM_NO_OPEN);
  return check({room.uiGoldMin, room.ucGunLevelMin});
}

bool refuse(RunningView& view, const Refusal& refusal) {
  if (!refusal) return false;
  view.showNotice(refusal.text, [offersGold = refusal.offersGold] {
    if (offersGold) SceneMgr::getInstance().offerShop();
  });
  return true;
}

std::string stringToString(int spaceId) {
  const mtRoomInfoComp room = UserData::getInstance().getRoomInfoCompBySpaceId(spaceId);
  std::string hours;
  for (size_t i = 0; i + 1 < std::min<size_t>(room.ucNumTime, std::size(room.pusTime)); i += 2) {
    const int from = room.pusTime[i], to = room.pusTime[i + 1];
    if (i > 0) hours += "\n";
    hours += formatText("%02d:%02d-%02d:%02d", from / 100, from % 100, to / 100, to % 100);
  }
  return hours;
}

}  // namespace room_entry
