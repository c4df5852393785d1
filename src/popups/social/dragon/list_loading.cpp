/*
 * Lays a dim cover with an endless wheel over the window and locks the list until the filler
 * reports its last row. show() comes first, as it sets the two weak pointers that remove() works
 * on.
 */
#include "popups/social/dragon/list_loading.h"

#include "engine/animation.h"
#include "engine/sprite.h"
#include "engine/touch.h"

namespace act = engine::act;

void ListLoading::show(engine::List* list) {
  constexpr engine::Vec2 kMiddle{568, 320};
  constexpr int kAbove = 10, kDim = 130;
  list_ = engine::weak(list);
  if (list) list->setTouchable(false);
  const auto cover = engine::make<engine::Node>();
  cover->setPosition(kMiddle);
  const auto dark = engine::make<engine::Panel>();
  dark->setBackground({0, 0, 0}, kDim);
  dark->setSize({kMiddle.x * 2, kMiddle.y * 2});
  dark->setAnchor(0.5f, 0.5f);
  cover->add(dark);
  const auto wheel = engine::make<engine::Sprite>("sh_loading_0.png");
  wheel->setName("LOADING_SPRITE");
  wheel->run(act::forever(act::animate(engine::makeAnimation("sh_loading_%d.png", 0, 9, 0.08))));
  cover->add(wheel);
  window_.add(cover, kAbove);
  engine::blockTouches(*cover);
  cover_ = cover;
}

void ListLoading::removeWhenFull(ListFiller& rows) {
  // The callback keeps a bare this, so this object must still live when the last row comes.
  rows.whenFull([this] { remove(); });
}

void ListLoading::remove() {
  // A list or cover that is gone already is skipped.
  if (const auto list = list_.lock()) list->setTouchable(true);
  if (const auto cover = cover_.lock()) cover->removeSelf();
}
