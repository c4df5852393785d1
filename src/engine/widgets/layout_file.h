// A parsed layout or skeleton file, shared by everything that was made of it.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/geometry.h"
#include "engine/graph/easing.h"
#include "engine/json.h"
#include "engine/timeline.h"

namespace engine {

struct TimelineKey {
  float frame = 0;
  float x = 0, y = 0;  // the value; colours and switches in x
  std::string text;    // a picture
  Easing way;          // to the next key
};

enum class TimelineProperty { position, x, y, scale, rotation, skew, opacity, color, visible, picture, z };

struct TimelineTrack {
  std::string node;  // a path of names; "" is the root
  TimelineProperty property;
  std::vector<TimelineKey> keys;  // at least one, by frame
};

struct TimelinePart {
  std::string name;
  int first = 0, last = 0;
  bool loop = false;
};

struct TimelineData {
  float framesPerSecond = 60;
  int last = 0;  // frame
  std::vector<TimelineTrack> tracks;
  std::vector<TimelinePart> parts;
  std::vector<FrameEvent> events;  // by frame
  std::string playsFirst;          // a part that starts by itself
  bool loopsFirst = false;         // the whole does

  const TimelinePart* part(const std::string& name) const;
};

struct LayoutFile {
  explicit LayoutFile(const std::string& text) : document(text) {}
  JsonDocument document;
  std::shared_ptr<const TimelineData> timeline;  // null without one
  Json root() const { return document.root(); }

  // Kept until the file changes; null for a missing or damaged one. One that shows nothing gives way to that of a
  // later folder.
  static std::shared_ptr<const LayoutFile> get(const std::string& name);
};

std::shared_ptr<const TimelineData> readTimeline(Json timeline);
Color colorFrom(Json hex, Color otherwise);  // "rrggbb"

}  // namespace engine
