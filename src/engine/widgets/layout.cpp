#include "engine/layout.h"

#include <unordered_map>
#include <unordered_set>

#include "engine/files.h"
#include "engine/lasting.h"
#include "engine/services/report.h"
#include "engine/widgets/layout_file.h"
#include "engine/widgets/layout_nodes.h"
#include "engine/widgets/timeline_player.h"

namespace engine::layouts {
namespace {

struct Readers {
  std::unordered_map<std::string, Reader> byName;
};

std::shared_ptr<LayoutRoot> makeRoot(const std::string& reader) {
  if (reader.empty()) return nullptr;
  const auto& readers = lasting<Readers>().byName;
  const auto found = readers.find(reader);
  if (found == readers.end()) report("layout: no reader " + reader);
  return found == readers.end() ? nullptr : found->second();
}

// Marks a file whose nodes are being made: one that holds itself, also by way of others, would never end.
class InTheMaking {
 public:
  explicit InTheMaking(const std::string& name) : isFirst_(names().insert(name).second), name_(name) {}
  ~InTheMaking() {
    if (isFirst_) names().erase(name_);
  }
  InTheMaking(const InTheMaking&) = delete;
  InTheMaking& operator=(const InTheMaking&) = delete;
  bool isFirst() const { return isFirst_; }

 private:
  static std::unordered_set<std::string>& names() { return lasting<std::unordered_set<std::string>>(); }
  bool isFirst_;
  const std::string& name_;
};

void addTimeline(Node& root, const std::shared_ptr<const TimelineData>& data) {
  const auto player = make<TimelinePlayer>(data);
  if (!player) return;
  root.add(player);
  if (!data->playsFirst.empty()) {
    const auto* part = data->part(data->playsFirst);
    if (part) player->play(part->name, part->loop);
  } else if (data->loopsFirst) {
    player->play(true);
  }
}

}  // namespace

std::shared_ptr<Node> load(const std::string& name) {
  const InTheMaking mark(name);
  const auto file = mark.isFirst() ? LayoutFile::get(name) : nullptr;
  if (!file) return nullptr;
  const Json entry = file->root();
  const auto custom = makeRoot(entry["reader"].text());
  const std::shared_ptr<Node> root = custom ? custom : std::make_shared<Node>();
  applyNode(*root, entry);
  addChildren(*root, entry, custom.get());
  addTimeline(*root, file->timeline);
  return root;
}

bool exists(const std::string& file) {
  return files::exists(file);
}
void registerReader(const std::string& name, Reader reader) {
  lasting<Readers>().byName[name] = std::move(reader);
}

}  // namespace engine::layouts
