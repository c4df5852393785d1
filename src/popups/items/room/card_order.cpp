/*
 * Shuffles the goods numbers 0 to 5 and then swaps the won one onto the picked card, so each
 * number still occurs once.
 */
#include "popups/items/room/card_order.h"

#include <algorithm>
#include <numeric>
#include <utility>

CardOrder orderAfterDraw(Random& chance, int won, int picked) {
  CardOrder order;
  std::iota(order.begin(), order.end(), 0);
  for (int& goods : order) std::swap(goods, order[static_cast<size_t>(chance.below(6))]);
  // With the order 3 1 0 5 2 4, won 5 and picked 0, the result is 5 1 0 3 2 4.
  std::iter_swap(std::ranges::find(order, won), order.begin() + picked);
  return order;
}
