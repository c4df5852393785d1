// The two looks of the dragon nest: an ordinary room between the fights, and the fight's own. What belongs to
// one of them stands in the layout in groups, which slide in and out as a whole; each cannon changes too.
#pragma once

#include <array>
#include <functional>

#include "fishing/rooms/room_menu.h"
#include "fishing/rooms/room_part.h"
#include "fishing/rooms/seats.h"
#include "fishing/rooms/skills/locking.h"
#include "fishing/rooms/skills/sea_skills.h"
#include "fishing/rooms/skills/skill_bar.h"
#include "fishing/rooms/skills/torpedoes.h"
#include "ui/kit/sliding_panel.h"

class NestLook : public RoomPart {
 public:
  struct Skills {  // that end when the look changes
    SkillBar& bar;
    Locking& locking;
    SeaSkills& sea;
    Torpedoes& torpedoes;
  };
  NestLook(RoomFrame& frame, Seats& seats, const Skills& skills, RoomMenu& menu)
      : RoomPart(frame), seats_(seats), skills_(skills), menu_(menu) {}

  // The fight's look has gone, or the room's: windows and guides that belonged to it go, too.
  std::function<void()> changed;

  bool isFight() const { return isFight_; }
  void show(bool fight, bool slides = true);
  void endSkills();
  void disarm() { skills_.torpedoes.disarm(); }

  void reset() override { isFight_ = false; }
  void build(engine::Node& layout) override;
  void seaCame() override;  // the sea knows which one it is
  void seated(const mtDeskSIUserInfo& user) override;

 private:
  static constexpr int kGroups = 5;
  void place(bool slides);
  void changeCannon(int seat, bool popRow);
  void playMusic() const;

  Seats& seats_;
  Skills skills_;
  RoomMenu& menu_;
  std::array<SlidingPanel, kGroups> groups_;
  bool isFight_ = false;
};
