// The actions that run, over all nodes in the order in which they were started.
#pragma once

#include "engine/action.h"

namespace engine {

struct RunningAction;

class ActionList {
 public:
  static void start(Node& node, Action action, int tag);
  // Ends them early: the rest of what they were to do never happens.
  static void stopAll(Node& node);
  static void stop(Node& node, int tag);
  static bool has(const Node& node, int tag);
  static void forget(Node& node);  // for the destructor of Node
  static void step(RunningAction& action, double seconds);

 private:
  static void unlink(RunningAction& action);
};

}  // namespace engine
