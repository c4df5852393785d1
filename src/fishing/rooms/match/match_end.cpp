/*
 * Helpers with which the contests end and lead on to the next try. closeDesk() marks the match as
 * over, clears the sea and then stops play; the two checks return false after telling the player
 * what he lacks, and enterNext() leaves the room before it enters the given one. The rest prepares
 * result windows.
 */
#include "fishing/rooms/match/match_end.h"

#include "core/goods.h"
#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"
#include "fishing/world/fish_mgr.h"
#include "fishing/world/room.h"
#include "ui/kit/widget_values.h"

namespace act = engine::act;

namespace {

// Where the missing goods are for sale.
void offer(int goods) {
  constexpr int kCaveTime = 33;
  SceneMgr& scenes = SceneMgr::getInstance();
  // Other goods open no shop, and closing the notice then has no further effect.
  if (goods == kGold || goods == kCaveTime) scenes.offerShop(ShopPop::kGold);
  if (goods == kDiamond) scenes.offerShop(ShopPop::kDiamonds);
}

}  // namespace

namespace match_end {

void stopPlay(Room& room) {
  room.onCancelledShootForAuto();
  room.onCancleLocking();
  room.clearUserInfoArray();
}

void closeDesk(RoomFrame& frame) {
  // MatchPrix reads this flag to refuse giving up once the match has ended.
  frame.isMatchOver = true;
  FishMgr::getInstance().clearFishBullet();
  stopPlay(frame.room);
}

bool isHasNextCost(BaseView& view, const mtGoodsVal& cost) {
  if (UserData::getInstance().getPropNum(cost.usType) >= cost.uiNum) return true;
  const std::string name = FishData::getInstance().getPropName(cost.usType);
  // The type is copied because the callback may run when cost no longer exists.
  view.showNotice(texts::get("LOGIN_COST_PROP_TIPS", name, cost.uiNum),
                  [goods = cost.usType] { offer(goods); });
  return false;
}

bool isHasRoomEnetrCnt(BaseView& view) {
  // An unknown count passes as 1.
  if (UserData::getInstance().challengeEntriesLeft.value_or(1) > 0) return true;  // else the server knows
  view.showNotice(texts::get("LOGIN_ROOM_ENTER_MAX"));
  return false;
}

void enterNext(Room& room, int roomId) {
  room.sendLeaveRoom();
  SceneMgr::getInstance().enterRoom(roomId);
}

void showCost(engine::Node* button, const mtGoodsVal& cost) {
  constexpr std::uint32_t kUnit = 10000;
  // 30000 is shown as 3 on the big label, while 25000 and 0 are written out on the plain one.
  const bool isBig = cost.uiNum >= kUnit && cost.uiNum % kUnit == 0;
  const std::string label = isBig ? "goodsnumbig" : "goodsnum";
  engine::setVisible(button, "goodsnumbig", isBig);
  engine::setVisible(button, "goodsnum", !isBig);
  engine::setNumber(button, label, isBig ? cost.uiNum / kUnit : cost.uiNum);
  widgets::setPicture(button, label + "/goodsicon", FishData::getInstance().getPropPngName(cost.usType));
}

void showAfter(engine::Node* node, double seconds) {
  // Null is allowed, so callers can pass the result of a search unchecked.
  if (!node) return;
  node->setVisible(false);
  node->run(act::sequence({act::wait(seconds), act::show()}));
}

}  // namespace match_end
