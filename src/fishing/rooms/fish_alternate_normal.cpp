#include "fishing/rooms/fish_alternate_normal.h"

#include <algorithm>
#include <string_view>

#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "fishing/world/fish_mgr.h"
#include "fishing/world/marks.h"
#include "net/transport/net_state.h"

namespace {

// What gives way under a finger; everything else in the room stands still.
constexpr std::string_view kShrinking[] = {
    "Image_paounlock_x", "Image_alms_bg",           "swich_cannon_close",
    "cannon_item",       "Image_get_gold",          "Image_liveness",
    "Image_comp",        "Image_comp_leave",        "Image_comp_continue",
    "Image_lookin_vip",  "Image_prix_result_leave", "Image_prix_result_restart",
    "Image_clowndesc",   "Image_RegAward",          "Image_TimeGift",
    "Image_ToRm3BtnTr",  "Image_ToRm3BtnX",
};

constexpr char kTouchBlocker[] = "SET_TOUCH_ENABLE_LAYER";

}  // namespace

bool FishAlternateNormal::init() {
  return BaseView::init();
}

// Without it a lost connection would lead back to the hall's server.
int FishAlternateNormal::serverType() const {
  return SceneMgr::getServerTypeByRoomId(UserData::getInstance().roomId);
}

bool FishAlternateNormal::isConnected() const {
  return ServerSocket > 0;
}

bool FishAlternateNormal::isSelectionRoom() const {
  return FishMgr::getInstance().getRoomType() == RoomType::desk;
}

void FishAlternateNormal::onTouch(engine::Widget& sender, engine::TouchEvent event) {
  if (event == engine::kBegan) {
    frame_.isWidgetPressed = true;
    seats_.showUserPop(kBottomLeft, false);
    skillUse_.touchUseSkill(sender);
    const bool shrinks = std::ranges::find(kShrinking, sender.name()) != std::end(kShrinking);
    setPressStyle({.scale = shrinks ? 0.95f : 1.0f});
  } else if (event != engine::kMoved) {
    frame_.isWidgetPressed = false;
  }
  BaseView::onTouch(sender, event);
}

void FishAlternateNormal::onHandle(const FishMsg& message) {
  if (!isHeard(message)) return;
  notices_.handleNoticeWithGoods();
  BaseView::onHandle(message);
}

// Before the login only its reply counts, after a match nothing.
bool FishAlternateNormal::isHeard(const FishMsg& message) {
  if (message.kind != MsgKind::network || message.network.status != 1) return false;
  if (frame_.isMatchOver) {
    waits_.hideAll();
    return false;
  }
  return frame_.isLoggedIn || message.network.message().id() == mtPtclLoginRoom_resp::kId;
}

void FishAlternateNormal::updateUserInfo() {
  if (frame_.isLoggedIn) frame_.tell(&RoomPart::refresh);
}

// The player is asked what to do; the countdown of an overlay would decide for him.
void FishAlternateNormal::onNetStateChange(int state) {
  constexpr int kBack = 1;
  if (state != kBack) waits_.hideAll();
}

// What he has won is his already; the coins on the screen no longer hold it back.
void FishAlternateNormal::clearUserInfoArray() {
  worldMarks().g_CountSelfFishingGoldCnt = worldMarks().g_CountSelfGoldAnimation = 0;
  gold_.clear();
  diamonds_.clear();
  updateUserInfo();
}

void FishAlternateNormal::clearSilentFish(FishObject& fish, int seat) {
  for (int each = 0; each < kSeats; ++each)
    if (PaoTai* const cannon = seats_.cannon(each); cannon && (seat < 0 || seat == each))
      cannon->cleanSilentCaster(fish.shared_from_this());
}

void FishAlternateNormal::setTouchEnableLayer(bool on) {
  constexpr int kAbovePanels = 100;
  engine::Node* const blocker = child(kTouchBlocker);
  if (on && blocker) blocker->removeSelf();
  if (on || blocker) return;
  const auto layer = std::make_shared<engine::Layer>();
  layer->setName(kTouchBlocker);
  engine::blockTouches(*layer);
  add(layer, kAbovePanels);
}
