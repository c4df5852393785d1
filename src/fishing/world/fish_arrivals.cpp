/*
 * Decides when a fish enters the sea and what accompanies it. freshFishByFrame() empties the queue
 * by the frame it is given, serveDelayed() goes by the time in microseconds, and
 * advanceGlobalBoss() runs bossClock_. Queued fish and the global boss are made by
 * produceFishWithTracks(), which also announces bosses; delayed ones are asked of FishMgr. The uid
 * is set after the fish has been made, so announce() can't rely on it.
 */
#include "fishing/world/fish_arrivals.h"

#include <algorithm>
#include <string>
#include <utility>

#include "core/music_mgr.h"
#include "core/tables/fish_data.h"
#include "core/util.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/fish/fish_ids.h"
#include "fishing/world/fish/fish_species.h"
#include "fishing/world/fish_layer.h"
#include "fishing/world/fish_mgr.h"
#include "fishing/world/fish_scene.h"

namespace {

bool comesWithShow(int fishId) {
  return fishId == kYoungNaga || fishId == kStoneCrab || fishId == kNagaQueen;
}

int trackLength(int trackId) {
  const TrackPoints points = trackPoints(trackId);
  return points ? static_cast<int>(points->size()) : 0;
}

// Empty: it comes without.
std::string musicOf(const Fish& fish) {
  if (!fish.isBoss() || fish.getDeadTrigger() == DeadTrigger::quietBoss) return "";
  return fish.getFishId() == kPiranhaBoss ? "bgm_boss2.ogg" : "bgm_boss1.ogg";
}

// That of another boss who is still there; else the fight's or the room's.
void playMusicWithout(const FishObject& gone) {
  const FishMgr& sea = FishMgr::getInstance();
  const auto living = sea.fishLayer() ? sea.fishLayer()->living() : FishLayer::Fishes();
  // The fish that leaves may still be among the living, so it is passed over by its address.
  for (const FishPtr& fish : living)
    if (const std::string music = musicOf(fish->fish()); !music.empty() && fish.get() != &gone)
      return MusicMgr::getInstance().playBackMusic(music);
  const auto scene = sea.scene();
  // Without a scene the music stays as it is, which is why FishMgr::clear() lets go of the scene
  // first.
  if (scene) FishMgr::isDragonNestState() ? scene->playDragonBgm() : scene->playBackGroudMusic();
}

}  // namespace

FishArrivals::FishArrivals(FishMgr& sea)
    : sea_(sea),
      queue_(numbers_, {.formation = [](int id) { return FishData::getInstance().getRefreshGroupFish(id); },
                        .trackLength = trackLength}) {}

void FishArrivals::freshFishByFrame(int frame) {
  constexpr int kJustBorn = 4;
  for (const stFishFreshItem& item : queue_.takeDue(frame)) {
    // The count is bounded before it becomes the length of the span: 12 gives 10, -1 gives 0.
    const std::span tracks(item.tracks.data(), static_cast<std::size_t>(std::clamp(item.trackCount, 0, 10)));
    const engine::Vec2 offset{static_cast<float>(item.offsetX), static_cast<float>(item.offsetY)};
    const FishPtr fish = produceFishWithTracks(item.fishId, tracks, item.bornFrame, offset, false);
    if (!fish) continue;
    if (EffectLayer* const effects = sea_.effectLayer()) {
      // Born at frame 100, such a fish gets its show up to frame 104; if it comes later, it
      // appears without.
      if (comesWithShow(item.fishId) && sea_.getCurFrame() - item.bornFrame <= kJustBorn)
        effects->events.addPiranhaBossAppear(fish->position());
      if (item.fishId == kNestDragon) effects->events.addBossCall(fish->position());
    }
    fish->setUid(item.uid);
    fish->setGroupId(item.groupId);
    if (item.shieldCount != 0) fish->fish().buffs.updateProtctNum(item.shieldCount);
  }
}

FishPtr FishArrivals::produceFishWithTracks(int fishId, std::span<const mtTrackItem> tracks, int bornFrame,
                                            engine::Vec2 offset, bool isGlobalBoss) {
  FishLayer* const layer = sea_.fishLayer();
  FishPtr fish =
      layer ? layer->produceFishWithTracks(fishId, tracks, bornFrame, offset, isGlobalBoss) : nullptr;
  if (fish) announce(*fish, bornFrame);
  return fish;
}

// Bosses come with a red flash and with music, which ends with them.
void FishArrivals::announce(FishObject& fish, int bornFrame) const {
  constexpr int kNew = 5;
  if (!fish.fish().isBoss()) return;
  EffectLayer* const effects = sea_.effectLayer();
  if (effects && sea_.getCurFrame() - bornFrame < kNew) effects->events.addBosscomingRedEffect();
  const std::string music = musicOf(fish.fish());
  if (music.empty()) return;
  MusicMgr::getInstance().playBackMusic(music);
  fish.onLeave([&fish] { playMusicWithout(fish); });
}

void FishArrivals::serveDelayed() {
  constexpr std::int64_t kSecond = 1'000'000;
  if (delayed_.empty()) return;
  // A copy, because the entry may leave the list while the fish is being made; for the same reason
  // it is looked up again by uid at the end.
  const stAladinFishItem next = delayed_.front();
  // Queued at 5,000,000 with a delay of 3, it is due from 8,000,000. Later entries wait behind it,
  // even with a shorter delay.
  if (Util::getTime() - next.queued < next.delay * kSecond) return;
  if (FishData::getInstance().getIsFish(next.fishId)) {  // else it would hold up all later ones
    const FishPtr fish = sea_.produceFish(next.fishId, next.trackId, sea_.getCurFrame(), {});
    // The entry stays first in line and is tried again at the next call.
    if (!fish) return;
    fish->setUid(next.uid);
    // FishMgr::tick() serves delayed fish even while the sea is frozen, but doesn't reach the
    // layer's refreshTrack() then, so the fish is put in its place here.
    fish->refreshTrack(sea_.getCurFrame());
    if (EffectLayer* const effects = sea_.effectLayer())
      effects->events.aladinAnimation(next.uid, next.place);
  }
  const auto served = std::ranges::find(delayed_, next.uid, &stAladinFishItem::uid);
  if (served != delayed_.end()) delayed_.erase(served);
}

void FishArrivals::addGlobalBoss(const mtPtclClownBoss& boss) {
  boss_ = boss;
  // Counts on from the frame the boss was given, apart from the sea's clock, which changeState()
  // sets anew.
  bossClock_.setFrame(boss.usFrameCreat);
}

void FishArrivals::advanceGlobalBoss(std::int64_t microseconds) {
  if (bossClock_.advance(microseconds) == 0) return;
  const int frame = bossClock_.frame();
  if (boss_ && frame >= boss_->usFrameCreat) {
    // Taken out before the birth, so a boss that can't be made isn't tried again.
    const mtPtclClownBoss boss = *std::exchange(boss_, std::nullopt);
    const std::span tracks(boss.kTrack, std::min<std::size_t>(boss.ucTrackNum, std::size(boss.kTrack)));
    if (const FishPtr fish = produceFishWithTracks(boss.usFishId, tracks, 0, {}, true))
      fish->setUid(boss.uiId);
  }
  if (FishLayer* const layer = sea_.fishLayer()) layer->refreshGlbossTrack(frame);
}

void FishArrivals::dropComing() {
  queue_.clear();
  delayed_.clear();
}

void FishArrivals::clear() {
  dropComing();
  boss_.reset();
  bossClock_ = {};
}
