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

// A clipped view on a larger inner area, which the player drags; it takes a press over from the widgets
// inside when the finger has moved far enough.
class ScrollView : public Panel {
 public:
  ScrollView();
  Node& inner() { return *inner_; }  // put children here; at least as large as the view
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
  float percentage() const;
  void onScroll(std::function<void()> f) { onScroll_ = std::move(f); }
  void copyFrom(const Node& source) override;
  void draw(Canvas& canvas, const Look& look) override;

 protected:
  std::shared_ptr<Node> blank() const override;
  void onSizeChanged() override;
  void onExit() override;
  void innerPress(Widget& pressed, TouchEvent event, const Touch& touch) override;
  virtual void innerChanged() {}  // a child of the inner area was removed

 private:
  friend class ScrolledArea;  // scroll_view.cpp
  void drag(const Touch& touch);
  void letGo();
  void glide(double seconds);
  Vec2 allowed(Vec2 position) const;
  void moveInner(Vec2 position);

  std::shared_ptr<Node> inner_;
  Direction direction_ = Direction::vertical;
  Vec2 speed_;  // of the finger, then of the gliding area; points a second
  bool bounce_ = false, scrollBar_ = false, dragging_ = false;
  int64_t lastMove_ = 0;
  std::function<void()> onScroll_;
};

// Items in order, down or across. Places and sizes are right at once after a change.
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
  float margin() const { return margin_; }
  void setAlignment(int alignment);  // across the list: 0 left, 1 right, 2 centre; 3 top, 4 bottom, 5 middle
  void refresh();                    // after an item changed its size
  void copyFrom(const Node& source) override;

 protected:
  std::shared_ptr<Node> blank() const override;
  void onSizeChanged() override;
  void innerPress(Widget& pressed, TouchEvent event, const Touch& touch) override;
  void innerChanged() override;

 private:
  float across(Size item) const;
  int itemAt(Vec2 design) const;

  std::vector<Node*> items_;  // children of the inner area, in the order of the list
  float margin_ = 0;
  int alignment_ = 0, chosen_ = -1;
  bool rearranging_ = false;
};

// Pages as large as the view, one at a time; reports 0 when another page has come to rest by the player's
// hand.
class PageView : public Panel {
 public:
  PageView();
  void push(std::shared_ptr<Node> page);
  void removePage(int index);
  void removeAll();
  int count() const;
  Node* page(int index) const;
  int current() const { return current_; }
  void turnTo(int index, double seconds = 0.3);  // cut to the pages there are
  void copyFrom(const Node& source) override;

 protected:
  std::shared_ptr<Node> blank() const override;
  void onSizeChanged() override;
  void innerPress(Widget& pressed, TouchEvent event, const Touch& touch) override;

 private:
  void arrange();
  void slideTo(int index, double seconds, std::function<void()> atRest);

  std::shared_ptr<Node> inner_;  // the pages side by side
  int current_ = 0;
  float dragStart_ = 0;
  bool dragging_ = false;
};

}  // namespace engine
