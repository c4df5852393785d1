/*
 * Parses layout files and keeps the results, so that what is made of one file shares it until the
 * file changes. LayoutFile::get looks in the shared cache, reads and checks the text, and has
 * readTimeline turn the timeline into tracks, parts and events. Part ranges are clamped and keys
 * and events sorted here, so a player need not do either.
 */
#include "engine/widgets/layout_file.h"

#include <algorithm>
#include <charconv>
#include <unordered_map>

#include "engine/files.h"
#include "engine/lasting.h"
#include "engine/services/report.h"

namespace engine {
namespace {

struct Kept {
  std::shared_ptr<const LayoutFile> file;
  uint64_t version = 0;
};

struct LayoutFiles {
  std::unordered_map<std::string, Kept> kept;
};

// A node's tracks come out in this order, whatever their order in the file.
const std::pair<std::string_view, TimelineProperty> kProperties[] = {{"position", TimelineProperty::position},
                                                                     {"x", TimelineProperty::x},
                                                                     {"y", TimelineProperty::y},
                                                                     {"scale", TimelineProperty::scale},
                                                                     {"rotation", TimelineProperty::rotation},
                                                                     {"skew", TimelineProperty::skew},
                                                                     {"opacity", TimelineProperty::opacity},
                                                                     {"color", TimelineProperty::color},
                                                                     {"visible", TimelineProperty::visible},
                                                                     {"picture", TimelineProperty::picture},
                                                                     {"z", TimelineProperty::z}};

// Colours travel as whole numbers, exact in a float.
float packed(Color color) {
  // 24 bits at most, which a float holds exactly: red 255, green 128, blue 0 gives 16744448.
  return static_cast<float>(color.r << 16 | color.g << 8 | color.b);
}

// A key is an array of frame, value and easing name.
TimelineKey readKey(Json key, TimelineProperty property) {
  TimelineKey result;
  const Json value = key[1];
  result.frame = key[size_t{0}].number();
  result.way = Easing::named(key[2].text());
  // An array goes to x and y before the property is looked at. A single number, in the last
  // branch, fills both, so a scale of 2 means 2 by 2.
  if (value.isArray()) {
    result.x = value[size_t{0}].number();
    result.y = value[1].number();
  } else if (property == TimelineProperty::color) {
    result.x = packed(colorFrom(value, {}));
  } else if (property == TimelineProperty::visible) {
    result.x = value.boolean(true);
  } else if (property == TimelineProperty::picture) {
    result.text = value.text();
  } else {
    result.x = result.y = value.number();
  }
  return result;
}

void readTracks(Json keys, TimelineData& data) {
  keys.members([&](std::string_view node, Json properties) {
    for (const auto& [name, property] : kProperties) {
      const Json list = properties[name];
      TimelineTrack track{std::string(node), property, {}};
      for (size_t i = 0; i < list.size(); ++i) track.keys.push_back(readKey(list[i], property));
      // Stable, so keys on the same frame keep the file's order.
      std::stable_sort(track.keys.begin(), track.keys.end(),
                       [](const auto& one, const auto& other) { return one.frame < other.frame; });
      // Properties that the node doesn't name end here without keys.
      if (!track.keys.empty()) data.tracks.push_back(std::move(track));
    }
  });
}

void readEvents(Json events, TimelineData& data) {
  for (size_t i = 0; i < events.size(); ++i) {
    FrameEvent event{events[i]["name"].text(), events[i]["frame"].integer(), {}};
    events[i]["values"].members(
        [&](std::string_view key, Json value) { event.values.emplace_back(key, value.integer()); });
    data.events.push_back(std::move(event));
  }
  std::stable_sort(data.events.begin(), data.events.end(),
                   [](const auto& one, const auto& other) { return one.frame < other.frame; });
}

}  // namespace

int FrameEvent::value(const std::string& key, int otherwise) const {
  for (const auto& [name, value] : values)
    if (name == key) return value;
  return otherwise;
}

// The pointer leads into parts and lasts no longer than the data.
const TimelinePart* TimelineData::part(const std::string& name) const {
  for (const auto& part : parts)
    if (part.name == name) return &part;
  return nullptr;
}

Color colorFrom(Json hex, Color otherwise) {
  const std::string text = hex.text();
  unsigned value = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value, 16);
  // Six digits, all of them read: "ff8000" gives 255, 128, 0, while "#ff8000" is too long and
  // "ff80zz" stops early.
  if (text.size() != 6 || error != std::errc() || end != text.data() + text.size()) return otherwise;
  return {static_cast<uint8_t>(value >> 16), static_cast<uint8_t>(value >> 8), static_cast<uint8_t>(value)};
}

std::shared_ptr<const TimelineData> readTimeline(Json timeline) {
  if (!timeline.isObject()) return nullptr;
  auto data = std::make_shared<TimelineData>();
  data->framesPerSecond = std::clamp(timeline["speed"].number(60), 1.0f, 1000.0f);
  data->last = std::max(timeline["length"].integer(), 0);
  data->playsFirst = timeline["play"].text();
  data->loopsFirst = timeline["loop"].boolean();
  timeline["parts"].members([&](std::string_view name, Json part) {
    // Needs data->last, so the length is read before the parts. With a length of 100, a part from
    // 80 to 200 becomes 80 to 100, and one from 50 to 20 becomes 50 to 50. first can't pass
    // data->last, which std::clamp demands of its bounds in the next step.
    const int first = std::clamp(part[size_t{0}].integer(), 0, data->last);
    data->parts.push_back({std::string(name), first,
                           std::clamp(part[1].integer(data->last), first, data->last), part[2].boolean()});
  });
  readTracks(timeline["keys"], *data);
  readEvents(timeline["events"], *data);
  return data;
}

std::shared_ptr<const LayoutFile> LayoutFile::get(const std::string& name) {
  Kept& kept = lasting<LayoutFiles>().kept[name];
  const uint64_t version = files::changes(name);
  // A failed read leaves no file here, so the next call tries again.
  if (kept.file && kept.version == version) return kept.file;
  // Emptied first, so a file that has become damaged isn't answered with its old contents; whoever
  // still shares the old file keeps it alive.
  kept = {nullptr, version};
  const std::string path = files::find(name), text = files::read(path);
  auto file = std::make_shared<LayoutFile>(text);
  // For a file without children, passOver may make way for another of that name, and the search
  // starts anew. It ends once passOver declines.
  if (file->root()["children"].size() == 0 && files::passOver(path, name)) return get(name);
  if (text.empty() || !file->root().isObject()) {
    report("layout " + name + ": " + (text.empty() ? "missing" : file->document.problem()));
    return nullptr;
  }
  // Filled in before the file goes to the cache, from where it is shared as const.
  file->timeline = readTimeline(file->root()["timeline"]);
  return kept.file = std::move(file);
}

}  // namespace engine
