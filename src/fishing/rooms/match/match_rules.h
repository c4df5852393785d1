// Rules of the contests: the lines of a rank list, and what the sum of a prix is made of.
#pragma once

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <cstring>
#include <span>
#include <vector>

#include "net/protocol/contest.h"

// A line as it is shown.
template <class Item>
struct RankLine {
  const Item* item;
  int place;  // from 1
  bool isOwn;
};

// The server's list has everybody by his place, and behind them the player once more; he may be missing
// before, then the last place is his. When there are more players than lines, the last line is his, too.
template <class Item>
std::vector<RankLine<Item>> rankLines(std::span<const Item> list, std::size_t lines) {
  if (list.size() < 2) return {};
  const Item& own = list.back();
  const auto players = list.first(list.size() - 1);
  const auto isOwn = [&](const Item& item) {
    return std::strncmp(item.pcNickName, own.pcNickName, sizeof own.pcNickName) == 0;
  };
  const auto found = std::ranges::find_if(players, isOwn);
  const std::size_t place = found == players.end() ? players.size() - 1 : found - players.begin();
  std::vector<RankLine<Item>> shown;
  for (std::size_t i = 0; i < std::min(players.size(), lines); ++i)
    shown.push_back({&players[i], static_cast<int>(i) + 1, false});
  shown[std::min(place, shown.size() - 1)] = {found == players.end() ? &own : &*found,
                                              static_cast<int>(place) + 1, true};
  return shown;
}

// What the fish have brought: the sum without what cannon and VIP level have added.
int basePoints(const mtPtclAutoPrixResult_bc& result);
double percentOf(int added, int base);  // 0 without a base
