// The dragon nest: between the fights a room like others; in a fight up to four players hold out together
// against waves of dragons, who attack their cannons.
#pragma once

#include "fishing/rooms/fish_alternate_normal.h"
#include "fishing/rooms/nest/dragon_fight.h"

class FishAlternateDragonNest : public FishAlternateNormal {
 public:
  FishAlternateDragonNest();

  void onTouch(engine::Widget& sender, engine::TouchEvent event) override;
  void playDragonEndAction(float seconds) override { scenes_->playEnd(seconds); }
  void setDragonNestSpecialSkillBeFrozen(bool frozen) override { teamSkills_->setFrozen(frozen); }

 protected:
  std::unique_ptr<SkillBar> makeSkillBar() override;
  void addParts() override;

 private:
  FightSkillBar& fightBar() { return static_cast<FightSkillBar&>(*skillBar_); }

  std::unique_ptr<FightSkills> teamSkills_;
  std::unique_ptr<NestLook> look_;
  std::unique_ptr<FightScenes> scenes_;
  std::unique_ptr<FightPanels> panels_;
  std::unique_ptr<DragonFight> fight_;
};
