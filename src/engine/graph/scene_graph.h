// What the frame loop does with whole trees of nodes: they enter, leave, are released and drawn.
#pragma once

#include <memory>
#include <string>

#include "engine/node.h"

namespace engine {

class SceneGraph {
 public:
  // Runs the enter hooks, parents first.
  static void enter(Node& root);
  // Runs the exit hooks; timers and actions rest.
  static void leave(Node& root);
  // Stops actions and timers of the whole branch, entered or not, and makes it deaf to events.
  static void stop(Node& root);
  // A branch that was stopped hears events again.
  static void welcome(Node& root);

  // Keeps what was removed until the frame releases it.
  static void park(std::shared_ptr<Node> node);
  // Goes on until nothing is left: destructors remove other nodes.
  static void releaseParked();

  // Draws the running scene; hidden branches cost nothing.
  static void draw(Canvas& canvas);
  static void draw(const Node& root, const Look& above, Canvas& canvas);

  // For tests: from now on nodes that enter are remembered, and `alive` lists those not yet released, by
  // class and name; "" when there are none.
  static void watch(bool on);
  static std::string alive();
  static void forget(const Node& node);  // for the destructor of Node

 private:
  static void leaveBranch(Node& root);
};

}  // namespace engine
