/*
 * Directs the skill bar to the buttons that count at the moment: the team's own, the two of the
 * fight, or the long row of SkillBar. load() picks the aiming and the rage skill from the long row
 * into skills_, and lookups by id or by button go through that array. Whether the two or the long
 * row are meant is asked of the sea's state at each call, so nothing has to be switched when a
 * fight begins.
 */
#include "fishing/rooms/nest/fight_skill_bar.h"

#include <algorithm>

#include "core/format.h"
#include "core/resource_mgr.h"
#include "core/tables/fish_data.h"
#include "fishing/world/fish_mgr.h"
#include "ui/kit/widget_values.h"

engine::Widget* FightSkillBar::teamButton(int id) const {
  // The layout counts from 0, so id 12 is found as Image_dnskill_1.
  return skills::isOfTeam(id)
             ? engine::find<engine::Widget>(layout(), formatText("Image_dnskill_%d", id - E_SKILL_SHIELD))
             : nullptr;
}

engine::Widget* FightSkillBar::fightButton(int place) const {
  return engine::find<engine::Widget>(layout(), formatText("Image_norskill_%d", place));
}

int FightSkillBar::placeOf(int id) const {
  const auto found = std::ranges::find(skills_, id);
  // An empty place holds 0, so a search for 0 would find it; id 0 therefore has no place.
  return id == 0 || found == skills_.end() ? -1 : static_cast<int>(found - skills_.begin());
}

int FightSkillBar::skillOf(const engine::Widget& button) const {
  // Compared by address: a button that the layout lacks is null and can't match.
  for (int place = 0; place < std::ssize(skills_); ++place)
    if (&button == fightButton(place)) return skills_[place];
  for (const int id : {E_SKILL_SHIELD, E_SKILL_CLEAN, E_SKILL_HEAL})
    if (&button == teamButton(id)) return id;
  return 0;
}

// The skills of the team have but one button, and may rest before it is known that there is a fight.
engine::Node* FightSkillBar::getSkillCDNode(int id) const {
  if (const engine::Widget* const button = teamButton(id)) return button->child("Node_cd");
  if (!FishMgr::isDragonNestState()) return SkillBar::getSkillCDNode(id);
  const int place = placeOf(id);
  const engine::Widget* const button = place < 0 ? nullptr : fightButton(place);
  return button ? button->child("Node_cd") : nullptr;
}

std::string FightSkillBar::getSkillInCdIconName(int id) const {
  if (!FishMgr::isDragonNestState() || placeOf(id) < 0) return SkillBar::getSkillInCdIconName(id);
  return ResourceMgr::getInstance().getTexSprName(
      formatText("dn_%s.png", FishData::getInstance().getSkillInfo(id).icon_res));
}

// The two that the player has in the long row, too.
void FightSkillBar::load() {
  // Must come first, since skillAt() is read below.
  SkillBar::load();
  skills_ = {};
  for (int place = 0; place < kPlaces; ++place) {
    const int id = skillAt(place);
    // If the row holds several of a kind, the last one stays.
    if (skills::isAiming(id)) skills_[0] = id;
    if (skills::isRage(id)) skills_[1] = id;
  }
  for (int place = 0; place < std::ssize(skills_); ++place)
    if (engine::Widget* const button = fightButton(place); button && skills_[place]) {
      const std::string icon = FishData::getInstance().getSkillInfo(skills_[place]).icon_res;
      widgets::setPicture(button, ResourceMgr::getInstance().getTexSprName(formatText("dn_%s.png", icon)));
    }
}

void FightSkillBar::clear() {
  const auto empty = [](engine::Node* display) {
    if (display) display->removeChildren();
  };
  SkillBar::clear();
  for (int id = skills::kFirst; id <= skills::kLast; ++id) {
    // Called on the base class on purpose: the override would choose by the present state and miss
    // the displays of the other look.
    empty(SkillBar::getSkillCDNode(id));
    empty(engine::find(teamButton(id), "Node_cd"));
  }
  for (int place = 0; place < std::ssize(skills_); ++place)
    empty(engine::find(fightButton(place), "Node_cd"));
}

void FightSkillBar::refresh() {
  SkillBar::refresh();
  // The uses are shown on the two as well, whether or not there is a fight.
  for (int place = 0; place < std::ssize(skills_); ++place)
    if (engine::Widget* const button = fightButton(place); button && skills_[place])
      showUses(*button, skills_[place]);
}
