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

void add(int tag, Maker make) {
  table()[tag] = std::move(make);
}

std::shared_ptr<RunningScene> create(int tag) {
  const auto found = table().find(tag);
  return found == table().end() ? nullptr : found->second();
}

}  // namespace scenes
