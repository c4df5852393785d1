// The goods in the bag, four to a row, in the order in which the server has named them.
#pragma once

#include <memory>
#include <set>
#include <vector>

#include "net/protocol/common.h"
#include "popups/items/bag/prop_item.h"
#include "ui/kit/list_filler.h"

class GoodsGrid {
 public:
  void take(engine::Node* layout);

  PropItem* getPropItem(int propId) const;  // null when it has no cell
  static PropItem* itemIn(const engine::Node& slot);

  // Each changes cells; `loadProp` then brings the list up to date.
  void put(const mtGoodsItem& goods);         // as the server names them
  void dropOthers(const std::set<int>& ids);  // than it has named in all
  void refresh(int propId);                   // the player has more or fewer of them than before
  void loadProp();

 private:
  void addItem(int propId, std::int64_t count, bool isWorn);
  void fillRow(engine::Node& row, int index);

  ListFiller rows_{ListFiller::kAtOnce};
  std::vector<std::shared_ptr<PropItem>> items_;
  bool isChanged_ = true;  // cells have come or gone
};
