/*
 * Decides which listeners a touch may reach and in what order. The tree is walked from front to
 * back: children with z of 0 or more, last one first, then the node, then the children with
 * negative z. Both collect and reach follow this order and must stay alike; they rely on children
 * being sorted by z. The list from inOrder is a snapshot, so isAsked checks each entry again when
 * its turn comes.
 */
#include "engine/graph/touch_places.h"

#include <utility>

#include "engine/stage.h"

namespace engine {
namespace {

std::shared_ptr<const TouchPad>& padFor(TouchPads& pads, TouchArea area) {
  switch (area) {
    case TouchArea::own:
      return pads.own;
    case TouchArea::everywhere:
      return pads.everywhere;
    case TouchArea::blocked:
      break;
  }
  return pads.blocker;
}

bool lies(Vec2 point, const Node& node, Size margin = {}) {
  const Transform place = node.toDesign();
  // Such a transform has no inverse, so no point can lie on the node.
  if (place.a * place.d == place.b * place.c) return false;  // scaled to nothing
  const Size size = node.size();
  // The point is brought into the node's own space. A width of 100 with a margin of 10 gives a
  // range from -10 to 110.
  return Rect{-margin.width, -margin.height, size.width + 2 * margin.width, size.height + 2 * margin.height}
      .contains(place.inverse()(point));
}

// Goes down in the order of touches. Tells whether the node was reached;
// `blocked` is set by a blocker on the way.
bool reach(const Node& from, const Node& wanted, bool& blocked) {
  const auto& children = from.children();
  auto child = children.rbegin();
  for (; child != children.rend() && (*child)->z() >= 0; ++child)
    if (blocked || reach(**child, wanted, blocked)) return true;
  // Comes before the node's own blocker is counted: a blocker doesn't block itself, but one on a
  // child in front of it does.
  if (&from == &wanted) return true;
  blocked = blocked || TouchPlaces::hasBlocker(from);
  for (; child != children.rend(); ++child)
    if (blocked || reach(**child, wanted, blocked)) return true;
  // True here means the walk is over because of a blocker, before the wanted node was met.
  return blocked;
}

}  // namespace

Vec2 TouchPlaces::middle(const Node& node) {
  return node.toDesign(Vec2{node.size().width / 2, node.size().height / 2});
}

std::vector<TouchPlaces::Place> TouchPlaces::inOrder() {
  std::vector<Place> places;
  if (const auto scene = stage::scene()) collect(scene, true, places);
  return places;
}

void TouchPlaces::collect(const std::shared_ptr<Node>& node, bool shown, std::vector<Place>& places) {
  // One hidden ancestor silences the listeners of its whole branch, while blockers are still
  // collected.
  shown = shown && node->isVisible();
  const auto& children = node->children();
  auto child = children.rbegin();
  for (; child != children.rend() && (*child)->z() >= 0; ++child) collect(*child, shown, places);
  if (const auto& pads = node->touchPads_) {
    if (shown && pads->own) places.push_back({node, pads->own});
    if (shown && pads->everywhere) places.push_back({node, pads->everywhere});
    if (pads->blocker) places.push_back({node, pads->blocker});
  }
  for (; child != children.rend(); ++child) collect(*child, shown, places);
}

bool TouchPlaces::isAsked(const Node& node, const std::shared_ptr<const TouchPad>& pad, Vec2 point) {
  // A pad replaced or removed since the snapshot no longer equals the one in its slot.
  if (!node.isRunning() || !node.touchPads_ || padFor(*node.touchPads_, pad->area) != pad) return false;
  if (pad->area == TouchArea::blocked) return true;
  if (!node.isShown()) return false;
  return pad->area == TouchArea::everywhere || (isOn(node, pad->margin, point) && !isClipped(node, point));
}

bool TouchPlaces::isOn(const Node& node, Size margin, Vec2 point) {
  return lies(point, node) || (lies(point, node, margin) && !hasNeighbourAt(node, point));
}

// What lies behind the node as well is none.
bool TouchPlaces::hasNeighbourAt(const Node& node, Vec2 point) {
  for (const auto& [weakNode, pad] : inOrder()) {
    // Whatever follows a blocker can't be touched, so it is no neighbour.
    if (pad->area == TouchArea::blocked) return false;
    const auto other = weakNode.lock();
    const bool isThere = pad->area == TouchArea::own && lies(point, *other) && !isClipped(*other, point);
    // A node under the middle of this one is taken for its background. A panel behind a button
    // thus doesn't cost the button its margin.
    if (isThere && !lies(middle(node), *other)) return true;
  }
  return false;
}

bool TouchPlaces::isClipped(const Node& node, Vec2 point) {
  // Starts at the parent, as a node's clipping concerns only its children.
  for (const Node* above = node.parent(); above; above = above->parent())
    if (!above->showsChildrenAt(above->toLocal(point))) return true;
  return false;
}

void TouchPlaces::set(Node& node, TouchPad pad) {
  if (!node.touchPads_) node.touchPads_ = std::make_shared<TouchPads>();
  auto& place = padFor(*node.touchPads_, pad.area);
  // A new object each time: claims keep the old pad, and isAsked notices the change.
  place = std::make_shared<const TouchPad>(std::move(pad));
}

void TouchPlaces::removeListeners(const Node& node) {
  if (!node.touchPads_) return;
  // Holds the pads until both slots are empty, so that what their handlers captured isn't
  // destroyed halfway.
  const TouchPads released = *node.touchPads_;
  node.touchPads_->own = node.touchPads_->everywhere = nullptr;
}

bool isBlocked(const Node& node) {
  const auto scene = stage::scene();
  bool blocked = false;
  // False without a scene or for a node that isn't running.
  return scene && node.isRunning() && reach(*scene, node, blocked) && blocked;
}

}  // namespace engine
