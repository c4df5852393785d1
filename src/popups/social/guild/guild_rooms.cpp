/*
 * Lists the desks of the guild and lets the player join one or open another. A press only marks
 * the panel as wanted and asks for the rooms; the panel opens when the answer arrives. While it is
 * open, a timer asks again every 60 seconds or so. Joining and creating both go through obstacle,
 * and a created room is entered from the server's reply.
 */
#include "popups/social/guild/guild_rooms.h"

#include <string>
#include <vector>

#include "core/format.h"
#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/texts.h"
#include "engine/timers.h"
#include "ui/kit/widget_values.h"

namespace {

constexpr int kOrdinary = 26, kDragonNest = 27;  // rooms
constexpr char kRefresh[] = "ScheduleOnce_UpdateGuRoomInfo";

}  // namespace

// Those of the dragon nest are entered from its hall alone.
const char* GuildRooms::obstacle(int scene, int roomId) {
  // The scene is tested first, so from elsewhere both rooms give the general text. From the main
  // hall, room 26 gives an empty key and room 27 its own text; from the dragon nest's hall both
  // are open.
  if (scene != kMainHall && scene != kDragonNestHall) return "GUILD_ROOM_ENTER_TIPS";
  return roomId == kDragonNest && scene == kMainHall ? "GUILD_CREATE_ROOM_YRCX" : "";
}

GuildRooms::GuildRooms(GuildParts& parts) : parts_(parts), panel_(parts.view), createDialog_(parts.view) {
  const char *const press = BaseView::kPressSound, *const close = BaseView::kCloseSound;
  parts.view.buttons({
      {"Image_BtnGuildRoom", press,
       [this] {
         // Set before asking, because an answer that nobody wants is dropped.
         isWanted_ = true;
         sendGURoomRefresh();
       }},
      {"Image_GuildRoomsX", close, [this] { closeGuildRoom(); }},
      {"Image_GuRoomItem", press,
       [this](engine::Widget& row) {
         // A row that holds no room gives null here, and the press does nothing.
         if (const auto* const room = std::any_cast<mtGURoomItem>(&row.user))
           enter(room->ucRoomId, room->uiDeskId);
       }},
      {"Image_GuildCreateRoom", press,
       [this] {
         if (!createDialog_.isOpen()) createDialog_.open("PopGuildCreateRoom.csb");
       }},
      {"Image_GuildCreateRoomX", close, [this] { createDialog_.close(); }},
      {"Image_BtnCreateYrbzRoom", press, [this] { create(kOrdinary); }},
      {"Image_BtnCreateYrcxRoom", press, [this] { create(kDragonNest); }},
  });
  parts.view.overhear<mtPtclGURoomList_resp>([this](const auto& reply) { dealGURoomRefresh(reply); });
  parts.view.onSuccess<mtPtclGURoomCreate_resp>(
      [this](const auto& reply) { enter(reply.ucRoomId, reply.uiDeskId); });
}

void GuildRooms::memberGone() {
  // A request may still be under way; with this set, its failure is passed over in silence.
  hasLeft_ = true;
  isWanted_ = false;
  engine::cancel(parts_.view, kRefresh);
}

void GuildRooms::sendGURoomRefresh() {
  // Set before the request, so one lost answer doesn't end the refreshing. With the panel still
  // closed there is no timer yet; the first answer starts it.
  if (panel_.isOpen()) refreshLater();  // also when no answer comes
  SceneMgr::getInstance().send(Request::guildRoomList);
}

void GuildRooms::refreshLater() {
  constexpr double kPause = 60;  // seconds
  engine::once(parts_.view, kRefresh, kPause, [this] { sendGURoomRefresh(); });
}

void GuildRooms::dealGURoomRefresh(const mtPtclGURoomList_resp& reply) {
  // A failure stops the timer. When the guild doesn't exist any more, the membership is ended
  // before the message is shown.
  if (reply.sResult != OK) {
    engine::cancel(parts_.view, kRefresh);
    if (hasLeft_) return;
    if (reply.sResult == FAIL_GU_NAME_NOEXIST) endMembership();
    return parts_.view.showFailure(reply.sResult);
  }
  // Meanwhile he may have closed the panel, or opened something else.
  if (!panel_.isOpen() && parts_.view.getNowHasPops()) isWanted_ = false;
  // closeGuildRoom clears the flag, so an answer that comes late doesn't open the panel again.
  if (!isWanted_) return;
  // Only the first answer opens the panel and takes its list; later ones refill the rows.
  if (!panel_.isOpen()) rows_.take(panel_.open("PopGuildRoms.csb"), "ListView_GuildRooms");
  loadRoomList(reply);
  refreshLater();
}

void GuildRooms::loadRoomList(const mtPtclGURoomList_resp& reply) {
  engine::setVisible(panel_.node(), "ListView_GuildRooms", reply.ucRoomCnt != 0);
  engine::setVisible(panel_.node(), "Image_RoomsNone", reply.ucRoomCnt == 0);
  // Copied out of the reply, so that rows can be filled after this handler has returned.
  const std::vector<mtGURoomItem> rooms(reply.kRoom, reply.kRoom + reply.ucRoomCnt);
  rows_.refresh(reply.ucRoomCnt, [this, rooms](engine::Node& row, int index) {
    fillRow(row, rooms[static_cast<size_t>(index)]);
  });
}

// Members whom the list doesn't know yet are counted, not named.
void GuildRooms::fillRow(engine::Node& row, const mtGURoomItem& room) const {
  // The whole room is kept in the row, as exactly the type that the press handler asks for.
  row.user = room;
  engine::setVisible(&row, "Image_Ico", room.ucRoomId == kOrdinary || room.ucRoomId == kDragonNest);
  widgets::setPicture(&row, "Image_Ico",
                      room.ucRoomId == kDragonNest ? "guild_pannel_yrcx.png" : "guild_pannel_yrbz.png");
  engine::setText(&row, "Text_JoinNum", formatText("%d/4", room.ucCnt));
  // Counts the members shown, not the seats. With ids 0, 12, 0, 15, both known, 12 gets place 0
  // and 15 gets place 1. The name is formatted before the increment, so picture and name carry the
  // same number.
  int place = 0;
  for (const std::int32_t id : room.piUserId) {
    const mtGUMemItem member = parts_.guild.memberOf(id);
    if (id == 0 || member.iUserId == 0) continue;
    const std::string name = formatText("Text_GuildName_%d", place);
    engine::setVisible(&row, formatText("Image_UserIco_%d", place++), true);
    engine::setVisible(&row, name, true);
    widgets::setLine(&row, name, member.pcNickName);
  }
}

void GuildRooms::closeGuildRoom() {
  // Both are needed: the flag stops an answer under way, the cancelling stops the next request.
  isWanted_ = false;
  engine::cancel(parts_.view, kRefresh);
  panel_.close();
}

void GuildRooms::enter(int roomId, std::uint32_t deskId) {
  SceneMgr& mgr = SceneMgr::getInstance();
  if (const std::string why = obstacle(mgr.getCurSceneType(), roomId); !why.empty())
    return parts_.view.showNotice(texts::get(why));
  UserData& user = UserData::getInstance();
  // Stored before the room is entered, while the room's id is at hand.
  user.enteredGunLevelMin = user.getRoomMinGunLevel(roomId);
  mgr.enterRoom(roomId, static_cast<int>(deskId));
}

void GuildRooms::create(int roomId) {
  if (const std::string why = obstacle(SceneMgr::getInstance().getCurSceneType(), roomId); !why.empty())
    return parts_.view.showNotice(texts::get(why));
  // Only asks for the room. The reply leads to enter, which checks the obstacle again, as the
  // player may have changed scenes by then.
  parts_.view.request(mtPtclGURoomCreate_invoke{static_cast<std::uint8_t>(roomId)});
}
