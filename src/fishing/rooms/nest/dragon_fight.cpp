/*
 * Turns the server's messages about a dragon fight into changes of sea, cannons and panels. A
 * start or a next wave begins a wait that ends in the fight state, by delay or with the first
 * dragons; result and end lead back to the normal sea. Attacks are announced first and kept in
 * attacks_, where their results find them by id. For a player who joins in the middle, shields and
 * buffs are stored by seat until the messages they depend on have come. isWave_ and the health of
 * the own cannon decide in refresh() whether the words about its destruction are shown.
 */
#include "fishing/rooms/nest/dragon_fight.h"

#include <algorithm>
#include <span>
#include <utility>

#include "core/music_mgr.h"
#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "engine/touch.h"
#include "fishing/rooms/catch_rules.h"
#include "fishing/world/comb_fish_object.h"
#include "fishing/world/desk_command.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/fish/fish_ids.h"
#include "fishing/world/fish_layer.h"
#include "fishing/world/fish_mgr.h"
#include "fishing/world/marks.h"
#include "fishing/world/room.h"
#include "fishing/world/seat_place.h"
#include "net/protocol/hall_goods.h"
#include "ui/kit/effects.h"

namespace {

// The kinds of result the server sends for attacks and for lasting harm. The value beside them
// changes its meaning: for kGetsBuff in an attack it is the id of a buff.
enum Harm { kBleeds = 1, kIsImmune = 2, kGetsBuff = 3 };

FishMgr& fishMgr() {
  return FishMgr::getInstance();
}
// Null if there is no fish layer or the fish is not in it. Messages may name such a fish, so
// callers have to test.
FishPtr fishOf(std::uint32_t uid) {
  const FishLayer* const layer = fishMgr().fishLayer();
  return layer ? layer->getFishObject(uid) : nullptr;
}
FishPtr livingFish(std::uint32_t uid) {
  const FishPtr fish = fishOf(uid);
  return fish && !fish->isDead() ? fish : nullptr;
}

void playArrival(const mtDragonFish& group) {
  // The first member alone decides the sound; the count is tested before that member is read.
  const int first = group.ucNumSingle > 0 ? group.stSingle[0].usFishId : 0;
  if (first == kYoungNaga || first == kNagaQueen)
    MusicMgr::getInstance().playSoundEffet("den_naga_appear.ogg");
  if (first == kStoneCrab) MusicMgr::getInstance().playSoundEffet("den_ts_appear.ogg");
}

// `shieldOf` hears the number of each member.
template <class ShieldOf>
void addGroup(const mtDragonFish& group, int bornFrame, const ShieldOf& shieldOf) {
  FishLayer* const layer = fishMgr().fishLayer();
  if (!layer) return;
  // The members carry the same usDragonId as groupId, and a later change of track looks the group
  // up by that id.
  layer->addCombFishObject(std::make_shared<CombFishObject>(group));
  for (const mtDragonSingle& member : std::span(group.stSingle, group.ucNumSingle)) {
    stFishFreshItem fish{.uid = member.uiId,
                         .fishId = member.usFishId,
                         .bornFrame = bornFrame,
                         .trackCount = group.ucNumTrack,
                         .offsetX = member.sOffX,
                         .offsetY = member.sOffY,
                         .groupId = group.usDragonId,
                         .shieldCount = static_cast<std::int16_t>(shieldOf(member.uiId))};
    std::ranges::copy(group.stTrack, fish.tracks.begin());
    fishMgr().addServerFishWithTracks(fish);
  }
}

}  // namespace

DragonFight::DragonFight(RoomFrame& frame, Seats& seats, Purse& gold, SeaState& sea, NestLook& look,
                         FightSkills& skills, FightScenes& scenes, FightPanels& panels)
    : RoomPart(frame),
      seats_(seats),
      gold_(gold),
      sea_(sea),
      look_(look),
      skills_(skills),
      scenes_(scenes),
      panels_(panels) {
  // Both hooks capture this object, so they must not be called once it is gone.
  look_.changed = [this] { removePanels(); };
  panels_.waveShown = [this] { setWave(false); };
  view().onPush<mtDeskSIDragonStart>([this](const auto& start) { dealDeskSIDragonStart(start); });
  view().onPush<mtDeskSIDragonNext>([this](const auto& next) { dealDeskSIDragonNext(next); });
  view().onPush<mtDeskSIDragonOver>([this](const auto& over) { dealDeskSIDragonOver(over); });
  view().onPush<mtDeskSIDragonResult>([this](const auto& result) { dealDeskSIDragonResult(result); });
  view().onPush<mtDeskSIDragonEnd>([this](const auto& end) { dealDeskSIDragonEnd(end); });
  view().onPush<mtDeskSIDragonFishAdd>([this](const auto& group) { dealDeskSIDragonFishAdd(group); });
  view().onPush<mtDeskSIGroupCur>([this](const auto& groups) { dealkSIGroupCur(groups); });
  view().onPush<mtDeskSIFishChangeTrack>([this](const auto& change) { dealDeskSIFishChangeTrack(change); });
  view().onPush<mtDeskSIFishAttack>([this](const auto& attack) { dealDeskSIFishAttack(attack); });
  view().onPush<mtDeskSIFishAttackResult>([this](const auto& hit) { dealDeskSIFishAttackResult(hit); });
  view().onPush<mtDeskSIFishAttackCur>([this](const auto& running) { dealDeskSIFishAttackCur(running); });
  // Here amount and buff id come apart, which is why hurt() takes both; an attack result has one
  // number for the two.
  view().onPush<mtDeskSIDragonDot>(
      [this](const auto& dot) { hurt(dot.ucSeatId, dot.ucDotType, dot.sValue, dot.sBuffId); });
  view().onPush<mtDeskSIShieldBroken>([this](const auto& broken) { dealDeskSIShieldBroken(broken); });
  // A purchase that went through is pushed with the buyer's seat; a refusal comes as a reply,
  // further down.
  view().onPush<mtDeskCIDragonSupply>([this](const auto& bought) { dealDeskSIDragonSupply(bought); });
  view().onReply<mtDeskCRBulletAdd>(mtDeskCIBulletAdd::kId, [this](const auto& shot) { refused(shot); });
  view().onReply<mtDeskCRDragonSupply>([this](const mtDeskCRDragonSupply& refused) {
    if (refused.sResult == FAIL_DIAMOND_NOT_ENOUGH || refused.sResult == FAIL_LIFE_MAX)
      seats_.showFailureAboveOwn(refused.sResult);
    if (refused.sResult == FAIL_DIAMOND_NOT_ENOUGH) SceneMgr::getInstance().goodsOutdated();
  });
}

// clear() leaves the announced attacks alone, so their results can still be matched after it; only
// here they go as well.
void DragonFight::reset() {
  clear();
  attacks_.clear();
}

void DragonFight::clear() {
  // This also takes away the words above the cannon, as refresh() runs within it.
  setWave(false);
  buffs_ = {};
  shields_ = {};
  hasAllGroups_ = false;
}

void DragonFight::removePanels() {
  skills_.removeGuide();
  panels_.removeAll();
}

// The buttons of a destroyed cannon are dead: words above it tell why.
void DragonFight::refresh() {
  constexpr float kOverChat = 240;  // and the buttons
  const auto own = seatPlace(kOwnSeat);
  const bool isDestroyed = isWave_ && own && own->cannon->health.isDead();
  // The left side is what should be seen, the right side what is seen. If they agree, nothing is
  // to be done, so refresh() may be called as often as one likes.
  if (isDestroyed == !destroyed_.expired()) return;
  if (const auto words = std::exchange(destroyed_, {}).lock()) words->removeSelf();
  EffectLayer* const layer = fishMgr().effectLayer();
  // If the words cannot be shown now, destroyed_ stays empty and the next refresh() tries again.
  if (!isDestroyed || !layer || !layout()) return;
  const auto words = effects::addLayout(*layout(), own->above(kOverChat), "DragonNestDestroyed.csb");
  if (!words) return;
  destroyed_ = words;
  layer->tips.showAlone(*words, true);
  skills_.removeGuide();
}

void DragonFight::setWave(bool isWave) {
  isWave_ = isWave;
  refresh();
}

// That its last hit points have gone is seen; that it is destroyed may be told by a refused shot alone, if
// neither the sea nor a spell nor want of gold has stopped that.
void DragonFight::refused(const mtDeskCRBulletAdd& shot) {
  PaoTai* const cannon = seats_.ownCannon();
  if (!cannon || cannon->buffs.isSilent() || cannon->buffs.isStone()) return;
  if (fishMgr().getState() != FishState::dragonFight || shot.sResult == FAIL_GOLD_NOT_ENOUGH) return;
  const CannonHealth& health = cannon->health;
  // With a maximum of 0, a current value of 0 proves nothing. With 0 of 500 left and the cannon
  // not yet judged dead, the refused shot settles it.
  if (health.isDead() || health.maximum() == 0 || health.current() > 0) return;
  cannon->health.judgeIsDead(true);
  refresh();
}

// From the beginning to the end.

// A frozen clock would keep the player from the fight while the dragons are there already.
void DragonFight::awaitFight(FishState until, int frames) {
  // The fight state follows by itself after the given frames, unless beginWave() brings it about
  // earlier.
  fishMgr().freeze(0);
  fishMgr().changeState(until, 0, 0);
  fishMgr().delayChangeState(FishState::dragonFight, frames);
}

void DragonFight::dealDeskSIDragonStart(const mtDeskSIDragonStart& start) {
  room().onCancelledShootForAuto();
  look_.disarm();
  fishMgr().clearFishBullet();
  awaitFight(FishState::dragonStart, start.usFightFrame);
  for (int seat = 0; seat < kSeats; ++seat)
    if (PaoTai* const cannon = seats_.cannon(seat)) {
      // The maximum goes in twice, as maximum and as current value: a cannon with 120 of 500
      // starts the fight with 500. The mark of death has to go separately.
      cannon->health.initUserBlood(cannon->health.maximum(), cannon->health.maximum());
      cannon->health.judgeIsDead(false);
    }
  // Touches come back with the dragons, with restored groups, with the result or with the end.
  room().setTouchEnableLayer(false);  // until the first dragons come
  scenes_.playStart(start.ucActionType != 0);
}

void DragonFight::dealDeskSIDragonNext(const mtDeskSIDragonNext& next) {
  room().onCancelledShootForAuto();
  skills_.removeGuide();
  // Unlike at the start, cannons keep their health between waves. isWave_ is not changed here
  // either; the panel's waveShown hook does that.
  fishMgr().clearBullets();
  awaitFight(FishState::dragonNextWave, next.usFightFrame);
  look_.endSkills();
  panels_.announceWave(next);
}

void DragonFight::dealDeskSIDragonOver(const mtDeskSIDragonOver& over) {
  constexpr float kFramesASecond = 20;
  removePanels();  // no other wave comes
  setWave(false);
  fishMgr().clearBullets();
  // usOverTime counts frames: 60 of them make 3 seconds.
  room().playDragonEndAction(static_cast<float>(over.usOverTime) / kFramesASecond);
}

// Also without the announcement of the end.
void DragonFight::dealDeskSIDragonResult(const mtDeskSIDragonResult& result) {
  // Comes before the health is judged below, so that a lost fight does not bring up the words
  // about a destroyed cannon beside the result.
  setWave(false);
  room().setTouchEnableLayer(true);
  room().onCancelledShootForAuto();
  engine::cancelTouches(view());  // a finger that moves would fire on
  if (FishMgr::isDragonNestState()) fishMgr().setCurState(FishState::dragonNextWave);  // it takes no shots
  PaoTai* const cannon = seats_.ownCannon();
  if (!cannon) return;
  // The own cannon counts as dead only if the room still looks like a fight and the result type is
  // 0; otherwise an earlier mark of death is removed.
  cannon->health.judgeIsDead(look_.isFight() && result.ucResultType == 0);
  panels_.announceResult(result);
}

void DragonFight::dealDeskSIDragonEnd(const mtDeskSIDragonEnd& end) {
  room().onCancelledShootForAuto();
  room().setTouchEnableLayer(true);
  fishMgr().clearFishBullet();
  fishMgr().setRefreshNorConfig(end.usRefreshNorId, 0);
  fishMgr().changeState(FishState::normal, 0, 0);
  // Ids of finished attacks must not be matched with results of another fight.
  attacks_.clear();
  scenes_.playBackToNormal();
  SceneMgr::getInstance().send(kAllGoods);
}

// The dragons.

// The client's clock may be behind the server's: a fight that begins after its dragons have come takes them away.
void DragonFight::beginWave() {
  // In any other state nothing happens, so a second group within a wave does not begin the fight
  // anew.
  const FishState state = fishMgr().getState();
  if (state == FishState::dragonStart || state == FishState::dragonNextWave)
    fishMgr().changeState(FishState::dragonFight, fishMgr().getCurFrame(), fishMgr().getCurFrame());
}

void DragonFight::dealDeskSIDragonFishAdd(const mtDeskSIDragonFishAdd& added) {
  // Has to precede addGroup(), or the change of state would remove the very dragons that are being
  // added.
  beginWave();
  room().setTouchEnableLayer(true);
  scenes_.dragonsCame();
  panels_.waveCame();
  setWave(true);
  playArrival(added.kFish);
  // All members of a new group get the same shield, whatever their id; after a restore each has
  // its own.
  addGroup(added.kFish, added.usBornFrame, [&](std::uint32_t) { return added.sParam; });
}

// All of them after a restore, in one message or several.
void DragonFight::dealkSIGroupCur(const mtDeskSIGroupCur& groups) {
  room().setTouchEnableLayer(true);
  setWave(true);
  for (int i = 0; i < groups.ucGroupNum; ++i) {
    // The shield of each member was told with the sea and is taken from there by its id.
    addGroup(groups.kGroup[i], groups.kTrack[i].usFrame,
             [&](std::uint32_t uid) { return sea_.takeShield(uid); });
    // The group has just been added, so its current track can be set the same way as by a push.
    dealDeskSIFishChangeTrack({.usCombId = groups.kGroup[i].usDragonId, .kTrack = groups.kTrack[i]});
  }
  // With usParam1 = 5, a message of 3 groups and usParam2 = 2 completes the set. Until then the
  // fish are not brought to the current frame; afterwards the flag holds until clear().
  if (groups.usParam1 == groups.ucGroupNum + groups.usParam2) hasAllGroups_ = true;
  FishLayer* const layer = fishMgr().fishLayer();
  if (!hasAllGroups_ || !layer) return;
  fishMgr().freshFishByFrame(fishMgr().getCurFrame());
  layer->refreshTrack(fishMgr().getCurFrame());
}

void DragonFight::dealDeskSIFishChangeTrack(const mtDeskSIFishChangeTrack& change) {
  const FishLayer* const layer = fishMgr().fishLayer();
  if (const auto group = layer ? layer->getCombFishObject(change.usCombId) : nullptr)
    group->changeTrack(change.kTrack);
}

// What they do.

void DragonFight::dealDeskSIFishAttack(const mtDeskSIFishAttack& attack) {
  // Kept even if the fish is missing or the attack is not shown, because its result names nothing
  // but the id. An id used again replaces the older attack.
  attacks_[attack.usAttackId] = {attack.sSkillId, attack.uiObjectId, attack.uiFishId};
  if (const FishPtr fish = fishOf(attack.uiFishId); fish && fight::isSeen(attack.uiObjectId))
    fish->castSkill(attack.sSkillId, attack.uiObjectId);
}

void DragonFight::dealDeskSIFishAttackResult(const mtDeskSIFishAttackResult& result) {
  const auto found = attacks_.find(result.usAttackId);
  if (found == attacks_.end()) return;
  const fight::Attack& attack = found->second;
  for (int i = 0; i < result.ucNum; ++i) {
    const int kind = result.aucResult[i], value = result.asValue[i];
    // The target says who is meant: the seats that seatsHitBy() finds, one fish from kFirstFish
    // on, or with kAllFish the living fish of the layer. Fish take only buffs from this, no
    // bleeding or immunity.
    for (const int seat : fight::seatsHitBy(attack)) fishAttackOnePlayerResult(attack, seat, kind, value);
    if (kind != kGetsBuff) continue;
    if (const FishPtr fish = livingFish(attack.target); fish && attack.target >= fight::kFirstFish)
      fish->fish().buffs.addSkillBuff(value, 0);
    if (const FishLayer* const layer = fishMgr().fishLayer(); layer && attack.target == fight::kAllFish)
      for (const FishPtr& fish : layer->fishes())
        if (!fish->isDead()) fish->fish().buffs.addSkillBuff(value, 0);
  }
}

// Whoever silences a cannon holds it as long as he lives.
void DragonFight::fishAttackOnePlayerResult(const fight::Attack& attack, int seat, int kind, int value) {
  if (kind != kGetsBuff || value != CannonBuffs::kSilence) return hurt(seat, kind, value, value);
  const FishPtr caster = livingFish(attack.fish);
  PaoTai* const cannon = seats_.cannon(seat);
  // If the caster has died meanwhile, the silence is dropped, for his death could no longer end
  // it.
  if (!caster || !cannon) return;
  cannon->buffs.addSkillBuff(value, 0);
  cannon->buffs.setSilentCaster(caster);
}

void DragonFight::hurt(int seat, int kind, int value, int buff) const {
  PaoTai* const cannon = seats_.cannon(seat);
  if (!cannon) return;
  if (kind == kBleeds) cannon->health.playbleed(value);
  if (kind == kIsImmune) cannon->buffs.playImmuneEffct(value);
  if (kind == kGetsBuff) cannon->buffs.addSkillBuff(buff, 0);
}

void DragonFight::dealDeskSIShieldBroken(const mtDeskSIShieldBroken& broken) {
  // The seat is credited even if the fish has gone. Only with a fish are there coins to wait for,
  // so only then the own gold is put into gold_, before the display is updated.
  const int seat = broken.ucSeatId, gold = asShown(broken.uiGold);
  const FishPtr fish = fishOf(broken.uiFishID);
  seats_.earnGold(seat, gold);
  if (fish && gold != 0 && seats_.isOwn(seat)) {  // it is shown when its coins have landed
    gold_.add(gold);
    ++worldMarks().g_CountSelfFishingGoldCnt;
  }
  view().updateUserInfo();
  if (!fish) return;
  // The number is a difference: three broken shields are passed as -3.
  fish->fish().buffs.updateProtctNum(-broken.sShieldNum);
  fish->fish().buffs.playProtectBreakEffct();
  if (gold != 0) fish->fish().showGold(seat, gold);
}

void DragonFight::dealDeskSIDragonSupply(const mtDeskCIDragonSupply& bought) {
  if (bought.ucSeatId >= kSeats) return;
  // The price is booked as negative earnings: a cost of 20 adds -20.
  seats_.earnDiamonds(bought.ucSeatId, -bought.sCostDiamond);
  if (PaoTai* const cannon = seats_.cannon(bought.ucSeatId)) cannon->health.playReviveOrHealFull();
  view().updateUserInfo();
}

// Joining in the middle.

void DragonFight::seated(const mtDeskSIUserInfo& user) {
  enum SkillType { kBlood = 1, kShield = 2 };
  if (user.ucSkillUserNum == 0) return;
  PaoTai* const cannon = seats_.cannon(user.ucSeatId);
  for (const mtDragonSkillUser& skill : std::span(user.kSkillUser, user.ucSkillUserNum)) {
    if (!cannon) break;
    // Health can be set at once. Shield points are only stored, since it may not be known yet
    // whether the room is in a fight.
    if (skill.ucSkillType == kBlood) {
      cannon->health.initUserBlood(skill.usValue, skill.usCurrent);
      cannon->health.judgeIsDead(look_.isFight() && skill.usCurrent == 0);
    }
    if (skill.ucSkillType == kShield) shields_[user.ucSeatId] = skill.usCurrent;
  }
  // Only now, with the health known, can it be told whether the words above the own cannon are
  // due.
  refresh();
  restoreShield(user.ucSeatId);
  auto& buffs = buffs_[user.ucSeatId];
  buffs.clear();
  // The three arrays run side by side: id, value and caster. The casts to 16 bits read 65535 as
  // -1. The buffs wait for dealDeskSIFishAttackCur(), as a silence has to find its caster.
  for (int i = 0; i < user.ucDragonInfoNum; ++i)
    buffs.push_back({static_cast<std::int16_t>(user.ausDragonInfo1[i]),
                     static_cast<std::int16_t>(user.ausDragonInfo2[i]), user.auiDragonInfo3[i]});
}

// The players may come before the sea: only then it is known that they fight.
void DragonFight::seaCame() {
  for (int seat = 0; seat < kSeats; ++seat) restoreShield(seat);
}

void DragonFight::restoreShield(int seat) {
  PaoTai* const cannon = seats_.cannon(seat);
  if (!cannon || !look_.isFight()) return;
  // Taking the points out keeps the shield from being added twice, since both seated() and
  // seaCame() come here. The test for a fight stands before it, so points that come too early stay
  // stored; those of a dead cannon are dropped.
  const int points = std::exchange(shields_[seat], 0);
  if (points != 0 && !cannon->health.isDead()) cannon->buffs.addSkillBuff(CannonBuffs::kShield, points);
}

void DragonFight::dealDeskSIFishAttackCur(const mtDeskSIFishAttackCur& running) {
  sea_.applyEffects();
  EffectLayer* const effects = fishMgr().effectLayer();
  for (const mtDeskFishAttack& attack : std::span(running.kAttack, running.ucAttackNum)) {
    // Attacks under way are entered as if just announced, so that their results, still to come,
    // are recognised.
    attacks_[attack.usAttackId] = {attack.sSkillId, attack.uiObjectId, attack.uiFishId};
    if (effects)
      effects->skills.restoreSkillEffect(
          attack.uiFishId, attack.sSkillId, attack.uiObjectId, attack.usParam,
          {static_cast<float>(attack.sPosX), static_cast<float>(attack.sPosY)});
  }
  // Comes last, when the effects of the sea and the running attacks have been restored.
  for (int seat = 0; seat < kSeats; ++seat) restoreBuffs(seat);
}

void DragonFight::restoreBuffs(int seat) {
  constexpr int kSilencingBeam = 4;
  PaoTai* const cannon = seats_.cannon(seat);
  // The list is emptied as it is read, so a second message adds no buff twice; without a cannon
  // the stored buffs are given up.
  for (const Buff& buff : std::exchange(buffs_[seat], {})) {
    if (!cannon) return;
    // Only a silence is tied to a fish: if that is found, its beam is shown again and the cannon
    // is told who holds it.
    const FishPtr caster = buff.id == CannonBuffs::kSilence ? fishOf(buff.caster) : nullptr;
    if (EffectLayer* const effects = fishMgr().effectLayer(); caster && effects) {
      effects->skills.fishAttackOnePlayer(*caster, static_cast<unsigned>(seat), kSilencingBeam);
      cannon->buffs.setSilentCaster(caster);
    }
    cannon->buffs.addSkillBuff(buff.id, buff.value);
  }
}
