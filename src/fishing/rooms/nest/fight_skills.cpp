/*
 * Lets the player drag a skill of the team from its button onto a cannon or a fish, and shows what
 * the server says of such skills. onTouch() moves a picture along with the finger; on release
 * use() finds the target, marks the skill active and sends the request. The server then either
 * refuses, which undoes the mark, or tells of the use, which starts the rest of the team's skills.
 * The skills that it has told of for each seat are kept in skills_ and give the values for effects
 * and resting times.
 */
#include "fishing/rooms/nest/fight_skills.h"

#include <algorithm>
#include <string>

#include "core/format.h"
#include "core/music_mgr.h"
#include "core/resource_mgr.h"
#include "core/tables/fish_data.h"
#include "engine/timers.h"
#include "fishing/world/desk_command.h"
#include "fishing/world/fish_layer.h"
#include "fishing/world/fish_mgr.h"
#include "ui/kit/effects.h"
#include "ui/kit/widget_values.h"

namespace act = engine::act;

namespace {

constexpr char kGuideTimer[] = "SHOW_SHIELD_GUIDE";
constexpr int kTeam[] = {E_SKILL_SHIELD, E_SKILL_CLEAN, E_SKILL_HEAL};

}  // namespace

FightSkills::FightSkills(RoomFrame& frame, Seats& seats, FightSkillBar& skillBar)
    : RoomPart(frame), seats_(seats), skillBar_(skillBar) {
  view().onPush<mtDeskSIUserUseSkill>([this](const auto& used) { dealDeskSIUserUseSkill(used); });
  view().onReply<mtDeskCRUserUseSkill>([this](const mtDeskCRUserUseSkill& refused) {
    // A result from 0 up needs nothing here: the use itself is told by the push above. A refusal
    // takes back what use() has set, so that the button can be used again.
    if (refused.sResult >= 0) return;
    skillBar_.answered(refused.sSkillId);
    skillBar_.skillActiveNone(refused.sSkillId);
    skillBar_.skillOutActive(refused.sSkillId);
    if (refused.sResult == FAIL_SHOOT_DISABLE || refused.sResult == FAIL_CLEAN_DISABLE)
      seats_.showFailureAboveOwn(refused.sResult);
  });
}

void FightSkills::reset() {
  // First of all, because letting go of a held skill still needs its picture.
  clear();
  skills_ = {};
  for (Dragged& each : dragged_)
    if (each.picture) each.picture->removeSelf();
  dragged_ = {};
}

void FightSkills::clear() {
  removeGuide();
  for (const int id : kTeam) letGo(id);
}

void FightSkills::build(engine::Node& layout) {
  constexpr int kAboveAll = 1000;
  auto* const pattern = engine::find<engine::Widget>(&layout, "Image_skill_move");
  // Without the pattern no pictures are made, and onTouch() then ignores the buttons.
  if (!pattern) return;
  pattern->setVisible(false);
  for (const int id : kTeam) {
    const auto picture = std::static_pointer_cast<engine::Widget>(pattern->clone());
    const std::string icon = FishData::getInstance().getSkillInfo(id).icon_res;
    widgets::setPicture(picture.get(),
                        ResourceMgr::getInstance().getTexSprName(formatText("%s_move.png", icon)));
    view().add(picture, kAboveAll);
    dragged(id).picture = picture;
  }
}

void FightSkills::setFrozen(bool frozen) const {
  for (int i = 0; i < std::ssize(kTeam); ++i)
    engine::setVisible(layout(), formatText("Image_dnskill_bg_%d/Image_dnskill_frozen", i), frozen);
}

// A finger.

void FightSkills::onTouch(engine::Widget& sender, engine::TouchEvent event) {
  const int id = skillBar_.skillOf(sender);
  if (!skills::isOfTeam(id) || !dragged(id).picture) return;
  // A move starts a drag too, so a finger that went down while the skill wasn't ready can still
  // pick it up. Any other event ends the drag.
  if (event == engine::kBegan || event == engine::kMoved) {
    if (mayUse() && !skillBar_.isActive(id)) drag(id, sender.touchNow());
  } else if (dragged(id).isHeld) {
    // Let go in any case, also when the cannon has died or been silenced meanwhile; then nothing
    // is sent.
    letGo(id);
    if (mayUse()) use(id, sender.touchNow());
  }
}

bool FightSkills::mayUse() const {
  // Without an own cannon just the state of the sea decides.
  const PaoTai* const cannon = seats_.ownCannon();
  return FishMgr::isDragonNestState() && (!cannon || (!cannon->buffs.isSilent() && !cannon->health.isDead()));
}

void FightSkills::drag(int id, engine::Vec2 place) {
  Dragged& now = dragged(id);
  now.isHeld = true;
  now.picture->setVisible(true);
  now.picture->setPosition(place);
  if (engine::Widget* const button = skillBar_.teamButton(id))
    button->setOpacity(0);  // it still has the finger
}

void FightSkills::letGo(int id) {
  Dragged& now = dragged(id);
  // clear() calls this for the whole team, so a skill that isn't held must be left as it is.
  if (!now.isHeld) return;
  now.isHeld = false;
  now.picture->setVisible(false);
  if (engine::Widget* const button = skillBar_.teamButton(id)) button->setOpacity(255);
}

void FightSkills::use(int id, engine::Vec2 place) {
  const auto aim = aimAt(place);
  // Dropped where nobody is in reach, the skill isn't spent and stays ready.
  if (!aim || skillBar_.isActive(id)) return;
  // Active from now on, not from the answer, so the skill can't be sent a second time in between.
  skillBar_.setActive(id, true);
  skillBar_.awaitAnswer(id);
  desk::send(mtDeskCIUserUseSkill{.ucUserSeatId = static_cast<std::uint8_t>(seats_.own()),
                                  .sSkillId = static_cast<std::int16_t>(id),
                                  .ucDestObjType = aim->isFish,
                                  .iDestObjId = aim->id});
  removeGuide();
}

std::optional<fight::Aim> FightSkills::aimAt(engine::Vec2 place) const {
  fight::CannonPlaces cannons;
  // An empty seat keeps an empty entry, so that the index remains the seat.
  for (int seat = 0; seat < kSeats; ++seat)
    if (const PaoTai* const cannon = seats_.cannon(seat)) cannons[seat] = cannon->position();
  std::vector<fight::FishPlace> fish;
  if (const FishLayer* const sea = FishMgr::getInstance().fishLayer())
    for (const FishPtr& each : sea->fishes())
      if (!each->isDead()) fish.push_back({each->uid(), each->position()});
  return fight::aimAt(place, cannons, fish);
}

// What the server says.

void FightSkills::seated(const mtDeskSIUserInfo& user) {
  constexpr float kTenths = 10;
  // A message without skills doesn't wipe out what is known of the seat.
  if (user.ucSkillUserNum == 0) return;
  auto& skills = skills_[user.ucSeatId];
  skills = {};
  std::copy_n(user.kSkillUser, std::min<std::size_t>(user.ucSkillUserNum, skills.size()), skills.begin());
  if (!seats_.isOwn(user.ucSeatId)) return;
  // The time since the use is what has run off the total: 300 less 180 left are 120 tenths, or 12
  // seconds. Skills with nothing left say nothing of the shared clock.
  for (const mtDragonSkillUser& skill : skills)
    if (skill.ucSkillType >= kShield && skill.usCdLeft != 0)
      rest(static_cast<float>(skill.usCdTotal - skill.usCdLeft) / kTenths);
}

const mtDragonSkillUser* FightSkills::skillOf(int seat, int id) const {
  // The seat comes from messages as well, so it is checked before it serves as an index. Null also
  // when the server hasn't told of this skill.
  if (seat < 0 || seat >= kSeats || !skills::isOfTeam(id)) return nullptr;
  const auto& all = skills_[seat];
  const auto found = std::ranges::find(all, typeOf(id), &mtDragonSkillUser::ucSkillType);
  return found == all.end() ? nullptr : &*found;
}

int FightSkills::valueOf(int seat, int id, int unlessKnown) const {
  const mtDragonSkillUser* const skill = skillOf(seat, id);
  return skill ? skill->usValue : unlessKnown;
}

void FightSkills::dealDeskSIUserUseSkill(const mtDeskSIUserUseSkill& used) {
  static constexpr const char* kSounds[] = {"den_player_shield.ogg", "den_player_clean.ogg",
                                            "den_player_heal.ogg"};
  const int id = used.sSkillId;
  if (!skills::isOfTeam(id)) return;
  // If the caster's cannon isn't there, just the effects are left out; the own bar is still served
  // below.
  if (PaoTai* const caster = seats_.cannon(used.ucUserSeatId)) {
    caster->buffs.playSkillFirstEffct({});
    showOnTarget(used);
  }
  if (!seats_.isOwn(used.ucUserSeatId)) return;
  skillBar_.answered(id);
  // What is known of the skill gives its resting time; 0 means that it was used right now.
  if (skillOf(seats_.own(), id))
    rest(0);
  else
    skillBar_.skillActiveNone(id);  // nobody knows for how long it rests: the server may refuse it
  MusicMgr::getInstance().playSoundEffet(kSounds[id - E_SKILL_SHIELD]);
}

void FightSkills::showOnTarget(const mtDeskSIUserUseSkill& used) const {
  constexpr int kShieldPoints = 100, kHealed = 40;
  // The strength is that of the caster's skill, not of the target's. The two constants stand in
  // when his skills aren't known.
  const int seat = used.ucUserSeatId;
  if (used.ucDestObjType == 1) {
    const FishLayer* const sea = FishMgr::getInstance().fishLayer();
    const FishPtr fish = sea ? sea->getFishObject(static_cast<std::uint32_t>(used.iDestObjId)) : nullptr;
    // On a fish only the cleaning is shown, and only while the fish is there and alive.
    if (used.sSkillId == E_SKILL_CLEAN && fish && !fish->isDead()) fish->fish().buffs.playCleanBuff();
    return;
  }
  PaoTai* const target = used.ucDestObjType == 0 ? seats_.cannon(used.iDestObjId) : nullptr;
  if (!target) return;
  if (used.sSkillId == E_SKILL_SHIELD)
    target->buffs.addSkillBuff(CannonBuffs::kShield, valueOf(seat, E_SKILL_SHIELD, kShieldPoints));
  if (used.sSkillId == E_SKILL_CLEAN) target->buffs.playCleanBuff();
  if (used.sSkillId == E_SKILL_HEAL) target->health.playTreatBuff(valueOf(seat, E_SKILL_HEAL, kHealed));
}

// Using one starts the clock of all three.
void FightSkills::rest(float secondsSinceUse) {
  for (const int id : kTeam) {
    const mtDragonSkillUser* const skill = skillOf(seats_.own(), id);
    // Each skill sets its own total against the same clock: 12 seconds after a use, one of 100
    // tenths is ready and skipped, while one of 300 rests for 18 more.
    const auto rest = skill ? fight::restOf(*skill, secondsSinceUse) : std::nullopt;
    if (!rest) continue;
    skillBar_.answered(id);
    skillBar_.setActive(id, true);
    skillBar_.skillInCdTime(id, rest->seconds, rest->startPercent);
  }
}

// The guide.

void FightSkills::showGuideIn(double seconds) {
  engine::once(view(), kGuideTimer, seconds, [this] { showGuide(); });
}

void FightSkills::removeGuide() {
  // The guide may be waiting or on show, so both are ended. use() comes here too: who has sent a
  // skill needs no guide.
  engine::cancel(view(), kGuideTimer);
  if (const auto guide = guide_.lock()) guide->removeSelf();
  guide_.reset();
}

// Arrows light up one after the other, from the skills to the own cannon.
void FightSkills::showGuide() {
  constexpr double kStep = 0.2;
  if (!guide_.expired()) return;
  const auto guide = effects::addLayout(view(), {568, 320}, "DragonNestGuide.csb");
  if (!guide) return;
  guide_ = guide;
  if (engine::Node* const circle = guide->find("Sprite_ACircle"))
    circle->run(act::forever(act::rotateBy(0.5, 45)));
  // Odd seats get the arrows of Node_1, even ones those of Node_0.
  const bool isRight = seats_.own() % 2 == 1;
  engine::setVisible(guide.get(), "Node_0", !isRight);
  engine::setVisible(guide.get(), "Node_1", isRight);
  const int arrows = isRight ? 6 : 4;
  // One step more than there are arrows: 0.2 times 7 or 5. So the last arrow is also seen for a
  // step, and since the rounds are equally long, the arrows stay in order when they repeat.
  const double round = isRight ? 1.4 : 1.0;
  for (int i = 1; i <= arrows; ++i)
    if (engine::Node* const arrow =
            guide->find(formatText(isRight ? "Node_1/Sprite_Arr_%d" : "Node_0/Sprite_Arr_%d", i)))
      arrow->run(act::forever(
          act::sequence({act::hide(), act::wait(kStep * i), act::show(), act::wait(round - kStep * i)})));
}
