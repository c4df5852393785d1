// Rooms in which the player chooses his desk: how full they are, and what each desk has in its pool.
#include <algorithm>
#include <span>
#include <string>

#include "core/player/user_data.h"
#include "engine/picture.h"
#include "engine/timers.h"
#include "hall/dragon/nest_desks.h"
#include "net/protocol/hall.h"
#include "net/transport/net_state.h"
#include "ui/kit/room_entry.h"
#include "ui/kit/window.h"

namespace {

constexpr double kPause = 20;  // seconds between two looks at rooms or desks
// The timer's name. Starting and cancelling must use the same one.
constexpr char kRefresh[] = "checkUpdateRoomInfo";

constexpr DeskKind kDesks{.request = 76,
                          .argument = 1,
                          .pause = kPause,
                          .waitsEachTime = true,
                          .list = "desk_listview",
                          .hint = "nodesk_tips",
                          .cells = {"desk_item_1", "desk_item_2"},
                          .widgets = {"deskno", "usernum", "numbar", nullptr, "caijinnum"}};

std::string loadOf(const mtSelectionItem& room) {
  constexpr const char* kLoads[] = {"flow", "busy", "crowd", "full"};
  // A load outside the table is shown as "flow". The result is only the stem of a picture's name,
  // to which showRoom() adds ".png" or "_s.png".
  return std::string("selectroom_") + kLoads[room.ucSelFlagA < std::size(kLoads) ? room.ucSelFlagA : 0];
}
std::string nameOf(const mtSelectionItem& room) {
  // Rooms 22 and 23 have names of their own; the others share the first.
  return std::string("selectroom_room_name_") + (room.ucRoomId == 22 ? "2" : room.ucRoomId == 23 ? "3" : "1");
}

class PopSelectRoom : public Window {
 public:
  PopSelectRoom() : Window({.openingSound = ""}) {}
  bool init() override;

 private:
  void askForData() override;
  void dealRooms(const mtPtclSelectionInfo_resp& reply);
  void showRoom(engine::Node& row, const mtSelectionItem& room) const;
  void select(int roomId);
  bool mayEnter(int roomId, int players);

  // The cast needs a count that isn't negative. rooms_ starts at 0, and dealRooms() stores only
  // replies with at least one room.
  std::span<const mtSelectionItem> rooms() const { return {rooms_.kItem, static_cast<size_t>(rooms_.iNum)}; }

  mtPtclSelectionInfo_resp rooms_{};
  // Rows have to be made at once, because dealRooms() fills them through a lambda that refers to
  // its reply, and that reference must not be used after the call.
  ListFiller rows_{ListFiller::kAtOnce};
  NestDesks desks_{*this, kDesks, [this](int roomId, int players) { return mayEnter(roomId, players); }};
};

bool PopSelectRoom::init() {
  engine::pictures::addSheet("room_choice.plist");
  if (!Window::init() || !setLayout("PopSelectRoom.csb") || !rows_.take(layout(), "room_listview"))
    return false;
  desks_.take(layout());
  buttons({
      {"selectroom_close", kCloseSound, [this] { close(); }},
      {"roomitem", kPressSound, [this](engine::Widget& room) { select(room.tag()); }},
  });
  onReply<mtPtclSelectionInfo_resp>([this](const auto& reply) { dealRooms(reply); });
  // When no seat was free, the numbers on show are out of date, so both the rooms and the desks of
  // the chosen room are fetched anew. Room 0 means that none is chosen yet.
  onReply<mtPtclCheckRoom_resp>([this](const auto& reply) {
    if (reply.sResult != FAIL_NO_SEAT || desks_.room() == 0) return;
    askForData();
    desks_.showRoom(desks_.room(), true);
  });
  return true;
}

// Each answer brings the next look; one that is lost with the connection is asked for again.
void PopSelectRoom::askForData() {
  // The timer is stopped before asking and started again in dealRooms(), so no second request goes
  // out while the first is waiting for its answer.
  engine::cancel(*this, kRefresh);
  dataOutdated();
  request(mtPtclSelectionInfo_invoke{1});
}

void PopSelectRoom::dealRooms(const mtPtclSelectionInfo_resp& reply) {
  dataArrived();
  // Without rooms in the reply, the last list stays on show.
  if (reply.iNum <= 0) return;
  rooms_ = reply;
  engine::List& list = *rows_.list();
  // If the number of rooms is unchanged, the existing rows are written over in place and the list
  // isn't built again.
  if (list.count() == reply.iNum)
    for (int i = 0; i < reply.iNum; ++i) showRoom(*list.item(i), reply.kItem[i]);
  else
    rows_.refresh(reply.iNum, [&](engine::Node& row, int index) { showRoom(row, reply.kItem[index]); });
  // The first tick with a connection asks again and thereby cancels this timer. Without a
  // connection it goes on ticking every 20 seconds until there is one.
  engine::every(*this, kRefresh, kPause, [this](double) {
    if (ServerSocket > 0) askForData();  // else nobody does anything here
  });
}

void PopSelectRoom::showRoom(engine::Node& row, const mtSelectionItem& room) const {
  // The row and the button inside it both carry the room's id: select() compares the row's tag,
  // and the handler of the press reads the button's.
  row.setTag(room.ucRoomId);
  engine::Node* const item = row.find("roomitem");
  if (!item) return;
  item->setTag(room.ucRoomId);
  widgets::setPicture(item, "hot_flag", loadOf(room) + ".png");
  widgets::setPicture(item, "room_name", nameOf(room) + ".png");
  widgets::setPicture(item, "select_bg/hot_flag", loadOf(room) + "_s.png");
  widgets::setPicture(item, "select_bg/room_name", nameOf(room) + "_s.png");
  // Taken from desks_, so the mark of the chosen room survives each new answer.
  engine::setVisible(item, "select_bg", room.ucRoomId == desks_.room());
}

// Pressing the chosen room again does something only while its list of desks is empty; then the
// desks are asked for once more.
void PopSelectRoom::select(int roomId) {
  if (roomId == desks_.room() && !desks_.isEmpty()) return;
  desks_.showRoom(roomId, true);
  for (int i = 0; i < rows_.list()->count(); ++i)
    engine::setVisible(rows_.list()->item(i), "roomitem/select_bg", rows_.list()->item(i)->tag() == roomId);
}

// Nothing is said of a room that is no longer offered.
bool PopSelectRoom::mayEnter(int roomId, int players) {
  constexpr int kSeats = 4;
  if (players >= kSeats) {
    showFailure(FAIL_NO_SEAT);
    return false;
  }
  const auto room = std::ranges::find(rooms(), roomId, &mtSelectionItem::ucRoomId);
  if (room == rooms().end()) return false;
  if (room_entry::refuse(*this, room_entry::check({room->uiGoldMin, room->ucGunLevelMin, room->ucVipMin})))
    return false;
  // Comes after all the refusals, so that the list goes on being refreshed when the player has to
  // stay.
  engine::cancel(*this, kRefresh);
  UserData::getInstance().enteredGunLevelMin = room->ucGunLevelMin;
  return true;
}

}  // namespace

std::shared_ptr<engine::Node> makePopSelectRoom() {
  return engine::make<PopSelectRoom>();
}
