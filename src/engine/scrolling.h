// What the player drags: scroll view, list and page view.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/widgets.h"

namespace engine {

enum class Direction { none, vertical, horizontal, both };

// A clipped view on an area inside it that may be larger. A finger that has moved far enough drags the
// innermost view that can follow it, which takes the press over from the widget that it began on.
class DragView : public Panel {
 public:
  DragView();
  Node& inner() { return *inner_; }  // put children here
  const Node& inner() const { return *inner_; }
  void removeChild(Node& child) override;  // the area itself stays: it is emptied
  void copyFrom(const Node& source) override;

 protected:
  void onExit() override;
  void innerPress(Widget& pressed, TouchEvent event, const Touch& touch) override;
  bool isDragged() const { return finger_ != kNone; }

  // None was dragging. True: the view glided fast; the finger has caught it, and presses nothing.
  virtual bool fingerCame() { return false; }
  virtual bool canFollow(Vec2 way) const = 0;  // of a finger, from where it came down
  virtual void dragBegan() = 0;
  virtual void dragged(const Touch& touch) = 0;
  virtual void dragEnded(const Touch& touch) = 0;
  virtual void innerChanged() {}  // a child of the area was removed or has another size

  static constexpr float kTakesOver = 10;  // points a finger moves before it drags

 private:
  class Area;
  static constexpr int kNone = -1;

  std::shared_ptr<Node> inner_;
  int finger_ = kNone;  // that drags
};

// Its inner area is at least as large as the view.
class ScrollView : public DragView {
 public:
  Size innerSize() const;
  void setInnerSize(Size size);
  Direction direction() const { return direction_; }
  void setDirection(Direction direction);
  void setBounce(bool on) { bounce_ = on; }
  void setScrollBar(bool on);
  bool isScrolling() const;  // dragged or still gliding

  // 0: top or left, 100: bottom or right. With `seconds` it glides there.
  void jumpTo(float percentage, double seconds = 0);
  void jumpToStart(double seconds = 0) { jumpTo(0, seconds); }
  void jumpToEnd(double seconds = 0) { jumpTo(100, seconds); }
  float percentage() const;  // 0 to 100
  void copyFrom(const Node& source) override;
  void draw(Canvas& canvas, const Look& look) override;

 protected:
  std::shared_ptr<Node> blank() const override;
  void onSizeChanged() override;
  void onExit() override;
  bool fingerCame() override;
  bool canFollow(Vec2 way) const override;
  void dragBegan() override;
  void dragged(const Touch& touch) override;
  void dragEnded(const Touch& touch) override;

 private:
  void follow(Vec2 way);
  void glide(double seconds);
  Vec2 allowed(Vec2 position) const;
  void moveInner(Vec2 position);

  Direction direction_ = Direction::vertical;
  Vec2 speed_;              // of the finger, then of the gliding area; points a second
  Vec2 speedBefore_, way_;  // of the finger: in the frame before, and how far it has come in this one
  bool bounce_ = false, scrollBar_ = false;
  uint64_t frame_ = 0;    // of the last move
  int64_t lastMove_ = 0;  // when that frame began to move
  double since_ = 0;      // seconds from the move before
};

// Items in order, down or across. Places and sizes are right at once after a change, also of an item's size;
// an item that is scaled keeps its room.
class List : public ScrollView {
 public:
  void push(std::shared_ptr<Node> item);
  void insert(std::shared_ptr<Node> item, int index);
  void removeItem(int index);
  void removeAll();
  int count() const;
  Node* item(int index) const;          // null outside
  int indexOf(const Node& item) const;  // −1: not in the list
  int firstInView() const;              // −1 when empty
  int chosen() const { return chosen_; }
  void setMargin(float margin);
  void setAlignment(int alignment);  // across the list: 0 left, 1 right, 2 centre; 3 top, 4 bottom, 5 middle
  void copyFrom(const Node& source) override;

 protected:
  std::shared_ptr<Node> blank() const override;
  void onSizeChanged() override;
  void innerPress(Widget& pressed, TouchEvent event, const Touch& touch) override;
  void innerChanged() override;

 private:
  void arrange();
  float across(Size item) const;
  int itemAt(Vec2 design) const;

  std::vector<Node*> items_;  // children of the inner area, in the order of the list
  float margin_ = 0;
  int alignment_ = 0, chosen_ = -1;
  bool rearranging_ = false;
};

// Pages as large as the view, one at a time;
// reports 0 when another page has come to rest by the player's hand.
class PageView : public DragView {
 public:
  void push(std::shared_ptr<Node> page);
  void removePage(int index);
  int count() const;
  Node* page(int index) const;
  int current() const { return current_; }
  void turnTo(int index, double seconds = 0.3);  // cut to the pages there are
  void copyFrom(const Node& source) override;

 protected:
  std::shared_ptr<Node> blank() const override;
  void onSizeChanged() override;
  void onExit() override;
  bool canFollow(Vec2 way) const override;
  void dragBegan() override;
  void dragged(const Touch& touch) override;
  void dragEnded(const Touch& touch) override;
  void innerChanged() override;

 private:
  int lastPage() const;
  Vec2 restingPlace() const;  // of the pages, which lie side by side
  void slide(double seconds);
  void tellPage();

  int current_ = 0, told_ = 0;  // `told_`: what the game knows of, by its own call or an event
  float dragStart_ = 0;
};

}  // namespace engine
