/*
 * Moves, slows, marks and ends one live fish together with its shade, if it has one. Frames of the
 * sea are turned into the fish's own by subtracting the lag that refreshSlow builds up, and these
 * drive fish and shade alike. The aiming mark is a separate node on the fish layer, so it has to
 * be moved along and taken away by hand. The three ends, isbcatch, disappear and clear, all go
 * through dead() first, which cuts the ties to mark, listener, light effects and group.
 */
#include "fishing/world/fish_object.h"

#include <algorithm>
#include <utility>

#include "core/format.h"
#include "core/resource_mgr.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/fish/fish_ids.h"
#include "fishing/world/fish_layer.h"
#include "fishing/world/fish_mgr.h"

namespace act = engine::act;

namespace {

constexpr char kTorpedoMark[] = "FishsLockedOnToperdo";
// Set on a torpedo's mark once its closing animation runs, so that removeLockedAt lets it finish.
constexpr int kLeavingMark = 9999;  // a tag

Room* room() {
  return FishMgr::getInstance().room();
}

void fadeAway(Fish& fish, double delay) {
  fish.run(act::sequence({act::wait(delay), act::fadeOut(0.3), act::removeSelf()}));
}

}  // namespace

FishObject::FishObject(std::shared_ptr<Fish> fish, std::shared_ptr<Fish> shade)
    : fish_(std::move(fish)), shade_(std::move(shade)) {}

template <class F>
void FishObject::both(const F& f) const {
  f(*fish_);
  if (shade_) f(*shade_);
}

// The way.

int FishObject::calculateFrame(int frame) const {
  // A swift fish ignores the lag. For others, sea frame 300 with a lag of 20 gives frame 280 of
  // their track.
  if (fish_->getDeadTrigger() == DeadTrigger::swift) return frame;
  return static_cast<int>(static_cast<float>(frame) - slowOffset_);
}

void FishObject::refreshTrack(int frame) {
  const int own = calculateFrame(frame);
  // Without a next step the fish stays where it is, unless it counts as dead: then it leaves
  // through disappear().
  if (!fish_->nextTrackEnable(own)) {
    if (fish_->isDead()) disappear();
    return;
  }
  fish_->nextTrackState(own);
  if (shade_ && shade_->nextTrackEnable(own)) shade_->nextTrackState(own);
  if (const auto marker = marker_.lock()) marker->setPosition(position());
}

void FishObject::changeTracks(int track, int startFrame) {
  both([=, own = calculateFrame(startFrame)](Fish& fish) { fish.changeTracks(track, own); });
}

float FishObject::changeTrackToPoint(const Fish::Swim& swim) {
  Fish::Swim own = swim;
  own.startFrame = calculateFrame(swim.startFrame);
  const float seconds = fish_->changeTrackToPoint(own);
  if (shade_) shade_->changeTrackToPoint(own);
  return seconds;
}

void FishObject::castSkill(int skillId, std::uint32_t objectId) {
  both([=, this](Fish& fish) { fish.castSkill(uid_, skillId, objectId); });
}

// Goes by the position alone, so a big fish counts as outside while part of its outline may still
// be visible.
bool FishObject::isOutScreen() const {
  return !engine::Rect{0, 0, engine::kDesign.width, engine::kDesign.height}.contains(position());
}

// Slowing: half the speed for as many frames as the longest timer.

void FishObject::setSlowState(int seat, unsigned frames) {
  // Replaces what is left for this seat and does not add to it: 30 after a remaining 50 gives 30.
  // Seats out of range are ignored.
  if (0 <= seat && seat < kSeats) slowTimers_[static_cast<std::size_t>(seat)] = static_cast<float>(frames);
}

void FishObject::setSlowTime(unsigned frames) {
  slowOffset_ = static_cast<float>(frames);
}

bool FishObject::refreshSlow(int frames, bool isFrozen) {
  if (!fish_->slowAble()) return false;
  float longest = 0;
  for (float& timer : slowTimers_) {
    // The timers run side by side. With 4 frames passed and timers of 10 and 2, the spent parts
    // are 4 and 2, the longest is 4, and the lag grows by 2: the fish swims 2 frames out of 4.
    const float spent = std::min(timer, static_cast<float>(frames));
    timer -= spent;
    longest = std::max(longest, spent);
  }
  // In a freeze the timers run down but the lag stands still, since a growing lag against a halted
  // sea frame would push the fish backwards.
  if (!isFrozen) slowOffset_ += longest / 2;
  const bool isSlow = longest > 0;
  both([=](Fish& fish) { fish.setSlow(isSlow); });
  return isSlow;
}

// The mark.

void FishObject::showLockedAt(bool torpedo) {
  FishLayer* const layer = FishMgr::getInstance().fishLayer();
  // While a mark is there, no second one is made, so this may be called again and again.
  if (isDead() || !marker_.expired() || !layer) return;
  const auto marker = std::make_shared<engine::Sprite>();
  marker->setPicture(ResourceMgr::getInstance().getTexSprName(torpedo ? "torpedo_active_lockfish.png"
                                                                      : "display_fish_aimat.png"));
  if (torpedo) marker->setName(kTorpedoMark);
  const float scale = torpedo ? 0.5f : 1;
  marker->setScale(scale);
  marker->setPosition(position());
  marker->run(act::forever(act::sequence({act::scaleTo(0.5, scale * 0.8f), act::scaleTo(0.5, scale)})));
  layer->markerNode().add(marker);
  // Held weakly: the layer's node owns the mark, and once it has removed itself this pointer
  // expires and a new mark becomes possible.
  marker_ = marker;
}

void FishObject::runLockedAt() {
  const auto marker = marker_.lock();
  if (!marker || marker->name() != kTorpedoMark) return;
  marker->setTag(kLeavingMark);
  // The endless pulse has to stop first, or it would go on changing the scale against the closing
  // animation.
  marker->stopActions();
  marker->run(act::sequence({act::scaleTo(0.75, 1), act::removeSelf()}));
}

void FishObject::removeLockedAt() {
  const auto marker = marker_.lock();
  if (!marker || marker->tag() == kLeavingMark) return;
  marker->removeSelf();
  marker_.reset();
}

void FishObject::removeLightEffect(int seat) {
  const FishMgr& sea = FishMgr::getInstance();
  if (sea.effectLayer()) sea.effectLayer()->skills.removeLightBuffNodeByFishId(uid_, seat);
  if (sea.room()) sea.room()->clearSilentFish(*this, seat);
}

void FishObject::setGroupId(std::uint16_t group) {
  if (group == groupId_) return;
  const FishLayer* const layer = FishMgr::getInstance().fishLayer();
  const auto groupOf = [=](std::uint16_t id) { return layer ? layer->getCombFishObject(id) : nullptr; };
  // Keeps the fish alive while the old group lets go of it. It needs a shared owner, so this
  // cannot be called from the constructor.
  const FishPtr self = shared_from_this();
  if (const auto left = groupOf(groupId_)) left->removeFishObject(self);
  groupId_ = group;
  if (const auto joined = groupOf(group)) joined->addFishObject(self);
}

// The ends.

void FishObject::dead() {
  removeLockedAt();
  // Emptied before the call, so that an end reached from within the listener does not run it a
  // second time.
  if (const auto leave = std::exchange(leave_, nullptr)) leave();
  removeLightEffect(-1);
  setGroupId(0);
}

// No fading and no farewell of the boss, for when the fish must be gone at once.
void FishObject::clear() {
  dead();
  both([](Fish& fish) {
    fish.setDead(true);
    fish.removeSelf();
  });
}

void FishObject::disappear() {
  dead();
  both([](Fish& fish) {
    fish.buffs.removeAllBuff();
    fish.setDead(true);
  });
  const bool isBoss = fish_->getFishId() == kPiranhaBoss;
  if (isBoss) {
    if (room()) {
      room()->stopFishBossLeaveTimer();
      room()->playFishBossLeaveTips();
    }
    if (EffectLayer* const effects = FishMgr::getInstance().effectLayer())
      effects->events.addPiranhaBossAppear(position());
  }
  // The boss stays for a second before its 0.3 seconds of fading, while its shade starts to fade
  // immediately.
  fadeAway(*fish_, isBoss ? 1 : 0);
  if (shade_) fadeAway(*shade_, 0);
}

// The boss's timer stops here too, but no leaving tips are played, as it was caught. Buffs go and
// the dead flag is set before Fish::dead takes over with the server's data.
void FishObject::isbcatch(const stFishDeadInfo& info) {
  dead();
  if (fish_->getFishId() == kPiranhaBoss && room()) room()->stopFishBossLeaveTimer();
  both([&](Fish& fish) {
    fish.buffs.removeAllBuff();
    fish.setDead(true);
    fish.dead(info);
  });
}

std::string FishObject::describe() const {
  return formatText("fishuniquid[%x], slowframe[%d]", uid_, static_cast<int>(slowOffset_));
}
