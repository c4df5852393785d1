// The list of the dragon nest's rooms. One of them is selected: its desks are shown.
#pragma once

#include "net/protocol/dragon_nest.h"
#include "ui/kit/list_filler.h"

class NestRooms {
 public:
  void take(engine::Node* layout);               // with the list; it is empty until `show`
  void show(const mtPtclDragonHall_resp& hall);  // selects the first room

  void select(int roomId);
  int selected() const { return selected_; }

 private:
  ListFiller rows_{ListFiller::kAtOnce};
  int selected_ = 0;  // room id
};
