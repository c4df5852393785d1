/*
 * Draws a challenge room in its list and keeps its timer and buttons in step with the clock.
 * setUIInfo fills in what stays the same and hands over to renew, which stores what the server has
 * told; updateState is then called with the present time. When the room opens or closes, the item
 * only marks itself outdated, and the buttons wait for the next renew.
 */
#include "popups/social/contest/tzs_room_item.h"

#include <algorithm>
#include <string>

#include "core/format.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"
#include "fishing/rooms/match/match_end.h"
#include "net/protocol/common.h"
#include "ui/kit/widget_values.h"

using challenge_times::State;

namespace {

// The order is that of kButtons in showButtons, where these values are the indexes.
enum PlayerState : std::uint8_t { kJoin, kContinue, kRestart, kNone };

}  // namespace

void showChallengeGoods(engine::Node& row, std::span<const mtGoodsVal> goods) {
  constexpr std::uint32_t kUnit = 10000;
  constexpr size_t kShown = 3;
  for (size_t i = 0; i < std::min(goods.size(), kShown); ++i) {
    engine::Node* const place = row.find(formatText("Image_Goods%d", i + 1));
    if (!place) continue;
    const auto& [id, count] = goods[i];
    // 20000 is shown as 2 in "bignum", while 25000 and 0 are written out in "num".
    const bool isBig = count >= kUnit && count % kUnit == 0;
    place->setVisible(true);
    widgets::setPicture(place, "icon", FishData::getInstance().getPropPngName(id));
    engine::setVisible(place, "num", !isBig);
    engine::setVisible(place, "bignum", isBig);
    widgets::setNumber(place, isBig ? "bignum/num" : "num", isBig ? count / kUnit : count);
  }
}

void TzsRoomItem::setUIInfo(const mtChallengeRoom& room, int now) {
  widgets::setPicture(this, "Image_Ico", formatText("tzs_info_item_ico_room%d.png", room.ucRoomId));
  if (auto* const name = find<engine::Image>("Image_ComName")) name->setFollowsPicture(true);
  widgets::setPicture(this, "Image_ComName", formatText("tzs_info_item_w_room%d.png", room.ucRoomId));
  engine::setVisible(this, "Image_VipBg", room.ucVipMin != 0);
  widgets::setNumber(this, "Image_VipBg/Num", room.ucVipMin);
  showChallengeGoods(*this, {room.kRewards, room.ucNumReward});
  for (const char* const button : {"Image_BtnJoin", "Image_BtnRestart"})
    match_end::showCost(find(button), room.kLoginCost);
  renew(room, now);
}

void TzsRoomItem::renew(const mtChallengeRoom& room, int now) {
  room_ = room;
  // Without a remembered state the next updateState takes any state as new and sets the buttons.
  state_.reset();
  isOutdated_ = false;
  updateState(now);
}

// Until the server has answered the buttons stay as they are.
void TzsRoomItem::updateState(int now) {
  const auto outlook = challenge_times::outlook(room_, now);
  showTime(outlook);
  // A state other than the remembered one leads out at the next line, before the buttons are
  // touched. From then on only the time is refreshed.
  if (state_ && *state_ != outlook.state) isOutdated_ = true;
  if (state_ == outlook.state || isOutdated_) return;
  state_ = outlook.state;
  showButtons(outlook.state == State::open);
  isOutdated_ = outlook.state == State::open && room_.ucTzsState >= kNone;
}

void TzsRoomItem::showTime(const challenge_times::Outlook& outlook) {
  constexpr int kMinute = 60, kHour = 3600;
  const int left = outlook.seconds;
  std::string text = texts::get("TZS_TIMER_TIP_3");
  // 3725 seconds are passed on as 1, 2 and 5.
  if (outlook.state == State::open)
    text = texts::get("TZS_TIMER_TIP_1", left / kHour, left % kHour / kMinute, left % kMinute);
  if (outlook.state == State::waits) text = texts::get("TZS_TIMER_TIP_2", outlook.hour, outlook.minute);
  engine::setText(this, "Text_Timer", text);
}

void TzsRoomItem::showButtons(bool isOpen) {
  // Values beyond kNone count as kNone, which keeps the index inside kButtons.
  const int state = isOpen ? std::min<int>(room_.ucTzsState, kNone) : kNone;
  constexpr const char* kButtons[] = {"Image_BtnJoin", "Image_BtnCotinue", "Image_BtnRestart",
                                      "Image_BtnNone"};
  for (int i = kJoin; i <= kNone; ++i) engine::setVisible(this, kButtons[i], i == state);
}
