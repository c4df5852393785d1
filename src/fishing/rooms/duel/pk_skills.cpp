/*
 * Gives the duel its three skill buttons and carries out their use. Button numbers and skill ids
 * run in step from kDuelRage on, which ties taps, item counts and cool-down nodes together. The
 * target skill takes two steps: judgeSkillIsWating() begins the aim, and a later aimAt() sends the
 * seat. The server's answer comes to useGdhGeneralSkill(), which puts the effect on the screen.
 */
#include "fishing/rooms/duel/pk_skills.h"

#include "core/format.h"
#include "core/music_mgr.h"
#include "core/player/user_data.h"
#include "core/tables/fish_data.h"
#include "engine/named_nodes.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/fish_mgr.h"

namespace {

int coolDownOf(int id) {
  return static_cast<int>(FishData::getInstance().getSkillInfo(id).cool_down);
}

}  // namespace

// The buttons.

std::string PkSkillBar::buttonName(int i) {
  return formatText("Image_skill_pk_%d", i);
}

void PkSkillBar::build(engine::Node& layout) {
  constexpr engine::Vec2 kBelow{0, -200};
  for (int i = 0; i < kButtons; ++i) {
    // Taken in but hidden; brush() makes the buttons visible and slides them in.
    engine::Node* const button = layout.find(buttonName(i));
    buttons_[i].take(button, kBelow);
    if (button) button->setVisible(false);
  }
}

void PkSkillBar::brush() {
  constexpr double kWait = 0.7;
  for (SlidingPanel& button : buttons_) {
    if (button.node()) button.node()->setVisible(true);
    button.slide(true, kWait);
  }
}

void PkSkillBar::refresh() {
  for (int i = 0; i < kButtons; ++i) {
    const int item = FishData::getInstance().getSkillInfo(skills::kDuelRage + i).item_need;
    engine::setNumber(buttons_[i].node(), "prop_num_atlas", UserData::getInstance().getPropNum(item));
  }
}

engine::Node* PkSkillBar::getSkillCDNode(int id) const {
  // The id becomes an index into buttons_; one outside the duel's skills would reach past the
  // array.
  if (id < skills::kDuelRage || id > skills::kDuelTorpedo) return nullptr;
  return engine::find(buttons_[id - skills::kDuelRage].node(), "Node_cd");
}

void PkSkillBar::skillOutActive(int id) {
  SkillBar::skillOutActive(id);
  EffectLayer* const effects = FishMgr::getInstance().effectLayer();
  if (id == skills::kDuelTarget && effects) effects->tips.removeSkillTips(id);
}

// Their use.

PkSkillUse::PkSkillUse(RoomFrame& frame, Seats& seats, SkillBar& skillBar, Locking& locking,
                       SeaSkills& seaSkills, Torpedoes& torpedoes)
    : SkillUse(frame, seats, skillBar, locking, seaSkills, torpedoes),
      seats_(seats),
      skillBar_(skillBar),
      locking_(locking),
      torpedoes_(torpedoes) {}

// The room passes on the widgets pressed in it; one that is no skill button matches no name, and
// nothing happens.
void PkSkillUse::touchUseSkill(const engine::Widget& widget) {
  for (int i = 0; i < PkSkillBar::kButtons; ++i)
    if (widget.name() == PkSkillBar::buttonName(i)) touchUseSkill(skills::kDuelRage + i);
}

void PkSkillUse::judgeSkillIsWating(int id, int isBuy) {
  if (id != skills::kDuelTarget) return SkillUse::judgeSkillIsWating(id, isBuy);
  // Activated first even for a player who is alone: touchCancelSkill() below does nothing unless
  // the skill is active and the aim has begun.
  skillBar_.skillInActive(id);
  isAiming_ = true;
  // Kept until a cannon is chosen, as aimAt() is told only the seat.
  isBuy_ = isBuy;
  if (EffectLayer* const effects = FishMgr::getInstance().effectLayer()) effects->tips.addSkillTips(id);
  if (!isAlone()) return;
  seats_.showUserSelfPaoOnTips("GDH_DESK_SKILL_TIPS_1");
  touchCancelSkill(id);
}

// Whoever aims at a cannon can't shoot.
void PkSkillUse::playerLeft(int /*serverSeat*/) {
  if (isAlone()) touchCancelSkill(skills::kDuelTarget);
}

bool PkSkillUse::isAlone() const {
  // The own cannon doesn't count; one other is enough to aim at.
  for (int seat = 0; seat < kSeats; ++seat)
    if (!seats_.isOwn(seat) && seats_.cannon(seat)) return false;
  return true;
}

void PkSkillUse::aimAt(int seat) {
  if (!waitsForCannon()) return;
  // Cleared before sending, so a second tap sends nothing. The skill itself is switched off in
  // useObSkill(), with the answer.
  isAiming_ = false;
  skillBar_.sendUserSkill(skills::kDuelTarget, 0, isBuy_, 0, seat);
}

void PkSkillUse::touchCancelSkill(int id) {
  if (id != skills::kDuelTarget) return SkillUse::touchCancelSkill(id);
  // Once the seat is sent there is no aim left to cancel.
  if (!waitsForCannon()) return;
  isAiming_ = false;
  skillBar_.skillActiveNone(id);
  skillBar_.skillOutActive(id);
}

void PkSkillUse::useGdhGeneralSkill(const mtDeskSIFishSkill& used) {
  const int id = used.usSkillId;
  if (id == skills::kDuelRage) locking_.useRage3Skill(used.ucSeatId, used.usLastTime, coolDownOf(id), true);
  if (id == skills::kDuelTarget) useObSkill(used);
  if (id == skills::kDuelTorpedo) useMissileSkill(used);
}

void PkSkillUse::useObSkill(const mtDeskSIFishSkill& used) {
  constexpr int kRivalSilenced = 2, kSilent = 5, kAtCannon = 0;
  const int id = used.usSkillId, seat = used.ucSeatId;
  if (EffectLayer* const effects = FishMgr::getInstance().effectLayer())
    effects->tips.addBuffTips(kRivalSilenced, seat);
  // Ahead of the target check: the own cool-down starts even if the target's cannon has gone.
  if (seats_.isOwn(seat)) {
    isAiming_ = false;
    skillBar_.skillOutActive(id);
    skillBar_.skillInCdTime(id, static_cast<float>(coolDownOf(id)), 0);
  }
  // The value in iSkillParam is a seat only when ucSkillParam is 0; otherwise no cannon is
  // silenced.
  PaoTai* const target = used.ucSkillParam == kAtCannon ? seats_.cannon(used.iSkillParam) : nullptr;
  if (!target) return;
  target->buffs.addSkillBuff(kSilent, used.usLastTime);
  MusicMgr::getInstance().playSoundEffet("gdh_buff_ob.ogg");
}

void PkSkillUse::useMissileSkill(const mtDeskSIFishSkill& used) {
  const int id = used.usSkillId;
  torpedoes_.useTorpedoSkill(used.ucSeatId, id);
  if (seats_.isOwn(used.ucSeatId)) skillBar_.skillInCdTime(id, static_cast<float>(coolDownOf(id)), 0);
}
