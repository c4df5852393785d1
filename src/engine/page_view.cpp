/*
 * Lays pages side by side in one inner node and shows one of them by shifting that node left by
 * whole view widths. Adding, removing and resizing end in arrange, which places the pages anew and
 * snaps to current_. Turning by call or by finger goes through slideTo, which changes current_ at
 * once and lets the picture follow.
 */
#include <algorithm>
#include <cmath>

#include "engine/scrolling.h"

namespace engine {
namespace {

constexpr float kTakesOver = 10;    // points a finger moves before the view takes a press over
constexpr float kTurnsPage = 0.2f;  // of the width, dragged, turns to the next page
const std::string kPages = "pages";

}  // namespace

// The name set here is how copyFrom finds the copied inner node again.
PageView::PageView() : inner_(std::make_shared<Node>()) {
  inner_->setName(kPages);
  Node::add(inner_);
  setClipping(true);
  setTouchable(true);
}

void PageView::push(std::shared_ptr<Node> page) {
  if (!page) return;
  inner_->add(std::move(page));
  arrange();
}

void PageView::removePage(int index) {
  if (Node* node = page(index)) inner_->removeChild(*node);
  arrange();
}

void PageView::removeAll() {
  inner_->removeChildren();
  arrange();
}

int PageView::count() const {
  return static_cast<int>(inner_->children().size());
}
Node* PageView::page(int index) const {
  return index >= 0 && index < count() ? inner_->children()[index].get() : nullptr;
}

void PageView::arrange() {
  float left = 0;
  for (const auto& page : inner_->children()) {
    // The box includes scale, rotation and anchor, so moving by the difference puts its lower left
    // corner on the page's slot: a box at x = -50 bound for 640 moves by 690.
    const Rect box = page->box();
    page->setPosition(page->position() + Vec2{left - box.x, -box.y});
    left += size().width;
  }
  // With three pages and current_ 2, removing one leaves 1. The inner max keeps the bounds in
  // order when there are no pages.
  current_ = std::clamp(current_, 0, std::max(count() - 1, 0));
  // A slide still running would carry the node off the place set next. Its atRest is dropped with
  // it.
  inner_->stopActions();
  inner_->setPosition(-size().width * static_cast<float>(current_), 0);
}

void PageView::onSizeChanged() {
  Panel::onSizeChanged();
  arrange();
}

void PageView::turnTo(int index, double seconds) {
  slideTo(index, seconds, {});
}

void PageView::slideTo(int index, double seconds, std::function<void()> atRest) {
  current_ = std::clamp(index, 0, std::max(count() - 1, 0));
  const Vec2 target{-size().width * static_cast<float>(current_), 0};
  inner_->stopActions();
  if (seconds <= 0) {
    inner_->setPosition(target);
    if (atRest) atRest();
    return;
  }
  inner_->run(act::sequence({act::easeOut(act::moveTo(seconds, target)), act::call([atRest] {
                               if (atRest) atRest();
                             })}));
}

void PageView::innerPress(Widget& pressed, TouchEvent event, const Touch& touch) {
  const Vec2 way = toLocal(touch.position) - toLocal(touch.start);
  if (event == kBegan) {
    dragging_ = false;
  } else if (event == kMoved && !dragging_ && std::abs(way.x) > kTakesOver &&
             std::abs(way.x) > std::abs(way.y)) {
    dragging_ = true;
    inner_->stopActions();
    // Read after the stop, since the finger may catch a slide halfway.
    dragStart_ = inner_->position().x;
    pressed.loseTouch();
  }
  if (!dragging_) return Widget::innerPress(pressed, event, touch);
  if (event == kMoved) {
    const float last = -size().width * static_cast<float>(std::max(count() - 1, 0));
    inner_->setPosition(std::clamp(dragStart_ + way.x, last, 0.0f), 0);
  } else if (event == kEnded || event == kCancelled) {
    dragging_ = false;
    const int before = current_;
    // At a width of 600, a drag of -130 turns forward and one of 100 slides back to the same page.
    const int step = way.x < -size().width * kTurnsPage ? 1 : way.x > size().width * kTurnsPage ? -1 : 0;
    // On the first or last page slideTo cuts the index, current_ equals before and nothing is
    // reported.
    slideTo(current_ + step, 0.3, [this, before] {
      if (current_ != before) report(WidgetEventKind::pageView, kPageTurned);
    });
  }
}

std::shared_ptr<Node> PageView::blank() const {
  return std::make_shared<PageView>();
}

void PageView::copyFrom(const Node& source) {
  const auto* view = dynamic_cast<const PageView*>(&source);
  if (!view) return Panel::copyFrom(source);
  Node::removeChild(*inner_);  // the copy of the source's own takes its place
  Panel::copyFrom(source);
  for (const auto& child : childrenNow())
    if (child->name() == kPages) inner_ = child;
  current_ = view->current_;
  arrange();
}

}  // namespace engine
