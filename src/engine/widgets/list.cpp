/*
 * Lines items up in a row or a column inside a scroll view. The inner node owns them, while items_
 * holds their order as bare pointers, which may differ from the order of the children. Changes of
 * items, sizes or settings lead to arrange, which sets the inner size and places every item anew;
 * rearranging_ holds it back while several things change at once. A press on an item is reported
 * when it begins and again when it ends as a choice.
 */
#include <algorithm>

#include "engine/scrolling.h"

namespace engine {
namespace {

constexpr float kSeen = 0.5f;  // points of an item that count as in view

// Puts the lower left corner of a node there, whatever its anchor.
void placeCorner(Node& node, Vec2 corner) {
  // Moves by the difference: a box that starts at {-50, -20} and should start at {10, 5} moves by
  // {60, 25}.
  const Rect box = node.unscaledBox();
  node.setPosition(node.position() + corner - Vec2{box.x, box.y});
}

}  // namespace

void List::push(std::shared_ptr<Node> item) {
  insert(std::move(item), count());
}

void List::insert(std::shared_ptr<Node> item, int index) {
  // A node that already has a parent is refused and stays where it is.
  if (!item || item->parent()) return;
  items_.insert(items_.begin() + std::clamp(index, 0, count()), item.get());
  inner().add(std::move(item));
  arrange();
}

void List::removeItem(int index) {
  if (Node* node = item(index)) inner().removeChild(*node);
}

void List::removeAll() {
  rearranging_ = true;
  inner().removeChildren();
  rearranging_ = false;
  // A touch that began earlier must not choose an item that has come since.
  chosen_ = -1;
  innerChanged();
}

void List::innerChanged() {
  if (rearranging_) return;
  std::erase_if(items_, [this](const Node* item) { return item->parent() != &inner(); });
  arrange();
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
    const Rect seen = inner().toParent().bounds(items_[i]->unscaledBox()).cut(view);
    if (seen.width > kSeen && seen.height > kSeen) return i;
  }
  // With items but none in view, as in a list without size, the first one counts.
  return items_.empty() ? -1 : 0;
}

void List::setMargin(float margin) {
  margin_ = margin;
  arrange();
}

void List::setAlignment(int alignment) {
  alignment_ = alignment;
  arrange();
}

// The free room before an item on the axis across the list: from the left, or from the bottom.
float List::across(Size item) const {
  const bool isRow = direction() == Direction::horizontal;
  const float room = isRow ? size().height - item.height : size().width - item.width;
  // With 200 free, 2 and 5 give 100. The full room puts an item of a column to the right, for 1,
  // or one of a row to the top, for 3.
  if (alignment_ == 2 || alignment_ == 5) return room / 2;
  return alignment_ == (isRow ? 3 : 1) ? room : 0;
}

void List::arrange() {
  if (rearranging_) return;
  const bool isRow = direction() == Direction::horizontal;
  float length = items_.empty() ? 0 : margin_ * static_cast<float>(count() - 1);
  for (const Node* item : items_) length += isRow ? item->size().width : item->size().height;
  setInnerSize(isRow ? Size{length, size().height} : Size{size().width, length});
  // A column runs down from the top while y goes up: three items of 50 with a margin of 10 need
  // 170, and in an inner node of that height their corners come to 120, 60 and 0.
  float at = isRow ? 0 : innerSize().height;
  for (Node* item : items_) {
    const Size room = item->size();
    if (!isRow) at -= room.height;
    placeCorner(*item, isRow ? Vec2{at, across(room)} : Vec2{across(room), at});
    at += isRow ? room.width + margin_ : -margin_;
  }
}

void List::onSizeChanged() {
  ScrollView::onSizeChanged();
  arrange();
}

int List::itemAt(Vec2 design) const {
  const Vec2 point = inner().toLocal(design);
  for (int i = 0; i < count(); ++i)
    if (items_[i]->unscaledBox().contains(point)) return i;
  return -1;
}

void List::innerPress(Widget& pressed, TouchEvent event, const Touch& touch) {
  // A handler called below may drop the last hold on this list.
  const auto self = shared_from_this();
  // Read before the view handles the event, as that may take the touch from the widget.
  const bool isChoice = !pressed.hasLostTouch();  // no view was dragged
  ScrollView::innerPress(pressed, event, touch);
  if (!isTouchable() || !isEnabled()) return;
  if (event == kBegan && !pressed.hasLostTouch()) {
    chosen_ = itemAt(touch.position);
    if (chosen_ >= 0) report(WidgetEventKind::list, kItemPressed);
  } else if (event == kEnded && isChoice && chosen_ >= 0 && chosen_ == itemAt(touch.position)) {
    report(WidgetEventKind::list, kItemChosen);
  }
}

std::shared_ptr<Node> List::blank() const {
  return std::make_shared<List>();
}

void List::copyFrom(const Node& source) {
  rearranging_ = true;
  // These point to children that the copied ones replace.
  items_.clear();
  ScrollView::copyFrom(source);
  if (const auto* list = dynamic_cast<const List*>(&source)) {
    margin_ = list->margin_;
    alignment_ = list->alignment_;
    // Copies are matched by their place among the children, which need not be their place in the
    // list: for children a, b, c listed as c, a, b the third copy goes first.
    const auto copies = inner().childrenNow();
    const auto& originals = list->inner().children();
    for (const Node* item : list->items_)
      for (size_t i = 0; i < originals.size() && i < copies.size(); ++i)
        if (originals[i].get() == item) items_.push_back(copies[i].get());
  }
  rearranging_ = false;
  arrange();
}

}  // namespace engine
