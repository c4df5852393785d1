/*
 * Sets pages side by side on an inner node and shows one by moving that node to the left. current_
 * is the page to rest at, told_ the one last reported. A drag changes just current_, and the
 * report follows when the slide has ended; turnTo sets both, so a turn by code is not reported.
 */
#include <algorithm>
#include <cmath>

#include "engine/scrolling.h"

namespace engine {
namespace {

constexpr float kTurnsPage = 0.2f;  // of the width, dragged, turns to the next page
constexpr double kTurnSeconds = 0.3;

}  // namespace

void PageView::push(std::shared_ptr<Node> page) {
  inner().add(std::move(page));
  innerChanged();
}

void PageView::removePage(int index) {
  if (Node* node = page(index)) inner().removeChild(*node);
}

int PageView::count() const {
  return static_cast<int>(inner().children().size());
}
int PageView::lastPage() const {
  return std::max(count() - 1, 0);
}
Node* PageView::page(int index) const {
  return index >= 0 && index < count() ? inner().children()[static_cast<size_t>(index)].get() : nullptr;
}

// At a width of 300, page 2 rests at x = -600.
Vec2 PageView::restingPlace() const {
  return {-size().width * static_cast<float>(current_), 0};
}

void PageView::innerChanged() {
  float left = 0;
  for (const auto& page : inner().children()) {
    // The box need not begin at the page's position, so the page is shifted by the difference: a
    // box at -50 meant for 300 moves by 350.
    const Rect box = page->unscaledBox();
    page->setPosition(page->position() + Vec2{left - box.x, -box.y});
    left += size().width;
  }
  // Both change together, or the loss of a page would be told as a turn.
  if (current_ > lastPage()) current_ = told_ = lastPage();
  // A slide under way is aimed at the new place, while a drag keeps the position the finger gave
  // it.
  if (inner().hasActions())
    slide(kTurnSeconds);
  else if (!isDragged())
    inner().setPosition(restingPlace());
}

void PageView::onSizeChanged() {
  DragView::onSizeChanged();
  innerChanged();
}

void PageView::turnTo(int index, double seconds) {
  current_ = told_ = std::clamp(index, 0, lastPage());
  slide(seconds);
}

void PageView::slide(double seconds) {
  inner().stopActions();
  if (seconds <= 0) return inner().setPosition(restingPlace());
  inner().run(
      act::sequence({act::easeOut(act::moveTo(seconds, restingPlace())), act::call([this] { tellPage(); })}));
}

// A turn by hand that was held up on its way is told at the next rest.
void PageView::tellPage() {
  if (std::exchange(told_, current_) != current_) report(WidgetEventKind::pageView, kPageTurned);
}

bool PageView::canFollow(Vec2 way) const {
  return count() > 1 && std::abs(way.x) > kTakesOver && std::abs(way.x) > std::abs(way.y);
}

void PageView::dragBegan() {
  inner().stopActions();
  // A slide may be caught halfway, so the drag counts from where the pages are and not from a
  // resting place.
  dragStart_ = inner().position().x;
}

void PageView::dragged(const Touch& touch) {
  const float way = toLocal(touch.position).x - toLocal(touch.start).x;
  const float last = -size().width * static_cast<float>(lastPage());
  inner().setPosition(std::clamp(dragStart_ + way, last, 0.0f), 0);
}

void PageView::dragEnded(const Touch& touch) {
  const float way = toLocal(touch.position).x - toLocal(touch.start).x, turns = size().width * kTurnsPage;
  // At a width of 300 the limit is 60: a way of -70 goes one page on, 70 one back, and 60 stays.
  // However long the drag, it turns one page at most.
  current_ = std::clamp(current_ + (way < -turns) - (way > turns), 0, lastPage());
  slide(kTurnSeconds);
}

void PageView::onExit() {
  inner().setPosition(restingPlace());  // no action brings it there when the view is removed
  DragView::onExit();
}

std::shared_ptr<Node> PageView::blank() const {
  return std::make_shared<PageView>();
}

void PageView::copyFrom(const Node& source) {
  DragView::copyFrom(source);
  const auto* view = dynamic_cast<const PageView*>(&source);
  if (!view) return;
  current_ = told_ = view->current_;
  innerChanged();
}

}  // namespace engine
