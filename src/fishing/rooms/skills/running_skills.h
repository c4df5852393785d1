// What is at work at a desk when the player comes, or comes back: the server tells it with each player.
#pragma once

#include "fishing/rooms/room_part.h"
#include "fishing/rooms/seats.h"
#include "fishing/rooms/skills/locking.h"
#include "fishing/rooms/skills/skill_bar.h"
#include "fishing/rooms/skills/skill_use.h"
#include "fishing/rooms/skills/torpedoes.h"

class RunningSkills : public RoomPart {
 public:
  RunningSkills(RoomFrame& frame, Seats& seats, SkillBar& skillBar, Locking& locking, Torpedoes& torpedoes,
                SkillUse& skillUse)
      : RoomPart(frame),
        seats_(seats),
        skillBar_(skillBar),
        locking_(locking),
        torpedoes_(torpedoes),
        skillUse_(skillUse) {}

  void seated(const mtDeskSIUserInfo& user) override;

 private:
  void handleDeskSkillOB(const mtDeskSIUserInfo& user);

  Seats& seats_;
  SkillBar& skillBar_;
  Locking& locking_;
  Torpedoes& torpedoes_;
  SkillUse& skillUse_;
};
