/*
 * Carries out the ways of leaving a room. A wish to leave goes through showLeaveRoom, which asks
 * at most one question, and then confirmLeaveRoom, which stops the shooting, sends the farewell
 * and shows a hall. Moves to another room take the same farewell but end in enterRoom.
 * sendLeaveRoom notes the room in the session, where the next login finds it.
 */
#include "fishing/rooms/room_exit.h"

#include <cstdlib>
#include <string>

#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/scene/windows.h"
#include "core/session.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"
#include "core/util.h"
#include "fishing/rooms/bonus/award_pool.h"
#include "fishing/world/desk_command.h"
#include "fishing/world/fish_mgr.h"
#include "fishing/world/room.h"
#include "ui/kit/question.h"

RoomExit::RoomExit(RoomFrame& frame, Seats& seats, CannonUnlock* unlock, DeskRelief& relief)
    : RoomPart(frame), seats_(seats), unlock_(unlock), relief_(relief) {
  view().onPush<mtDeskSIAutoLeave>([this](const auto& leave) { dealDeskSIAutoLeave(leave); });
  view().buttons({
      {"Image_menu_exit", BaseView::kPressSound, [this] { room().showLeaveRoom(); }},
      {"Image_ToRm3BtnTr", BaseView::kPressSound, [] { switchToRoom(3, 1); }, BaseView::kShrinks},
      {"Image_ToRm3BtnX", BaseView::kCloseSound, [this] { closeOffer(); }, BaseView::kShrinks},
  });
}

// The first case that applies wins: during a review he leaves unasked, even where the back key is
// blocked; then come the waiting reward, the empty purse, the award pool and the plain question.
void RoomExit::showLeaveRoom() {
  const auto leave = [this] { room().confirmLeaveRoom(); };
  if (UserData::getInstance().iosReview) return leave();
  if (!view().canKeyback() || windows::isOpen(windows::kPopNewGuide)) return;
  // The buttons are the other way round here: confirming opens the reward, and cancelling leaves
  // the room.
  if (hasReward()) {
    ask(view(), {.text = texts::get("LEAVE_THE_FISH_ROOM_4") + poolText(),
                 .confirmed = [] { windows::open(windows::kPopNew7Joy); },
                 .cancelled = leave,
                 .confirmWord = "word_signin_get.png",
                 .cancelWord = "word_confirm.png"});
    return;
  }
  const PaoTai* const cannon = seats_.ownCannon();
  const bool reminds = frame_.kind.remindsOnLeaving;
  if (reminds && cannon && cannon->levels.isBankRupt()) return view().showQuestion(bankruptText(), leave);
  const bool hasPool = UserData::getInstance().getLotteryCfg().sResult >= 0;  // or he may have one
  // If open returns false, the plain question below is asked instead.
  if (reminds && hasPool && windows::open(windows::kPopAwardExit, AwardPool::awardFishIsClicked() ? 2 : 1))
    return;
  const auto question =
      view().showTips(texts::get("LEAVE_NORMAL_REMAIN_ONLINE") + poolText(), PopTips::kConfirmCancle);
  question->confirmCallback = BaseView::closing(leave);
  question->cancelCallback = BaseView::closing({});
  // Held weakly, so that resultOpens can close it if it is still there and does nothing once it is
  // gone.
  question_ = question;
}

// A contest goes on without him, and so does his seat for a while when nobody has heard him leave it: a wheel may
// still pay him.
void RoomExit::beLeft() {
  // The test for 0 works because sendLeaveRoom calls this before it writes leftRoomId.
  const bool isUnheard = !room().isConnected() && session().leftRoomId == 0;
  if ((room().isCompRoom() || isUnheard) && room().ifNeedRestore()) session().leftGame = Util::getTime();
}

void RoomExit::resultOpens() {
  if (const auto question = question_.lock()) BaseView::runPopOutAction(*question);
}

bool RoomExit::hasReward() const {
  // The dot alone is not enough: RoomMenu hides the button in some rooms, and then no reward is
  // offered on leaving either.
  const engine::Node* const button = layout() ? layout()->find("Image_RegAward") : nullptr;
  return button && button->isVisible() && UserData::getInstance().newJoyDot;
}

std::string RoomExit::bankruptText() const {
  std::string text = texts::get("LEAVE_THE_FISH_ROOM_3");
  if (UserData::getInstance().reliefClaimsLeft > 0)
    text += texts::get(relief_.isOnItsWay() ? "LEAVE_THE_FISH_ROOM_1" : "LEAVE_THE_FISH_ROOM_2");
  return text + poolText();
}

// What he could draw now is lost with the room.
std::string RoomExit::poolText() const {
  const bool canDraw = frame_.kind.hasAwardPool && AwardPool::awardFishIsClicked();
  return canDraw ? texts::get("LEAVE_THE_FISH_ROOM_5") : "";
}

// The server's answer is not waited for.
void RoomExit::confirmLeaveRoom() {
  // Shooting and locking end while he still has his seat. The farewell reads the current room, so
  // it goes out before the hall is shown.
  room().onCancelledShootForAuto();
  room().onCancleLocking();
  room().clearUserInfoArray();
  sendLeaveRoom();
  room().inRoomSwitchToHall();
}

void RoomExit::sendLeaveRoom() {
  const int roomId = FishMgr::getInstance().getRoomId();
  if (const auto room = SceneMgr::getInstance().fishingRoom()) room->beLeft();
  // RoomLogin compares this with the room in which the server still seats him, to tell a late
  // farewell from a seat to go on with.
  session().leftRoomId = roomId;
  SceneMgr::getInstance().send(mtPtclLeaveRoom_body{static_cast<std::int16_t>(roomId)});
}

void RoomExit::sendCIPrixGiveUp() {
  desk::send(E_CMD_FL_DESK_PRIX_GIVE_UP);
}

void RoomExit::inRoomSwitchToHall() {
  const int last = SceneMgr::getInstance().getlastSceneType();
  const bool isSmallHall = last == kDragonNestHall || last == kGoldDiamondHall;
  SceneMgr::getInstance().UISwitchTo(isSmallHall ? last : kMainHall);
}

void RoomExit::closeOffer() {
  if (engine::Node* const offer = view().find("PopSwitchToRoom3")) BaseView::runPopOutAction(*offer);
}

void RoomExit::onSwitchToRoom() {
  constexpr int kBeginners = 1, kNext = 2, kTooStrong = 100;
  const PaoTai* const cannon = seats_.ownCannon();
  // The multiple must be exactly 100; with no cannon of his own nothing is offered.
  const bool isTooStrong = cannon && cannon->look.getMuliteByLevel() == kTooStrong;
  if (FishMgr::getInstance().getRoomId() != kBeginners || !isTooStrong) return;
  if (unlock_) unlock_->procRemovePopPaoUI();
  const std::string pool = poolText();
  // Whether he can draw is settled now, so that confirming does what the text has said, even if
  // the pool changes while the notice is open.
  view().showNotice(texts::get("SCENE1_CANNON_MORE") + pool, [this, draws = !pool.empty()] {
    draws ? room().showPopAwardPool() : switchToRoom(kNext, 0);
  });
}

void RoomExit::switchToRoom(int roomId, int hallCard) {
  // The farewell takes its room id from FishMgr, so it must come before enterRoom.
  sendLeaveRoom();
  UserData::getInstance().lastRoomCard = hallCard;
  SceneMgr::getInstance().enterRoom(roomId);
}

// The player has not shot for long, or the time of a sea map is over.
void RoomExit::dealDeskSIAutoLeave(const mtDeskSIAutoLeave& leave) {
  // Both results mean that time is up. With ucHasValue the text names the amount without its sign,
  // so -500 reads as 500; other results are put down to not shooting.
  const bool isTimeOver = leave.sResult == FAIL_DESK_TIME_REFRESH || leave.sResult == FAIL_DESK_NO_TIME;
  const std::string text = !isTimeOver ? texts::get("KICK_OFF_NONE_SHOT")
                           : leave.ucHasValue
                               ? texts::get("SEAMAP2_AUTO_LEAVE", std::to_string(std::abs(leave.iValue)))
                               : texts::get("SEAMAP1_AUTO_LEAVE");
  SceneMgr::getInstance().sendAway(text);
}
