/*
 * Walks whole trees of nodes: entering wakes timers and runs hooks from the top down, leaving runs
 * them from the bottom up and puts timers to rest, and stopping ends actions and timers for good.
 * Removed nodes wait in a shared list until releaseParked lets go of them. Drawing carries place,
 * color and opacity from parent to child. While watching is on, the same shared state remembers
 * which nodes entered.
 */
#include "engine/graph/scene_graph.h"

#include <cxxabi.h>

#include <cstdlib>
#include <map>
#include <typeinfo>
#include <unordered_set>
#include <vector>

#include "engine/graph/action_list.h"
#include "engine/graph/loop.h"
#include "engine/lasting.h"
#include "engine/stage.h"

namespace engine {
namespace {

struct Graph {
  std::vector<std::shared_ptr<Node>> parked;
  std::unordered_set<const Node*> entered;  // while watching
  bool watching = false;
};

Graph& graph() {
  return lasting<Graph>();
}

std::string className(const Node& node) {
  const char* name = typeid(node).name();
  const std::unique_ptr<char, decltype(&std::free)> readable(
      abi::__cxa_demangle(name, nullptr, nullptr, nullptr), &std::free);
  return readable ? readable.get() : name;
}

// 255 is neutral, and the 127 rounds to the nearest: 128 under 128 gives (16384 + 127) / 255 = 64.
uint8_t joined(uint8_t own, uint8_t above) {
  return static_cast<uint8_t>((own * above + 127) / 255);
}

Color joined(Color own, Color above) {
  return {joined(own.r, above.r), joined(own.g, above.g), joined(own.b, above.b)};
}

}  // namespace

void SceneGraph::enter(Node& root) {
  if (root.running_) return;
  if (graph().watching) graph().entered.insert(&root);
  LifeMark& mark = root.mark();
  root.running_ = true;
  // Resting ends and timers wake before the hook, so a timer the hook schedules starts by itself
  // and is not started a second time.
  mark.resting = false;
  loop::wakeTimers(mark);
  mark.entering = true;
  root.onEnter();
  mark.entering = false;
  if (root.children_.empty()) return;
  // A child added by the hook has entered already, and enter returns at once for it.
  for (const auto& child : root.childrenNow()) {
    if (!root.running_) return;  // a hook took it away
    if (child->parent_ == &root) enter(*child);
  }
}

void SceneGraph::leave(Node& root) {
  if (!root.running_) return;
  loop::cancelTouchesOfLeaving(root);
  leaveBranch(root);
}

void SceneGraph::leaveBranch(Node& root) {
  if (!root.running_) return;
  root.running_ = false;
  if (!root.children_.empty())
    for (const auto& child : root.childrenNow()) leaveBranch(*child);
  root.onExit();
  LifeMark& mark = root.mark();
  // Set only after the hook: a timer scheduled in onExit still has the clock added to its times,
  // and restTimers takes it off again.
  mark.resting = true;
  ++mark.stay;
  loop::restTimers(mark);
}

void SceneGraph::stop(Node& root) {
  ActionList::stopAll(root);
  LifeMark& mark = root.mark();
  loop::endTimers(mark);
  loop::endFrameFunction(mark);
  mark.removed = true;
  if (!root.children_.empty())
    for (const auto& child : root.childrenNow()) stop(*child);
}

void SceneGraph::welcome(Node& root) {
  if (!root.mark().removed) return;
  root.mark().removed = false;
  for (const auto& child : root.children_) welcome(*child);
}

void SceneGraph::park(std::shared_ptr<Node> node) {
  graph().parked.push_back(std::move(node));
}

void SceneGraph::releaseParked() {
  for (;;) {
    loop::dropEndedActions();
    // Moved out first, so destructors can park further nodes in the shared list; the next round
    // takes those.
    auto released = std::move(graph().parked);
    graph().parked.clear();
    if (released.empty()) return;
    for (auto& node : released) node.reset();
  }
}

void SceneGraph::draw(Canvas& canvas) {
  if (const auto scene = stage::scene()) draw(*scene, {}, canvas);
}

void SceneGraph::draw(const Node& root, const Look& above, Canvas& canvas) {
  if (!root.visible_) return;
  Node& node = const_cast<Node&>(root);  // what a node keeps for its drawing is its own affair
  const Look look{above.place * root.toParent(), joined(root.color_, above.color),
                  joined(root.opacity_, above.opacity)};
  const auto& children = root.children();
  if (children.empty()) {
    if (look.opacity > 0) node.draw(canvas, look);
    return;
  }

  // A node that does not pass its opacity gives its children 255, so they can show even when it is
  // fully transparent itself.
  const Look passed{look.place, root.passesColor_ ? look.color : Color{},
                    root.passesOpacity_ ? look.opacity : uint8_t{255}};
  size_t next = 0;
  const auto drawChildren = [&](auto&& belongs) {
    if (next == children.size() || !belongs(*children[next])) return;
    node.beginChildren(canvas, look);
    for (; next < children.size() && belongs(*children[next]); ++next) draw(*children[next], passed, canvas);
    node.endChildren(canvas);
  };
  // Children come sorted by z and both passes share `next`: with z -1, 0 and 2 the first is drawn,
  // then the node, then the other two.
  drawChildren([](const Node& child) { return child.z_ < 0; });
  if (look.opacity > 0) node.draw(canvas, look);
  drawChildren([](const Node&) { return true; });
}

void SceneGraph::watch(bool on) {
  graph().watching = on;
  // Cleared on switching off too, since forget then no longer erases nodes that are destroyed.
  graph().entered.clear();
}

std::string SceneGraph::alive() {
  std::map<std::string, int> counts;
  for (const Node* node : graph().entered)
    if (!node->isRunning())
      ++counts[className(*node) + (node->name().empty() ? "" : " \"" + node->name() + "\"")];
  std::string list;
  for (const auto& [what, count] : counts)
    list += (list.empty() ? "" : ", ") + (count > 1 ? std::to_string(count) + " × " : "") + what;
  return list;
}

void SceneGraph::forget(const Node& node) {
  if (graph().watching) graph().entered.erase(&node);
}

}  // namespace engine
