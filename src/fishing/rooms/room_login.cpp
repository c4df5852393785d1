/*
 * Takes the player from loaded pictures to a seat. When RoomLoading is ready, enter resets the
 * parts, builds the layout and sends the login. The reply is accepted, refused, followed into
 * another room, or answered with a farewell and a new login. After accept, the first state of the
 * sea has the parts load and brush and removes the loading layer; later states are just passed on.
 */
#include "fishing/rooms/room_login.h"

#include <algorithm>
#include <array>
#include <string>
#include <utility>

#include "core/md5.h"
#include "core/player/user_data.h"
#include "core/resource_mgr.h"
#include "core/scene/scene_mgr.h"
#include "core/session.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"
#include "engine/files.h"
#include "engine/layout.h"
#include "engine/settings.h"
#include "fishing/world/bullets/bullet.h"
#include "fishing/world/desk_command.h"
#include "fishing/world/fish_mgr.h"
#include "fishing/world/marks.h"
#include "fishing/world/room.h"

namespace {

constexpr char kStateCode[] = "GANE_STATE_CODE";
constexpr int kDragonNest = 25;  // a room

CMD5::Digest digestOf(const std::string& file) {
  // The digest covers the text before the first zero byte, or the whole text if there is none.
  const std::string text = engine::files::read(file);
  return CMD5(std::string_view(text).substr(0, text.find('\0'))).digest();
}

mtPtclLoginRoom_body loginBody() {
  const UserData& user = UserData::getInstance();
  const FishData& tables = FishData::getInstance();
  mtPtclLoginRoom_body body{.sRoomId = static_cast<std::int16_t>(user.roomId),
                            .usHallCfgVer = user.roomConfigVersion,
                            .uiDeskId = static_cast<std::uint32_t>(user.deskId),
                            .iUnionId = user.unionId};
  const std::string timeline = tables.getTimeLineConfig(tables.getRoomTimeLineId(user.roomId));
  // The order is part of the message: the digest of file i goes to place i. The second file
  // depends on the room.
  const std::array<std::string, 7> files{"100.dat", timeline, "300.dat", "a.dat", "b.dat", "c.dat", "d.dat"};
  for (std::size_t i = 0; i < files.size(); ++i)
    std::ranges::copy(digestOf(files[i]), std::begin(body.pcDataMd5[i]));
  return body;
}

bool isForOtherDesk() {
  return session().chosenDeskId != 0 && session().chosenDeskId != session().seatedDeskId;
}
// His farewell has not arrived yet, or he was cut off and has now chosen another table. A fight goes on.
bool hasLeft(const mtPtclLoginRoom_resp& login) {
  const bool isHere = login.sRoomId == UserData::getInstance().roomId;
  // This limits just the change of table. A room that he has left counts as left even where
  // dragons are fought.
  const bool mayChange = session().seatedDeskId != 0 && !FishMgr::getInstance().roomRules().fightsDragons;
  return login.sResult == FAIL_ENTER_ROOM_ALREADY &&
         (login.sRoomId == session().leftRoomId || (isHere && mayChange && isForOtherDesk()));
}
// Who is seated still goes on in his old room, whichever he has chosen now; but not in the nest.
bool isOtherNest(const mtPtclLoginRoom_resp& login) {
  return login.sResult == FAIL_ENTER_ROOM_ALREADY && login.sRoomId == kDragonNest &&
         UserData::getInstance().roomId != kDragonNest;
}
// The seat must be below kSeats, as accept hands it on to the seats. A fresh login must be for the
// chosen room; an old seat may be in another.
bool isForThisRoom(const mtPtclLoginRoom_resp& login) {
  const bool isChosen = login.sRoomId == UserData::getInstance().roomId;
  return login.ucSeatId < kSeats && (isChosen || login.sResult == FAIL_ENTER_ROOM_ALREADY);
}
// Else the room in which he is seated looks different, and is built first.
bool isOfThisKind(const mtPtclLoginRoom_resp& login) {
  return roomTypeOf(login.sRoomId) == FishMgr::getInstance().getRoomType();
}

// Who goes on at his old table reads its number, not that of the one that he has chosen now; and nobody that of one
// that was full, so that the server has given him another.
void noteDesk(const mtPtclLoginRoom_resp& login) {
  Session& now = session();
  int& number = UserData::getInstance().roomNumber;
  if (login.sResult == OK) {
    if (now.chosenDeskId != 0 && UserData::getInstance().deskId != now.chosenDeskId) number = 0;
    // This keeps the choice, not the desk the server gave. Having come in with 12, he changes
    // tables by choosing 30, but not by choosing 12 again.
    now.seatedDeskId = now.chosenDeskId;
    now.seatedNumber = number;
  } else if (roomTypeOf(login.sRoomId) == RoomType::desk) {
    number = now.seatedNumber;
  }
}

}  // namespace

RoomLogin::RoomLogin(RoomFrame& frame, NetWaits& waits, Seats& seats, SeaState& sea, RoomLoading& loading,
                     RoomRestore& restore)
    : RoomPart(frame), waits_(waits), seats_(seats), loading_(loading), restore_(restore) {
  loading_.ready = [this] { enter(); };
  sea.came = [this] { takeUpSea(); };
  view().onReply<mtPtclLoginRoom_resp>([this](const auto& login) { dealPtclLoginRoom(login); });
}

void RoomLogin::enter() {
  if (frame_.isSentAway) return;
  view().removeAllFirstPop(true);
  view().removeAllSecondPop(true);
  frame_.isLoggedIn = frame_.isMatchOver = frame_.isWidgetPressed = false;
  worldMarks().g_PaoIsLevelUpGivenGold = 0;
  // The parts forget the last visit before they build. A menu still marked as open, for example,
  // would fold at the next brush instead of sliding out.
  frame_.tell(&RoomPart::reset);
  if (loadLayout()) return sendLoginRoom();
  ResourceMgr::getInstance().postResException("room_direct_to_hall", 5000, "FishAlternateCsbIsNull");
  room().inRoomSwitchToHall();
}

bool RoomLogin::loadLayout() {
  constexpr int kBuilt = 19;
  if (frame_.layout) frame_.layout->removeSelf();
  frame_.layout = engine::layouts::load(ResourceMgr::getInstance().getCsbName(frame_.kind.layout));
  // A layout without children is treated like one that failed to load, and enter then sends the
  // player to a hall.
  if (frame_.layout && frame_.layout->children().empty())
    frame_.layout = nullptr;  // it stands for a missing one
  if (!frame_.layout) return false;
  view().add(frame_.layout);
  engine::settings::setInt(kStateCode, kBuilt);
  frame_.tell(&RoomPart::build, *frame_.layout);
  return true;
}

void RoomLogin::sendLoginRoom() {
  // Coming back to the same room without another choice of table withdraws the farewell; otherwise
  // hasLeft would take his old seat for one to give up.
  int& left = session().leftRoomId;
  if (left == UserData::getInstance().roomId && !isForOtherDesk()) left = 0;  // he may have paid for his seat
  SceneMgr::getInstance().send(loginBody());
  waits_.showLoadWaitPtcl();
}

void RoomLogin::dealPtclLoginRoom(const mtPtclLoginRoom_resp& login) {
  waits_.hideLoadNetTips();
  if (!loading_.isLoaded()) return;  // the player was away meanwhile: it loads anew, and then asks again
  // This must come before the test for a seat, which would accept the same result and put him back
  // at the old table.
  if (hasLeft(login)) return leaveAgain(login);
  const bool isSeated = login.sResult == OK || login.sResult == FAIL_ENTER_ROOM_ALREADY;
  if (!isSeated || isOtherNest(login)) return refuse(login);
  if (isForThisRoom(login))
    return isOfThisKind(login) ? accept(login) : SceneMgr::getInstance().enterRoom(login.sRoomId);
  // Reached with a seat number out of range, or a fresh login for a room that was not chosen.
  ResourceMgr::getInstance().postResException("room_direct_to_hall", 5003, "DealPtclLoginRoom");
  room().inRoomSwitchToHall();
}

// Once: then he goes on there.
void RoomLogin::leaveAgain(const mtPtclLoginRoom_resp& login) {
  session().g_norFishingToComp = 0;  // his old desk is to hear this
  // The exchange clears the torpedo, so its cancelling is sent once, and before the farewell,
  // while the old seat still stands.
  if (const int torpedo = std::exchange(session().leftTorpedo, 0))
    desk::send(mtDeskCIFishSkill{
        .ucSeatId = login.ucSeatId, .usSkillId = static_cast<std::uint16_t>(torpedo), .ucIsCancel = 1});
  // With these at zero hasLeft no longer holds, so if the server still seats him, the next reply
  // is accepted instead of starting another round.
  session().leftRoomId = session().seatedDeskId = session().seatedNumber = 0;
  SceneMgr::getInstance().send(mtPtclLeaveRoom_body{login.sRoomId});
  sendLoginRoom();
}

void RoomLogin::accept(const mtPtclLoginRoom_resp& login) {
  session().leftRoomId = 0;
  noteDesk(login);
  session().g_enterRoomProgress = kNotEntering;
  session().g_norFishingToComp = 0;
  SceneMgr::getInstance().setReconnectHall(0);
  // Someone who goes on in his old room may have chosen another; from here on the old one counts.
  UserData::getInstance().roomId = login.sRoomId;
  // Room 3 is stored as 103, in place of the number that loadLayout wrote.
  engine::settings::setInt(kStateCode, login.sRoomId + 100);
  // Makes the next state of the sea the first one for takeUpSea.
  worldMarks().g_EnterRoomInitUI = 0;
  if (login.sResult == FAIL_ENTER_ROOM_ALREADY) restore_.sendRestore();
  seats_.loginRoomSetData(login);
  seats_.loginRoomSelfPos();
  Bullet::setBulletId(1);
  restore_.askForAll(false);
  frame_.isLoggedIn = true;
  frame_.tell(&RoomPart::loggedIn, login);
  loading_.answered();
  // The wait for the login ended with its reply; this second one ends in takeUpSea.
  waits_.showLoadWaitPtcl();  // for the sea
  view().updateUserInfo();
}

void RoomLogin::refuse(const mtPtclLoginRoom_resp& login) {
  SceneMgr& server = SceneMgr::getInstance();
  if (login.sResult == FAIL_SERVER_MAINTENACE) return server.sendAway(login.pcNotice, login.sResult);
  view().removeLoading();
  // This result gets here through isOtherNest alone; other old seats are accepted, left or
  // followed.
  if (login.sResult == FAIL_ENTER_ROOM_ALREADY) return server.sendAway(texts::get("DN_LROOM_OTHER_TIP"));
  server.sendAway(texts::failure(login.sResult), login.sResult);
}

void RoomLogin::takeUpSea() {
  waits_.hideLoadNetTips();
  // The counter is read before it grows, so the block runs for the first state after a login. All
  // parts load before any of them brushes.
  if (worldMarks().g_EnterRoomInitUI++ == 0) {
    frame_.tell(&RoomPart::load);
    frame_.tell(&RoomPart::brush);
    view().removeLoading();
  }
  frame_.tell(&RoomPart::seaCame);
}
