// From a finger on a skill to what it does: refusals, purchases,
// the request, the answer, and who carries it out.
#pragma once

#include "fishing/rooms/room_part.h"
#include "fishing/rooms/seats.h"
#include "fishing/rooms/skills/locking.h"
#include "fishing/rooms/skills/sea_skills.h"
#include "fishing/rooms/skills/skill_bar.h"
#include "fishing/rooms/skills/skill_rules.h"
#include "fishing/rooms/skills/torpedoes.h"
#include "net/protocol/desk_pushes.h"
#include "net/protocol/desk_replies.h"

class SkillUse : public RoomPart {
 public:
  SkillUse(RoomFrame& frame, Seats& seats, SkillBar& skillBar, Locking& locking, SeaSkills& seaSkills,
           Torpedoes& torpedoes);

  virtual void touchUseSkill(
      const engine::Widget& widget);  // a finger has come down on some widget of the room
  void touchUseSkill(int id);
  bool isCanUseSkill(int id);  // false: the player has been told why
  virtual void useGdhGeneralSkill(const mtDeskSIFishSkill& /*used*/) {}  // 19 to 21

  void brush() override;
  void resultOpens() override;

 protected:
  virtual void touchCancelSkill(int id);               // a finger on one that is in use
  virtual void judgeSkillIsWating(int id, int isBuy);  // asked for now, or when the player has aimed

 private:
  skills::Surroundings surroundings() const;
  void touchTorpedoBar();
  void touchActiveSkill(int id);
  void touchActiveSkillForCostNotice(int id, int price);
  void buy(int id, int price);
  void touchActiveSkillToSend(int id, int isBuy);
  bool isProcUseSkillVipLimit(int id);
  bool isAllUserVipLimitSkill(int id);
  bool isAllUserInDeskLimitSkill(int id);
  void dealDeskCRFishSkill(const mtDeskCRFishSkill& refused);
  void dealDeskSIFishSkill(const mtDeskSIFishSkill& used);
  void book(const mtDeskSIFishSkill& used);
  void useSkill(const mtDeskSIFishSkill& used);

  Seats& seats_;
  SkillBar& skillBar_;
  Locking& locking_;
  SeaSkills& seaSkills_;
  Torpedoes& torpedoes_;
  std::weak_ptr<PopTips> offer_;  // of a skill that he has none left of
};
