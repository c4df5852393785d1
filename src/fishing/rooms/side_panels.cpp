#include "fishing/rooms/side_panels.h"

#include "core/music_mgr.h"
#include "engine/named_nodes.h"

namespace act = engine::act;

namespace {

constexpr engine::Vec2 kOutOfSight{0, 200};
constexpr float kSeconds = 0.35f;

}  // namespace

// Who gets the place.

void SidePlace::come(SidePanel panel) {
  isUp_[static_cast<int>(panel)] = true;
  seen_ = panel;
}

void SidePlace::offer(SidePanel panel) {
  isUp_[static_cast<int>(panel)] = true;
  for (int before = 0; before < static_cast<int>(panel); ++before)
    if (isUp_[before]) return;
  seen_ = panel;
}

void SidePlace::fold(SidePanel panel) {
  if (seen_ == panel) seen_.reset();
}

void SidePlace::go(SidePanel panel, bool bringsNext) {
  isUp_[static_cast<int>(panel)] = false;
  fold(panel);
  if (seen_ || !bringsNext) return;
  for (int next = 0; next < kSidePanels && !seen_; ++next)
    if (isUp_[next]) seen_ = static_cast<SidePanel>(next);
}

// The panels.

engine::Node* SidePanels::widget(SidePanel panel) const {
  static constexpr const char* kNames[kSidePanels] = {"Image_BtnClownBoss", "Image_BtnFishBoss",
                                                      "Image_BtnTaskRw", "Image_BtnNTask", "Image_BtnCaijin"};
  return engine::find(layout(), kNames[static_cast<int>(panel)]);
}

void SidePanels::build(engine::Node& /*layout*/) {
  place_ = {};
  homes_ = {};
}

void SidePanels::prepare(SidePanel panel) {
  engine::Node* const node = widget(panel);
  auto& home = homes_[static_cast<int>(panel)];
  if (!node || home) return;
  home = node->position();
  node->setVisible(true);
  if (panel == SidePanel::newTask)
    node->setScale(1, 0);
  else
    node->setPosition(*home + kOutOfSight);
}

void SidePanels::come(SidePanel panel) {
  SidePlace next = place_;
  next.come(panel);
  change(next);
}

void SidePanels::offer(SidePanel panel, float delay) {
  SidePlace next = place_;
  next.offer(panel);
  change(next, delay);
}

void SidePanels::fold(SidePanel panel) {
  SidePlace next = place_;
  next.fold(panel);
  change(next);
}

void SidePanels::go(SidePanel panel, bool bringsNext) {
  SidePlace next = place_;
  next.go(panel, bringsNext);
  change(next);
}

void SidePanels::change(const SidePlace& next, float delay) {
  const auto before = place_.seen(), now = next.seen();
  place_ = next;
  if (before == now) return;
  if (before) move(*before, false, 0);
  if (now) move(*now, true, before && delay < kSeconds ? kSeconds : delay);
}

// Slides down from the edge; the task of a new player unfolds.
void SidePanels::move(SidePanel panel, bool in, float delay) {
  prepare(panel);
  engine::Node* const node = widget(panel);
  if (!node) return;
  node->stopActions();
  if (panel == SidePanel::newTask) {
    node->setScale(1, in ? 0 : 1);
    const auto sound = act::call([in] {
      if (in) MusicMgr::getInstance().playSoundEffet("pirate_go.ogg");
    });
    node->run(act::sequence({act::wait(delay), sound, act::scaleTo(kSeconds, 1, in ? 1 : 0)}));
    return;
  }
  const engine::Vec2 home = *homes_[static_cast<int>(panel)], away = home + kOutOfSight;
  node->setPosition(in ? away : home);
  node->run(act::sequence({act::wait(delay), act::moveTo(kSeconds, in ? home : away)}));
}
