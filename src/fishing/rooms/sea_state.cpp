/*
 * Rebuilds the sea from a message that holds all of it, and follows the messages that change it.
 * For the whole sea the old fish go first; then the state and its schedule are taken up, the
 * living fish added, the frames run through, and freeze and effects applied. Time is counted in
 * frames, and delayChangeState() books a later state for a certain frame. Effects whose fish is
 * not there yet wait in effects_. An announced tide or timeline starts the count of frames anew.
 */
#include "fishing/rooms/sea_state.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <span>
#include <utility>

#include "core/tables/fish_data.h"
#include "engine/settings.h"
#include "engine/timers.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/fish/fish_species.h"
#include "fishing/world/fish_layer.h"
#include "fishing/world/fish_mgr.h"
#include "fishing/world/fish_scene.h"
#include "fishing/world/room.h"

using engine::Vec2;

namespace {

// What the server calls its states.
enum ServerState {
  kTimeline = 1,
  kTide = 2,
  kTideComing = 3,
  kTimelineComing = 4,
  kDragonStart = 7,
  kDragonFight = 8,
  kDragonNextWave = 9,
  kDragonEnd = 12,
};

constexpr char kBossPanel[] = "SCHEDULE_SHOW_FISH_BOSS", kNextFish[] = "the next fish have come",
               kStateCode[] = "GANE_STATE_CODE";

// Twenty frames make a second: 50 frames are 2.5 seconds.
float secondsOf(int frames) {
  return static_cast<float>(frames) / 20;
}

FishMgr& fishMgr() {
  return FishMgr::getInstance();
}

// The server gives the next state as a distance from the beginning of this one: 100 and 60 make
// 160.
int nextStateOf(const mtDeskSIFishCur& sea) {  // the frame of it
  return sea.usStateFrame + sea.usNextStateFrame;
}

// The server's number fills the upper half and leaves the lower one to the members of a formation:
// number 5 becomes 327680, and its members are 327681, 327682 and so on.
std::uint32_t uidOf(const mtDeskFishInfo& fish) {
  return std::uint32_t{fish.usId} << 16;
}

Vec2 startOf(int trackId) {
  const TrackPoints points = trackPoints(trackId);
  return points && !points->empty() ? Vec2{points->front().x, points->front().y} : Vec2{};
}

// The tracks of the members are moved so that all of them begin where the server says.
void addFormation(const mtDeskFishInfo& formation) {
  auto members = FishData::getInstance().getRefreshGroupFish(formation.usTrack);
  // The members are numbered in this order, so the sorting decides which of them an id of the
  // server's means.
  std::ranges::sort(members, compareGroupCfg);
  const Vec2 start{static_cast<float>(formation.sPosX), static_cast<float>(formation.sPosY)};
  std::uint32_t uid = uidOf(formation);
  Vec2 shift;
  for (const stFishGroupItem& member : members) {
    // A member whose track is unknown keeps the shift of the one before it, or none if it is the
    // first.
    if (trackPoints(member.trackId)) shift = start - startOf(member.trackId);
    stFishFreshItem fish{.uid = ++uid,
                         .fishId = member.fishId,
                         .bornFrame = formation.usFrameCreat + member.frame,
                         .trackCount = 1};
    fish.tracks[0] = trackOf(member.trackId, member.x + shift.x, member.y + shift.y);
    fishMgr().addServerFishWithTracks(fish);
  }
}

void addFish(const mtDeskFishInfo& fish) {
  if (fish.usFishId == stFishSingleItem::kGroup) return addFormation(fish);
  fishMgr().addServerFish(uidOf(fish), fish.usTrack, fish.usFishId, fish.usFrameCreat);
}

// A formation is dead as a whole when its own number is, which none of its members has.
void addLiving(const mtDeskSIFishCur& sea) {
  std::vector<std::uint32_t> dead(sea.puiIdDead, sea.puiIdDead + sea.ucNumDead);
  dead.insert(dead.end(), sea.puiIdDeadEx, sea.puiIdDeadEx + sea.usNumDeadEx);
  for (const mtDeskFishInfo& fish : std::span(sea.kFishInfo, sea.ucNumFishInfo))
    if (std::ranges::find(dead, uidOf(fish)) == dead.end()) addFish(fish);
  // A dead member of a living formation has just been added with the others; only now can it be
  // taken out by its own id.
  for (const std::uint32_t uid : dead) fishMgr().queue().removeFreshDataByUid(uid);
}

// The state has begun earlier: nothing happens but what is still to come.
void takeUpState(FishState state, const mtDeskSIFishCur& sea) {
  fishMgr().setStateFrame(sea.usStateFrame);
  fishMgr().setCurState(state);
  fishMgr().setCurFrame(sea.usFishFrameCur);
}

template <class Item>
void takeUpSchedule(const std::vector<Item>& schedule, const mtDeskSIFishCur& sea) {
  fishMgr().queue().setFreshFish(schedule, sea.usStateFrame);
  fishMgr().queue().removeFishDataByFrameWithTrack(sea.usFishFrameCur);
}

void takeUpTimeline(const mtDeskSIFishCur& sea) {
  takeUpState(FishState::normal, sea);
  auto timeline = FishData::getInstance().getRefreshSingleFish(fishMgr().getRoomId(), sea.usRefreshNorId);
  std::ranges::sort(timeline, compareNorCfg);
  removeFishCfgByFrame(timeline, sea.usStateFrame, sea.usFishFrameLast);
  takeUpSchedule(timeline, sea);
}

// Answers its length in frames. An unknown tide has no fish and is over at once.
int takeUpTide(const mtDeskSIFishCur& sea) {
  takeUpState(FishState::tide, sea);
  const auto tides = FishData::getInstance().getRefreshTideFish(sea.usTideId);
  stFishTideInfo tide = tides.empty() ? stFishTideInfo{} : tides.front();
  std::ranges::sort(tide.items, compareTideCfg);
  removeTideCfgByFrame(tide.items, sea.usStateFrame, sea.usFishFrameLast);
  takeUpSchedule(tide.items, sea);
  // Booked from the beginning of the tide, not from now: 1200 frames that began at frame 0 end at
  // 1200, even if the player comes in at 900.
  fishMgr().delayChangeState(FishState::normal, sea.usStateFrame + tide.frames);
  return tide.frames;
}

void awaitTide(const mtDeskSIFishCur& sea) {
  constexpr int kStillSeen = 10;
  fishMgr().numbers().set(1);
  takeUpState(FishState::tidePrepare, sea);
  fishMgr().delayChangeState(FishState::tide, nextStateOf(sea));
  // At 10 frames or fewer, half a second, the effect is left out.
  if (sea.usTideFrame > kStillSeen && fishMgr().effectLayer()) fishMgr().effectLayer()->events.runTideEffet();
}

void changeState(FishState state, const mtDeskSIFishCur& sea) {
  fishMgr().changeState(state, sea.usFishFrameCur, sea.usStateFrame);
}

void awaitFight(FishState state, const mtDeskSIFishCur& sea) {
  changeState(state, sea);
  fishMgr().delayChangeState(FishState::dragonFight, nextStateOf(sea));
}

enum Effect { kLag = 1, kShield = 2, kAura = 3 };

// One field carries the amount for all three effects: the time of the lag, the layers of the
// shield or the value of the aura. Other ids change nothing.
void applyEffect(FishObject& fish, const mtDeskEffInfo& effect) {
  constexpr int kBlood = 1;
  const int value = effect.usTotalFreezing;
  if (effect.ucEffId == kLag) fish.setSlowTime(effect.usTotalFreezing);
  if (effect.ucEffId == kShield) fish.fish().buffs.updateProtctNum(value);
  if (effect.ucEffId == kAura) fish.fish().buffs.addSkillBuff(kBlood, value);
}

}  // namespace

SeaState::SeaState(RoomFrame& frame, Seats& seats) : RoomPart(frame), seats_(seats) {
  view().onPush<mtDeskSIFishCur>([this](const auto& sea) { dealDeskSIFishCur(sea); });
  view().onPush<mtDeskSIFishAdd>([this](const auto& fish) { dealDeskSIFishAdd(fish); });
  view().onPush<mtDeskSIFishTidePrepare>([this](const auto& tide) { dealDeskSIFishTidePrepare(tide); });
  view().onPush<mtDeskSIFishNormalPrepare>([this](const auto& next) { dealDeskSIFishNormalPrepare(next); });
  view().onPush<mtDeskSIBulletCur>([this](const auto& bullets) { dealDeskSIBulletCur(bullets); });
}

// Runs as a restore begins, so that neither timer acts upon the sea that is on its way. Effects
// that still wait for their fish belong to the old sea and go, too.
void SeaState::clear() {
  for (const char* const timer : {kBossPanel, kNextFish}) engine::cancel(view(), timer);
  hasAskedAgain_ = false;
  effects_.clear();
}

// All of it.

void SeaState::dealDeskSIFishCur(const mtDeskSIFishCur& sea) {
  FishLayer* const layer = fishMgr().fishLayer();
  if (!layer) return;
  fishMgr().clearFishs();  // the server may send it without having been asked
  FreshQueue& queue = fishMgr().queue();
  effects_.assign(sea.kEffInfo, sea.kEffInfo + sea.ucNumEff);
  // The queue has to know the slowed fish before freshFishByFrame() runs through the frames. They
  // are taken out again below, as they hold for this catching up only.
  for (const mtDeskEffInfo& effect : effects_)
    if (effect.ucEffId == kLag)
      queue.addEffectFrameFish({static_cast<std::int16_t>(effect.usTotalFreezing), effect.uiID});
  fishMgr().numbers().set(sea.usIdLast);
  // The counter is set before this call, since awaitTide() puts it to 1 again; hasAskedAgain_ is
  // cleared after it, since awaitTimeline() still has to read it.
  dealDeskSIFishCurStateInfo(sea);
  hasAskedAgain_ = false;
  addLiving(sea);
  if (sea.usFishFrameCur != 0) fishMgr().freshFishByFrame(sea.usFishFrameCur);
  fishMgr().freeze(secondsOf(sea.usFrameFreezing));
  applyEffects();
  queue.clearEffectFrameFish();
  if (sea.usFrameFreezing != 0) layer->refreshTrack(sea.usFishFrameCur);
  if (came) came();
}

void SeaState::dealDeskSIFishCurStateInfo(const mtDeskSIFishCur& sea) {
  switch (sea.ucState) {
    case kTimeline:
    case kTide:
    case kTideComing:
    case kTimelineComing:
      return takeUpOrdinaryState(sea);
    case kDragonStart:
      awaitFight(FishState::dragonStart, sea);
      break;
    case kDragonFight:
      changeState(FishState::dragonFight, sea);
      break;
    case kDragonNextWave:
      awaitFight(FishState::dragonNextWave, sea);
      break;
    case kDragonEnd:
      changeState(FishState::dragonNextWave, sea);
      // What is left of this state: begun at 100, 200 long and now at 240, it has 60 frames to go,
      // or 3 seconds.
      room().playDragonEndAction(secondsOf(nextStateOf(sea) - sea.usFishFrameCur));
      break;
    default:  // the server may be between two states, but the fish that he waits for come all the same
      if (hasAskedAgain_ && fishMgr().getState() == FishState::idle) awaitTimeline(sea);
      return;
  }
  if (const auto scene = fishMgr().scene()) scene->loadDragonBackGroudBg();
}

void SeaState::takeUpOrdinaryState(const mtDeskSIFishCur& sea) {
  constexpr int kBefore = 19, kDone = 24;  // marks of how far the client has come
  // The states 1 to 4 give 20 to 23, and 24 follows at the end. A stored 22 thus tells that state
  // 3 was begun here and not finished.
  engine::settings::setInt(kStateCode, kBefore + sea.ucState);
  fishMgr().setRefreshNorConfig(sea.usRefreshNorId, sea.usFishFrameCur);
  fishMgr().setRefreshTideConfig(sea.usTideId, sea.usFishFrameCur);
  if (sea.ucState == kTimeline) takeUpTimeline(sea);
  if (sea.ucState == kTide) showBossOfTide(sea, takeUpTide(sea));
  if (sea.ucState == kTideComing) awaitTide(sea);
  if (sea.ucState == kTimelineComing) awaitTimeline(sea);
  if (const auto scene = fishMgr().scene()) scene->loadBackGroudBg();
  engine::settings::setInt(kStateCode, kDone);
}

// The first number of the next fish is told once, when they begin to be prepared. Who has missed that asks for the sea
// once more when they swim. If they are still being prepared then, the last number is all that there is to go by.
void SeaState::awaitTimeline(const mtDeskSIFishCur& sea) {
  // Has to be read before changeState(), which makes the state normalPrepare in any case. A timer
  // that still runs means that the number was missed and the sea is yet to be asked for.
  const bool isTold =
      fishMgr().getState() == FishState::normalPrepare && !engine::isScheduled(view(), kNextFish);
  changeState(FishState::normalPrepare, sea);
  // When the number is missed for the first time, the change to normal is not booked, as a new sea
  // will be asked for. The second time usIdLast has to do.
  if (!isTold && !hasAskedAgain_) return askAgainAt(nextStateOf(sea));
  if (!isTold) fishMgr().setFreshFishId(sea.usIdLast);
  fishMgr().delayChangeState(FishState::normal, nextStateOf(sea));
}

void SeaState::askAgainAt(int frame) {
  constexpr int kHalfASecond = 10;  // in frames: while the sea is frozen they stand still
  // For a next state at frame 400 this acts at 410, and without a connection it goes on trying.
  // The timer is cancelled before the rest is decided, so it asks once at most, and not at all if
  // the state has moved on meanwhile.
  engine::every(view(), kNextFish, 0, [this, due = frame + kHalfASecond](double) {
    if (fishMgr().getCurFrame() < due || !room().isConnected()) return;
    engine::cancel(view(), kNextFish);
    if (fishMgr().getState() != FishState::normalPrepare || !room().ifNeedRestore()) return;
    room().restoreBehindLoading();
    // Must follow the call, in which clear() sets it to false; otherwise each answer could lead to
    // asking once more.
    hasAskedAgain_ = true;
  });
}

void SeaState::showBossOfTide(const mtDeskSIFishCur& sea, int tideFrames) {
  constexpr int kPiranhaTide = 8;
  constexpr double kDelay = 0.1;
  if (sea.usTideId != kPiranhaTide) return;
  const float seconds = secondsOf(tideFrames - sea.usFishFrameCur);
  // The timer has a name so that clear() can call it off if a restore comes within the delay.
  engine::once(view(), kBossPanel, kDelay, [this, seconds] { room().showFishBossRestLeave(seconds); });
}

void SeaState::applyEffects() {
  const FishLayer* const layer = fishMgr().fishLayer();
  // An effect is dropped once its fish has got it. One whose fish is not there yet is kept, as all
  // are without a layer, and takeShield() can still hand out the shields among them.
  std::erase_if(effects_, [layer](const mtDeskEffInfo& effect) {
    const FishPtr fish = layer ? layer->getFishObject(effect.uiID) : nullptr;
    if (fish) applyEffect(*fish, effect);
    return fish != nullptr;
  });
}

// Answers the layers and removes the entry, so a second call for the same fish gets 0, as does a
// fish without a shield.
int SeaState::takeShield(std::uint32_t uid) {
  int layers = 0;
  std::erase_if(effects_, [&](const mtDeskEffInfo& effect) {
    const bool isMeant = effect.uiID == uid && effect.ucEffId == kShield;
    if (isMeant) layers = effect.usTotalFreezing;
    return isMeant;
  });
  return layers;
}

// What changes.

void SeaState::dealDeskSIFishAdd(const mtDeskSIFishAdd& added) {
  const mtDeskFishInfo& fish = added.kFishInfo;
  // A formation is added in the usual way even if the flag is set.
  if (added.ucIsAladinFish != 1 || fish.usFishId == stFishSingleItem::kGroup) return addFish(fish);
  const TrackPoints points = trackPoints(fish.usTrack);
  // On this path a fish whose track has fewer than two points is not added at all.
  if (!points || points->size() < 2) return;
  // Where the sea is shown turned, the start is mirrored through the middle. The effect and the
  // fish are given the same place, so that they meet.
  const Vec2 start = startOf(fish.usTrack), place = seats_.map().isTurned() ? throughMiddle(start) : start;
  if (fishMgr().effectLayer()) fishMgr().effectLayer()->events.aladinMove(uidOf(fish), added.ucSeatId, place);
  fishMgr().addServerAladinFish(uidOf(fish), fish.usTrack, fish.usFishId, fish.usFrameCreat,
                                added.ucDelayTime, place);
}

void SeaState::dealDeskSIFishTidePrepare(const mtDeskSIFishTidePrepare& tide) {
  fishMgr().numbers().set(1);
  fishMgr().setRefreshTideConfig(tide.usTideId, tide.usTideFrame);
  fishMgr().setRefreshNorConfig(tide.usRefreshNorIdNext, 0);
  // The count of frames begins at 0 here, so usTideFrame is both the length of the preparation and
  // the frame of the change: 100 is 5 seconds away.
  fishMgr().changeState(FishState::tidePrepare, 0, 0);
  fishMgr().delayChangeState(FishState::tide, tide.usTideFrame);
  if (fishMgr().effectLayer()) fishMgr().effectLayer()->events.runTideEffet();
}

void SeaState::dealDeskSIFishNormalPrepare(const mtDeskSIFishNormalPrepare& timeline) {
  // The number has come, so the sea need not be asked for again. awaitTimeline() also takes the
  // missing timer as a sign that it was told.
  engine::cancel(view(), kNextFish);
  fishMgr().setFreshFishId(timeline.usFreshFishId);
  fishMgr().changeState(FishState::normalPrepare, 0, 0);
  fishMgr().delayChangeState(FishState::normal, timeline.usNormalFrame);
}

// Bullets in flight.

void SeaState::dealDeskSIBulletCur(const mtDeskSIBulletCur& bullets) {
  FishLayer* const layer = fishMgr().fishLayer();
  for (const mtDeskBulletInfo& each : std::span(bullets.kBulletInfo, bullets.usBulletNum))
    if (const auto bullet = createBullet(each, bullets.uiTimeCur); bullet && layer) layer->addBullet(bullet);
}

std::shared_ptr<Bullet> SeaState::createBullet(const mtDeskBulletInfo& info, std::uint32_t now) const {
  constexpr float kBarrel = 60;
  const PaoTai* const cannon = seats_.cannon(info.ucSeatId);
  // Without a cannon there is no starting point, and the caller leaves the bullet out.
  if (!cannon) return nullptr;
  const FishData& tables = FishData::getInstance();
  const auto bullet = Bullet::create(
      {.seat = info.ucSeatId,
       .level = tables.getCannonMuliInfo(info.ucGunLevel),
       .cannon = tables.getCannonInfo(tables.getCannonEquipInfo(info.ucGunId).canno_show.front()),
       .isOwn = seats_.isOwn(info.ucSeatId),
       .skillId = info.ucSkillId});
  const float up = isTop(cannon->getUserSeat()) ? -30.0f : 30.0f;
  const Vec2 start = cannon->position() + Vec2{0, up};
  const Vec2 aim{static_cast<float>(info.sVecX), static_cast<float>(info.sVecY)};
  const float angle = std::atan2(aim.y - start.y, aim.x - start.x);
  // atan2 counts from the right and against the clock, the bullet from straight up and with it:
  // upwards is 90 degrees and becomes 0, to the right is 0 and becomes 90. For a lower cannon at
  // (400, 0) and an aim at (400, 500), the start is (400, 30) and the bullet is put at (400, 90).
  bullet->setRunAngle(90 - angle * 180 / std::numbers::pi_v<float>);
  bullet->setPosition(start + Vec2{std::cos(angle), std::sin(angle)} * kBarrel);
  bullet->setFixedPoint(BulletFlight::kNowhere);
  bullet->setId(info.ucBulletId);
  // The age of the shot in seconds: 5000 less 3500 milliseconds gives 1.5. The signed difference
  // survives a wrap of the counter, and a shot stamped slightly later than now gets a small
  // negative age instead of more than four million seconds.
  bullet->runTime(static_cast<float>(static_cast<std::int32_t>(now - info.uiTimeCreat)) / 1000);
  return bullet;
}
