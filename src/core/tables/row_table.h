// One row for each section of a configuration file; used by the loaders of FishData. A new table needs a
// struct for its row (goods_rows.h, fish_rows.h), a function that reads one, a loader that `loadFishConfig`
// calls, and a getter. The shortest to go by are stLevelItem, readLevel, loadLevelInfo and getLevelInfo.
#pragma once

#include <algorithm>
#include <cstdint>
#include <map>

#include "core/tables/fish_rows.h"
#include "core/util.h"

// The section's name is the row's id. Of two sections with the same id ("7" and "07") the first counts.
template <class Row>
void loadTable(std::map<int, Row>& table, const ConfigFile& file, Row (*read)(const ConfigRow&)) {
  table.clear();
  for (const auto& [section, row] : file) table.try_emplace(integerOf(section), read(row));
}

template <class Row>
Row rowOf(const std::map<int, Row>& table, int id) {
  const auto found = table.find(id);
  return found == table.end() ? Row{} : found->second;
}

template <class Row>
bool copyRow(const std::map<int, Row>& table, int id, Row& out) {
  const auto found = table.find(id);
  if (found == table.end()) return false;
  out = found->second;
  return true;
}

// Cut to what an animation can have: readers walk through all of it.
inline FrameRange frameRange(int first, int last) {
  constexpr int64_t kMostFrames = 1000;
  return {first, static_cast<int>(std::min<int64_t>(last, first + kMostFrames - 1))};
}

inline FrameRange rangeOf(const ConfigValue& value) {
  const auto [first, last] = value.pair('-', -1);
  return frameRange(first, last);
}
