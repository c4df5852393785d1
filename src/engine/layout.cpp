/*
 * Builds a node tree from a parsed layout file. The root comes from the reader that the file
 * names, or is a plain node; it then gets its properties, its children and last a timeline player.
 * Readers must be registered before a layout that names them is loaded.
 */
#include "engine/layout.h"

#include <unordered_map>

#include "engine/files.h"
#include "engine/lasting.h"
#include "engine/layout_file.h"
#include "engine/layout_nodes.h"
#include "engine/report.h"
#include "engine/timeline_player.h"

namespace engine::layouts {
namespace {

struct Readers {
  std::unordered_map<std::string, Reader> byName;
};

std::shared_ptr<LayoutRoot> makeRoot(const std::string& reader) {
  if (reader.empty()) return nullptr;
  const auto& readers = lasting<Readers>().byName;
  const auto found = readers.find(reader);
  // An unknown reader is reported, but the layout still loads, with a plain root.
  if (found == readers.end()) report("layout: no reader " + reader);
  return found == readers.end() ? nullptr : found->second();
}

void addTimeline(Node& root, const std::shared_ptr<const TimelineData>& data) {
  const auto player = make<TimelinePlayer>(data);
  if (!player) return;
  root.add(player);
  // A named part goes before loopsFirst: if it isn't found, nothing plays, even with loopsFirst
  // set.
  if (!data->playsFirst.empty()) {
    const auto* part = data->part(data->playsFirst);
    if (part) player->play(part->name, part->loop);
  } else if (data->loopsFirst) {
    player->play(true);
  }
}

}  // namespace

std::shared_ptr<Node> load(const std::string& name) {
  const auto file = LayoutFile::get(name);
  if (!file) return nullptr;
  const Json entry = file->root();
  const auto custom = makeRoot(entry["reader"].text());
  const std::shared_ptr<Node> root = custom ? custom : std::make_shared<Node>();
  applyNode(*root, entry);
  // The last argument is null for a plain root.
  addChildren(*root, entry, custom.get());
  addTimeline(*root, file->timeline);
  return root;
}

bool exists(const std::string& file) {
  return files::exists(file);
}
void forgetAll() {
  LayoutFile::forgetAll();
}
void registerReader(const std::string& name, Reader reader) {
  lasting<Readers>().byName[name] = std::move(reader);
}

}  // namespace engine::layouts
