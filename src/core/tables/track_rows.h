// How fish come and swim: tracks, refresh timelines, group formations and tides. A frame of them is 1/20 s.
#pragma once

#include <vector>

// A place on a track, one for each frame.
struct stFishTrackItem {
  float x = 0, y = 0;
  float angle = 0;  // clockwise degrees that turn a fish looking left
  int n = 0;        // carried along; no fish uses it
};

// A member of a group formation.
struct stFishGroupItem {
  int index = 0;
  int second = 0;  // always 0
  int groupId = 0;
  int memberId = 0;
  int fishId = 0;
  int frame = 0;  // after the formation's start
  int trackId = 0;
  float x = 0, y = 0;  // beside the track
};

// An entry of a refresh timeline.
struct stFishSingleItem {
  static constexpr int kGroup = 100;  // in place of a fish id: a whole formation comes

  int index = 0;
  int fishId = 0;
  int frame = 0;    // after the start of the refresh
  int trackId = 0;  // or the formation's id
};

struct stFishTideItem {
  int index = 0;
  int groupId = 0;
  int frame = 0;
};

struct stFishTideInfo {
  int frames = 0;  // how long it lasts
  int second = 0;  // the other number of the pair in the file
  std::vector<stFishTideItem> items;
};
