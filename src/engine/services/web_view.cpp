/*
 * Ties a web page made by the host to a widget. follow() keeps the page's place and visibility in
 * step with the node, listen() hands it touches, wheel, keys and text, and draw() paints the
 * page's current picture among the other nodes.
 */
#include "engine/web_view.h"

#include "engine/display.h"
#include "engine/drawing/inner_picture.h"
#include "engine/event.h"
#include "engine/timers.h"

namespace engine {

bool WebView::init() {
  page_ = host().makeWebPage();
  return page_ != nullptr;
}

void WebView::setVisible(bool visible) {
  Widget::setVisible(visible);
  follow();
}

void WebView::onEnter() {
  Widget::onEnter();
  follow();
  // Repeated because a move or a hiding further up the tree changes the place of this node without
  // a call to it.
  every(*this, "follow", 0, [this](double) { follow(); });
  listen();
}

void WebView::onExit() {
  if (page_) page_->show(false);
  Widget::onExit();
}

void WebView::follow() {
  if (!page_) return;
  page_->place(window::points(toDesign().bounds({0, 0, size().width, size().height})));
  page_->show(isShown());
}

bool WebView::isOnTop() const {
  // Wheel, keys and text are not aimed at a node as touches are, so their listeners ask here
  // first.
  return isShown() && !isBlocked(*this);
}

void WebView::listen() {
  setTouchable(true);
  onTouch([this](Widget&, const WidgetEvent& event) {
    page_->touch(static_cast<TouchEvent>(event.number), window::points(touchNow()));
  });
  subscribe(*this, kWheelTurned, [this](const Event& event) {
    const auto* const wheel = event.as<Wheel>();
    if (wheel && isOnTop() && covers(wheel->position))
      page_->wheel(window::points(wheel->position), wheel->notches);
  });
  listenKeys(*this, [this](Key key, bool pressed) {
    if (isOnTop()) page_->press(key, pressed);
  });
  hearText(*this, [this](const std::string& utf8) {
    if (isOnTop()) page_->type(utf8);
  });
}

void WebView::draw(Canvas& canvas, const Look& look) {
  picture_.setFrame(page_->picture());
  Look whole = look;
  // The place is already worked into the rectangle below; left in, it would count twice.
  whole.place = {};
  inner_picture::draw(picture_, canvas, whole,
                      window::design(window::points(look.place.bounds({0, 0, size().width, size().height}))));
}

}  // namespace engine
