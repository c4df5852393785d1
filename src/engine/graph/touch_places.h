// Which nodes listen to touches, and in which order they are asked.
#pragma once

#include <memory>
#include <vector>

#include "engine/node.h"
#include "engine/touch.h"

namespace engine {

enum class TouchArea { own, everywhere, blocked };

struct TouchPad {
  TouchArea area;
  TouchListener listener;
  Size margin = {};  // of its own area
};

// A node can have one of each; they are asked in this order.
struct TouchPads {
  std::shared_ptr<const TouchPad> own, everywhere, blocker;
};

class TouchPlaces {
 public:
  struct Place {
    std::weak_ptr<Node> node;
    std::shared_ptr<const TouchPad> pad;
  };
  // Of the running scene, topmost first. Of hidden branches only the blockers.
  static std::vector<Place> inOrder();
  // Whether the listener is still there and is to be asked about a touch at this point.
  static bool isAsked(const Node& node, const std::shared_ptr<const TouchPad>& pad, Vec2 point);
  // Whether a touch there is one on the node: on its area, or beside it by no more than the margin, where no other
  // listener lies.
  static bool isOn(const Node& node, Size margin, Vec2 point);
  static Vec2 middle(const Node& node);  // in design space
  // Whether a clipping parent hides this point of the node.
  static bool isClipped(const Node& node, Vec2 point);

  static void set(Node& node, TouchPad pad);
  static void removeListeners(const Node& node);  // all but a blocker
  static bool hasBlocker(const Node& node) { return node.touchPads_ && node.touchPads_->blocker; }

 private:
  static void collect(const std::shared_ptr<Node>& node, bool shown, std::vector<Place>& places);
  static bool hasNeighbourAt(const Node& node, Vec2 point);
};

}  // namespace engine
