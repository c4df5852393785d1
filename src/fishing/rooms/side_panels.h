// The one place at the side that tasks, bosses and the jackpot share. Several panels may be up at a time; one
// of them is seen.
#pragma once

#include <array>
#include <optional>

#include "fishing/rooms/room_part.h"

// In the order in which they come back when another one goes. `nextRoom` is a button, for beginners alone;
// the last two are of contests.
enum class SidePanel { clownBoss, fishBoss, deskTask, newTask, jackpot, nextRoom, contestTitle, contestTime };
inline constexpr int kSidePanels = 8;

// Who gets the place.
class SidePlace {
 public:
  using Panels = std::array<bool, kSidePanels>;
  explicit SidePlace(const Panels& missing = {}) : isMissing_(missing) {}  // these can be up, but not seen

  bool isUp(SidePanel panel) const { return isUp_[static_cast<int>(panel)]; }
  std::optional<SidePanel> seen() const { return seen_; }

  void come(SidePanel panel);   // before all others
  void offer(SidePanel panel);  // unless one that comes back before it is up
  void fold(SidePanel panel);   // out of sight, but still up
  void go(SidePanel panel);

 private:
  bool canBeSeen(int panel) const { return isUp_[panel] && !isMissing_[panel]; }

  Panels isMissing_, isUp_{};
  std::optional<SidePanel> seen_;
};

class SidePanels : public RoomPart {
 public:
  explicit SidePanels(RoomFrame& frame) : RoomPart(frame) {}

  engine::Node* widget(SidePanel panel) const;  // null: the layout lacks it
  // Out of sight, ready to come. Does nothing to one that is prepared already.
  void prepare(SidePanel panel);

  // As SidePlace has it. They prepare the panel that comes; whoever makes way goes first.
  bool isUp(SidePanel panel) const { return place_.isUp(panel); }
  void come(SidePanel panel);
  void offer(SidePanel panel, float delay = 0);
  void fold(SidePanel panel);
  void go(SidePanel panel);

  void build(engine::Node& layout) override;

 private:
  void change(const SidePlace& next, float delay = 0);
  void move(SidePanel panel, bool in, float delay);

  SidePlace place_;
  std::array<std::optional<engine::Vec2>, kSidePanels> homes_;  // of those that are prepared
};
