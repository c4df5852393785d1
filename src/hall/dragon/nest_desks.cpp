#include "hall/dragon/nest_desks.h"

#include <array>

#include "core/format.h"
#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "engine/named_nodes.h"
#include "engine/timers.h"
#include "hall/dragon/nest_rules.h"
#include "ui/base_view.h"
#include "ui/kit/room_entry.h"

namespace act = engine::act;

// One desk, as it stands in the list.
class DNDeskItem : public engine::Image {
 public:
  // Looks as the template does. `position` is its place in the list, from 1; `players` are 0 to 4.
  static std::shared_ptr<DNDeskItem> create(const engine::Node& cell, int position, int roomId, int deskId,
                                            int players);
  void updateDeskInfo(int position, int roomId, int deskId, int players);

  void sendCheckLoginRoom() const;  // to the fishing room, at this desk

 private:
  int position_ = 0, roomId_ = 0, deskId_ = 0;
};

std::shared_ptr<DNDeskItem> DNDeskItem::create(const engine::Node& cell, int position, int roomId, int deskId,
                                               int players) {
  const auto desk = engine::make<DNDeskItem>();
  desk->copyFrom(cell);
  desk->updateDeskInfo(position, roomId, deskId, players);
  return desk;
}

void DNDeskItem::updateDeskInfo(int position, int roomId, int deskId, int players) {
  position_ = position;
  roomId_ = roomId;
  deskId_ = deskId;
  const bool isFull = players >= nest_rules::kSeats;
  engine::setText(this, "AtlasLabel_DeskID", std::to_string(position));
  engine::setText(this, "AtlasLabel_PlayerNum", formatText("%d/4", players));
  engine::setVisible(this, "Image_FullPlayer", isFull);
  if (auto* bar = find<engine::LoadingBar>("LoadingBar_PlayerPro")) {
    bar->setPercentage(static_cast<float>(players) * 100 / nest_rules::kSeats);
    bar->setVisible(!isFull);
  }
}

void DNDeskItem::sendCheckLoginRoom() const {
  UserData::getInstance().roomNumber = position_;
  SceneMgr::getInstance().enterRoom(roomId_, deskId_);
}

namespace {

constexpr int kDeskList = 81, kDeskListReply = 0x8051;  // their records are those of other desks too
constexpr char kRefresh[] = "checkUpdateDeskInfo";

constexpr int kDesksInRow = 2;
constexpr std::array kCells{"Image_SelectDesk_1", "Image_SelectDesk_2"};

// The three arrows of the hint light up one after the other.
constexpr int kBright = 255, kDim = 40;
constexpr std::array kArrows{"Sprite_arrow_1", "Sprite_arrow_2", "Sprite_arrow_3"};

std::vector<engine::Action> chase(size_t arrow) {
  constexpr double kStep = 0.3;  // seconds
  const auto fade = [](int opacity) { return act::fadeTo(kStep, opacity); };
  const engine::Action rest = act::wait(kStep);
  if (arrow == 0) return {fade(kDim), rest, fade(kBright)};
  if (arrow == 1) return {fade(kBright), fade(kDim), rest};
  return {rest, fade(kBright), fade(kDim)};
}

void showHint(engine::Node& hint, bool on) {
  hint.setVisible(on);
  for (size_t i = 0; i < kArrows.size(); ++i) {
    engine::Node* arrow = hint.find(kArrows[i]);
    if (!arrow) continue;
    arrow->stopActions();
    arrow->setOpacity(i == 0 ? kBright : kDim);
    if (on) arrow->run(act::forever(act::sequence(chase(i))));
  }
}

}  // namespace

NestDesks::NestDesks(BaseView& hall) : hall_(hall) {
  const auto enterDesk = [this](engine::Widget& desk) { enter(dynamic_cast<DNDeskItem*>(&desk)); };
  hall.buttons({
      {kCells[0], BaseView::kPressSound, enterDesk},
      {kCells[1], BaseView::kPressSound, enterDesk},
      {"Image_Quick", BaseView::kPressSound, [this] { enter(quickDesk().get()); }},
  });
  // The wait layer may be that of a window: only who has chosen a room waits for its desks.
  hall.onPush<mtPtclSelectionDeskList_resp>(kDeskListReply,
                                            [this](const auto& reply) { dealDeskList(reply); });
}

void NestDesks::take(engine::Node* layout) {
  rows_.take(layout, "ListView_SelectDesk");
  hint_ = engine::weak(engine::find(layout, "Sprite_Tips"));
  if (const auto hint = hint_.lock()) showHint(*hint, true);
  if (auto* list = rows_.list()) list->setVisible(false);
}

void NestDesks::showRoom(int roomId, bool wait) {
  if (roomId != roomId_) clear();
  roomId_ = roomId;
  sendGetDragonHallDeskList(wait);
}

// Again and again, answered or not, until the server refuses.
void NestDesks::sendGetDragonHallDeskList(bool wait) {
  constexpr double kPause = 10;  // seconds
  engine::once(hall_, kRefresh, kPause, [this] { sendGetDragonHallDeskList(false); });
  const mtPtclSelectionDeskList_invoke request{static_cast<std::uint8_t>(roomId_), 0};
  wait ? hall_.request(kDeskList, request) : SceneMgr::getInstance().send(kDeskList, request);
}

void NestDesks::dealDeskList(const mtPtclSelectionDeskList_resp& reply) {
  if (reply.sResult != 1) {
    engine::cancel(hall_, kRefresh);
    return hall_.showFailure(reply.sResult);
  }
  if (reply.ucRoomId == roomId_) show(reply);
}

void NestDesks::show(const mtPtclSelectionDeskList_resp& reply) {
  if (reply.ucNum == 0 || !rows_.list()) return;
  const bool hasFullRows = desks_.size() % kDesksInRow == 0;
  reply.ucNum == desks_.size() && hasFullRows ? update(reply) : rebuild(reply);
  quickDesk_ = nest_rules::quickestDesk({reply.pucUserCnt, reply.ucNum});
}

void NestDesks::update(const mtPtclSelectionDeskList_resp& reply) {
  for (int i = 0; i < reply.ucNum; ++i)
    if (const auto desk = desks_[i].lock())
      desk->updateDeskInfo(i + 1, reply.ucRoomId, reply.puiDeskId[i], reply.pucUserCnt[i]);
}

void NestDesks::rebuild(const mtPtclSelectionDeskList_resp& reply) {
  if (const auto hint = hint_.lock()) showHint(*hint, false);
  engine::List& list = *rows_.list();
  list.setVisible(true);
  const float seen = list.percentage();
  clear();
  rows_.fill((reply.ucNum + 1) / kDesksInRow,
             [&](engine::Node& row, int index) { fillRow(row, index, reply); });
  list.jumpTo(seen);
}

// The cells of the template give way to desks.
void NestDesks::fillRow(engine::Node& row, int index, const mtPtclSelectionDeskList_resp& reply) {
  for (int i = 0, at = index * kDesksInRow; i < kDesksInRow; ++i, ++at) {
    engine::Node* cell = row.child(kCells[i]);
    if (!cell) continue;
    if (at < reply.ucNum) {
      const auto desk =
          DNDeskItem::create(*cell, at + 1, reply.ucRoomId, reply.puiDeskId[at], reply.pucUserCnt[at]);
      row.add(desk);
      desks_.push_back(desk);
    }
    row.removeChild(*cell);
  }
}

void NestDesks::clear() {
  rows_.clear();
  desks_.clear();
  quickDesk_ = -1;
}

std::shared_ptr<DNDeskItem> NestDesks::quickDesk() const {
  const bool isThere = quickDesk_ >= 0 && quickDesk_ < static_cast<int>(desks_.size());
  return isThere ? desks_[quickDesk_].lock() : nullptr;
}

void NestDesks::enter(const DNDeskItem* desk) {
  if (!desk || !mayEnter()) return;
  engine::cancel(hall_, kRefresh);
  desk->sendCheckLoginRoom();
}

bool NestDesks::mayEnter() {
  constexpr int kClosed = -122;
  const mtRoomInfo room = UserData::getInstance().getRoomInfoByRoomId(roomId_);
  if (room.ucIsOpen)
    return !room_entry::refuse(hall_, room_entry::check({room.uiGoldMin, room.ucGunLevelMin}));
  hall_.showFailure(kClosed);
  return false;
}
