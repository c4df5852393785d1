// The goods that the code knows by name. "items.conf" lists them all.
#pragma once

enum Goods : int {
  kGold = 1,
  kDiamond = 2,
  kTorpedo = 7,
  kTicket = 13,
  kScore = 15,     // of a competition
  kLiveness = 27,  // points for the tasks of the day
  kChips = 29,
};

// All ids lie between 1 and this.
inline constexpr int kLastGoods = 160;
constexpr bool isGoods(int id) {
  return 1 <= id && id <= kLastGoods;
}
