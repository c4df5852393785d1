/*
 * Lines up items in a scroll view, as a row from the left or a column from the top. The inner node
 * owns the items, while items_ keeps plain pointers in list order, which can differ from the order
 * of the children. Changes to items, margin, alignment or size end in refresh, which computes the
 * inner size and all places anew. While rearranging_ is set, innerChanged and refresh do nothing,
 * so a bulk change is laid out once.
 */
#include <algorithm>

#include "engine/scrolling.h"

namespace engine {
namespace {

// Puts the lower left corner of a node there, whatever its anchor and scale.
void placeCorner(Node& node, Vec2 corner) {
  const Rect box = node.box();
  // With a box at -20, a position of 50 and a wanted corner of 0, the node moves to 70.
  node.setPosition(node.position() + corner - Vec2{box.x, box.y});
}

}  // namespace

void List::push(std::shared_ptr<Node> item) {
  insert(std::move(item), count());
}

void List::insert(std::shared_ptr<Node> item, int index) {
  if (!item || item->parent()) return;
  // An index of 9 in a list of 3 appends, a negative one inserts at the front. The pointer is
  // taken here because the next line gives the item away.
  items_.insert(items_.begin() + std::clamp(index, 0, count()), item.get());
  inner().add(std::move(item));
  refresh();
}

void List::removeItem(int index) {
  if (Node* node = item(index)) inner().removeChild(*node);
}

void List::removeAll() {
  rearranging_ = true;
  inner().removeChildren();
  rearranging_ = false;
  chosen_ = -1;
  innerChanged();
}

void List::innerChanged() {
  if (rearranging_) return;
  // Compares addresses only, as a removed node may no longer exist.
  std::erase_if(items_, [this](Node* node) {
    const auto& there = inner().children();
    return std::none_of(there.begin(), there.end(), [=](const auto& child) { return child.get() == node; });
  });
  refresh();
}

int List::count() const {
  return static_cast<int>(items_.size());
}
Node* List::item(int index) const {
  return index >= 0 && index < count() ? items_[index] : nullptr;
}

int List::indexOf(const Node& item) const {
  const auto found = std::find(items_.begin(), items_.end(), &item);
  return found == items_.end() ? -1 : static_cast<int>(found - items_.begin());
}

int List::firstInView() const {
  const Rect view{0, 0, size().width, size().height};
  for (int i = 0; i < count(); ++i) {
    // Boxes are in the space of the inner node and must be brought into that of the list.
    const Rect box = items_[i]->parent()->toParent().bounds(items_[i]->box());
    const Rect seen = box.cut(view);
    if (seen.width > 0 && seen.height > 0) return i;
  }
  // With no item in view the first one is named; -1 is for an empty list.
  return items_.empty() ? -1 : 0;
}

void List::setMargin(float margin) {
  margin_ = margin;
  refresh();
}

void List::setAlignment(int alignment) {
  alignment_ = alignment;
  refresh();
}

// The free room before an item on the axis across the list: from the left, or from the bottom.
float List::across(Size item) const {
  const bool isRow = direction() == Direction::horizontal;
  const float room = isRow ? size().height - item.height : size().width - item.width;
  // In a column 300 wide, an item of 100 leaves 200: alignment 2 or 5 gives 100, 1 gives 200,
  // others 0. In a row, 3 puts the item at the top.
  if (alignment_ == 2 || alignment_ == 5) return room / 2;
  return alignment_ == (isRow ? 3 : 1) ? room : 0;
}

void List::refresh() {
  if (rearranging_) return;
  const bool isRow = direction() == Direction::horizontal;
  float length = items_.empty() ? 0 : margin_ * static_cast<float>(count() - 1);
  for (const Node* item : items_) length += isRow ? item->box().width : item->box().height;
  setInnerSize(isRow ? Size{length, size().height} : Size{size().width, length});
  // Columns are filled downwards. With an inner height of 90, heights of 50 and 30 and a margin of
  // 10, the corners are at 40 and 0.
  float at = isRow ? 0 : innerSize().height;
  for (Node* item : items_) {
    const Rect box = item->box();
    if (!isRow) at -= box.height;
    placeCorner(
        *item, isRow ? Vec2{at, across({box.width, box.height})} : Vec2{across({box.width, box.height}), at});
    at += isRow ? box.width + margin_ : -margin_;
  }
}

void List::onSizeChanged() {
  ScrollView::onSizeChanged();
  refresh();
}

int List::itemAt(Vec2 design) const {
  if (items_.empty()) return -1;
  const Vec2 point = items_.front()->parent()->toLocal(design);
  for (int i = 0; i < count(); ++i)
    if (items_[i]->box().contains(point)) return i;
  return -1;
}

void List::innerPress(Widget& pressed, TouchEvent event, const Touch& touch) {
  // Keeps the list alive should a handler release it.
  const auto self = shared_from_this();
  // Read first, since the base class may end the scrolling in its own handling.
  const bool wasScrolling = isScrolling();
  ScrollView::innerPress(pressed, event, touch);
  if (event == kBegan) {
    chosen_ = itemAt(touch.position);
    if (chosen_ >= 0) report(WidgetEventKind::list, kItemPressed);
  } else if (event == kEnded && !wasScrolling && chosen_ >= 0 && chosen_ == itemAt(touch.position)) {
    report(WidgetEventKind::list, kItemChosen);
  }
}

std::shared_ptr<Node> List::blank() const {
  return std::make_shared<List>();
}

void List::copyFrom(const Node& source) {
  rearranging_ = true;
  items_.clear();
  ScrollView::copyFrom(source);
  if (const auto* list = dynamic_cast<const List*>(&source)) {
    margin_ = list->margin_;
    alignment_ = list->alignment_;
    const auto copies = inner().childrenNow();
    const auto& originals = const_cast<List*>(list)->inner().children();
    // Finds each item's copy by its index among the children, which keeps the order of the list.
    for (const Node* item : list->items_)
      for (size_t i = 0; i < originals.size() && i < copies.size(); ++i)
        if (originals[i].get() == item) items_.push_back(copies[i].get());
  }
  // Must come before refresh, which would otherwise return at once.
  rearranging_ = false;
  refresh();
}

}  // namespace engine
