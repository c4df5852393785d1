// The desks of the selected room, two in a row: kept up to date, and the player's way to one of them. Before
// the first ones have come a hint stands in their place.
#pragma once

#include <memory>
#include <vector>

#include "net/protocol/ranks.h"
#include "ui/kit/list_filler.h"

class BaseView;
class DNDeskItem;

class NestDesks {
 public:
  explicit NestDesks(BaseView& hall);
  void take(engine::Node* layout);  // with list and hint

  // Asks for the desks of a room; `wait`: behind the wait layer.
  void showRoom(int roomId, bool wait);
  int room() const { return roomId_; }
  bool isEmpty() const { return desks_.empty(); }

 private:
  void sendGetDragonHallDeskList(bool wait);
  void dealDeskList(const mtPtclSelectionDeskList_resp& reply);
  void show(const mtPtclSelectionDeskList_resp& reply);
  void update(const mtPtclSelectionDeskList_resp& reply);
  void rebuild(const mtPtclSelectionDeskList_resp& reply);
  void fillRow(engine::Node& row, int index, const mtPtclSelectionDeskList_resp& reply);
  void clear();

  // What stands in the way is told to the player.
  void enter(const DNDeskItem* desk);
  bool mayEnter();
  std::shared_ptr<DNDeskItem> quickDesk() const;

  BaseView& hall_;
  int roomId_ = 0;
  ListFiller rows_{ListFiller::kAtOnce};
  std::weak_ptr<engine::Node> hint_;
  std::vector<std::weak_ptr<DNDeskItem>> desks_;
  int quickDesk_ = -1;  // index, for a player who doesn't choose; −1 when all are full
};
