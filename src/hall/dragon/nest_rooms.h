// The list of the dragon nest's rooms. One of them is selected: its desks are shown.
#pragma once

#include "net/protocol/dragon_nest.h"
#include "ui/kit/list_filler.h"

class BaseView;
class NestDesks;

class NestRooms {
 public:
  NestRooms(BaseView& hall, NestDesks& desks);

  void take(engine::Node* layout);               // with the list; it is empty until `show`
  void show(const mtPtclDragonHall_resp& hall);  // selects the first room

 private:
  void press(int roomId);
  void select(int roomId);

  NestDesks& desks_;
  ListFiller rows_{ListFiller::kAtOnce};
};
