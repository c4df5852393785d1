/*
 * Opens the gift pack dialog and lays out what the pack holds, two goods to a row. showGiftPack
 * gets the pairs from contentsOf, turns on a node of its own for an empty pack, and has put centre
 * a cell in a slot. No request is sent from here.
 */
#include "popups/items/bag/gift_pack.h"

#include <vector>

#include "core/tables/fish_data.h"
#include "engine/named_nodes.h"
#include "engine/scrolling.h"
#include "ui/kit/whole_text.h"

namespace {

constexpr size_t kInRow = 2, kInView = 4;

// The last pair of most packs is no goods that the player gets.
std::vector<stGiftItem> contentsOf(int packId) {
  constexpr int kLastOfOldSeries = 130, kLastOfNewSeries = 160;
  stPackage pack;
  if (!FishData::getInstance().getPackage(packId, pack)) return {};
  // The two packs that end a series keep their last pair, the others lose it. An empty list must
  // be left alone, since pop_back on it is undefined.
  if (packId != kLastOfOldSeries && packId != kLastOfNewSeries && !pack.item1.empty()) pack.item1.pop_back();
  return pack.item1;
}

void put(engine::Node* slot, const stGiftItem& goods) {
  const auto item = slot ? PropItem::create(goods.sPropId, goods.sNum, false, true) : nullptr;
  if (!item) return;
  item->setName("propitem");
  item->setPosition(slot->size().width / 2, slot->size().height / 2);
  slot->add(item);
}

}  // namespace

void showGiftPack(ItemDialog& dialog, const stPropInfo& pack) {
  engine::Node* layout = dialog.open("PropGift.csb");
  engine::setText(layout, "prop_name", pack.name);
  if (auto* const text = engine::find<engine::Text>(layout, "get_info")) setWhole(*text, pack.item_text);
  const auto goods = contentsOf(pack.id);
  engine::setVisible(layout, "gift_empty", goods.empty());
  ListFiller rows{ListFiller::kAtOnce};
  if (!rows.take(layout, "gift_listview")) return;
  rows.list()->setBounce(goods.size() > kInView);
  rows.list()->setScrollBar(goods.size() > kInView);
  // Rounds up, so that an odd last item still gets a row: 5 goods make (5 + 1) / 2 = 3 rows, and
  // number 5, the second place of the last row, stays empty.
  rows.fill(static_cast<int>((goods.size() + kInRow - 1) / kInRow), [&](engine::Node& row, int index) {
    for (size_t column = 0; column < kInRow; ++column) {
      const size_t number = static_cast<size_t>(index) * kInRow + column;
      if (number < goods.size()) put(row.find("gift_" + std::to_string(column)), goods[number]);
    }
  });
}
