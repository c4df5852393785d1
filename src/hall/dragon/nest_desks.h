// The desks of a room, two in a row: kept up to date, and the player's way to one of them. While there are
// none a hint stands in their place. The dragon nest has such desks, and the selection rooms have.
#pragma once

#include <array>
#include <functional>
#include <memory>
#include <vector>

#include "net/protocol/ranks.h"
#include "ui/kit/list_filler.h"

class BaseView;
class DNDeskItem;

struct DeskKind {
  int request;  // id; the records are the same for all
  std::uint8_t argument;
  double pause;        // seconds between two requests
  bool waitsEachTime;  // behind the wait layer, also when the player hasn't chosen the room just now
  const char *list, *hint;
  std::array<const char*, 2> cells;  // of a row
  struct Widgets {                   // of a cell; null: it has none
    const char *place, *players, *bar, *full, *pool;
  } widgets;
};

class NestDesks {
 public:
  // Whether he may sit down at a desk with so many players; what stands in the way is told to him.
  using MayEnter = std::function<bool(int roomId, int players)>;

  NestDesks(BaseView& view, const DeskKind& kind, MayEnter mayEnter);
  void take(engine::Node* layout);  // with list and hint

  // Asks for the desks of a room; `wait`: behind the wait layer.
  void showRoom(int roomId, bool wait);
  int room() const { return roomId_; }
  bool isEmpty() const { return desks_.empty(); }
  void enterQuickDesk();  // for a player who doesn't choose

 private:
  void sendGetDragonHallDeskList(bool wait);
  void dealDeskList(const mtPtclSelectionDeskList_resp& reply);
  void show(const mtPtclSelectionDeskList_resp& reply);
  void setRows(int count);
  void fillRow(engine::Node& row);
  void clear();
  void showList(bool on);  // or the hint

  void enter(const DNDeskItem* desk);

  BaseView& view_;
  const DeskKind& kind_;
  MayEnter mayEnter_;
  int roomId_ = 0;
  ListFiller rows_{ListFiller::kAtOnce};
  std::weak_ptr<engine::Node> hint_;
  std::vector<std::weak_ptr<DNDeskItem>> desks_;
  int quickDesk_ = -1;  // index; −1 when all are full
};
