/*
 * Lets a pop-up take the touches that reach it and runs `close` when one ends, unless the pop-up
 * has only just opened.
 */
#include "ui/kit/closing_tap.h"

#include <utility>

#include "engine/touch.h"
#include "ui/base_view.h"

void closeByTap(engine::Node& pop, std::function<void()> close) {
  engine::TouchListener tap;
  tap.began = [](const engine::Touch&) { return true; };
  tap.ended = [&pop, close = std::move(close)](const engine::Touch&) {
    if (!BaseView::hasJustOpened(pop)) close();
  };
  engine::blockTouches(pop, std::move(tap));
}
