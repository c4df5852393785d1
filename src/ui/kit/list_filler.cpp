/*
 * Fills a list from a queue of parts, each a number of rows and a function that makes them. take
 * keeps the template and empties the list; addRows then queues a part and either makes all rows at
 * once or leaves one per tick to a timer on the list. Making a row may call back into the filler,
 * so clear marks the old queue as dropped and starts a new one, and whoever still works on the old
 * one stops.
 */
#include "ui/kit/list_filler.h"

#include <deque>
#include <utility>

#include "engine/named_nodes.h"
#include "engine/timers.h"

namespace {

constexpr const char* kTimer = "fill list";

// How far the player can move it, in points.
float wayOf(const engine::List& list) {
  const engine::Size view = list.size(), rows = list.innerSize();
  return list.direction() == engine::Direction::horizontal ? rows.width - view.width
                                                           : rows.height - view.height;
}

}  // namespace

// Keeps the distance in points, not the percentage: halfway down a way of 400 is 200, and when the
// way grows to 800 the list jumps to 200 / 800 = 0.25.
void changeInPlace(engine::List& list, const std::function<void()>& change) {
  const float moved = list.percentage() * wayOf(list);
  change();
  if (wayOf(list) > 0) list.jumpTo(moved / wayOf(list));
}

// The rows to come. The timer of the list holds it too; `isDropped` ends it even in the middle of a row.
struct ListFiller::Queue {
  struct Part {
    int count;
    std::function<std::shared_ptr<engine::Node>(int index)> make;
    int next = 0;
  };
  std::deque<Part> parts;
  std::function<void()> full;
  bool isDropped = false;

  void addRow(engine::List& list) {
    Part& part = parts.front();
    // All bookkeeping is done before `make` runs, because `make` may add parts or clear the list.
    // It is copied first, since pop_front destroys the part that holds it.
    const int index = part.next++;
    const auto make = part.make;
    if (part.next >= part.count) parts.pop_front();
    auto row = make(index);
    // `make` itself may have cleared the filler; its row then belongs to an old filling.
    if (!isDropped) list.push(std::move(row));
  }
  void tellWhenFull() {
    if (!parts.empty() || isDropped) return;
    // Emptied before the call, so it runs once and may itself set a new one.
    if (const auto f = std::exchange(full, nullptr)) f();
  }
};

bool ListFiller::take(engine::Node* layout, const std::string& path) {
  auto* list = engine::find<engine::List>(layout, path);
  if (!list) return false;
  list_ = engine::weak(list);
  // Must come before clear, which removes this item from the list.
  if (const engine::Node* first = list->item(0)) pattern_ = first->shared_from_this();
  list->setScrollBar(false);
  clear();
  return true;
}

engine::List* ListFiller::list() const {
  return list_.lock().get();
}

void ListFiller::clear() {
  if (queue_) queue_->isDropped = true;
  queue_ = std::make_shared<Queue>();
  if (auto* filled = list()) {
    engine::cancel(*filled, kTimer);
    filled->removeAll();
  }
}

bool ListFiller::isFilling() const {
  return queue_ && !queue_->parts.empty();
}

void ListFiller::whenFull(std::function<void()> f) {
  if (isFilling())
    queue_->full = std::move(f);
  else if (f)
    f();
}

std::shared_ptr<engine::Node> ListFiller::copyRow() const {
  return pattern_ ? pattern_->clone() : nullptr;
}

void ListFiller::addRows(int count, std::function<std::shared_ptr<engine::Node>(int index)> make) {
  const auto filled = list_.lock();
  if (!filled || !pattern_ || count <= 0) return;
  // A copy of its own, because a clear from within `make` replaces `queue_` while the loop below
  // still runs.
  const auto queue = queue_;
  queue->parts.push_back({count, std::move(make)});
  if (pace_ <= 0) {
    while (!queue->parts.empty() && !queue->isDropped) queue->addRow(*filled);
    return queue->tellWhenFull();
  }
  // The running timer works on this same queue and will reach the new part by itself.
  if (engine::isScheduled(*filled, kTimer)) return;
  engine::every(*filled, kTimer, pace_, [queue, weak = list_](double) {
    const auto list = weak.lock();
    if (!list || queue->isDropped) return;
    queue->addRow(*list);
    if (queue->isDropped || !queue->parts.empty()) return;
    // Cancelled before the call, so that rows added by the callback can start a timer of their
    // own.
    engine::cancel(*list, kTimer);
    queue->tellWhenFull();
  });
}
