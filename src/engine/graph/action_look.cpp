// Actions that change how a node looks.
#include <algorithm>
#include <cmath>

#include "engine/graph/motion.h"
#include "engine/node.h"

namespace engine::act {
namespace {

// Eased shares can go past 1, and the mix then past 255; without the clamp the cast would wrap a
// bright value round to a dark one.
uint8_t mixByte(uint8_t from, uint8_t to, float part) {
  return static_cast<uint8_t>(std::clamp(std::lround(mix(from, to, part)), 0L, 255L));
}

}  // namespace

Action fadeTo(double seconds, int opacity) {
  return motion(seconds, [to = std::clamp(opacity, 0, 255)](Node& node) {
    // The start is read when the action begins, not when it is made, so it continues from whatever
    // opacity the node has by then.
    return [from = node.opacity(), to](Node& node, float part) {
      node.setOpacity(static_cast<int>(std::lround(mix(from, static_cast<float>(to), part))));
    };
  });
}

Action fadeIn(double seconds) {
  return fadeTo(seconds, 255);
}

Action fadeOut(double seconds) {
  return fadeTo(seconds, 0);
}

Action tintTo(double seconds, Color color) {
  return motion(seconds, [color](Node& node) {
    return [from = node.color(), color](Node& node, float part) {
      node.setColor(
          {mixByte(from.r, color.r, part), mixByte(from.g, color.g, part), mixByte(from.b, color.b, part)});
    };
  });
}

Action blink(double seconds, int times) {
  return motion(seconds, [times](Node& node) {
    return [before = node.isVisible(), times](Node& node, float part) {
      // Each round is hidden first and shown after its middle. With 2 times, the share 0.1 gives
      // 0.2, hidden, and 0.3 gives 0.6, shown.
      const float round = std::fmod(part * static_cast<float>(std::max(times, 0)), 1.0f);
      // At the end the node gets back the visibility it had at the start.
      node.setVisible(part == 1 || times <= 0 ? before : round > 0.5f);
    };
  });
}

}  // namespace engine::act
