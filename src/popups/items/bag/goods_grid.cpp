/*
 * Keeps one cell for each kind of goods and spreads the cells over rows of four slots. put,
 * refresh and dropOthers change the cells and set isChanged_ when some come or go; loadProp
 * rebuilds the rows only then. A mere change of count or wear goes straight to the cell, so the
 * list need not be touched.
 */
#include "popups/items/bag/goods_grid.h"

#include <algorithm>
#include <string>
#include <utility>

#include "core/player/user_data.h"
#include "engine/named_nodes.h"

namespace {

constexpr int kInRow = 4;
constexpr const char* kItem = "propitem";

// Fills the list again without moving what the player looks at.
template <class F>
void keepingPlace(engine::List& list, F fill) {
  // The place is kept as a distance from the top, since the same percentage means another place
  // once the height changes: 50% of 400 hidden is 200, which is 25% of 800. A shorter list stops
  // at 100%.
  const auto hidden = [&] { return list.innerSize().height - list.size().height; };
  const float above = hidden() * list.percentage() / 100;
  fill();
  if (hidden() > 0) list.jumpTo(std::min(above / hidden() * 100, 100.0f));
}

}  // namespace

void GoodsGrid::take(engine::Node* layout) {
  rows_.take(layout, "prop_listview");
  loadProp();
}

PropItem* GoodsGrid::getPropItem(int propId) const {
  const auto found = std::ranges::find(items_, propId, [](const auto& item) { return item->info().id; });
  return found == items_.end() ? nullptr : found->get();
}

PropItem* GoodsGrid::itemIn(const engine::Node& slot) {
  return slot.child<PropItem>(kItem);
}

void GoodsGrid::put(const mtGoodsItem& goods) {
  PropItem* item = getPropItem(goods.usType);
  if (!item) return addItem(goods.usType, goods.uiNum, goods.ucInUse != 0);
  item->showUsing(goods.ucInUse != 0);
  item->updateNum(goods.uiNum, false);
}

void GoodsGrid::dropOthers(const std::set<int>& ids) {
  // Erases both what the server has not named and what its cell no longer wants to show, for
  // instance after put has updated the count.
  isChanged_ |= std::erase_if(items_, [&](const auto& item) {
                  return !ids.contains(item->info().id) || !item->bShowIfNull();
                }) > 0;
}

void GoodsGrid::refresh(int propId) {
  const std::uint32_t count = UserData::getInstance().getPropNum(propId);
  PropItem* item = getPropItem(propId);
  if (!item) {
    if (count > 0) addItem(propId, count, false);
    return;
  }
  item->updateNum(count, false);
  if (item->bShowIfNull()) return;
  // Compares addresses, so exactly the cell found above goes; item must not be used after this.
  std::erase_if(items_, [&](const auto& each) { return each.get() == item; });
  isChanged_ = true;
}

void GoodsGrid::addItem(int propId, std::int64_t count, bool isWorn) {
  auto item = PropItem::create(propId, count, isWorn, false);
  if (!item || !item->bShowIfNull()) return;
  item->setName(kItem);
  items_.push_back(std::move(item));
  isChanged_ = true;
}

void GoodsGrid::loadProp() {
  engine::List* list = rows_.list();
  // The list is tested first, so without one the flag stays set and the cells are laid out at a
  // later call.
  if (!list || !std::exchange(isChanged_, false)) return;
  // The cells outlive their rows, because items_ shares them. They leave their old slots before
  // they are added to new ones.
  for (const auto& item : items_) item->removeSelf();
  const int rows = (static_cast<int>(items_.size()) + kInRow - 1) / kInRow;
  keepingPlace(*list, [&] {
    // An empty bag still gets one row of empty slots; 5 goods make (5 + 3) / 4 = 2 rows.
    rows_.fill(std::max(rows, 1), [this](engine::Node& row, int index) { fillRow(row, index); });
  });
}

void GoodsGrid::fillRow(engine::Node& row, int index) {
  for (int column = 0; column < kInRow; ++column) {
    auto* slot = row.find<engine::Widget>("prop_" + std::to_string(column));
    if (!slot) continue;
    const auto number = static_cast<size_t>(index * kInRow + column);
    // Rows without enough goods keep their slots, but these take no touch. Row 1, column 2 stands
    // for number 1 * 4 + 2 = 6.
    slot->setTouchable(number < items_.size());
    if (number >= items_.size()) continue;
    items_[number]->setPosition(slot->size().width / 2, slot->size().height / 2);
    slot->add(items_[number], 1);
  }
}
