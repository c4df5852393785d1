/*
 * Turns a layout file into a tree of nodes, and can load its pictures ahead of time. load makes
 * the root, by a registered reader if the file names one, then applies its looks, its children and
 * last its timeline; nested layouts come back to load from addChildren. prepare walks the same
 * files without making nodes and calls back when the pictures have come.
 */
#include "engine/layout.h"

#include <set>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "engine/files.h"
#include "engine/lasting.h"
#include "engine/picture.h"
#include "engine/post.h"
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
  // An unknown reader is reported, and load goes on with a plain node that answers no callbacks.
  if (found == readers.end()) report("layout: no reader " + reader);
  return found == readers.end() ? nullptr : found->second();
}

// Marks a file whose nodes are being made: one that holds itself, also by way of others, would never end.
class InTheMaking {
 public:
  explicit InTheMaking(const std::string& name) : isFirst_(names().insert(name).second), name_(name) {}
  ~InTheMaking() {
    // A second mark of the same name must not take away the first one's: with A holding B holding
    // A, the inner mark ends while the outer A is still being made.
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

// The picture files that the layout, its timelines and the layouts within it name. What a sheet has is none.
std::set<std::string> pictureFiles(const std::string& layout) {
  std::set<std::string> pictures, names{layout};
  std::vector<std::shared_ptr<const LayoutFile>> files{LayoutFile::get(layout)};
  std::vector<Json> places;
  const auto look = [&](const std::string& text) {
    if (text.ends_with(".png") || text.ends_with(".jpg")) {
      if (!pictures::sheetFrame(text)) pictures.insert(text);
    } else if ((text.ends_with(".ExportJson") || text.ends_with(".csb")) && names.insert(text).second) {
      files.push_back(LayoutFile::get(text));
      if (files.back()) places.push_back(files.back()->root());
    }
  };
  if (files.front()) places.push_back(files.front()->root());
  while (!places.empty()) {
    // Copied before the pop, as the pushes below may move the vector's contents.
    const Json place = places.back();
    places.pop_back();
    place.members([&](std::string_view, Json member) { places.push_back(member); });
    for (size_t i = 0; i < place.size(); ++i) places.push_back(place[i]);
    look(place.text());
  }
  return pictures;
}

void addTimeline(Node& root, const std::shared_ptr<const TimelineData>& data) {
  const auto player = make<TimelinePlayer>(data);
  if (!player) return;
  root.add(player);
  // A named part goes before loopsFirst; if the name fits no part, nothing starts.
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
  // Added once the children are there, as its tracks name nodes by path.
  addTimeline(*root, file->timeline);
  return root;
}

void prepare(const Owner& owner, const std::string& file, std::function<void()> done) {
  const std::set<std::string> pictures = pictureFiles(file);
  // One more than the pictures, for the empty background job below: with 3 pictures done waits for
  // 4 calls, with none for 1. The count is a plain number, so the calls must come on one thread.
  const auto left = std::make_shared<size_t>(pictures.size() + 1);
  const auto loaded = [left, done = std::move(done)] {
    if (--*left == 0 && done) done();
  };
  for (const std::string& picture : pictures)
    pictures::load(owner, picture, [loaded](const std::string&, const auto&) { loaded(); });
  inBackground(owner, [] {}, loaded);
}

bool exists(const std::string& file) {
  // Asking for the file first avoids the report that get makes of a missing one; a damaged one
  // counts as not there.
  return files::exists(file) && LayoutFile::get(file);
}
void registerReader(const std::string& name, Reader reader) {
  lasting<Readers>().byName[name] = std::move(reader);
}

}  // namespace engine::layouts
