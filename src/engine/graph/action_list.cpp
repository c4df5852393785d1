/*
 * Runs the actions started on nodes. One list owns them in order of starting, and each node heads
 * a chain of its own, newest first. A started action waits for a later frame, and its run begins
 * with its first step. Ending one only takes it out of the chain and clears its node, so code
 * still inside it stays valid until dropEndedActions takes it out of the list.
 */
#include "engine/graph/action_list.h"

#include <algorithm>
#include <iterator>

#include "engine/graph/loop.h"
#include "engine/lasting.h"
#include "engine/node.h"

namespace engine {

struct RunningAction {
  Node* node;  // null when it has ended
  Action action;
  int tag;
  uint64_t frame;           // in which it was started
  RunningAction* previous;  // of the same node
  std::unique_ptr<ActionRun> run;
  bool begun = false;
};

namespace {

struct Actions {
  std::vector<std::unique_ptr<RunningAction>> running;
  size_t ended = 0;
};

Actions& all() {
  return lasting<Actions>();
}

}  // namespace

void ActionList::start(Node& node, Action action, int tag) {
  all().running.push_back(std::make_unique<RunningAction>(
      RunningAction{&node, std::move(action), tag, loop::frame(), node.actions_}));
  // The entries are held by pointer, so this address stays good when the list grows.
  node.actions_ = all().running.back().get();
}

void ActionList::unlink(RunningAction& action) {
  // Walking the links rather than the entries treats the head of the chain like any other place.
  RunningAction** link = &action.node->actions_;
  while (*link != &action) link = &(*link)->previous;
  *link = action.previous;
  action.node = nullptr;
  ++all().ended;
}

void ActionList::stopAll(Node& node) {
  // The head is read anew each time, since a hook may start or stop actions of the same node.
  while (node.actions_) {
    RunningAction& action = *node.actions_;
    unlink(action);
    if (action.run) action.run->stopped(node);
  }
}

void ActionList::stop(Node& node, int tag) {
  for (RunningAction* action = node.actions_; action;) {
    RunningAction& one = *action;
    action = action->previous;
    if (!one.node || one.tag != tag) continue;  // a hook may have stopped it already
    unlink(one);
    if (one.run) one.run->stopped(node);
  }
}

bool ActionList::has(const Node& node, int tag) {
  const RunningAction* action = node.actions_;
  while (action && action->tag != tag) action = action->previous;
  return action;
}

// Calls no stopped hooks, unlike stopAll.
void ActionList::forget(Node& node) {
  while (node.actions_) unlink(*node.actions_);
}

void loop::runActions(double seconds) {
  auto& running = all().running;
  const uint64_t now = frame();
  // The count is taken beforehand, so actions started during the walk are left out; the index
  // stays valid when they make the list grow.
  for (size_t i = 0, count = running.size(); i < count; ++i) {
    RunningAction& action = *running[i];
    if (!action.node || !action.node->isRunning() || action.frame >= now) continue;
    ActionList::step(action, seconds);
  }
  dropEndedActions();
}

void ActionList::step(RunningAction& action, double seconds) {
  Node& node = *action.node;
  // A flag is needed because a begun action may have no run at all; it then ends in this same
  // step.
  if (!action.begun) {
    action.begun = true;
    action.run = action.action.begin(node);
  }
  if (!action.node) return;  // stopped by what it began with
  const double left = action.run ? action.run->step(node, seconds) : seconds;
  // The step may have stopped the action itself. Its node is then null, and it must not be
  // unlinked twice.
  if (left >= 0 && action.node) unlink(action);
}

// What their functions hold is released after the list is whole again: it may start and stop actions.
void loop::dropEndedActions() {
  auto& [running, ended] = all();
  if (ended == 0) return;
  std::vector<std::unique_ptr<RunningAction>> dropped;
  dropped.reserve(ended);
  const auto end = std::remove_if(running.begin(), running.end(), [&](auto& action) {
    if (action->node) return false;
    dropped.push_back(std::move(action));
    return true;
  });
  running.erase(end, running.end());
  ended = 0;
}

void loop::forgetActions() {
  for (size_t i = 0; i < all().running.size(); ++i)
    if (Node* node = all().running[i]->node) ActionList::forget(*node);
  dropEndedActions();
}

}  // namespace engine
