// What a finger on the water does: shoot, aim a skill, drop a bomb, or only turn the cannon.
#pragma once

#include "fishing/rooms/room_part.h"
#include "fishing/rooms/seats.h"
#include "fishing/rooms/shots.h"
#include "fishing/rooms/skills/locking.h"
#include "fishing/rooms/skills/skill_bar.h"
#include "fishing/rooms/skills/torpedoes.h"

class Touches : public RoomPart {
 public:
  Touches(RoomFrame& frame, Seats& seats, Shots& shots, SkillBar& skillBar, Locking& locking,
          Torpedoes& torpedoes);

 private:
  bool onTouchBegan(engine::Vec2 point);
  void onTouchMoved(engine::Vec2 point);
  void onTouchEnded(engine::Vec2 point);
  void touchWater(engine::Vec2 point);
  bool shootTorpedo();  // false: none is armed, or no fish for it is there
  bool isBombReady() const;
  void touchToAddBullet(engine::Vec2 point);
  int aimingSkill() const;
  void showClickEffect(engine::Vec2 point) const;
  bool isSilenced() const;

  Seats& seats_;
  Shots& shots_;
  SkillBar& skillBar_;
  Locking& locking_;
  Torpedoes& torpedoes_;
};
