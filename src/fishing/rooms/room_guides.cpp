#include "fishing/rooms/room_guides.h"

#include "core/scene/windows.h"
#include "engine/timers.h"

void RoomGuides::setNewGuideEnable(int guide, int on) {
  if (0 <= guide && guide < static_cast<int>(guides_.size())) guides_[guide].isEnabled = on == 1;
}

void RoomGuides::checkShowNewGuide() {
  constexpr double kInterval = 0.5;
  engine::every(view(), "SCHEDULE_CHECK_SHOW_NEW_GUIDE", kInterval, [this](double) { showNext(); });
}

// Each only after the one before it, and over the open sea: neither over the countdown of a contest nor while
// the room loads.
void RoomGuides::showNext() {
  if (view().hasWindows() || view().isLoading()) return;
  for (int i = 0; i < static_cast<int>(guides_.size()); ++i) {
    if (guides_[i].isShown) continue;
    if (!guides_[i].isEnabled) return;
    guides_[i].isShown = true;
    windows::open(windows::kPopNewGuide, i);
    return;
  }
}
