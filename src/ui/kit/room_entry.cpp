#include "ui/kit/room_entry.h"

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

bool refuse(RunningView& view, const Refusal& refusal) {
  if (!refusal) return false;
  view.showNotice(refusal.text, [offersGold = refusal.offersGold] {
    if (offersGold) SceneMgr::getInstance().popBaseViewBuy();
  });
  return true;
}

}  // namespace room_entry
