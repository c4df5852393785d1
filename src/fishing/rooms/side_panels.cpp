/*
 * Lets eight panels take turns in one place and moves them in and out of sight. SidePlace decides
 * without touching the screen: it knows which panels are up and which one is seen. SidePanels
 * tries each change on a copy, compares who was seen before and after, and animates only the
 * difference.
 */
#include "fishing/rooms/side_panels.h"

#include "core/music_mgr.h"
#include "engine/named_nodes.h"

namespace act = engine::act;

namespace {

constexpr engine::Vec2 kOutOfSight{0, 200};
constexpr float kSeconds = 0.35f;

// The others slide down from the edge.
constexpr bool unfolds(SidePanel panel) {
  return panel == SidePanel::newTask || panel == SidePanel::nextRoom;
}

}  // namespace

// Who gets the place.

void SidePlace::come(SidePanel panel) {
  // A panel that the layout lacks is still noted as up, but whoever is seen keeps the place.
  isUp_[static_cast<int>(panel)] = true;
  if (canBeSeen(static_cast<int>(panel))) seen_ = panel;
}

void SidePlace::offer(SidePanel panel) {
  isUp_[static_cast<int>(panel)] = true;
  // Lower numbers win, even when folded: deskTask stays hidden while fishBoss is up, but takes the
  // place from jackpot.
  for (int before = 0; before < static_cast<int>(panel); ++before)
    if (canBeSeen(before)) return;
  if (canBeSeen(static_cast<int>(panel))) seen_ = panel;
}

// The place stays empty: no other panel moves up, as it would with go.
void SidePlace::fold(SidePanel panel) {
  if (seen_ == panel) seen_.reset();
}

void SidePlace::go(SidePanel panel) {
  isUp_[static_cast<int>(panel)] = false;
  fold(panel);
  // Runs only if the place is empty now. If another panel was seen, it stays.
  for (int next = 0; next < kSidePanels && !seen_; ++next)
    if (canBeSeen(next)) seen_ = static_cast<SidePanel>(next);
}

// The panels.

engine::Node* SidePanels::widget(SidePanel panel) const {
  static constexpr const char* kNames[kSidePanels] = {
      "Image_BtnClownBoss", "Image_BtnFishBoss",   "Image_BtnTaskRw",   "Image_BtnNTask",
      "Image_BtnCaijin",    "Image_SwitchToRoom2", "Sprite_comp_title", "Image_TzsLastTime"};
  return engine::find(layout(), kNames[static_cast<int>(panel)]);
}

void SidePanels::build(engine::Node& /*layout*/) {
  SidePlace::Panels missing{};
  for (int panel = 0; panel < kSidePanels; ++panel) missing[panel] = !widget(static_cast<SidePanel>(panel));
  place_ = SidePlace(missing);
  // Homes belong to the old layout's nodes; prepare has to read them anew.
  homes_ = {};
}

void SidePanels::prepare(SidePanel panel) {
  engine::Node* const node = widget(panel);
  auto& home = homes_[static_cast<int>(panel)];
  // A second run would take the position out of sight for the home.
  if (!node || home) return;
  home = node->position();
  node->setVisible(true);
  if (unfolds(panel))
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

void SidePanels::go(SidePanel panel) {
  SidePlace next = place_;
  next.go(panel);
  change(next);
}

void SidePanels::change(const SidePlace& next, float delay) {
  const auto before = place_.seen(), now = next.seen();
  place_ = next;
  if (before == now) return;
  if (before) move(*before, false, 0);
  // A newcomer waits at least until the other has left: a delay of 0.1 becomes 0.35, one of 0.5
  // stays.
  if (now) move(*now, true, before && delay < kSeconds ? kSeconds : delay);
}

// From where it is now: it may not have come yet, and what is still in sight comes back at once.
void SidePanels::move(SidePanel panel, bool in, float delay) {
  prepare(panel);
  engine::Node* const node = widget(panel);
  if (!node) return;
  node->stopActions();
  if (unfolds(panel)) {
    const float height = in ? 1 : 0;
    if (node->scaleY() == height) return;
    // It is partly unfolded already, so it must not stand still first.
    if (node->scaleY() > 0) delay = 0;
    // Placed after the wait, so that it sounds when the panel starts to unfold.
    const auto sound = act::call([isTask = in && panel == SidePanel::newTask] {
      if (isTask) MusicMgr::getInstance().playSoundEffet("pirate_go.ogg");
    });
    node->run(act::sequence({act::wait(delay), sound, act::scaleTo(kSeconds, 1, height)}));
    return;
  }
  // prepare has filled the home, as the node exists.
  const engine::Vec2 home = *homes_[static_cast<int>(panel)], away = home + kOutOfSight,
                     end = in ? home : away;
  if (node->position() != away) delay = 0;
  if (node->position() != end) node->run(act::sequence({act::wait(delay), act::moveTo(kSeconds, end)}));
}
