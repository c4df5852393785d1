// The way of one fish: tracks that follow each other, a point for each frame.
#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "core/tables/track_rows.h"
#include "engine/geometry.h"

using TrackPoints = std::shared_ptr<const std::vector<stFishTrackItem>>;

struct FishTrack {
  enum Mode : int { kOnce = 0, kLoop = 1, kClamp = 2 };  // any other is as kOnce

  TrackPoints points;  // null: as one without points
  int mode = kOnce;
  int dx = 0, dy = 0;         // added to every point
  bool isFixedAngle = false;  // its points are places on the screen, also in a turned sea

  int count() const { return points ? static_cast<int>(points->size()) : 0; }
  bool isEndless() const { return mode == kLoop || mode == kClamp; }
};

class FishPath {
 public:
  FishPath() = default;
  FishPath(std::vector<FishTrack> tracks, int bornFrame) : tracks_(std::move(tracks)), start_(bornFrame) {}

  // Goes on to the track that holds the frame; false: there is none, the way is over.
  bool nextTrackEnable(int frame);
  // The point of a frame of the current track; false: it has none.
  bool trackFreshEnable(int frame, stFishTrackItem& out) const;
  // A number that does not exist changes nothing.
  void changeTracks(int track, int startFrame);
  // One straight way instead of all others, after which the fish stays on the target. Too short a time puts
  // it there at once. Answers the seconds it takes.
  float swimTo(engine::Vec2 from, engine::Vec2 target, float seconds, int startFrame, float endAngle);

  bool isEmpty() const { return tracks_.empty(); }
  int count() const { return static_cast<int>(tracks_.size()); }
  bool isFixedAngle() const { return !isEmpty() && tracks_[current_].isFixedAngle; }  // of the current track

 private:
  std::vector<FishTrack> tracks_;
  std::size_t current_ = 0;
  int start_ = 0;  // the frame at which the current track began
};

// The rotation that turns a fish looking left from one place to another.
float angleTowards(engine::Vec2 from, engine::Vec2 to);

// How a fish stands for the angle of its way.
struct FishPose {
  bool turns = false;            // else its rotation stays
  float rotation = 0;            // clockwise degrees
  int mirrorX = 0, mirrorY = 0;  // 1 or −1; 0: stays as it is
};
// `type` is FISH_LOCK_ANGLE_TYPE; in a turned sea everything that isn't fixed is turned by 180 degrees.
FishPose poseOf(int type, float angle, bool isFixed, bool isSeaTurned);
// Whether a fish that keeps upright is mirrored on this way.
bool isMirrored(float angle, bool isTurned);
