// What a smelt to the next cannon level takes: materials and diamonds, and an aid if the player wants it.
#pragma once

#include <array>

#include "core/tables/cannon_rows.h"

struct SmeltCost {
  enum Prop : int { kFirstMaterial = 8, kAid = 12 };
  static constexpr int kMaterials = 4;

  // Goods id and count; an id of 0 asks for nothing. The last one is the aid.
  std::array<UnlockItem, kMaterials + 1> goods{};
  int diamonds = 0;

  // A material counts only in its own place.
  static SmeltCost of(const stCannonMuliInfo& next) {
    SmeltCost cost{.diamonds = next.SHOT_UNLOCK_DIAMOND};
    for (int i = 0; i < kMaterials; ++i) {
      const UnlockItem item = next.SHOT_UNLOCK_ITEM[static_cast<size_t>(i)];
      if (item.id == kFirstMaterial + i) cost.goods[static_cast<size_t>(i)] = item;
    }
    cost.aid() = {kAid, next.pearl_need};
    return cost;
  }
  UnlockItem& aid() { return goods.back(); }
  const UnlockItem& aid() const { return goods.back(); }
};
