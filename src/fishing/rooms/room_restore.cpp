/*
 * Empties the sea and asks the server for its present state, at a caller's wish or when
 * checkFrame() finds that the two have drifted apart. restoreBehindLoading() first takes
 * everything away, here and in the other parts, and only then sends the request. A good answer is
 * passed on to all parts, and the wait goes on until the sea follows; a bad one sends the player
 * away.
 */
#include "fishing/rooms/room_restore.h"

#include <cstdlib>

#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/texts.h"
#include "fishing/world/desk_command.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/fish_mgr.h"
#include "fishing/world/fish_scene.h"
#include "fishing/world/marks.h"
#include "fishing/world/room.h"
#include "net/protocol/hall_goods.h"
#include "net/protocol/tasks.h"

RoomRestore::RoomRestore(RoomFrame& frame, NetWaits& waits, RoomLoading& loading)
    : RoomPart(frame), waits_(waits), loading_(loading) {
  view().onReply<mtDeskCRRestore>([this](const auto& reply) { dealDeskCRRestore(reply); });
  view().onReply<mtDeskCRCheckFrame>([this](const auto& reply) { checkFrame(reply); });
}

void RoomRestore::restoreBehindLoading() {
  clearSea();
  frame_.isWidgetPressed = false;
  room().setTouchEnableLayer(true);
  clearPopTips();
  frame_.tell(&RoomPart::clear);
  worldMarks().g_PaoIsLevelUpGivenGold = 0;
  room().clearUserInfoArray();
  sendRestore();
  askForAll(true);
  loading_.showRestoring();
}

// With isReviewed nothing is asked for on entering, and after a gap the goods alone.
void RoomRestore::askForAll(bool afterGap) {
  const RoomRules& rules = FishMgr::getInstance().roomRules();
  SceneMgr& server = SceneMgr::getInstance();
  const bool isReviewed = rules.guidesNewcomers && UserData::getInstance().iosReview;
  if (afterGap || !isReviewed) server.send(kAllGoods);
  if (isReviewed) return;
  if (rules.guidesNewcomers) server.send(mtPtclHallTaskList_invoke{1, 0});
  server.send(mtPtclHallTaskList_invoke{2, 0});
  server.send(Request::activityInfo);
  desk::send(E_CMD_FL_DESK_LOTTERY_CFG);
  desk::send(E_CMD_FL_DESK_BEAUTY_MONEY);
  const bool isOffered = afterGap && server.getTimeGiftLeft() > 0;  // he has seen it
  if (rules.offersTimedGift && !isOffered) server.sendGetTimedGift();
}

void RoomRestore::clearPopTips() {
  view().removeAllSecondPop(true);
}

void RoomRestore::clearSea() {
  FishMgr& sea = FishMgr::getInstance();
  sea.removeGlobalBoss();
  sea.clearFishBullet();
  if (const auto scene = sea.scene()) scene->playBackGroudMusic();
  if (EffectLayer* const effects = sea.effectLayer()) {
    effects->clown.removeAllClownBossReward();
    effects->clearNodeAndUnschdule();
  }
}

void RoomRestore::sendRestore() {
  desk::send(E_CMD_FL_DESK_RESTORE);
  waits_.showLoadWaitPtcl();
}

void RoomRestore::dealDeskCRRestore(const mtDeskCRRestore& reply) {
  waits_.hideLoadNetTips();
  if (reply.sResult == OK) {
    loading_.answered();
    frame_.tell(&RoomPart::restored, reply);
    return waits_.showLoadWaitPtcl();  // for the sea
  }
  // The sign is dropped for the key: -3 looks up E_RESULT_FAIL_3. A code without a text gets the
  // general one.
  const std::string known = texts::plain("E_RESULT_FAIL_" + std::to_string(std::abs(reply.sResult)));
  view().removeLoading();
  SceneMgr::getInstance().sendAway(known.empty() ? texts::get("LOGIN_RECONNECT_FAIL") : known, reply.sResult);
}

void RoomRestore::checkFrame(const mtDeskCRCheckFrame& reply) {
  if (room().ifNeedRestore() &&
      hasDrifted(FishMgr::getInstance().getCurFrame(), reply.usClientFrame, reply.usServerFrame))
    restoreBehindLoading();
}

// The server is taken to have answered halfway between question and reply: asked at 200 and heard
// at 300, it should say 250, so 300 still passes and 301 is a drift. A server frame of 0 is not
// compared, nor is a client frame that does not lie before the present one, as when the count has
// begun anew.
bool hasDrifted(int now, std::uint16_t clientFrame, std::uint16_t serverFrame) {
  constexpr int kHarmless = 50;
  if (serverFrame == 0 || clientFrame >= now) return false;
  const auto expected = static_cast<std::uint16_t>((now + clientFrame) / 2);
  return std::abs(serverFrame - expected) > kHarmless;
}
