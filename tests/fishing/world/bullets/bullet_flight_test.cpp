/*
 * Checks how a bullet moves by stepping a bare BulletFlight frame by frame, without a room or a
 * picture. A flight gets its place, speed and angle first, and each runTime() then moves it by one
 * frame, towards a fish if it is given one. The numbers assume a screen of 1136 by 640, angles
 * that start at straight up and grow clockwise, and a speed that is the distance covered in one
 * sixtieth of a second.
 */
#include "fishing/world/bullets/bullet_flight.h"

#include <gtest/gtest.h>

using engine::Vec2;

namespace {

constexpr float kFrame = 1.0f / 60;

BulletFlight flight(Vec2 from, float degrees, float speed = 12) {
  BulletFlight flight;
  flight.position = from;
  flight.speed = speed;
  flight.fixedPoint = BulletFlight::kNowhere;
  flight.setRunAngle(degrees);
  return flight;
}

void expectNear(Vec2 is, Vec2 should, const char* what) {
  EXPECT_LT(is.distance(should), 0.1f) << what << ": " << is.x << ", " << is.y;
}

}  // namespace

TEST(BulletFlight, BouncesOffTheEdges) {
  struct Case {
    const char* what;
    Vec2 from;
    float degrees, step;
    Vec2 to;
    float rotation;
    bool bounced;
  };
  // Each case is a single step, however long, folded back at the edges. "right" would get to 1150,
  // 14 past 1136, and so ends at 1122. "there and back" is 2 * 1136, which counts as no bounce.
  // The hour is 2592000, exactly 2025 trips of 1280 up and down, so the bullet is where it began.
  for (const Case& c : {Case{"free", {500, 100}, 0, 20, {500, 120}, 0, false},
                        {"right", {1130, 100}, 90, 20, {1122, 100}, 270, true},
                        {"left", {5, 100}, -90, 20, {15, 100}, 90, true},
                        {"top", {500, 630}, 0, 20, {500, 630}, 180, true},
                        {"bottom", {500, 5}, 180, 20, {500, 15}, 0, true},
                        {"there and back", {500, 100}, 90, 2272, {500, 100}, 90, false},
                        {"left, then right", {100, 100}, -90, 2000, {372, 100}, 270, true},
                        {"after an hour", {100, 100}, 0, 60 * 60 * 60 * 12, {100, 100}, 0, false}}) {
    BulletFlight bullet = flight(c.from, c.degrees, c.step);
    EXPECT_TRUE(bullet.runTime(kFrame, nullptr, false));
    expectNear(bullet.position, c.to, c.what);
    EXPECT_NEAR(bullet.rotation, c.rotation, 0.01) << c.what;
    EXPECT_EQ(bullet.hasBounced, c.bounced) << c.what;
  }
}

TEST(BulletFlight, WithoutADirectionItStays) {
  BulletFlight bullet;
  bullet.position = {300, 200};
  for (int i = 0; i < 10; ++i) bullet.runTime(kFrame, nullptr, false);
  EXPECT_EQ(bullet.position, (Vec2{300, 200}));
}

TEST(BulletFlight, FollowsItsFishAndStaysOnIt) {
  BulletFlight bullet = flight({500, 50}, 0);
  Vec2 fish{700, 600};
  int frames = 0;
  // last holds the place before the step, so the check inside compares two neighbouring frames: a
  // step of 12 and a little for rounding. The limit of 200 keeps a bullet that never arrives from
  // looping for ever.
  for (Vec2 last = bullet.position; !bullet.hasArrived && frames < 200; last = bullet.position, ++frames) {
    fish.x -= 3;  // passes above the bullet on its way
    ASSERT_TRUE(bullet.runTime(kFrame, &fish, false));
    EXPECT_LE(bullet.position.distance(last), 12.1f) << "a jump in frame " << frames;
  }
  EXPECT_TRUE(bullet.hasArrived);
  // Once it has arrived the limit of one step is gone: the bullet is on the fish at once, however
  // far that has moved.
  fish = {800, 100};
  bullet.runTime(kFrame, &fish, false);
  EXPECT_EQ(bullet.position, fish);
}

TEST(BulletFlight, OnlyATorpedoStaysLockedOnAFishOffTheScreen) {
  // One past the right edge at 1136. The result tells whether the lock holds; either way the
  // bullet goes straight on, from 50 to 62, and doesn't turn to the fish.
  const Vec2 outside{1137, 300};
  for (const bool isTorpedo : {false, true}) {
    BulletFlight bullet = flight({500, 50}, 0);
    EXPECT_EQ(bullet.runTime(kFrame, &outside, isTorpedo), isTorpedo);
    expectNear(bullet.position, {500, 62}, "flies on");
  }
}

TEST(BulletFlight, StopsAtItsFixedPoint) {
  BulletFlight bullet = flight({500, 50}, 0);
  bullet.fixedPoint = {500, 150};
  EXPECT_FALSE(bullet.reachFixedPoint());
  // Five steps of 12 make 60 of the 100 to go, so the point counts as reached while it is still
  // some way off. One more step must put the bullet exactly on it.
  for (int i = 0; i < 5; ++i) bullet.runTime(kFrame, nullptr, false);
  EXPECT_TRUE(bullet.reachFixedPoint());
  bullet.runTime(kFrame, nullptr, false);
  EXPECT_EQ(bullet.position, (Vec2{500, 150}));

  // 635 and 12 make 647, which the top edge at 640 throws back to 633. The bounce ends the flight
  // there, and the bullet is not moved to its fixed point far below.
  BulletFlight thrownBack = flight({500, 635}, 0);
  thrownBack.fixedPoint = {500, 100};
  thrownBack.runTime(kFrame, nullptr, false);
  EXPECT_TRUE(thrownBack.reachFixedPoint()) << "wherever it is after a bounce";
  expectNear(thrownBack.position, {500, 633}, "where it is");
}
