// How fish come and swim. The files hold records such as "[7](0,100,0,5)(960,100,180,5)@": an id and the
// items of a list.
#include <algorithm>
#include <functional>
#include <string_view>

#include "core/tables/fish_data.h"
#include "core/tables/row_table.h"
#include "core/tokens.h"
#include "engine/files.h"

namespace {

// What stands between two characters; `text` goes on behind the second, or stays when it lacks the first.
std::string_view between(std::string_view& text, char open, char close) {
  const size_t start = text.find(open);
  if (start == text.npos) return {};
  const size_t end = std::min(text.find(close, start), text.size());
  const auto inner = text.substr(start + 1, end - start - 1);
  text.remove_prefix(std::min(end + 1, text.size()));
  return inner;
}

// The numbers of an item; missing ones are 0.
class Numbers {
 public:
  explicit Numbers(std::string_view item) : numbers_(tokens(item, ",")) {}
  int integer(size_t index) const { return index < numbers_.size() ? integerOf(numbers_[index]) : 0; }
  float number(size_t index) const { return index < numbers_.size() ? numberOf(numbers_[index]) : 0; }

 private:
  std::vector<std::string_view> numbers_;
};

// Without any record, or torn in the midst of an item.
bool isDamaged(std::string_view text) {
  const size_t opened = text.rfind('(');
  return text.find('[') == text.npos || (opened != text.npos && text.find(')', opened) == text.npos);
}

// The server lets nobody into a room whose files are not its own, so a damaged one gives way to the packaged one.
std::string textOf(const std::string& fileName) {
  const std::string path = engine::files::find(fileName), text = engine::files::read(path);
  return isDamaged(text) && engine::files::passOver(path, fileName) ? textOf(fileName) : text;
}

// Calls f with the id and the rest of each record.
void eachRecord(const std::string& text, const std::function<void(int id, std::string_view rest)>& f) {
  for (std::string_view record : tokens(text, "@")) {
    if (record.find('[') == record.npos) continue;  // the line break at the end of the file
    const int id = integerOf(between(record, '[', ']'));
    f(id, record);
  }
}

template <class Item>
std::vector<Item> itemsOf(std::string_view record,
                          const std::function<Item(int index, const Numbers&)>& read) {
  std::vector<Item> items;
  while (record.find('(') != record.npos)
    items.push_back(read(static_cast<int>(items.size()), Numbers(between(record, '(', ')'))));
  return items;
}

// Adds the lists of a file; a list whose id is there already is dropped.
template <class Item>
void loadLists(std::map<int, std::vector<Item>>& table, const std::string& fileName,
               Item (*read)(int id, int index, const Numbers&)) {
  eachRecord(textOf(fileName), [&](int id, std::string_view rest) {
    if (table.contains(id)) return;
    table[id] = itemsOf<Item>(rest, [&](int index, const Numbers& n) { return read(id, index, n); });
  });
}

// In the files x begins 88 points further left, and angles count clockwise from up. Pictures of fish look
// left, so a quarter turn more makes the rotation.
stFishTrackItem readTrackItem(int, int, const Numbers& n) {
  return {.x = n.number(0) + 88, .y = n.number(1), .angle = n.number(2) + 90, .n = n.integer(3)};
}

stFishGroupItem readGroupItem(int id, int index, const Numbers& n) {
  return {.index = index,
          .groupId = id,
          .memberId = n.integer(0),
          .fishId = n.integer(1),
          .frame = n.integer(2),
          .trackId = n.integer(3),
          .x = n.number(4),
          .y = n.number(5)};
}

stFishSingleItem readSingleItem(int, int index, const Numbers& n) {
  return {.index = index, .fishId = n.integer(0), .frame = n.integer(1), .trackId = n.integer(2)};
}

}  // namespace

void FishData::loadFishTrack() {
  tracks_.clear();
  for (const char* name : {"a.dat", "b.dat", "c.dat", "d.dat"}) loadLists(tracks_, name, readTrackItem);
}

void FishData::loadGroupFishConfig() {
  groups_.clear();
  loadLists(groups_, "100.dat", readGroupItem);
}

void FishData::loadSingleFishRefreshConfig() {
  refreshPaths_ = Util::parseConfigFile("refresh_path.conf");
  timelines_.clear();
  for (const auto& [name, row] : refreshPaths_) {
    Refreshes refreshes;
    loadLists(refreshes, row["PATH_NAME"].text(), readSingleItem);
    if (!refreshes.empty()) timelines_[name] = std::move(refreshes);
  }
}

void FishData::loadFishTideConfig() {
  tides_.clear();
  eachRecord(textOf("300.dat"), [&](int id, std::string_view rest) {
    const auto [frames, second] = ConfigValue(std::string(between(rest, '{', '}'))).pair('-', 0);
    const auto items = itemsOf<stFishTideItem>(rest, [](int index, const Numbers& n) {
      return stFishTideItem{.index = index, .groupId = n.integer(0), .frame = n.integer(1)};
    });
    tides_.try_emplace(id, std::vector{stFishTideInfo{frames, second, items}});
  });
}

std::vector<stFishTrackItem> FishData::getFishTrack(int trackId) const {
  return rowOf(tracks_, trackId);
}

std::vector<stFishGroupItem> FishData::getRefreshGroupFish(int formationId) const {
  return rowOf(groups_, formationId);
}

std::vector<stFishTideInfo> FishData::getRefreshTideFish(int tideId) const {
  return rowOf(tides_, tideId);
}

std::string FishData::getTimeLineConfig(int timelineId) const {
  return refreshPaths_[std::to_string(timelineId)]["PATH_NAME"].text();
}

std::vector<stFishSingleItem> FishData::getRefreshSingleFish(int roomId, int refreshId) const {
  if (timelines_.empty()) return {};
  // A room without a timeline of its own has the first one.
  const auto own = timelines_.find(std::to_string(getRoomTimeLineId(roomId)));
  return rowOf((own == timelines_.end() ? timelines_.begin() : own)->second, refreshId);
}
