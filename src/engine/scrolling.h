// What the player drags: scroll view, list and page view.
#pragma once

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
  bool init() override;
  Node& inner() { return *inner_; }  // put children here; at least as large as the view
  Size innerSize() const { return inner_->size(); }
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
  void onEnter() override;
  virtual void scrolled() {}

 private:
  void drag(const Touch& touch);
  void glide(double seconds);
  void moveInner(Vec2 position);

  std::shared_ptr<Node> inner_;
  Direction direction_ = Direction::vertical;
  Vec2 speed_, target_;
  bool bounce_ = false, scrollBar_ = false, dragging_ = false, gliding_ = false;
  std::function<void()> onScroll_;
};

// Items in order, down or across. Places and sizes are right at once after a change.
class List : public ScrollView {
 public:
  bool init() override;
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
  // The item that pushNew copies.
  void setModel(const Widget& item);
  Widget* pushNew();
  void copyFrom(const Node& source) override;

 protected:
  std::shared_ptr<Node> blank() const override;

 private:
  std::vector<std::weak_ptr<Node>> items_;
  std::shared_ptr<Widget> model_;
  float margin_ = 0;
  int alignment_ = 0, chosen_ = -1;
};

// Pages as large as the view, one at a time; reports 0 when another page has come to rest by the player's
// hand.
class PageView : public Panel {
 public:
  PageView();
  bool init() override;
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
  void onEnter() override;

 private:
  void drag(const Touch& touch);
  void release(const Touch& touch);

  std::shared_ptr<Node> inner_;
  int current_ = 0;
  bool dragging_ = false;
};

}  // namespace engine
