// Joining a competition, and what happens until it begins.
#include <cstring>

#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/texts.h"
#include "engine/timers.h"
#include "hall/gold/gdh_exc_goods.h"
#include "hall/gold/gdh_pk_ui.h"
#include "hall/main/hall_doors.h"

namespace rooms = competition_rooms;

namespace {

enum : int { kJoin = 36, kLeave = 38, kConfirm = 139 };
enum : int {
  kJoinReply = 0x8024,
  kLeaveReply = 0x8026,
  kConfirmReply = 0x808B,
  kUsersPush = 0x9025,
  kStartPush = 0x9029,
  kCancelPush = 0x902A,
};
enum : int {
  kTooFewGoods = -8,
  kAlreadyJoined = -41,
  kNotOpenNow = -47,
  kVipTooLow = -64,
  kVipTooLowForRoom = -174
};

std::string nameOf(const mtPtclCompUserLite& user) {
  return {user.pcUserNick, strnlen(user.pcUserNick, sizeof user.pcUserNick)};
}

}  // namespace

void GDHPkUI::listenToServer() {
  onReply<mtPtclCompJoin_resp>(kJoinReply, [this](const auto& reply) { dealJoin(reply); });
  onReply<mtPtclCompJoin_resp>(kLeaveReply, [this](const auto& reply) {
    leaving_ = false;
    if (reply.sResult != 1) showFailure(reply.sResult);
  });
  onSuccess<mtPtclCompRequestToVerify_resp>(kConfirmReply, [](const auto&) {});
  onReply<mtPtclCompUserNum_broadcast>(kUsersPush, [this](const auto& push) { dealUserNum(push); });
  onPush<mtPtclCompUserNum_broadcast>(kStartPush, [this](const auto&) { dealStart(); });
  onPush<mtPtclCompUserNum_broadcast>(kCancelPush, [this](const auto&) { closeMatchingUI(); });
}

void GDHPkUI::sendPtclCompJoin(std::uint32_t number) {
  leaving_ = false;
  request(kJoin, mtPtclCompJoin_invoke{number, static_cast<std::uint8_t>(roomId_), custom_});
}

void GDHPkUI::sendPtclCompLeave() {
  const int roomId = UserData::getInstance().competitionRoomId;
  leaving_ = true;
  request(kLeave, mtPtclCompJoin_invoke{1, static_cast<std::uint8_t>(roomId), 0});
  closeMatchingUI();
}

void GDHPkUI::sendCompRequestToVerify() {
  request(kConfirm);
}

void GDHPkUI::confirmCompJoin() {
  const mtCompInfo room = selectedRoom();
  if (mayJoin(room)) sendPtclCompJoin(room.uiMatchId);
}

void GDHPkUI::confirmCreateRoom() {
  if (!mayJoin(selectedRoom())) return;
  creator_ = true;
  sendPtclCompJoin(0);
}

bool GDHPkUI::mayJoin(const mtCompInfo& room) {
  constexpr int kClosed = 122, kLowVip = 174;
  const UserData& user = UserData::getInstance();
  int vipLevel = 0, toTheNext = 0;
  user.getVipLevel(vipLevel, toTheNext);
  if (room.ucIsOpen == 0) {
    showFailure(-kClosed);
  } else if (vipLevel < room.ucVipMin) {
    showFailure(-kLowVip);
  } else if (user.getPropNum(room.kJoinCost.usType) < room.kJoinCost.uiNum) {
    showNotice(texts::get("GDH_JOIN_NO_PROP"), [this] { openExchange(); });
  } else {
    return true;
  }
  return false;
}

void GDHPkUI::openExchange() {
  showPop(GDHExcGoods::create());
}

// 0 would open a room, and be paid for.
void GDHPkUI::joinByNumber(std::uint32_t number) {
  mtPtclGetCompInfo_resp joined;
  if (number == 0) {
    search_.clear();
    showNotice(texts::get("GDH_CUSTOM_SEARCH_ROOM_FAIL"));
  } else if (hall_.getCustomCompIsContinue(number, joined)) {
    hall_.noteEntry(joined.ucRoomId, joined.uiMatchId);
    enterRoom();
  } else {
    creator_ = false;
    sendPtclCompJoin(number);
  }
}

void GDHPkUI::dealJoin(const mtPtclCompJoin_resp& reply) {
  search_.clear();
  if (reply.sResult == 1)
    hall_.noteEntry(reply.ucRoomId, reply.uiMatchId);
  else
    refused(reply.sResult);
}

void GDHPkUI::refused(int result) {
  if (result == kAlreadyJoined) {
    if (!custom_) return;
    hall_.noteEntry(record_.ucRoomId, record_.uiMatchId);
    return showNotice(texts::get("GDH_CUSTOM_JOIN_REPEAT", record_.uiMatchId));
  }
  if (result == kNotOpenNow)
    return showNotice(
        texts::get("LCOMPROOM_TIME_ERR", "\n", HallDoors::stringToString(rooms::kDuelSpace) + "\n"));
  if (result == kTooFewGoods)
    return showNotice(search_.isOpen() ? texts::get("GDH_JOIN_NO_PROP") : texts::failure(result),
                      [this] { openExchange(); });
  const bool isPlain = !search_.isOpen() || result == kVipTooLow || result == kVipTooLowForRoom;
  showNotice(isPlain ? texts::failure(result) : texts::get("GDH_CUSTOM_SEARCH_ROOM_FAIL"));
}

void GDHPkUI::dealUserNum(const mtPtclCompUserNum_broadcast& push) {
  if (push.usUserNum == 0 || leaving_) return;
  const int roomId = custom_ ? push.ucRoomId : roomId_;
  const PkDzModeType mode = rooms::getModeType(roomId);
  auto panel = matching_.lock();
  if (!panel) panel = showMatchingUI(mode, rooms::getRankLevel(roomId));
  if (!panel) return;
  if (mode == kPoker) panel->setPokerUserNum(push.usUserNum);
  if (mode == kDuel) showSeats(*panel, push);
}

std::shared_ptr<GDHPkMatching> GDHPkUI::showMatchingUI(PkDzModeType mode, PkRankLevel tier) {
  const auto panel = GDHPkMatching::create(mode, tier, custom_, creator_);
  if (!panel) return nullptr;
  panel->leave = [this] { sendPtclCompLeave(); };
  panel->confirm = [this] { sendCompRequestToVerify(); };
  panel->countedDown = [this] { enterRoom(); };
  matching_ = panel;
  showPop(panel, false);
  if (!custom_ && mode == kPoker) panel->setPokerMatchingWaitingTip();
  if (!custom_ && mode == kDuel) {
    panel->setTimerRatio(1, 1);
    panel->startMatchingTimer();
  }
  return panel;
}

// The player himself sits on the first seat.
void GDHPkUI::showSeats(GDHPkMatching& panel, const mtPtclCompUserNum_broadcast& push) {
  const int own = push.kUser[0].iUserId == UserData::getInstance().userId ? 0 : 1;
  for (const int seat : {1, 2}) {
    const mtPtclCompUserLite& user = push.kUser[seat == 1 ? own : 1 - own];
    panel.setUserSignInfo(seat, user.sHeadIconId, nameOf(user));
  }
}

void GDHPkUI::dealStart() {
  constexpr double kCountdown = 3, kPause = 2;  // seconds
  const auto panel = matching_.lock();
  if (!panel) return;
  const PkDzModeType mode = rooms::getModeType(UserData::getInstance().competitionRoomId);
  if (mode == kKnockout) return;
  if (custom_) return enterRoom();
  if (mode == kDuel) {
    panel->stopMatchingTimer();
    panel->setTimerRatio(-1, kCountdown);
    panel->startMatchingTimer();
  } else {
    panel->setPokerMatchingXBtnVisible(false);
    panel->setPokerStartLoginRoomTip();
    engine::once(*panel, "DelayGDHPkUIDealCompStart", kPause, [this] { enterRoom(); });
  }
}

void GDHPkUI::closeMatchingUI() {
  if (const auto panel = matching_.lock()) panel->removeSelf();
  matching_.reset();
}

void GDHPkUI::enterRoom() {
  SceneMgr::getInstance().enterRoom(UserData::getInstance().competitionRoomId);
  closeMatchingUI();
}
