/*
 * Books what the server says was caught and stages how it is seen. For each broadcast credit()
 * settles the balances first; then land() goes through the killed fish, letting ordinary ones die
 * at once and setting a special fish and the boss aside until the others are known. Gold and
 * diamonds still flying to the counters are kept in two purses, filled by holdBack and emptied as
 * they land. Smaller pushes for robbed gold, small payments and rapid fire are handled on their
 * own.
 */
#include "fishing/rooms/catches.h"

#include <algorithm>
#include <span>

#include "core/player/user_data.h"
#include "engine/timers.h"
#include "fishing/rooms/catch_rules.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/fish/fish_ids.h"
#include "fishing/world/fish_layer.h"
#include "fishing/world/fish_mgr.h"
#include "fishing/world/marks.h"
#include "fishing/world/skill_ids.h"

namespace {

constexpr const char* kDiamondCheck = "UPDATE_CHECK_ADD_DIAMOND";

bool isSpecialFish(const FishObject& fish) {
  return takesOthersAlong(fish.fish().getDeadTrigger());
}

// Dereferences without asking. The path of a catch gets here only after dealDeskSIFishing has
// found both layers.
FishLayer& sea() {
  return *FishMgr::getInstance().fishLayer();
}
EffectLayer& effectLayer() {
  return *FishMgr::getInstance().effectLayer();
}

// One that has swum away is brought back, so that its death is seen.
void die(const FishPtr& fish, const stFishDeadInfo& info) {
  sea().addDeadFish(fish);
  fish->isbcatch(info);
}

}  // namespace

// One broadcast while it is shown.
struct Catches::Haul {
  // Only a reference, so a haul must not outlive the handling of its push.
  const mtDeskSIFishing& caught;
  const bool isOwn;
  // A copy of the gold purse from before the first fish, to which procSpecialFish goes back.
  const Purse before;         // what was on its way already
  FishPtr special{}, boss{};  // die last, with a show over the others
  stFishDeadInfo bossReward{};
  std::vector<engine::Vec2> places{}, followers{};  // of the others, and of those that belong to the boss
  std::int64_t gold = 0, score = 0;
  bool isGroup = false;

  int seat() const { return caught.ucSeatId; }
};

Catches::Catches(RoomFrame& frame, Seats& seats, Shots& shots, Locking& locking, Torpedoes& torpedoes,
                 Purse& gold, Purse& diamonds)
    : RoomPart(frame),
      seats_(seats),
      shots_(shots),
      locking_(locking),
      torpedoes_(torpedoes),
      gold_(gold),
      diamonds_(diamonds) {
  view().onPush<mtDeskSIFishing>([this](const auto& caught) { dealDeskSIFishing(caught); });
  view().onPush<mtDeskSIRobberMoney>([this](const auto& robbed) { dealDeskSIRobberMoney(robbed); });
  view().onPush<mtDeskSINajaTinyMoney>([this](const auto& paid) { dealDeskSINajaTinyMoney(paid); });
  view().onPush<mtDeskSIEffFishing>([this](const auto& effect) { dealDeskSIEffFishing(effect); });
}

void Catches::dealDeskSIFishing(const mtDeskSIFishing& caught) {
  // Comes before the check for the layers, so the balances are right even when nothing can be
  // shown.
  credit(caught);
  if (!FishMgr::getInstance().fishLayer() || !FishMgr::getInstance().effectLayer()) return;
  // Has to be made before land(), which already adds to gold_.
  Haul haul{caught, seats_.isOwn(caught.ucSeatId), gold_};
  for (int i = 0; i < caught.ucNumKilled; ++i) land(haul, i);
  // The special fish and the boss follow the loop because their effects need the places, and the
  // special one also the sums, of all the others.
  procSpecialFish(haul);
  procNajiaFish(haul);
  procExFishReword(caught);
  // Comes after the fish, because it forgets the list of hits in which find() looks for them.
  procBullet(haul);
  handleFishingCompBulletBack(caught);
  checkDiamond();
  view().updateUserInfo();
}

// Whatever of it is shown.
void Catches::credit(const mtDeskSIFishing& caught) {
  const int seat = caught.ucSeatId;
  for (const std::uint32_t gold : std::span(caught.puiGold[0]).first(caught.ucNumKilled))
    seats_.earnGold(seat, gold);
  for (const auto& reward : std::span(caught.kRewards).first(caught.ucRewardsNum)) {
    // For the own seat all goods go to the user data, diamonds included; of the other seats only
    // diamonds are followed.
    if (seats_.isOwn(seat))
      UserData::getInstance().earnProp(reward.usType, reward.usNum);
    else if (reward.usType == kDiamond)
      seats_.earnDiamonds(seat, reward.usNum);
  }
  for (const auto& extra : std::span(caught.kEx).first(caught.ucExNum))
    seats_.earnGold(extra.ucSeatId, extra.uiNum);
}

// Fish.

void Catches::land(Haul& haul, int index) {
  const mtDeskSIFishing& caught = haul.caught;
  const std::uint32_t uid = caught.puiIdKilled[index];
  const int score = handleFishingForOneFishCompscore(caught, index);
  // Summed before the fish is looked up, so one that can no longer be found still counts in the
  // total.
  haul.gold += caught.puiGold[0][index];
  haul.score += score;
  FishMgr::getInstance().queue().removeFreshDataByUid(uid);
  const FishPtr fish = find(haul, uid);
  if (!fish) return;
  locking_.clearLockedFish(fish);
  if (caught.puiGold[0][index] > 0) showReveal(haul, index, fish->fish());
  showGift(haul, *fish);
  // Stays set once raised, so share() marks this fish and those after it in the list.
  haul.isGroup |= fish->fish().getDeadTrigger() == DeadTrigger::wholeGroup;
  // Only the first special fish is set aside. A second one dies like the rest, with its own
  // reward.
  if (!haul.special && isSpecialFish(*fish))
    haul.special = fish;
  else
    share(haul, fish, rewardOf(caught, index, score));
}

// Dies now; only the boss waits for his followers.
void Catches::share(Haul& haul, const FishPtr& fish, const stFishDeadInfo& reward) {
  const int id = fish->fish().getFishId();
  // Done before the boss is set aside, so his reward is in the purse already and procNajiaFish
  // must not add it again.
  holdBack(reward);
  if (!haul.boss && id == kPiranhaBoss) {
    haul.boss = fish;
    haul.bossReward = reward;
    return;
  }
  haul.places.push_back(fish->position());
  if (id == kPiranha) haul.followers.push_back(fish->position());
  fish->fish().setKilledInGroup(haul.isGroup);
  die(fish, reward);
}

// The own bullet may have hit one that has left the screen since.
FishPtr Catches::find(const Haul& haul, std::uint32_t uid) const {
  if (FishPtr fish = sea().getFishObject(uid)) return fish;
  const FishState state = FishMgr::getInstance().getState();
  // Hits are looked up for the own bullets only, and not while the sea prepares to change, when
  // fish that are gone stay gone.
  if (!haul.isOwn || state == FishState::tidePrepare || state == FishState::normalPrepare) return nullptr;
  const auto& hit = shots_.hitFish(haul.caught.ucBulletId);
  const auto found = std::ranges::find(hit, uid, &FishObject::uid);
  return found == hit.end() ? nullptr : *found;
}

void Catches::showReveal(const Haul& haul, int index, const Fish& fish) const {
  const mtDeskSIFishing& caught = haul.caught;
  const int seat = haul.seat(), id = fish.getFishId();
  const int gold = asShown(caught.puiGold[0][index]);
  const int multiple = getGoldMulti(caught.puiGold[0][index], caught.ucGunLevel);
  if (fish.getDeadTrigger() == DeadTrigger::treasureBowl)
    effectLayer().reveals.addJuBaoPen(seat, gold, multiple, id);
  if (id == kPagodaTurtle)
    effectLayer().reveals.addLingLong(seat, caught.ucWheelStop1, caught.ucWheelStop2, gold, multiple, id);
  if (id == kGoldenArowana) {
    // The multiples are read only if the push says it has them; without one, the effect gets 1.
    const int critical = caught.ucHasMulti == 1 ? caught.aucMulti[index] : 0;
    effectLayer().reveals.addCriticalJinLongEff(seat, std::max(critical, 1), gold, multiple, id);
  }
}

// What it leaves to the cannon that caught it.
void Catches::showGift(const Haul& haul, const FishObject& fish) {
  const int id = fish.fish().getFishId(), seat = haul.seat();
  PaoTai* const cannon = seats_.cannon(seat);
  if (id == kShamanSquid && cannon) cannon->buffs.addSkillBuff(1, 0);
  // The seat is checked here before it is used as an index below.
  if (seat >= kSeats || (id != kCardFish && id != kWheelFish)) return;
  // Keeps the level of the shot, so openCardLevel() still gives it after the cannon has been
  // switched.
  openCardLevels_[seat] = haul.caught.ucGunLevel;
  if (id == kCardFish) effectLayer().items.addOpenCardEff(seat, fish.position(), true);
}

int Catches::openCardLevel(int seat) const {
  return 0 <= seat && seat < kSeats ? openCardLevels_[seat] : 0;
}

// It takes the others with it, and shows what all of them have brought.
void Catches::procSpecialFish(const Haul& haul) {
  if (!haul.special) return;
  const int fishId = haul.special->fish().getFishId();
  if (haul.special->fish().getDeadTrigger() == DeadTrigger::lightning)
    effectLayer().events.addLightEffect(*haul.special, haul.places);
  // Where points were scored, they are announced in place of the gold.
  const std::int64_t shown = haul.score > 0 ? haul.score : haul.gold;
  if (shown > 0)
    effectLayer().notices.showSpecialGoldNotice(
        fishId, haul.seat(), asShown(shown),
        getGoldMulti(static_cast<unsigned>(asShown(shown)), haul.caught.ucGunLevel));
  stFishDeadInfo info{.seat = haul.caught.ucSeatId, .count = 2};
  info.entries[0] = {stFishDeadInfo::kGold, asShown(haul.gold)};
  info.entries[1] = {stFishDeadInfo::kScore, asShown(haul.score)};
  // share() has added each companion's gold, and haul.gold contains it again. With 100 before, 50
  // from companions and 50 from this fish, the purse goes from 150 back to 100 and then to 200;
  // without the step it would reach 250.
  gold_ = haul.before;  // the others' gold arrives with the sum
  holdBack(info);
  die(haul.special, info);
}

void Catches::procNajiaFish(const Haul& haul) {
  if (!haul.boss) return;
  effectLayer().events.addLightEffect(*haul.boss, haul.followers);
  die(haul.boss, haul.bossReward);
}

// A fish that others have a share in, too.
void Catches::procExFishReword(const mtDeskSIFishing& caught) {
  for (const auto& extra : std::span(caught.kEx).first(caught.ucExNum)) {
    // An index past the killed fish names none of them and is passed over.
    if (extra.ucIdx >= caught.ucNumKilled) continue;
    const FishPtr fish = sea().getFishObject(caught.puiIdKilled[extra.ucIdx]);
    // A fish that is dead already gets no second reward. The gold of the share itself was booked
    // in credit().
    if (!fish || fish->isDead()) continue;
    stFishDeadInfo info{.seat = extra.ucSeatId, .count = 1};
    info.entries[0] = {stFishDeadInfo::kGold, asShown(extra.uiNum)};
    holdBack(info);
    fish->isbcatch(info);
  }
}

// The bullet.

void Catches::procBullet(const Haul& haul) {
  const int seat = haul.seat();
  const auto bullet = sea().getBulletById(seat, haul.caught.ucBulletId);
  // Without a bullet the id is 0 and the effects below are skipped, but the list of hits is still
  // forgotten.
  const int skillId = bullet ? bullet->getSkillId() : 0;
  if (skillId == E_SKILL_NBOMB) {
    effectLayer().events.addNbombEffect(bullet->position());
    if (haul.isOwn && haul.gold > 0) effectLayer().notices.showCenterNotice(2, asShown(haul.gold));
  }
  const bool isTorpedo = bullet && bullet->isTorpedo();
  if (isTorpedo) procTorpedo(haul, skillId);
  // A torpedo of another seat is not removed here; other bullets of that seat are, and so is each
  // of the own.
  if (bullet && (haul.isOwn || !isTorpedo)) {
    sea().showBulletHurt(*bullet);
    sea().removeBullet(bullet);
  }
  if (haul.isOwn) shots_.forgetHitFish(haul.caught.ucBulletId);
}

// While the sea changes the next one can be armed before the first has hit anything.
void Catches::procTorpedo(const Haul& haul, int skillId) {
  // If so, the cannon keeps its torpedo and the cancel tip stays, since both belong to the next
  // shot by now.
  const bool holdsNext = haul.isOwn && torpedoes_.holdsNext();
  if (PaoTai* const cannon = seats_.cannon(haul.seat()); cannon && !holdsNext)
    cannon->modes.removePaoTorpedo();
  if (!haul.isOwn) return;
  torpedoes_.nbombBeTouchedInRelese(skillId);
  if (!holdsNext) torpedoes_.setTorpedoBulletBtnCancelTip(false);
  // A duel torpedo is judged by points and the others by gold. One that brought nothing goes to
  // unlEquipTorpedo.
  const std::int64_t brought = skillId == skills::kDuelTorpedo ? haul.score : haul.gold;
  if (brought < 1) torpedoes_.unlEquipTorpedo(skillId);
}

// On its way to the counters.

void Catches::holdBack(const stFishDeadInfo& info) {
  // The purses belong to the own counters, so rewards of other seats stop here.
  if (!seats_.isOwn(static_cast<int>(info.seat))) return;
  ++worldMarks().g_CountSelfFishingGoldCnt;
  for (const auto& entry : std::span(info.entries).first(static_cast<std::size_t>(info.count))) {
    if (entry.kind == stFishDeadInfo::kGold) gold_.add(entry.value);
    if (entry.kind == stFishDeadInfo::kDiamond && entry.value > 0) diamonds_.add(entry.value);
  }
}

void Catches::noticeSelfGold(int gold) {
  // Takes out what holdBack put in, now that the coins have arrived.
  gold_.land(gold);
  view().updateUserInfo();
}

void Catches::noticeSelfDiamond(int diamonds) {
  diamonds_.land(diamonds);
  // Otherwise the old timer would run on: diamonds caught 6 seconds after it started would be
  // cleared 1 second later instead of 7.
  if (diamonds_.isEmpty()) engine::cancel(view(), kDiamondCheck);
  view().updateUserInfo();
}

// Some of them may never arrive, when their fish has left the screen. What was held back for them is shown
// after a while.
void Catches::checkDiamond() {
  constexpr double kWhile = 7;
  // One timer serves all that is pending; a further catch does not put it off.
  if (diamonds_.isEmpty() || engine::isScheduled(view(), kDiamondCheck)) return;
  engine::once(view(), kDiamondCheck, kWhile, [this] {
    diamonds_.clear();
    view().updateUserInfo();
  });
}

// Fish that take or give gold while they live.

void Catches::dealDeskSIRobberMoney(const mtDeskSIRobberMoney& robbed) {
  for (const auto& item : std::span(robbed.kItem).first(robbed.ucItemCnt)) {
    // Booked before the effects are looked for, so the balance is kept without them too.
    seats_.earnGold(item.ucSeatId, item.iGold);
    EffectLayer* const effects = FishMgr::getInstance().effectLayer();
    if (!effects) continue;
    // A loss is shown at whichever seat it hits, a gain only at the own one.
    if (item.iGold < 0) {
      effects->gold.showGoldValueNumAtUser(item.ucSeatId, item.iGold);
      effects->events.addRobberMoneyEffect(item.ucSeatId, robberPlace(robbed));
    } else if (seats_.isOwn(item.ucSeatId)) {
      effects->gold.addGoldValueNumAtUser(0, 0, item.ucSeatId, item.iGold);
      effects->notices.showCenterNotice(3, item.iGold);
    }
  }
  view().updateUserInfo();
}

// Where he was, when he has gone.
engine::Vec2 Catches::robberPlace(const mtDeskSIRobberMoney& robbed) const {
  const FishPtr robber = sea().getFishObject(robbed.uiFishID);
  if (robber && !robber->isDead()) return robber->position();
  const engine::Vec2 place{static_cast<float>(robbed.sVecX), static_cast<float>(robbed.sVecY)};
  // The push gives the place as the server sees it, so it is turned for a player whose view is
  // turned. The position of a living fish is returned as it is.
  return seats_.map().isTurned() ? throughMiddle(place) : place;
}

void Catches::dealDeskSINajaTinyMoney(const mtDeskSINajaTinyMoney& paid) {
  EffectLayer* const effects = FishMgr::getInstance().effectLayer();
  for (const auto& item : std::span(paid.kItem).first(paid.ucItemCnt)) {
    // Booked for each seat first; the number at the seat is shown only where there is an effect
    // layer.
    seats_.earnGold(item.ucSeatId, item.iGold);
    if (effects) effects->gold.addGoldValueNumAtUser(0, 0, item.ucSeatId, item.iGold);
  }
  view().updateUserInfo();
}

void Catches::dealDeskSIEffFishing(const mtDeskSIEffFishing& effect) {
  constexpr int kRapidFire = 3, kStarts = 0;
  PaoTai* const cannon = seats_.cannon(effect.iSeatId);
  // Only the start of rapid fire at an occupied seat changes a cannon; other effects and flags
  // pass without a trace.
  if (cannon && effect.usEffType == kRapidFire && effect.ucFlag == kStarts)
    cannon->modes.addRapidFire(effect.usEffValue);
}
