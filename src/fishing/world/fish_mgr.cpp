/*
 * Runs the world of one room: it builds the layers, drives them by the clock and switches between
 * the states of the sea. update() measures the time since its last call and hands it to tick(),
 * which serves the global boss, bullets and delayed fish and then, unless frozen, the sea's own
 * clock and fish. changeState() sets the clock and lets begin() prepare the new state;
 * delayChangeState() books it for a later frame. clear() undoes it all and may be reached from
 * within a tick.
 */
#include "fishing/world/fish_mgr.h"

#include <algorithm>
#include <utility>

#include "core/music_mgr.h"
#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/tables/fish_data.h"
#include "core/util.h"
#include "engine/lasting.h"
#include "engine/timers.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/fish/fish_ids.h"
#include "fishing/world/fish_layer.h"
#include "fishing/world/fish_scene.h"

namespace {

constexpr char kFastExit[] = "FRESH_SPEED";
constexpr float kFrameSeconds = FishClock::kFrameTime / 1e6f;

// The device slept, or its clock ran back: the server has told nothing meanwhile, but knows the sea.
bool isGap(std::int64_t microseconds) {
  return microseconds < -2'000'000 || microseconds > 10'000'000;
}

void removeLayer(std::shared_ptr<engine::Node> layer) {
  if (layer) layer->removeSelf();
}

}  // namespace

FishMgr& FishMgr::getInstance() {
  return engine::lasting<FishMgr>();
}

// The room and its layers.

bool FishMgr::initScene(FishScene& scene) {
  clear();
  // Must follow clear(), which sets roomId_ to 0.
  roomId_ = UserData::getInstance().roomId;
  auto room = rooms::make(getRoomType());
  if (!room) return false;
  scene_ = engine::weak(&scene);
  build(scene, std::move(room));
  return true;
}

void FishMgr::build(engine::Node& scene, std::shared_ptr<Room> room) {
  enum : int { kFish = -1, kEffects = 1, kRoom = 3 };
  room_ = std::move(room);
  SceneMgr::getInstance().setFishingRoom(room_);
  fishLayer_ = engine::make<FishLayer>();
  effectLayer_ = engine::make<EffectLayer>();
  BaseView& view = room_->view();
  view.add(fishLayer_, kFish);
  view.add(effectLayer_, kEffects);
  scene.add(view.shared_from_this(), kRoom);
  engine::everyFrame(*this, 0, [this](double) { update(); });
}

void FishMgr::clear() {
  // The timers go first, so that no update() or fast exit meets a half cleared world.
  engine::cancelTimers(*this);
  scene_.reset();  // nobody plays the room's music any more
  removeLayer(effectLayer_);
  effectLayer_ = nullptr;
  if (const auto layer = fishLayer_) {  // the room hears of each fish, and may leave at that
    layer->removeAllFish(false);
    layer->removeGlobalboss(false);
  }
  removeLayer(fishLayer_);
  fishLayer_ = nullptr;
  // Emptied before the room is told, so that a second clear() reached from there doesn't tell it
  // again.
  if (const auto room = std::exchange(room_, nullptr)) {
    room->worldCleared();
    room->view().removeSelf();
  }
  arrivals_.clear();
  clock_ = slowClock_ = {};
  lastTick_ = 0;
  state_ = FishState::idle;
  roomId_ = stateFrame_ = refreshId_ = tideTrackId_ = 0;
  frozen_ = 0;
  asked_.reset();
  delayed_.reset();
  MusicMgr::getInstance().stopAllEffet();
}

// The clock.

void FishMgr::update() {
  const std::int64_t now = Util::getTime();
  if (now == 0) return;
  // Stored before the early returns, so that time spent idle isn't counted once the sea moves
  // again.
  const std::int64_t last = std::exchange(lastTick_, now);
  if (state_ == FishState::idle || last == 0 || !fishLayer_) return;
  const std::int64_t passed = now - last;
  // If the room needs no restoring, a long gap counts as ordinary time; a clock that ran back
  // moves nothing.
  if (isGap(passed) && room_->ifNeedRestore()) return room_->restoreBehindLoading();
  if (passed > 0) tick(passed);
}

void FishMgr::tick(std::int64_t microseconds) {
  // A change asked for during another one is made here. The time of this tick is dropped, as
  // changeState() sets the clock.
  if (const auto asked = std::exchange(asked_, std::nullopt))
    return changeState(asked->state, asked->frame, asked->stateFrame);
  // Keeps the layer alive should the room be left during this tick.
  const auto layer = fishLayer_;
  arrivals_.advanceGlobalBoss(microseconds);
  layer->update();
  // slowClock_ runs on through a freeze while clock_ stands still, so slowed fish are served even
  // then.
  layer->freshEffectFish(slowClock_.advance(microseconds), frozen_ > 0);
  arrivals_.serveDelayed();
  // The tick that ends the freeze still moves no fish: with 0.02 seconds left, 50,000 microseconds
  // give -0.03, and they swim on from the next tick.
  if (frozen_ > 0) {
    frozen_ -= static_cast<float>(microseconds) / 1e6f;
    return;
  }
  const int passed = clock_.advance(microseconds);
  const int frame = clock_.frame();
  if (changeIsDue(frame) || passed == 0) return;
  freshFishByFrame(frame);
  layer->refreshTrack(frame);
}

void FishMgr::setCurFrame(int frame) {
  clock_.setFrame(frame);
  slowClock_ = clock_;
  lastTick_ = Util::getTime();
}

void FishMgr::freeze(float seconds) {
  setFrozenTime(seconds);
  if (effectLayer_) effectLayer_->tips.addFrozen(seconds);
}

// States.

bool FishMgr::isDragonNestState() {
  const FishState state = getInstance().state_;
  return state == FishState::dragonStart || state == FishState::dragonNextWave ||
         state == FishState::dragonFight;
}

void FishMgr::setCurState(FishState state) {
  asked_.reset();
  delayed_.reset();
  state_ = state;
}

void FishMgr::changeState(FishState state, int frame, int stateFrame) {
  // begin() can lead back here, through beginTide() for example; the request then waits for
  // tick().
  if (isChanging_) {
    asked_ = {state, frame, stateFrame};
    return;
  }
  asked_.reset();
  delayed_.reset();
  stateFrame_ = stateFrame;
  setCurFrame(frame);
  // The same state again sets the clock and drops a booked change, but nothing is begun anew.
  if (state == state_) return;
  isChanging_ = true;
  if (fishLayer_) begin(state);
  isChanging_ = false;
  // Set after begin(), since beginTimeline() asks which state came before.
  state_ = state;
}

void FishMgr::delayChangeState(FishState state, int frame) {
  const bool isTide = state == FishState::tide;
  if (frame > 0) {
    // A tide's background changes at half the frame number: for 300 at 150, for 301 at 151.
    delayed_ = {state, frame, frame - frame / 2, isTide};
    if (const auto scene = scene_.lock(); scene && isTide) scene->prepareNextBackground();
    return;
  }
  changeState(state, getCurFrame(), getCurFrame());
  if (isTide) delayChangeBgmBg();
}

int FishMgr::framesToNextState() const {
  return delayed_ ? std::max(0, delayed_->frame - getCurFrame()) : 0;
}

bool FishMgr::changeIsDue(int frame) {
  if (!delayed_) return false;
  if (delayed_->changesBackground && frame >= delayed_->backgroundFrame) delayChangeBgmBg();
  // Booked for frame 300, the state changes at 301 or the first later frame that is reached.
  if (frame <= delayed_->frame) return false;
  changeState(delayed_->state, frame, frame);
  return true;
}

void FishMgr::delayChangeBgmBg() {
  // Otherwise changeIsDue() would change the background again at the next tick.
  if (delayed_) delayed_->changesBackground = false;
  if (const auto scene = scene_.lock()) scene->callBgmAndBg();
}

void FishMgr::begin(FishState state) {
  constexpr int kFast = 8, kLessFast = 4;
  switch (state) {
    case FishState::normal:
      return beginTimeline();
    case FishState::tide:
      return beginTide();
    case FishState::tidePrepare:
    case FishState::normalPrepare:
      emptySea();
      return startFastExit(kFast);
    case FishState::dragonStart:
    case FishState::dragonFight:
      emptySea();
      fishLayer_->removeAllFish(false);
      return numbers().set(1);
    case FishState::dragonNextWave:
      emptySea();
      startFastExit(kLessFast);
      return numbers().set(1);
    case FishState::idle:
      return;
  }
}

void FishMgr::beginTimeline() {
  engine::cancel(*this, kFastExit);
  // After normalPrepare the timeline starts over at frame 0, whatever frame the change named. From
  // other states the frames set by changeState() stand, so the timeline can be entered in the
  // middle.
  if (state_ == FishState::normalPrepare) {
    fishLayer_->removeAllFish(true);
    setCurFrame(0);
    stateFrame_ = 0;
    numbers().set(freshSeed_);
  }
  auto timeline = FishData::getInstance().getRefreshSingleFish(roomId_, refreshId_);
  std::ranges::sort(timeline, compareNorCfg);
  queue().setFreshFish(timeline, stateFrame_);
}

// An unknown tide has no fish and ends at once.
void FishMgr::beginTide() {
  constexpr int kPiranhaTide = 8;
  engine::cancel(*this, kFastExit);
  fishLayer_->removeAllFish(true);
  const auto tides = FishData::getInstance().getRefreshTideFish(tideTrackId_);
  stFishTideInfo tide = tides.empty() ? stFishTideInfo{} : tides.front();
  if (tideTrackId_ == kPiranhaTide) {
    effectLayer_->events.addBosscoming(kPiranhaBoss);
    // At 20 frames a second, 1200 frames with the clock at 200 leave 50 seconds; the division
    // drops fractions.
    room_->showFishBossRestLeave(static_cast<float>((tide.frames - getCurFrame()) / 20));
  }
  std::ranges::sort(tide.items, compareTideCfg);
  queue().setFreshFish(tide.items, stateFrame_);
  // Begun at 100, a tide of 1200 frames gives way after frame 1300. If the sum is 0 or less,
  // changeState() is reached inside begin() and its request waits for the next tick.
  delayChangeState(FishState::normal, tide.frames + stateFrame_);
}

void FishMgr::emptySea() {
  engine::cancel(*this, kFastExit);
  // Stops what was still to come; the fish already swimming are left to the caller.
  arrivals_.dropComing();
  effectLayer_->events.removeAllAladin();
  room_->shotsPassedOver();
}

// The fish swim on, so many times as fast, until all have gone.
void FishMgr::startFastExit(int speed) {
  if (fishLayer_->getFishNum() == 0) return;
  // At speed 8, 0.05 seconds become a step of 0.00625. The steps count their own frames from the
  // current one and leave clock_ alone.
  engine::every(*this, kFastExit, kFrameSeconds / static_cast<float>(speed),
                [this, frame = getCurFrame()](double) mutable {
                  if (!fishLayer_ || fishLayer_->getFishNum() == 0) return engine::cancel(*this, kFastExit);
                  fishLayer_->refreshTrack(frame++);
                });
}

// Fish and bullets.

void FishMgr::addServerFish(std::uint32_t uid, int trackId, int fishId, int bornFrame) {
  stFishFreshItem fish{.uid = uid, .fishId = fishId, .bornFrame = bornFrame, .trackCount = 1};
  fish.tracks[0].usTrackId = static_cast<std::uint16_t>(trackId);
  queue().add(fish);
}

void FishMgr::addServerAladinFish(std::uint32_t uid, int trackId, int fishId, int serverBornFrame,
                                  std::uint8_t delaySeconds, engine::Vec2 place) {
  // The delay counts from this moment and not in frames, so a freeze doesn't hold it up.
  arrivals_.addDelayed({uid, fishId, serverBornFrame, trackId, Util::getTime(), delaySeconds, place});
}

FishPtr FishMgr::produceFish(int fishId, int trackId, int bornFrame, engine::Vec2 offset) {
  const mtTrackItem track{0, static_cast<std::uint16_t>(trackId), 0, 0};
  return produceFishWithTracks(fishId, {&track, 1}, bornFrame, offset, false);
}

void FishMgr::removeGlobalBoss() {
  arrivals_.forgetGlobalBoss();
  if (fishLayer_) fishLayer_->removeGlobalboss(true);
}

void FishMgr::clearBullets() {
  if (!fishLayer_) return;
  for (int seat = 0; seat < kSeats; ++seat) fishLayer_->removeBulletsBySeat(seat);
}

void FishMgr::clearFishs() {
  // Otherwise the fast exit could take hold of fish that come after this.
  engine::cancel(*this, kFastExit);
  if (fishLayer_) fishLayer_->removeAllFish(false);
  arrivals_.dropComing();
}

void FishMgr::clearFishBullet() {
  // Idle comes first: update() then ticks no more, and booked changes are dropped before they can
  // bring new fish.
  setCurState(FishState::idle);
  clearBullets();
  clearFishs();
}
