// Tips that point at a skill which the player has not used yet, and come again when he has got more of it.
#pragma once

#include <array>
#include <string>

#include "fishing/rooms/skills/skill_rules.h"

class SkillBar;
struct RoomFrame;

class SkillGuides {
 public:
  SkillGuides(RoomFrame& frame, SkillBar& bar) : frame_(frame), bar_(bar) {}

  void loadFirstInSkillTips();
  void popFirstInSkillTips();
  void popUseSkillTips(bool show, int id, const std::string& name);
  void popNumSkillTips(int id);  // the number of its uses may have changed

 private:
  void show(int id, const std::string& name);

  RoomFrame& frame_;
  SkillBar& bar_;
  std::array<bool, skills::kIds> seen_{};
  std::array<int, skills::kIds> counts_{};  // of uses, as seen last
};
