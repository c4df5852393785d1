#include "engine/web_view.h"

#include "engine/display.h"
#include "engine/timers.h"

namespace engine {
namespace {

// Design space to window points, whose origin is the top left corner.
// Without a window one of design size is meant.
Rect toWindow(const Rect& design) {
  const Size window = window::kind() == window::Kind::none ? kDesign : window::size();
  const float x = window.width / kDesign.width, y = window.height / kDesign.height;
  return {design.x * x, (kDesign.height - design.y - design.height) * y, design.width * x, design.height * y};
}

}  // namespace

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
  every(*this, "follow", 0, [this](double) { follow(); });
}

void WebView::onExit() {
  if (page_) page_->show(false);
  Widget::onExit();
}

void WebView::follow() {
  if (!page_) return;
  page_->place(toWindow(toDesign().bounds({0, 0, size().width, size().height})));
  page_->show(isShown());
}

}  // namespace engine
