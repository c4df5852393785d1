/*
 * Opens the dialog, counts down on a timer bound to it, and at zero removes it, sets isOver_ and
 * calls started_.
 */
#include "fishing/rooms/contest/start_countdown.h"

#include "core/music_mgr.h"
#include "engine/named_nodes.h"
#include "engine/timeline.h"
#include "engine/timers.h"

void StartCountdown::reset() {
  dialog_.close();
  isOver_ = false;
}

void StartCountdown::load() {
  constexpr int kSeconds = 3;
  engine::Node* const dialog = dialog_.open("PopCompStart.csb", {.popIn = false});
  // Without a dialog the count is 0, so the tick called next goes straight to the end and the
  // contest still begins.
  left_ = dialog ? kSeconds : 0;
  if (!dialog) return tick();
  if (engine::Timeline* const timeline = engine::Timeline::of(dialog)) timeline->play(false);
  engine::every(*dialog, "popStartTimer", 1, [this](double) { tick(); });
}

void StartCountdown::tick() {
  if (--left_ > 0) return engine::setNumber(dialog_.node(), "Sprite_bg/AtlasLabel_timer", left_);
  if (engine::Node* const dialog = dialog_.node()) dialog->removeSelf();
  isOver_ = true;
  if (!sound_.empty()) MusicMgr::getInstance().playSoundEffet(sound_);
  if (started_) started_();
}
