/*
 * Keeps one table from scene tag to maker: add() replaces an earlier maker of the same tag, and
 * create() runs the one it finds or reports the missing tag and returns null.
 */
#include "core/scene/scenes.h"

#include <map>

#include "core/forgotten.h"
#include "core/format.h"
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
  if (found != table().end()) return found->second();
  tellForgotten(formatText("the scene with tag %d", tag), "app/tables.cpp");
  return nullptr;
}

}  // namespace scenes
