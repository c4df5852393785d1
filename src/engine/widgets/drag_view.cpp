/*
 * Holds its contents in an inner node and takes a touch away from the pressed widget once it turns
 * into a drag. innerPress decides that, then sends the finger's later events to dragged and
 * dragEnded instead of to Panel. The inner node tells the view of removed and resized children
 * through innerChanged.
 */
#include "engine/scrolling.h"

namespace engine {

// Tells the view what happens to the children.
class DragView::Area final : public Node {
 public:
  void removeChild(Node& child) override {
    Node::removeChild(child);
    tellView();
  }

 protected:
  void onChildSizeChanged() override { tellView(); }
  std::shared_ptr<Node> blank() const override { return std::make_shared<Area>(); }

 private:
  void tellView() {
    if (auto* view = dynamic_cast<DragView*>(parent())) view->innerChanged();
  }
};

DragView::DragView() : inner_(std::make_shared<Area>()) {
  Node::add(inner_);
  setClipping(true);
  setTouchable(true);
}

void DragView::removeChild(Node& child) {
  // The inner node must stay as long as the view does, so removing it empties it instead.
  if (&child == inner_.get())
    inner_->removeChildren();
  else
    Panel::removeChild(child);
}

void DragView::innerPress(Widget& pressed, TouchEvent event, const Touch& touch) {
  const bool isFree = !isDragged() && isTouchable() && isEnabled();
  const bool isMine = event == kBegan   ? isFree && fingerCame()
                      : event == kMoved ? isFree && canFollow(toLocal(touch.position) - toLocal(touch.start))
                                        : false;
  if (isMine && !pressed.hasLostTouch()) {
    finger_ = touch.finger;
    dragBegan();
    pressed.loseTouch();
  }
  // A beginning is passed on even when it was just taken, and so are the events of other fingers.
  if (event == kBegan || finger_ != touch.finger) return Panel::innerPress(pressed, event, touch);
  if (event == kMoved) return dragged(touch);
  finger_ = kNone;
  dragEnded(touch);
}

void DragView::onExit() {
  finger_ = kNone;
  Panel::onExit();
}

void DragView::copyFrom(const Node& source) {
  // Node's own removal, because this class's would merely empty the inner node and leave it beside
  // the copied one.
  if (dynamic_cast<const DragView*>(&source)) Node::removeChild(*inner_);  // a copy of the source's comes
  Panel::copyFrom(source);
  for (const auto& child : children())
    if (auto area = std::dynamic_pointer_cast<Area>(child)) inner_ = area;
}

}  // namespace engine
