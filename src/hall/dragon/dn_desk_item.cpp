/*
 * Fills a copy of the list's template cell with one desk's numbers and, on demand, enters the room
 * at that desk. The copy comes first, since updateDeskInfo writes into the widgets it brings and
 * stores the ids needed for entry.
 */
#include "hall/dragon/dn_desk_item.h"

#include "core/format.h"
#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "hall/dragon/nest_rules.h"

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
  // The place in the list travels through the shared UserData, not as an argument, and is stored
  // before the entry begins.
  UserData::getInstance().roomNumber = position_;
  SceneMgr::getInstance().enterRoom(roomId_, deskId_);
}
