/*
 * Checks where a fish is and how it is turned at a given frame, with no sea or screen behind it.
 * The tracks have points with rising x, one for each frame, so a place can be read off as a
 * number. A FishPath is asked in two steps, first for the track that covers the frame and then for
 * the point on it; a change of track or a free swim replaces the way from a given frame on. The
 * pose is worked out apart from that, from the type of fish, an angle and two flags.
 */
#include "fishing/world/fish/fish_path.h"

#include <gtest/gtest.h>

#include <optional>

namespace {

// Points at x = first, first + 1, …
FishTrack track(int mode, int first, int count) {
  std::vector<stFishTrackItem> points;
  for (int i = 0; i < count; ++i) points.push_back({.x = static_cast<float>(first + i), .y = 5, .angle = 30});
  return {.points = std::make_shared<const std::vector<stFishTrackItem>>(points), .mode = mode};
}

// Where a fish is at a frame; nothing when its way is over.
std::optional<float> at(FishPath& path, int frame) {
  stFishTrackItem point;
  // nextTrackEnable has to come first, since it moves the path on to the track that covers the
  // frame. When it says no, the point is not asked for.
  if (!path.nextTrackEnable(frame) || !path.trackFreshEnable(frame, point)) return std::nullopt;
  return point.x;
}

}  // namespace

TEST(FishPath, TracksFollowEachOther) {
  struct Case {
    const char* what;
    std::vector<FishTrack> tracks;
    std::vector<std::pair<int, std::optional<float>>> places;  // of a fish born at frame 100
  };
  // Born at 100, ten points cover the frames 100 to 109. The loop of three starts at 110, so frame
  // 1000 is 890 frames in: 890 % 3 = 2, place 52. With three tracks of four points, frame 109 is
  // nine frames in; two tracks use up eight, so the fish is at the second point of the third, 41.
  // A track without points rests at its dx.
  for (const Case& c : std::vector<Case>{
           {"once, then round and round",
            {track(FishTrack::kOnce, 0, 10), track(FishTrack::kLoop, 50, 3)},
            {{100, 0}, {109, 9}, {110, 50}, {112, 52}, {113, 50}, {1000, 50 + (1000 - 110) % 3}}},
           {"once", {track(FishTrack::kOnce, 0, 10)}, {{109, 9}, {110, std::nullopt}}},
           {"an unknown kind ends too", {track(7, 0, 10)}, {{109, 9}, {110, std::nullopt}}},
           {"and rests at its end", {track(FishTrack::kClamp, 0, 10)}, {{109, 9}, {5000, 9}}},
           {"two are left behind at once",
            {track(FishTrack::kOnce, 0, 4), track(FishTrack::kOnce, 20, 4), track(FishTrack::kOnce, 40, 4)},
            {{109, 41}}},
           {"before its birth", {track(FishTrack::kLoop, 0, 10)}, {{99, std::nullopt}}},
           {"without points", {{.mode = FishTrack::kLoop, .dx = 7}}, {{100, 7}, {200, 7}}},
           {"without tracks", {}, {{100, std::nullopt}}},
       }) {
    FishPath path(c.tracks, 100);
    for (const auto& [frame, place] : c.places) EXPECT_EQ(at(path, frame), place) << c.what << ", " << frame;
  }
}

TEST(FishPath, ANewCourseStartsWithItsFirstPoint) {
  FishPath path({track(FishTrack::kOnce, 0, 10), track(FishTrack::kOnce, 50, 10)}, 0);
  EXPECT_EQ(at(path, 4), 4);
  // Two tracks have the indexes 0 and 1, so -1 and 2 leave the fish on its old way.
  for (const int unknown : {-1, 2}) path.changeTracks(unknown, 4);
  EXPECT_EQ(at(path, 5), 5);
  // Frame 5 becomes the first point of the new track, 50, so frame 6 is at 51.
  path.changeTracks(1, 5);
  EXPECT_EQ(at(path, 6), 51);
}

TEST(FishPath, ASwimEndsOnItsTarget) {
  FishPath path({track(FishTrack::kOnce, 0, 10)}, 0);
  // One second is 20 frames, 40 to 59, which makes 19 steps of 10 over a way of 190. The angle
  // stays 180 until the last point, where the given 33 takes over for good.
  EXPECT_EQ(path.swimTo({0, 100}, {190, 100}, 1, 40, 33), 1);
  EXPECT_TRUE(path.isFixedAngle());
  stFishTrackItem point;
  for (const auto& [frame, x, angle] :
       {std::tuple{40, 0.0f, 180.0f}, {41, 10, 180}, {58, 180, 180}, {59, 190, 33}, {900, 190, 33}}) {
    ASSERT_TRUE(path.nextTrackEnable(frame) && path.trackFreshEnable(frame, point)) << frame;
    EXPECT_NEAR(point.x, x, 0.01) << frame;
    EXPECT_EQ(point.angle, angle) << frame;
  }
  // A time that is zero, negative or just one frame long puts the fish on its target in the first
  // frame.
  for (const float tooShort : {0.0f, -3.0f, 0.05f}) {
    path.swimTo({0, 100}, {190, 100}, tooShort, 40, 33);
    EXPECT_EQ(at(path, 40), 190) << tooShort;
  }
}

TEST(FishPose, FollowsTheWayAndTheSea) {
  constexpr int kTurns = 0, kStill = 1, kMirrors = 2, kTurnsUpright = 3;
  struct Case {
    int type;
    float angle;
    bool isFixed, isSeaTurned;
    FishPose pose;
  };
  // Angles are brought into one full turn: -90 becomes 270, and 750 becomes 30, to which a turned
  // sea adds 180. A fixed angle ignores the turned sea. kTurnsUpright chooses its flip after that
  // turn: 90 gives -1, but in a turned sea it is 270 and gives 1. Types outside the known ones get
  // the default pose, like kStill.
  for (const Case& c : std::initializer_list<Case>{
           {kTurns, 30, false, false, {true, 30}},
           {kTurns, -90, false, false, {true, 270}},
           {kTurns, 750, false, true, {true, 210}},
           {kTurns, 30, true, true, {true, 30}},
           {kStill, 30, false, true, {}},
           {9, 30, false, false, {}},
           {-1, 30, false, false, {}},
           {kMirrors, 180, false, false, {false, 0, -1, 0}},
           {kMirrors, 180, false, true, {false, 0, 1, 0}},
           {kMirrors, 180, true, true, {false, 0, -1, 0}},
           {kMirrors, 270, false, false, {false, 0, 1, 0}},
           {kTurnsUpright, 90, false, false, {true, 90, 0, -1}},
           {kTurnsUpright, 90, false, true, {true, 270, 0, 1}},
           {kTurnsUpright, 0, false, true, {true, 180, 0, -1}},
       }) {
    const FishPose pose = poseOf(c.type, c.angle, c.isFixed, c.isSeaTurned);
    const auto what = std::to_string(c.type) + " at " + std::to_string(c.angle);
    EXPECT_EQ(pose.turns, c.pose.turns) << what;
    EXPECT_EQ(pose.rotation, c.pose.rotation) << what;
    EXPECT_EQ(pose.mirrorX, c.pose.mirrorX) << what;
    EXPECT_EQ(pose.mirrorY, c.pose.mirrorY) << what;
  }
}
