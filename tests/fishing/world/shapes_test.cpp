/*
 * Puts small tables of outlines, circles and beams with known answers through the collision tests,
 * and checks which way an outline turns.
 */
#include "fishing/world/shapes.h"

#include <gtest/gtest.h>

#include <numbers>

using engine::Vec2;
using shapes::Outline;

namespace {

Outline square(Vec2 corner, float side) {
  return {corner, corner + Vec2{side, 0}, corner + Vec2{side, side}, corner + Vec2{0, side}};
}

}  // namespace

TEST(Shapes, OutlinesMeetOutlines) {
  const Outline ship = square({0, 0}, 10);
  // The edge from the last corner to the first then has no length, and mustn't change the answer.
  Outline closed = ship;  // comes back to its first corner
  closed.push_back(closed.front());
  struct Case {
    const char* what;
    Outline a, b;
    bool meet;
  };
  // The order of the two counts: a square of 2 inside the ship meets it as the first outline, but
  // not as the second. A shared edge is enough to meet; a dot or an empty outline meets nothing.
  for (const Case& c : std::vector<Case>{
           {"a corner in the other", ship, square({8, 8}, 10), true},
           {"apart", ship, square({12, 3}, 10), false},
           {"apart, with edges on one line", ship, square({14, 0}, 10), false},
           {"the same on the other side", ship, square({-4, 0}, 2), false},
           {"one above the other", ship, square({0, 14}, 10), false},
           {"side by side", ship, square({10, 0}, 10), true},
           {"the same", ship, ship, true},
           {"a small one inside", square({4, 4}, 2), ship, true},
           {"around a small one", ship, square({4, 4}, 2), false},
           {"a doubled corner above", closed, square({-1, 20}, 3), false},
           {"a doubled corner below", square({-1, 20}, 3), closed, false},
           {"a dot", ship, {{5, 5}}, false},
           {"nothing", ship, {}, false},
           {"nothing with something", {}, ship, false},
       })
    EXPECT_EQ(shapes::polygonCrossPolygon(c.a, c.b), c.meet) << c.what;
}

TEST(Shapes, CirclesMeetOutlines) {
  const Outline ship = square({0, 0}, 100);
  struct Case {
    const char* what;
    Vec2 centre;
    float radius;
    bool meet;
  };
  // Touching counts: (103, 104) lies 3 and 4 from the corner, so exactly 5 away, while (104, 104)
  // is about 5.7 away.
  for (const Case& c : {Case{"in the middle", {50, 50}, 5, true},
                        {"near a corner, inside", {98, 7}, 1, true},
                        {"over an edge", {50, 104}, 5, true},
                        {"beside an edge", {50, 106}, 5, false},
                        {"touching a corner", {103, 104}, 5, true},
                        {"beside a corner", {104, 104}, 5, false}})
    EXPECT_EQ(shapes::circleCrossPolygon(c.centre, c.radius, ship), c.meet) << c.what;
  // Without corners there is nothing to meet, but a single corner counts when the radius reaches
  // it, here 5 for a distance of 5.
  EXPECT_FALSE(shapes::circleCrossPolygon({5, 0}, 1, {}));
  EXPECT_TRUE(shapes::circleCrossPolygon({5, 0}, 5, Outline{{0, 0}}));
}

TEST(Shapes, OutlinesTurnCounterClockwise) {
  // The turn comes before the shift: (10, 0) becomes (0, 10), then (100, 110). Shifted first, it
  // would end at (-100, 110).
  const Outline turned = shapes::ratePosByAngle(Outline{{10, 0}}, {100, 100}, std::numbers::pi_v<float> / 2);
  EXPECT_NEAR(turned[0].x, 100, 0.001);
  EXPECT_NEAR(turned[0].y, 110, 0.001);
}

TEST(Shapes, ABeamReachesItsWidthAndLength) {
  // Half of the width lies on each side, so the beam covers x from 100 to 600 and y from 80 to
  // 120. The small squares go first below, since an outline around another doesn't meet it.
  const Outline beam = shapes::beam({100, 100}, 40, 500, 90);  // to the right
  for (const auto& [place, isHit] : {std::pair{Vec2{300, 110}, true},
                                     {{300, 125}, false},
                                     {{90, 100}, false},
                                     {{590, 85}, true},
                                     {{610, 100}, false}})
    EXPECT_EQ(shapes::polygonCrossPolygon(square(place, 1), beam), isHit) << place.x << ", " << place.y;
}
