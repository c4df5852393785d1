#include "core/scene/scenes.h"

#include <map>

#include "engine/lasting.h"

namespace scenes {
namespace {

using Table = std::map<int, Maker>;
Table& table() {
  return engine::lasting<Table>();
}

}  // namespace

bool isHall(int tag) {
  return tag == kMainHall || tag == kDragonNestHall || tag == kGoldDiamondHall;
}

bool isGame(int tag) {
  return tag > kLoginScene && tag <= kGoldDiamondHall && !isHall(tag);
}

void add(int tag, Maker make) {
  table()[tag] = std::move(make);
}

std::shared_ptr<RunningScene> create(int tag) {
  const auto found = table().find(tag);
  return found == table().end() ? nullptr : found->second();
}

}  // namespace scenes
