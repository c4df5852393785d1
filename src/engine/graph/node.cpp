/*
 * Keeps a tree of nodes: where each one stands in its parent, in what order children are drawn,
 * and how they come, go, are found and copied. Setters that change the geometry drop the cached
 * transform, which toParent rebuilds on demand; box and toDesign build on it. Children are sorted
 * lazily, by z and then by order of adding. Adding and removing hand the branch to SceneGraph for
 * hooks, timers and actions, and a removed child is parked there rather than destroyed at once.
 */
#include "engine/node.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/graph/action_list.h"
#include "engine/graph/loop.h"
#include "engine/graph/scene_graph.h"

namespace engine {
namespace {

float radians(float degrees) {
  return degrees * std::numbers::pi_v<float> / 180;
}

// Sets a field; false when it had this value already.
template <class T>
bool change(T& field, const T& value) {
  if (field == value) return false;
  field = value;
  return true;
}

// Grows with each add over all nodes, so siblings with equal z still have a fixed order.
unsigned addings = 0;

bool isDrawnBefore(int z, unsigned order, int otherZ, unsigned otherOrder) {
  return z != otherZ ? z < otherZ : order < otherOrder;
}

}  // namespace

Node::Node() {
  // Timers scheduled before the node enters are kept with relative times and wait for wakeTimers.
  mark().resting = true;
}

Node::~Node() {
  endLife();
  ActionList::forget(*this);
  SceneGraph::forget(*this);
  // Others may still hold the children, which must not point to a parent that is gone.
  for (const auto& child : children_) child->parent_ = nullptr;
}

void Node::setPosition(Vec2 position) {
  followsParent_ = false;
  if (change(position_, position)) placeKnown_ = false;
}

void Node::setPositionPart(Vec2 fraction) {
  followsParent_ = true;
  positionPart_ = fraction;
  followParentSize();
}

// A part of 0.5, 0.5 in a parent of 200 by 100 gives 100, 50. Without a parent the position stays
// until add calls this again.
void Node::followParentSize() {
  if (!followsParent_ || !parent_) return;
  const Size size = parent_->size();
  if (change(position_, {positionPart_.x * size.width, positionPart_.y * size.height})) placeKnown_ = false;
}

void Node::setAnchor(Vec2 fraction) {
  if (change(anchor_, fraction)) placeKnown_ = false;
}

void Node::setSize(Size size) {
  if (!change(size_, size)) return;
  placeKnown_ = false;
  // Children that follow the size move before the hooks run, so these see them in place.
  for (const auto& child : children_) child->followParentSize();
  onSizeChanged();
  if (parent_) parent_->onChildSizeChanged();
}

void Node::setScale(float x, float y) {
  if (scaleX_ == x && scaleY_ == y) return;
  scaleX_ = x;
  scaleY_ = y;
  placeKnown_ = false;
}

void Node::setRotation(float degrees) {
  if (change(rotation_, degrees)) placeKnown_ = false;
}

void Node::setSkew(Vec2 degrees) {
  if (change(skew_, degrees)) placeKnown_ = false;
}

void Node::setTurn(float degrees) {
  if (change(turn_, degrees)) placeKnown_ = false;
}

void Node::setWidest(float width) {
  if (change(widest_, width)) placeKnown_ = false;
}

void Node::setPlacedByCorner(bool on) {
  if (change(placedByCorner_, on)) placeKnown_ = false;
}

void Node::fit(float width, float height) {
  if (width > 0 && height > 0) setScale(kDesign.width / width, kDesign.height / height);
}

Rect Node::box() const {
  return toParent().bounds({0, 0, size_.width, size_.height});
}

Rect Node::unscaledBox() const {
  const Vec2 anchor = placedByCorner_ ? Vec2{} : Vec2{anchor_.x * size_.width, anchor_.y * size_.height};
  return {position_.x - anchor.x, position_.y - anchor.y, size_.width, size_.height};
}

Transform Node::toParent() const {
  if (placeKnown_) return place_;
  // A node 200 wide with a widest of 100 shrinks by 0.5 on both axes; a narrower one is not
  // enlarged.
  const float fitting = widest_ > 0 && size_.width > widest_ ? widest_ / size_.width : 1;
  const float height = scaleY_ * fitting;
  // A turn touches the width alone: 60 degrees halve it, 180 mirror it.
  const float width = scaleX_ * fitting * (turn_ == 0 ? 1 : std::cos(radians(turn_)));
  Transform turned{width, 0, 0, height, 0, 0};
  if (rotation_ != 0) {
    const float cosine = std::cos(radians(rotation_)), sine = std::sin(radians(rotation_));
    // With y pointing up, positive degrees turn clockwise: at 90 the x axis goes to (0, -1).
    turned = {cosine * width, -sine * width, sine * height, cosine * height, 0, 0};
  }
  if (skew_ != Vec2{})
    turned = turned * Transform{1, std::tan(radians(skew_.y)), std::tan(radians(skew_.x)), 1, 0, 0};
  const Vec2 anchor{anchor_.x * size_.width, anchor_.y * size_.height};
  // The anchor is the fixed point of scale and rotation even when the node is placed by its
  // corner. Width 100, anchor 0.5, scale 2 and position 0 then give 0 - 100 + 50 = -50, so the
  // middle stays at 50.
  const Vec2 corner = position_ - turned(anchor) + (placedByCorner_ ? anchor : Vec2{});
  place_ = {turned.a, turned.b, turned.c, turned.d, corner.x, corner.y};
  placeKnown_ = true;
  return place_;
}

Transform Node::toDesign() const {
  Transform place = toParent();
  for (const Node* node = parent_; node; node = node->parent_) place = node->toParent() * place;
  return place;
}

void Node::setVisible(bool visible) {
  if (change(visible_, visible) && !visible) loop::cancelTouchesOfHidden(*this);
}

bool Node::isShown() const {
  const Node* node = this;
  while (node && node->visible_) node = node->parent_;
  return !node && running_;
}

void Node::setOpacity(int opacity) {
  opacity_ = static_cast<uint8_t>(std::clamp(opacity, 0, 255));
}

void Node::setColor(Color color) {
  color_ = color;
}

const std::vector<std::shared_ptr<Node>>& Node::children() const {
  if (!childrenSorted_) {
    childrenSorted_ = true;
    std::sort(children_.begin(), children_.end(), [](const auto& one, const auto& other) {
      return isDrawnBefore(one->z_, one->order_, other->z_, other->order_);
    });
  }
  return children_;
}

void Node::setZ(int z) {
  if (change(z_, z) && parent_) parent_->childrenSorted_ = false;
}

void Node::add(std::shared_ptr<Node> child) {
  if (!child || child->parent_ || child->running_) return;
  // A node added below itself would close a ring, and walks up the parents would not end.
  for (const Node* node = this; node; node = node->parent_)
    if (node == child.get()) return;

  Node& added = *child;
  added.parent_ = this;
  added.order_ = ++addings;
  // The new child has the highest order, so it goes behind those of equal z: another 0 among z 0,
  // 0, 5 becomes the third. An unsorted list gets it at the end and is sorted when next asked for.
  const auto place = childrenSorted_
                         ? std::upper_bound(children_.begin(), children_.end(), added.z_,
                                            [](int z, const auto& other) { return z < other->z_; })
                         : children_.end();
  children_.insert(place, std::move(child));
  added.followParentSize();
  SceneGraph::welcome(added);
  if (running_) SceneGraph::enter(added);
}

void Node::add(std::shared_ptr<Node> child, int z) {
  if (!child || child->parent_) return;
  child->setZ(z);
  add(std::move(child));
}

void Node::add(std::shared_ptr<Node> child, int z, int tag) {
  if (!child || child->parent_) return;
  child->setTag(tag);
  add(std::move(child), z);
}

// While its hooks run the child still has its parent; they may ask for its removal again, or remove others.
void Node::removeChild(Node& child) {
  if (child.parent_ != this || child.leaving_) return;
  // Keeps the child alive past the erase until it is parked, so a child that removes itself in its
  // own handler is not destroyed while that runs.
  const auto kept = child.shared_from_this();
  child.leaving_ = true;
  SceneGraph::leave(child);
  SceneGraph::stop(child);
  child.leaving_ = false;
  child.parent_ = nullptr;
  // Searched for only now, since hooks may have added or removed siblings.
  children_.erase(std::find(children_.begin(), children_.end(), kept));
  SceneGraph::park(kept);
}

void Node::removeSelf() {
  if (parent_) parent_->removeChild(*this);
}

void Node::removeChildren() {
  for (const auto& child : childrenNow()) removeChild(*child);
}

Node* Node::child(std::string_view name) const {
  for (const auto& child : children())
    if (child->name_ == name) return child.get();
  return nullptr;
}

Node* Node::child(int tag) const {
  for (const auto& child : children())
    if (child->tag_ == tag) return child.get();
  return nullptr;
}

namespace {

// Searches level by level, so a match nearer to the root wins; the root itself does not count. The
// list grows while it is walked, hence the index.
const Node* nearest(const Node& root, std::string_view name) {
  std::vector<const Node*> level{&root};
  for (size_t i = 0; i < level.size(); ++i)
    for (const auto& child : level[i]->children()) {
      if (child->name() == name) return child.get();
      if (!child->children().empty()) level.push_back(child.get());
    }
  return nullptr;
}

}  // namespace

// Each part of the path is looked for at any depth below the match of the part before: "a/b" takes
// the nearest a, then the nearest b under it. If that a has no b, the result is null, even when
// another a has one.
Node* Node::find(std::string_view path) const {
  const Node* node = this;
  for (size_t start = 0; node && start <= path.size();) {
    const size_t end = std::min(path.find('/', start), path.size());
    node = nearest(*node, path.substr(start, end - start));
    start = end + 1;
  }
  return const_cast<Node*>(node);
}

void Node::run(Action action, int tag) {
  ActionList::start(*this, std::move(action), tag);
}

void Node::stopActions() {
  ActionList::stopAll(*this);
}

void Node::stopAction(int tag) {
  ActionList::stop(*this, tag);
}

bool Node::hasActions() const {
  return actions_;
}

bool Node::hasAction(int tag) const {
  return ActionList::has(*this, tag);
}

std::shared_ptr<Node> Node::clone() const {
  auto copy = blank();
  copy->copyFrom(*this);
  return copy;
}

std::shared_ptr<Node> Node::blank() const {
  return std::make_shared<Node>();
}

void Node::copyFrom(const Node& source) {
  if (&source == this) return;
  name_ = source.name_;
  tag_ = source.tag_;
  setZ(source.z_);
  setSize(source.size_);
  setAnchor(source.anchor_);
  setPlacedByCorner(source.placedByCorner_);
  setPosition(source.position_);
  // setPosition has just ended the following, so this must come after it. The copy has no parent
  // yet and keeps the copied position until it is added.
  if (source.followsParent_) setPositionPart(source.positionPart_);
  setScale(source.scaleX_, source.scaleY_);
  setRotation(source.rotation_);
  setTurn(source.turn_);
  setWidest(source.widest_);
  setSkew(source.skew_);
  setVisible(source.visible_);
  opacity_ = source.opacity_;
  color_ = source.color_;
  passesOpacity_ = source.passesOpacity_;
  passesColor_ = source.passesColor_;
  for (const auto& child : source.childrenNow()) add(child->clone());
}

// Placed by its lower left corner, yet scaled and rotated about its middle.
Layer::Layer() {
  setPlacedByCorner(true);
  setAnchor(0.5f, 0.5f);
  setSize(kDesign);
}

std::shared_ptr<Node> Layer::blank() const {
  return std::make_shared<Layer>();
}

}  // namespace engine
