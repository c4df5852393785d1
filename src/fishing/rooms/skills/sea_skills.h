// Skills that change the sea for the whole desk: a freeze, fish out of a lamp, bait, a summoned boss.
#pragma once

#include "fishing/rooms/room_part.h"
#include "fishing/rooms/seats.h"
#include "fishing/rooms/shots.h"
#include "fishing/rooms/skills/skill_bar.h"

class SeaSkills : public RoomPart {
 public:
  SeaSkills(RoomFrame& frame, Seats& seats, SkillBar& skillBar, Shots& shots)
      : RoomPart(frame), seats_(seats), skillBar_(skillBar), shots_(shots) {}

  void useFreezeSkill(int seat, int id, float time, float coolDown);
  void useAladinSkill(int seat, int id, float coolDown);  // the fish come by themselves
  void useBaitSkill(int seat, int id, float coolDown);
  void useNavigationSkill(int seat, int id, float coolDown);

  void clear() override;

 private:
  void showCoolDown(int seat, int id, float coolDown, float startPercent = 0);
  void endFreeze();
  void endSummon();

  Seats& seats_;
  SkillBar& skillBar_;
  Shots& shots_;
};
