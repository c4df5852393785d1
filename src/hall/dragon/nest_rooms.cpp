/*
 * Lists the rooms that the hall's reply names and marks the selected one. A press, or a new reply
 * from the hall, moves the mark and has NestDesks show that room's desks; which room is current is
 * known to NestDesks alone.
 */
#include "hall/dragon/nest_rooms.h"

#include "core/format.h"
#include "engine/named_nodes.h"
#include "hall/dragon/nest_desks.h"
#include "hall/dragon/nest_player.h"
#include "ui/base_view.h"
#include "ui/kit/widget_values.h"

namespace {

void showRoom(engine::Node* row, int roomId, int state) {
  // The tag carries the room's id: press gets it from the button, and select compares it to find
  // the row to mark.
  if (auto* button = row->find("Image_SelectRoom")) button->setTag(roomId);
  widgets::setNumber(row, "Text_Desc", roomId);
  showNestPicture(row, "Image_Flag", formatText("dn_hall_room_state_%d.png", state));
}

}  // namespace

NestRooms::NestRooms(BaseView& hall, NestDesks& desks) : desks_(desks) {
  hall.buttons({{"Image_SelectRoom", BaseView::kPressSound,
                 [this](const engine::Widget& room) { press(room.tag()); }}});
}

void NestRooms::take(engine::Node* layout) {
  rows_.take(layout, "ListView_SelectRoom");
}

void NestRooms::show(const mtPtclDragonHall_resp& hall) {
  const engine::List* list = rows_.list();
  if (!list || hall.ucValidRoomNum == 0) return;
  // Rows are built anew only when their number changes; otherwise the same rows just get new
  // values.
  if (list->count() != hall.ucValidRoomNum) rows_.fill(hall.ucValidRoomNum, [](engine::Node&, int) {});
  for (int i = 0; i < list->count(); ++i) showRoom(list->item(i), hall.pucRoomId[i], hall.pucRoomState[i]);
  select(hall.pucRoomId[0]);
  // The player hasn't chosen this room himself, so its desks are fetched without the wait layer,
  // unlike in press.
  desks_.showRoom(hall.pucRoomId[0], false);
}

void NestRooms::press(int roomId) {
  // A press on the current room does nothing while its desks are shown, but asks again if there
  // are none.
  if (roomId == desks_.room() && !desks_.isEmpty()) return;
  select(roomId);
  desks_.showRoom(roomId, true);
}

void NestRooms::select(int roomId) {
  const engine::List* list = rows_.list();
  for (int i = 0; list && i < list->count(); ++i) {
    const engine::Node* button = list->item(i)->find("Image_SelectRoom");
    engine::setVisible(list->item(i), "Image_TouchRoom", button && button->tag() == roomId);
  }
}
