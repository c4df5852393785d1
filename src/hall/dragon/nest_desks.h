// The desks of the selected room, two in a row. Before the first ones have come a hint stands in their place.
#pragma once

#include <memory>
#include <vector>

#include "hall/dragon/dn_desk_item.h"
#include "net/protocol/ranks.h"
#include "ui/kit/list_filler.h"

class NestDesks {
 public:
  void take(engine::Node* layout);  // with list and hint

  void show(const mtPtclSelectionDeskList_resp& reply);
  void clear();
  bool isEmpty() const { return desks_.empty(); }
  // For a player who does not choose: the first of the desks that were the emptiest when the list was built.
  // Null when all were full.
  std::shared_ptr<DNDeskItem> quickDesk() const;

 private:
  void rebuild(const mtPtclSelectionDeskList_resp& reply);
  void fillRow(engine::Node& row, int index, const mtPtclSelectionDeskList_resp& reply);

  ListFiller rows_{ListFiller::kAtOnce};
  std::weak_ptr<engine::Node> hint_;
  std::vector<std::weak_ptr<DNDeskItem>> desks_;
  int quickDesk_ = -1;  // index
};
