/*
 * Loads the title layout, starts its timeline and answers the end of a touch on "start" with a
 * sound.
 */
#include "app/title_view.h"

#include "core/fish_data.h"
#include "core/music_mgr.h"
#include "core/resource_mgr.h"
#include "engine/layout.h"
#include "engine/timeline.h"

bool TitleView::init() {
  if (!BaseView::init()) return false;
  FishData::getInstance().loadFishConfig();
  const auto title = engine::layouts::load(ResourceMgr::getInstance().getCsbName("Title.csb"));
  // Without the layout the view fails to open; without a timeline the picture merely stands still.
  if (!title) return false;
  add(title);
  if (auto* timeline = engine::Timeline::of(title.get())) timeline->play(true);
  return true;
}

void TitleView::onTouch(engine::Widget& sender, engine::TouchEvent event) {
  BaseView::onTouch(sender, event);
  if (event == engine::kEnded && sender.name() == "start") MusicMgr::getInstance().playSoundEffet("btn1.ogg");
}
