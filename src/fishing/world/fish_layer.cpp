/*
 * Holds the fish, groups and bullets and puts the nodes of fish and bullets into the layer. The
 * global boss is kept apart from fishes_, so that the sea can be emptied without it.
 * refreshTrack() moves groups and then fish to the frame it is given, while update() tests the
 * local player's bullets. Telling a fish or the room something may lead back into this class, so
 * several loops run over copies.
 */
#include "fishing/world/fish_layer.h"

#include <algorithm>
#include <utility>

#include "engine/timers.h"
#include "fishing/world/bullets/bullet_hits.h"
#include "fishing/world/fish_mgr.h"

using engine::Vec2;

namespace {

constexpr int kAboveFish = 10000;

bool isDead(const FishPtr& fish) {
  return fish->isDead();
}

// The fish on the screen are being run out: they are neither hit nor found.
bool isChangingFish() {
  const FishState state = FishMgr::getInstance().getState();
  return state == FishState::tidePrepare || state == FishState::normalPrepare;
}

void take(const FishPtr& fish, bool fade) {
  if (fade)
    fish->disappear();
  else
    fish->clear();
}

}  // namespace

FishLayer::FishLayer()
    : markers_(std::make_shared<engine::Node>()), bulletBatch_(std::make_shared<engine::Node>()) {
  add(markers_, kAboveFish);
  add(bulletBatch_, kAboveFish);
}

// Fish.

FishPtr FishLayer::produceFishWithTracks(int fishId, std::span<const mtTrackItem> tracks, int bornFrame,
                                         Vec2 offset, bool isGlobalBoss) {
  // One global boss at a time; a dead one makes way for the next.
  if (isGlobalBoss && globalBoss_ && !globalBoss_->isDead()) return nullptr;
  const Room* const room = FishMgr::getInstance().room();
  Fish::Born born{.fishId = fishId,
                  .tracks = tracks,
                  .bornFrame = bornFrame,
                  .offset = offset,
                  .isFlipped = room && room->seats().isTurned()};
  const auto fish = makeFish(born);
  if (!fish) return nullptr;
  engine::Node& container = containerOf(*fish);
  std::shared_ptr<Fish> shade;
  // The shade is a second Fish made from the same birth data, so both get the same tracks; a group
  // has none.
  if (fish->type() != Fish::kGroup) {
    born.isShade = true;
    shade = makeFish(born);
    container.add(shade);
  }
  container.add(fish);
  const auto handle = std::make_shared<FishObject>(fish, shade);
  if (isGlobalBoss)
    globalBoss_ = handle;
  else
    fishes_.push_back(handle);
  return handle;
}

FishPtr FishLayer::produceFish(int fishId, int trackId, int bornFrame, Vec2 offset) {
  const mtTrackItem track{0, static_cast<std::uint16_t>(trackId), 0, 0};
  return produceFishWithTracks(fishId, {&track, 1}, bornFrame, offset);
}

// All fish of an id lie side by side, so that they are drawn together.
engine::Node& FishLayer::containerOf(const Fish& fish) {
  // The fish id is the key of the container. SHOW_LAYER counts when the container is made, and
  // later fish of that id join it.
  if (engine::Node* const container = child(fish.getFishId())) return *container;
  const auto made = std::make_shared<engine::Node>();
  add(made, fish.row().SHOW_LAYER, fish.getFishId());
  return *made;
}

FishPtr FishLayer::getFishObject(std::uint32_t uid) const {
  // The global boss can be found even while the other fish are being run out.
  if (globalBoss_ && globalBoss_->uid() == uid) return globalBoss_;
  if (isChangingFish()) return nullptr;
  // Searched from the back: of two fish with one uid, the later one is found.
  const auto found = std::find_if(fishes_.rbegin(), fishes_.rend(),
                                  [uid](const FishPtr& fish) { return fish->uid() == uid; });
  return found == fishes_.rend() ? nullptr : *found;
}

FishLayer::Fishes FishLayer::living() const {
  Fishes living = fishes_;
  if (globalBoss_) living.push_back(globalBoss_);
  std::erase_if(living, isDead);
  return living;
}

void FishLayer::removeFish(const FishPtr& fish) {
  std::erase(fishes_, fish);
}

void FishLayer::removeAllFish(bool fade) {
  clearSlowFish();
  removeAllCombFishObject();
  // The list is empty before the first fish is told, so whoever asks for the living at that gets
  // none of these.
  for (const FishPtr& fish : std::exchange(fishes_, {})) take(fish, fade);
}

void FishLayer::addDeadFish(const FishPtr& fish) {
  if (!fish->fish().parent()) containerOf(fish->fish()).add(fish->fish().shared_from_this());
}

void FishLayer::refreshTrack(int frame) {
  freshCombFishState(frame);
  std::erase_if(fishes_, isDead);
  // A copy, since a fish may be taken out of the list while it is moved.
  for (const FishPtr& fish : Fishes(fishes_)) fish->refreshTrack(frame);
}

void FishLayer::refreshGlbossTrack(int frame) {
  if (const FishPtr boss = globalBoss_; boss && !boss->isDead()) boss->refreshTrack(frame);
}

void FishLayer::removeGlobalboss(bool fade) {
  if (const FishPtr boss = std::exchange(globalBoss_, nullptr)) take(boss, fade);
}

void FishLayer::addSlowFish(const FishPtr& fish) {
  if (std::ranges::find(slowed_, fish) == slowed_.end()) slowed_.push_back(fish);
}

void FishLayer::freshEffectFish(int frames, bool isFrozen) {
  // A fish stays in the list until its refreshSlow() answers false.
  if (frames > 0)
    std::erase_if(slowed_, [&](const FishPtr& fish) { return !fish->refreshSlow(frames, isFrozen); });
}

// Groups.

void FishLayer::addCombFishObject(std::shared_ptr<CombFishObject> group) {
  if (std::ranges::find(groups_, group) == groups_.end()) groups_.push_back(std::move(group));
}

std::shared_ptr<CombFishObject> FishLayer::getCombFishObject(std::uint16_t groupId) const {
  const auto found =
      std::ranges::find(groups_, groupId, [](const auto& group) { return group->getGroupId(); });
  return found == groups_.end() ? nullptr : *found;
}

void FishLayer::removeCombFishObject(const std::shared_ptr<CombFishObject>& group) {
  std::erase(groups_, group);
}

void FishLayer::freshCombFishState(int frame) {
  for (const auto& group : groups_) group->freshChangeTrackState(frame);
  std::erase_if(groups_, [](const auto& group) { return group->empty(); });
}

// Bullets.

void FishLayer::addBullet(std::shared_ptr<Bullet> bullet) {
  // An id is one byte and may come again while the old bullet still waits for its outcome; with
  // both in the list, getBulletById() would find the old one.
  if (const auto old = getBulletById(bullet->getUserSeatId(), bullet->getId())) removeBullet(old);
  bulletBatch_->add(bullet);
  bullets_.push_back(std::move(bullet));
}

void FishLayer::removeBullet(const std::shared_ptr<Bullet>& bullet) {
  bullet->removeSelf();
  std::erase(bullets_, std::shared_ptr(bullet));  // the caller's may be the one in the list
}

void FishLayer::removeBulletsBySeat(int seat) {
  // A copy, because removeBullet() erases from bullets_.
  for (const auto& bullet : std::vector(bullets_)) {
    if (bullet->getUserSeatId() != seat) continue;
    bullet->showNets(false, 0);
    removeBullet(bullet);
  }
  const Room* const room = FishMgr::getInstance().room();
  if (room && room->seats().isOwn(seat)) bulletBatch_->removeChildren();
}

std::shared_ptr<Bullet> FishLayer::getBulletById(int seat, std::uint8_t bulletId) const {
  const auto found = std::ranges::find_if(bullets_, [&](const auto& bullet) {
    return bullet->getUserSeatId() == seat && bullet->getId() == bulletId;
  });
  return found == bullets_.end() ? nullptr : *found;
}

int FishLayer::getBulletNumBySeat(int seat) const {
  return static_cast<int>(
      std::ranges::count(bullets_, seat, [](const auto& bullet) { return bullet->getUserSeatId(); }));
}

int FishLayer::getShowBulletNumBySeat(int seat) const {
  return static_cast<int>(std::ranges::count_if(bullets_, [seat](const auto& bullet) {
    // A spent bullet stays in the list, hidden and harmless, until it is removed;
    // getBulletNumBySeat() counts it, this doesn't.
    return bullet->getUserSeatId() == seat && bullet->canHurt() && bullet->isVisible();
  }));
}

void FishLayer::showBulletHurt(Bullet& bullet) {
  // The local player's nets belong to judgeBulletHurtFish(), which shows them at the hit.
  if (!bullet.isSelf()) bullet.showNets(false, 0);
}

void FishLayer::addNet(std::shared_ptr<engine::Node> net) {
  add(std::move(net), kAboveFish);
}

void FishLayer::update() {
  const Room* const room = FishMgr::getInstance().room();
  if (!room || !room->isConnected() || isChangingFish()) return;
  judgeBulletHurtFish();
  updateFishsSelectLocked();
}

void FishLayer::judgeBulletHurtFish() {
  std::optional<HitTest> test;  // most ticks need none
  for (const auto& each : bullets_) {
    if (!each->isSelf() || !each->canHurt()) continue;
    // Built for the first bullet that needs it and used for the others of this tick, so living()
    // is gathered once at most.
    if (!test) test.emplace(living());
    const auto hits = test->hitsOf(*each);
    if (!hits) continue;
    const std::shared_ptr<Bullet> bullet = each;  // the room may remove it when it hears of the hit
    Room* const room = FishMgr::getInstance().room();
    room->sendFishing(bullet->getId(), hits->fish);
    // The pointer is compared and not followed, as the room it names may be gone.
    if (FishMgr::getInstance().room() != room) return;  // has left at that
    // A lost hit is still sent, but brings no nets and no bulletFishing().
    if (!hits->isLost) {
      room->bulletFishing(bullet->getId(), hits->fish);
      bullet->showNets(hits->onShield, hits->netAngle);
    }
    bullet->setVisible(false);
    bullet->setCanHurt(false);
    forgetLater(bullet);
    // The loop mustn't go on: sendFishing() may have changed bullets_, which would spoil its
    // iterators.
    return;
  }
}

// The server may have nothing to say of a hit. Who has spent all his gold would wait for it.
void FishLayer::forgetLater(const std::shared_ptr<Bullet>& spent) {
  constexpr double kPatience = 10;
  // The weak pointer doesn't keep the bullet alive; if it has gone before the ten seconds are
  // over, nothing is left to do.
  engine::once(*spent, "outcome", kPatience, [this, bullet = std::weak_ptr(spent)] {
    if (const auto left = bullet.lock()) removeBullet(left);
  });
}
