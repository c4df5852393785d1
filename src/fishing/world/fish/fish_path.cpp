/*
 * Finds where a fish is at a frame and how it stands there. nextTrackEnable picks the track and
 * moves current_ and start_; trackFreshEnable then reads the point and changes nothing, so it must
 * come second. changeTracks and swimTo set the same two fields from outside. The free functions
 * turn the angle of a way into rotation and mirroring.
 */
#include "fishing/world/fish/fish_path.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

constexpr int kFramesPerSecond = 20;
constexpr float kLongestSwim = 600;  // seconds; nobody waits for more

float reduced(float degrees) {
  const float rest = std::fmod(degrees, 360.0f);
  // fmod keeps the sign, so -90 has to become 270.
  return rest < 0 ? rest + 360 : rest;
}

}  // namespace

// Looks forward from the current track, and changes nothing if it finds none. With tracks of 100
// and 50 points begun at frame 1000, frame 1120 lies in the second, whose start becomes 1100. An
// endless track holds each later frame, so those behind it are reached by changeTracks alone.
bool FishPath::nextTrackEnable(int frame) {
  int start = start_;
  for (std::size_t i = current_; i < tracks_.size(); ++i) {
    const FishTrack& track = tracks_[i];
    if (frame >= start && (track.isEndless() || frame - start < track.count())) {
      current_ = i;
      start_ = start;
      return true;
    }
    start += track.count();
  }
  return false;
}

bool FishPath::trackFreshEnable(int frame, stFishTrackItem& out) const {
  if (isEmpty() || frame < start_) return false;
  const FishTrack& track = tracks_[current_];
  const int count = track.count();
  int index = frame - start_;
  if (track.mode == FishTrack::kClamp) index = std::min(index, count - 1);
  if (track.mode == FishTrack::kLoop && count > 0) index %= count;
  if (!track.isEndless() && index >= count) return false;
  // An endless track without points stays at its offset; the test in the loop case above avoids a
  // division by 0.
  out = count > 0 ? (*track.points)[static_cast<std::size_t>(index)] : stFishTrackItem{};
  out.x += static_cast<float>(track.dx);
  out.y += static_cast<float>(track.dy);
  return true;
}

void FishPath::changeTracks(int track, int startFrame) {
  if (track < 0 || track >= count()) return;
  current_ = static_cast<std::size_t>(track);
  start_ = startFrame;
}

float FishPath::swimTo(engine::Vec2 from, engine::Vec2 target, float seconds, int startFrame,
                       float endAngle) {
  seconds = seconds > 0 ? std::min(seconds, kLongestSwim) : 0;
  // Two seconds give 39 steps and the target, 40 points in all. For 0 seconds this is -1, the loop
  // is skipped and the target alone remains.
  const int steps = static_cast<int>(seconds * kFramesPerSecond - 1);
  std::vector<stFishTrackItem> points;
  const float angle = angleTowards(from, target);
  for (int i = 0; i < steps; ++i) {
    const engine::Vec2 point = from + (target - from) * (static_cast<float>(i) / static_cast<float>(steps));
    points.push_back({point.x, point.y, angle, 0});
  }
  points.push_back({target.x, target.y, endAngle, 0});

  tracks_ = {{.points = std::make_shared<const std::vector<stFishTrackItem>>(std::move(points)),
              .mode = FishTrack::kClamp,
              .isFixedAngle = true}};
  current_ = 0;
  start_ = startFrame;
  return seconds;
}

float angleTowards(engine::Vec2 from, engine::Vec2 to) {
  constexpr float kDegrees = 180 / std::numbers::pi_v<float>;
  // Straight left gives 0, straight up 90, straight right 180.
  return 180 - std::atan2(to.y - from.y, to.x - from.x) * kDegrees;
}

bool isMirrored(float angle, bool isTurned) {
  const float way = reduced(angle);
  const bool looksRight = way >= 90 && way < 270;
  return looksRight != isTurned;
}

FishPose poseOf(int type, float angle, bool isFixed, bool isSeaTurned) {
  enum : int { kTurns = 0, kMirrors = 2, kTurnsUpright = 3 };
  const bool isTurned = isSeaTurned && !isFixed;
  const int mirror = isMirrored(angle, isTurned) ? -1 : 1;
  const float rotation = reduced(angle) + (isTurned ? 180.0f : 0.0f);
  switch (type) {
    case kTurns:
      return {.turns = true, .rotation = rotation};
    case kMirrors:
      return {.mirrorX = mirror};
    case kTurnsUpright:
      // Turned by 180 degrees, a fish would lie on its back; mirroring it in y sets it upright.
      return {.turns = true, .rotation = rotation, .mirrorY = mirror};
    default:
      return {};
  }
}
