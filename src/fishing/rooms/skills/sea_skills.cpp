/*
 * Plays out freezes, lamps, bait and summons, whichever seat used them. Effects go to FishMgr, its
 * effect layer or the room, while showCoolDown touches the skill bar when the seat is the player's
 * own. A summon also stops touch, auto fire and music, and a named timer on the view gives touch
 * and music back.
 */
#include "fishing/rooms/skills/sea_skills.h"

#include "core/music_mgr.h"
#include "engine/timers.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/fish_mgr.h"
#include "fishing/world/room.h"

namespace {

constexpr char kSummon[] = "SummonEnds";

}  // namespace

void SeaSkills::clear() {
  engine::cancel(view(), kSummon);
}

void SeaSkills::showCoolDown(int seat, int id, float coolDown, float startPercent) {
  if (seats_.isOwn(seat)) skillBar_.skillInCdTime(id, coolDown, startPercent);
}

void SeaSkills::useFreezeSkill(int seat, int id, float time, float coolDown) {
  FishMgr::getInstance().freeze(time);
  if (EffectLayer* const effects = FishMgr::getInstance().effectLayer()) effects->tips.addSkillTips(id, seat);
  // The time left sets where the shade starts: with 4 of 10 seconds left it begins at 60 percent.
  showCoolDown(seat, id, coolDown, skillBar_.startPercent(id, time));
}

void SeaSkills::useAladinSkill(int seat, int id, float coolDown) {
  showCoolDown(seat, id, coolDown);
}

void SeaSkills::useBaitSkill(int seat, int id, float coolDown) {
  if (EffectLayer* const effects = FishMgr::getInstance().effectLayer()) effects->tips.fishBaitMove(seat);
  showCoolDown(seat, id, coolDown);
}

// Everybody watches: nobody shoots until the show is over. In the dragon nest that is when the dragons have come;
// but the shell may have called in vain.
void SeaSkills::useNavigationSkill(int seat, int id, float coolDown) {
  constexpr double kShow = 6, kUntilFight = 12;
  if (PaoTai* const cannon = seats_.cannon(seat)) cannon->buffs.playSkillFirstEffct({});
  // Runs whoever summons, so the player's own freeze button goes idle along with the thawed sea.
  endFreeze();
  room().setTouchEnableLayer(false);
  shots_.onCancelledShootForAuto();
  MusicMgr::getInstance().pauseBackgroundMusic();
  if (EffectLayer* const effects = FishMgr::getInstance().effectLayer())
    effects->tips.addNavigationMove(seat);
  showCoolDown(seat, id, coolDown);
  engine::once(view(), kSummon, room().isDragonNestRoom() ? kUntilFight : kShow, [this] {
    // While the nest state lasts, this timer leaves touch and music as they are.
    if (!FishMgr::isDragonNestState()) endSummon();
  });
}

void SeaSkills::endFreeze() {
  FishMgr::getInstance().freeze(0);
  skillBar_.skillActiveNone(skillBar_.freezeKind());
  skillBar_.skillOutActive(skillBar_.freezeKind());
}

void SeaSkills::endSummon() {
  room().setTouchEnableLayer(true);
  MusicMgr::getInstance().resumeBackgroundMusic();
}
