// The buttons of the skills in the dragon nest. In a fight there are two in place of the long row, for aiming
// and rage, and the three skills of the team.
#pragma once

#include "fishing/rooms/skills/skill_bar.h"

class FightSkillBar : public SkillBar {
 public:
  using SkillBar::SkillBar;

  // 11 to 13, in their order: the button that is dragged. Null: the layout lacks it.
  engine::Widget* teamButton(int id) const;
  int skillOf(const engine::Widget& button) const;  // 0: it is none of these, or has no skill

  engine::Node* getSkillCDNode(int id) const override;
  std::string getSkillInCdIconName(int id) const override;

  void load() override;
  void clear() override;  // of both looks
  void refresh() override;

 private:
  engine::Widget* fightButton(int place) const;
  int placeOf(int id) const;  // −1: not on the two

  std::array<int, 2> skills_{};  // aiming, rage; 0: the player has none
};
