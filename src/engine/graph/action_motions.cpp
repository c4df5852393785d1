// Actions that change the place of a node: where it is, how large, how far turned.
#include <algorithm>
#include <cmath>

#include "engine/graph/motion.h"
#include "engine/node.h"

namespace engine::act {
namespace {

// From the current position along `way`, with `jumps` arcs on it.
auto jumping(Vec2 from, Vec2 to, float height, int jumps) {
  // Each arc is a parabola that peaks at `height` in its middle. With 2 jumps and a height of 100,
  // the share 0.125 is a quarter into the first arc and lifts by 100 · 4 · 0.25 · 0.75 = 75. With
  // no jumps the way is straight.
  return [=](Node& node, float part) {
    const float arc = std::fmod(part * static_cast<float>(std::max(jumps, 0)), 1.0f);
    const float lift = part == 1 ? 0 : height * 4 * arc * (1 - arc);
    node.setPosition(mix(from, to, part) + Vec2{0, lift});
  };
}

// A cubic Bézier curve. The four weights add up to 1: halfway they are 0.125, 0.375, 0.375 and
// 0.125. At the end the place is set outright, free of rounding.
auto curving(Vec2 from, Vec2 control1, Vec2 control2, Vec2 end) {
  return [=](Node& node, float part) {
    const float rest = 1 - part;
    const Vec2 place = from * (rest * rest * rest) + control1 * (3 * part * rest * rest) +
                       control2 * (3 * part * part * rest) + end * (part * part * part);
    node.setPosition(part == 1 ? end : place);
  };
}

auto scaling(Node& node, float x, float y) {
  return [fromX = node.scaleX(), fromY = node.scaleY(), x, y](Node& node, float part) {
    node.setScale(mix(fromX, x, part), mix(fromY, y, part));
  };
}

// The way from one direction to another that is at most half a turn.
float shortWay(float from, float to) {
  return std::remainder(to - from, 360.0f);
}

}  // namespace

Action moveTo(double seconds, Vec2 position) {
  return motion(seconds, [position](Node& node) {
    return [from = node.position(), position](Node& node, float part) {
      node.setPosition(mix(from, position, part));
    };
  });
}

Action moveBy(double seconds, Vec2 way) {
  return motion(seconds, [way](Node& node) {
    // Reckoned from the start each time rather than added up, so rounding does not build up, but a
    // position set by others meanwhile is overwritten.
    return [from = node.position(), way](Node& node, float part) { node.setPosition(from + way * part); };
  });
}

Action curveTo(double seconds, Vec2 control1, Vec2 control2, Vec2 end) {
  return motion(seconds, [=](Node& node) { return curving(node.position(), control1, control2, end); });
}

// Both control points and the end are relative to where the node stands at the start, not to one
// another.
Action curveBy(double seconds, Vec2 control1, Vec2 control2, Vec2 end) {
  return motion(seconds, [=](Node& node) {
    const Vec2 from = node.position();
    return curving(from, from + control1, from + control2, from + end);
  });
}

Action jumpTo(double seconds, Vec2 position, float height, int jumps) {
  return motion(seconds, [=](Node& node) { return jumping(node.position(), position, height, jumps); });
}

Action scaleTo(double seconds, float factor) {
  return scaleTo(seconds, factor, factor);
}

Action scaleTo(double seconds, float x, float y) {
  return motion(seconds, [=](Node& node) { return scaling(node, x, y); });
}

Action rotateTo(double seconds, float degrees) {
  return motion(seconds, [degrees](Node& node) {
    const float from = node.rotation();
    return [from, way = shortWay(from, degrees), degrees](Node& node, float part) {
      // The short way can end a full turn off: from 350 by 20 is 370. Setting the target itself
      // leaves 10.
      node.setRotation(part == 1 ? degrees : from + way * part);
    };
  });
}

// Keeps the whole angle, unlike rotateTo: 720 degrees are two full turns.
Action rotateBy(double seconds, float degrees) {
  return motion(seconds, [degrees](Node& node) {
    return [from = node.rotation(), degrees](Node& node, float part) {
      node.setRotation(from + degrees * part);
    };
  });
}

// Starts at the given `from`, not at what the node has, so the turn jumps there with the first
// update.
Action turn(double seconds, float from, float by) {
  return motion(seconds,
                [=](Node&) { return [=](Node& node, float part) { node.setTurn(from + by * part); }; });
}

}  // namespace engine::act
