/*
 * Sets up the ordinary room with another layout and the fight's skill bar, and adds the parts that
 * a fight needs. The parts are handed one another by reference, with the fight itself made last
 * because it works on the look, the skills, the scenes and the panels.
 */
#include "fishing/rooms/nest/fish_alternate_dragon_nest.h"

FishAlternateDragonNest::FishAlternateDragonNest()
    : FishAlternateNormal({.layout = "FishAlternateDragonNest.csb",
                           .sheets = "dragonnest",
                           .hasTasks = true,
                           .hasUnlocking = true,
                           .hasAwardPool = true}) {}

std::unique_ptr<SkillBar> FishAlternateDragonNest::makeSkillBar() {
  return std::make_unique<FightSkillBar>(frame_, seats_);
}

// Order matters: each line dereferences what the room or an earlier line has made.
void FishAlternateDragonNest::addParts() {
  const NestLook::Skills ordinary{*skillBar_, *locking_, *seaSkills_, *torpedoes_};
  look_ = std::make_unique<NestLook>(frame_, seats_, ordinary, menu_);
  teamSkills_ = std::make_unique<FightSkills>(frame_, seats_, fightBar());
  scenes_ = std::make_unique<FightScenes>(frame_, *look_, *teamSkills_);
  panels_ = std::make_unique<FightPanels>(frame_, seats_);
  fight_ = std::make_unique<DragonFight>(frame_, seats_, gold_, seaState_, *look_, *teamSkills_, *scenes_,
                                         *panels_);
}

void FishAlternateDragonNest::onTouch(engine::Widget& sender, engine::TouchEvent event) {
  FishAlternateNormal::onTouch(sender, event);
  const int id = fightBar().skillOf(sender);
  // Skills of the team are left to teamSkills_, which gets the touch in either case.
  if (id != 0 && !skills::isOfTeam(id) && event == engine::kBegan) skillUse_->touchUseSkill(id);
  teamSkills_->onTouch(sender, event);
}
