// A node of the scene graph. A parent owns its children; whoever remembers a node keeps a weak reference.
// Node pointers handed out by look-ups hold for the running call only.
#pragma once

#include <any>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/action.h"
#include "engine/geometry.h"
#include "engine/owner.h"

namespace engine {

class Canvas;          // canvas.h
struct RunningAction;  // action_list.cpp
struct TouchPads;      // touch_places.h

// What a node is drawn with: its own place, opacity and colour joined with what it inherits.
struct Look {
  Transform place;  // local points to design space
  Color color;
  uint8_t opacity = 255;
};

class Node : public Owner, public std::enable_shared_from_this<Node> {
 public:
  Node();
  Node(const Node&) = delete;  // clone() copies
  Node& operator=(const Node&) = delete;
  ~Node() override;
  virtual bool init() { return true; }

  // Place. Child positions count from the parent's lower left corner.
  Vec2 position() const { return position_; }
  void setPosition(Vec2 position);  // ends a position given as a fraction
  void setPosition(float x, float y) { setPosition({x, y}); }
  void setPositionPart(Vec2 fraction);  // of the parent's size, which it follows
  Vec2 anchor() const { return anchor_; }
  void setAnchor(Vec2 fraction);
  void setAnchor(float x, float y) { setAnchor({x, y}); }
  Size size() const { return size_; }
  virtual void setSize(Size size);
  float scaleX() const { return scaleX_; }
  float scaleY() const { return scaleY_; }
  void setScale(float factor) { setScale(factor, factor); }
  void setScale(float x, float y);  // negative mirrors
  float rotation() const { return rotation_; }
  void setRotation(float degrees);  // clockwise, never reduced modulo 360
  Vec2 skew() const { return skew_; }
  void setSkew(Vec2 degrees);
  float turn() const { return turn_; }
  void setTurn(float degrees);  // about the vertical axis: narrows the node by the cosine
  // What is wider is drawn smaller, with its children; 0: as wide as it wants. Size and scale stay as they are.
  void setWidest(float width);
  void fit(float width, float height);  // stretches a node that was built for this size over the design area
  // The node's own box in its parent's space, scale and rotation included.
  Rect box() const;
  Rect unscaledBox() const;  // the same without them: what a list reserves for it

  // Look.
  bool isVisible() const { return visible_; }
  virtual void setVisible(bool visible);
  bool isShown() const;  // it and all above it are visible, and it is in the running scene
  uint8_t opacity() const { return opacity_; }
  void setOpacity(int opacity);  // cut to 0…255
  Color color() const { return color_; }
  void setColor(Color color);
  void setPassesOpacity(bool on) { passesOpacity_ = on; }  // to its children
  void setPassesColor(bool on) { passesColor_ = on; }
  bool passesOpacity() const { return passesOpacity_; }
  bool passesColor() const { return passesColor_; }

  // Names. `user` carries any typed value or weak reference; copies of the node don't take it along.
  const std::string& name() const { return name_; }
  void setName(std::string name) { name_ = std::move(name); }
  int tag() const { return tag_; }
  void setTag(int tag) { tag_ = tag; }
  std::any user;

  // Tree. Drawn by z, then by order of adding; below 0 behind the parent's own picture.
  int z() const { return z_; }
  void setZ(int z);
  void add(std::shared_ptr<Node> child);  // at its own z; null and a child of another node are refused
  void add(std::shared_ptr<Node> child, int z);
  void add(std::shared_ptr<Node> child, int z, int tag);
  virtual void removeChild(Node& child);  // every removal comes through here; of a foreign node: nothing
  void removeSelf();                      // without a parent: nothing
  void removeChildren();
  Node* parent() const { return parent_; }
  const std::vector<std::shared_ptr<Node>>& children()
      const;  // in drawing order; not while adding or removing
  std::vector<std::shared_ptr<Node>> childrenNow() const {
    return children();
  }  // a copy to walk while changing

  // The first direct child with this name or tag; null when there is none.
  Node* child(std::string_view name) const;
  Node* child(int tag) const;
  // For each step of "a/b/c" the nearest descendant of that name, breadth first; null when one is missing.
  Node* find(std::string_view path) const;
  template <class T>
  T* find(std::string_view path) const {
    return dynamic_cast<T*>(find(path));
  }
  template <class T>
  T* child(std::string_view name) const {
    return dynamic_cast<T*>(child(name));
  }
  template <class T>
  T* child(int tag) const {
    return dynamic_cast<T*>(child(tag));
  }

  // Through the full transform, also in scenes scaled unevenly.
  Transform toDesign() const;  // local points to design space
  Transform toParent() const;
  Vec2 toDesign(Vec2 local) const { return toDesign()(local); }
  Vec2 toLocal(Vec2 design) const { return toDesign().inverse()(design); }

  // In the running scene now; timers and actions rest otherwise.
  bool isRunning() const { return running_; }

  void run(Action action, int tag = kNoTag);
  void stopActions();  // its own; values stay, the remaining callbacks never run
  void stopAction(int tag);
  bool hasActions() const;
  bool hasAction(int tag) const;

  // A deep copy: children, names, tags, pictures, switches and callbacks. Own classes overload `blank` to be
  // copied as what they are, and `copyFrom` to take more along; copyFrom also lets them take over a template.
  // The copies of the source's children come to those that the node has already.
  std::shared_ptr<Node> clone() const;
  virtual void copyFrom(const Node& source);

  // Draws the node's own picture. Called for visible nodes of any opacity above 0.
  virtual void draw(Canvas&, const Look&) {}
  // Around the drawing of the children (clipping).
  virtual void beginChildren(Canvas&, const Look&) {}
  virtual void endChildren(Canvas&) {}
  // Whether a point of local space may show children; a touch outside reaches no widget below.
  virtual bool showsChildrenAt(Vec2) const { return true; }

  static constexpr int kNoTag = -1;

 protected:
  // Run inside the call that adds or removes, once for each coming and going: parents first on entry; on exit
  // the node still has its parent and all above it. They call the base's own.
  virtual void onEnter() {}
  virtual void onExit() {}
  virtual std::shared_ptr<Node> blank() const;
  virtual void onSizeChanged() {}
  virtual void onChildSizeChanged() {}

  // A layer is placed by its lower left corner whatever its anchor, and scales about the anchor.
  void setPlacedByCorner(bool on);

 private:
  friend class SceneGraph;   // scene_graph.h: enters, leaves, releases and draws
  friend class ActionList;   // action_list.h
  friend class TouchPlaces;  // touch_places.h
  void followParentSize();

  Vec2 position_, anchor_, skew_, positionPart_;
  Size size_;
  float scaleX_ = 1, scaleY_ = 1, rotation_ = 0, turn_ = 0, widest_ = 0;
  Color color_;
  uint8_t opacity_ = 255;
  bool visible_ = true, running_ = false, leaving_ = false, placedByCorner_ = false, followsParent_ = false;
  bool passesOpacity_ = false, passesColor_ = false;
  mutable bool childrenSorted_ = true, placeKnown_ = false;
  mutable Transform place_;
  int tag_ = kNoTag, z_ = 0;
  unsigned order_ = 0;
  std::string name_;
  Node* parent_ = nullptr;
  mutable std::vector<std::shared_ptr<Node>> children_;
  RunningAction* actions_ = nullptr;  // the last one started
  std::shared_ptr<TouchPads> touchPads_;
};

// Construct, then init; null when that fails.
template <class T, class... Args>
std::shared_ptr<T> make(Args&&... args) {
  auto node = std::make_shared<T>();
  return node->init(std::forward<Args>(args)...) ? node : nullptr;
}

template <class T>
std::weak_ptr<T> weak(T* node) {
  return node ? std::weak_ptr<T>(std::static_pointer_cast<T>(node->weak_from_this().lock()))
              : std::weak_ptr<T>();
}

// Views, pop-ups and scenes: of design size, placed by the lower left corner, scaled about the centre.
class Layer : public Node {
 public:
  Layer();

 protected:
  std::shared_ptr<Node> blank() const override;
};

}  // namespace engine
