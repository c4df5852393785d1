/*
 * Runs the special states of a cannon: lock, rage, torpedo and rapid fire. Rage contains a lock:
 * it sets both flags, shares the duration timer and ends through completePaoLocking(). During a
 * lock the own cannon follows its fish by a timer that moves the aim marker and turns the barrel,
 * while a second timer waits for a chosen fish outside the screen and then asks for the lock. The
 * torpedo launcher takes the place of the barrel and has its own picking of fish. Each change of
 * state sets its flags before the look is redrawn, because the look reads them.
 */
#include "fishing/world/cannon/cannon_modes.h"

#include <cmath>
#include <numbers>
#include <utility>

#include "core/music_mgr.h"
#include "core/resource_mgr.h"
#include "engine/timers.h"
#include "fishing/world/cannon/pao_tai.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/fish_layer.h"
#include "fishing/world/fish_mgr.h"
#include "fishing/world/skill_ids.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

// The timers are kept on the cannon under these names, by which completePaoLocking() cancels them.
constexpr char kFollow[] = "PaoTaiUpdateLockingDots";
constexpr char kDuration[] = "PaoTaiLockingDuration";
constexpr char kWatchOutside[] = "PaoTaiHandleOutLockedFish";
constexpr const char* kLockAnimations[] = {"PaoLockingAnimate1", "PaoLockingAnimate2"};
constexpr char kFire[] = "PaoRagingFire1", kBarrelFire[] = "PaoRagingFire2",
               kRageWords[] = "PaoRagingBuffTip";
constexpr char kLauncherFigure[] = "TORPEDO_FASHETAI";
constexpr Vec2 kParked{-100, -100};  // the aim marker without a fish
// The ring and launcherIsUp() both wait this long, so the ring begins to turn when the launcher is
// ready.
constexpr double kLauncherRises = 0.75;

struct Torpedo {
  int type;
  const char* launcher;
  int shot;  // picture of its bullet
};
// The row of type 0 must stay last: it stops the search in torpedoOf() and is the answer for an
// unknown type.
constexpr Torpedo kTorpedoes[] = {{skills::kSilverTorpedo, "battery_silver", 14},
                                  {skills::kGoldTorpedo, "battery_gold", 15},
                                  {skills::kPlatinumTorpedo, "battery_platinum", 16},
                                  {0, "battery", 13}};

const Torpedo& torpedoOf(int type) {
  const Torpedo* torpedo = kTorpedoes;
  while (torpedo->type != 0 && torpedo->type != type) ++torpedo;
  return *torpedo;
}

// A null parent is allowed, as the cannon may have no barrel yet.
void remove(engine::Node* parent, const char* name) {
  if (engine::Node* const child = parent ? parent->child(name) : nullptr) child->removeSelf();
}

// Which fish may be picked is shown by marks on them.
void markFish(bool select, bool clear) {
  FishLayer* const layer = FishMgr::getInstance().fishLayer();
  if (!layer) return;
  // The callers pass the two as opposites: either fish may be marked or the marks are cleared.
  layer->setCanCheckFishsLocked(select);
  layer->setClearFishsLocked(clear);
}

std::string resolved(const char* picture) {
  return ResourceMgr::getInstance().getTexSprName(picture);
}

}  // namespace

// Lock mode.

void CannonModes::displayPaoLocking(float seconds) {
  isLocking_ = true;
  startFollowing();
  endAfter(seconds);
  // The barrel is at depth 1, so the first animation lies behind it and the second, at 3, in
  // front.
  animate(seconds, "display_pao_aimatbg_%02d.png", kLockAnimations[0], 0);
  animate(seconds, "display_pao_aimat_0_%02d.png", kLockAnimations[1], 3);
}

// Rage ends with the lock, also when that has begun anew meanwhile.
void CannonModes::endAfter(float seconds) {
  // The flag is looked up when the time is up, not when the timer is set.
  engine::once(cannon_, kDuration, seconds,
               [this] { isRaging_ ? completePaoRaging() : completePaoLocking(); });
}

void CannonModes::startFollowing() {
  // The marker, the marks on the fish and the aiming belong to the own player; the cannons of
  // others only show the animations.
  if (!cannon_.isOwn()) return;
  showAimMarker();
  engine::every(cannon_, kFollow, 0.05, [this](double) { followLockedFish(); });
}

void CannonModes::showAimMarker() {
  EffectLayer* const layer = FishMgr::getInstance().effectLayer();
  // The layer holds the marker and this class only watches it. Without a layer nothing is made,
  // and the next tick of followLockedFish() tries again.
  if (!aimMarker_.expired() || !layer) return;
  const auto marker = engine::make<engine::Sprite>(resolved("display_fish_aimat.png"));
  if (!marker) return;
  marker->setPosition(kParked);
  marker->run(act::forever(act::rotateBy(0.5, 15)));
  layer->add(marker);
  aimMarker_ = marker;
}

void CannonModes::placeAimMarker(Vec2 place) {
  if (const auto marker = aimMarker_.lock()) marker->setPosition(place);
}

void CannonModes::animate(float seconds, const char* frames, const char* name, int z) {
  remove(&cannon_, name);
  const auto animation = engine::makeAnimation(frames, 0, 7, 0.05);
  if (animation->steps.empty()) return;
  const auto sprite = engine::make<engine::Sprite>(animation->steps.front().frame);
  sprite->setName(name);
  sprite->setPosition(cannon_.look.barrelPlace());
  sprite->run(act::forever(act::animate(animation)));
  // Runs beside the endless animation; put behind it in one sequence, the removal would never be
  // reached.
  sprite->run(act::sequence({act::wait(seconds), act::removeSelf()}));
  cannon_.add(sprite, z);
}

void CannonModes::followLockedFish() {
  showAimMarker();  // a reset of the effects may have taken it
  // A dead fish is let go first, so that the lines below deal with a living one or none.
  if (locked_ && locked_->isDead()) setLockedFish(nullptr);
  if (locked_) markFish(false, true);
  // A fish that leaves the screen stays locked, so aiming resumes by itself when it comes back.
  if (locked_ && isLockFiring_ && !locked_->isOutScreen()) return aimAt(*locked_);
  // Reached without a fish, without lock fire or with the fish outside the screen: the marker is
  // put out of sight and another fish may be picked.
  placeAimMarker(kParked);
  markFish(true, false);
}

// The barrel doesn't turn to what swims below its muzzle.
void CannonModes::aimAt(const FishObject& fish) {
  constexpr float kLeastHeight = 10;
  const Vec2 place = fish.position(), way = place - cannon_.firing.pivot();
  // The marker moves before the height is checked, so it stays on a fish that the barrel can't
  // turn to.
  placeAimMarker(place);
  if (way.y < kLeastHeight) return;
  // Turns an angle counted from the right into one counted clockwise from straight up: a way of
  // (0, 100) gives 90 - 90 = 0, (100, 100) gives 45 and (-100, 100) gives -45.
  const float degrees = 90 - std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>;
  cannon_.firing.turnBarrel(degrees);
  // The barrel is hidden in torpedo mode, so the launcher has to turn as well to show the aim.
  if (const auto launcher = launcher_.lock(); launcher && torpedoMode_) launcher->setRotation(degrees);
}

// The fish that is given up has its slow state for this seat set back to 0. The same fish again
// returns early and keeps its state.
void CannonModes::setLockedFish(const FishPtr& fish) {
  if (fish == locked_) return;
  if (const FishPtr before = std::exchange(locked_, fish)) before->setSlowState(cannon_.serverSeat(), 0);
}

// Notes a fish that is to be locked once it can be seen, and looks for it every half second. Null
// or a dead fish ends the watch.
void CannonModes::handleOutLockedFish(const FishPtr& fish) {
  if (fish == outLocked_) return;
  outLocked_ = fish;
  const bool lives = fish && !fish->isDead();
  lastOutPlace_ = lives ? fish->position() : Vec2{};
  if (lives)
    engine::every(cannon_, kWatchOutside, 0.5, [this](double) { watchOutLockedFish(); });
  else
    engine::cancel(cannon_, kWatchOutside);
}

void CannonModes::watchOutLockedFish() {
  // Held in a pointer of its own, because handleOutLockedFish(nullptr) empties outLocked_ before
  // the fish is used for the request.
  const FishPtr fish = outLocked_;
  const bool isOver = locked_ || !fish || fish->isDead();
  // Three ways from here: a living fish still outside is waited for, one that has come into view
  // ends the watch and is asked for, and a watch that is over ends without a request.
  if (!isOver && fish->isOutScreen()) return;
  handleOutLockedFish(nullptr);
  Room* const room = FishMgr::getInstance().room();
  if (!isOver && room) room->sendFishLock(fish->uid(), room->getSkillIdForLockShot());
}

void CannonModes::completePaoLocking() {
  isLocking_ = false;
  for (const char* timer : {kFollow, kWatchOutside}) engine::cancel(cannon_, timer);
  if (!isRaging_) engine::cancel(cannon_, kDuration);  // rage still needs its end
  placeAimMarker(kParked);
  // A launcher that is up needs the marks for picking its own target, so they are left alone then.
  if (cannon_.isOwn() && !(torpedoMode_ && !launcher_.expired())) markFish(false, true);
  setLockedFish(nullptr);
  outLocked_.reset();
  Room* const room = FishMgr::getInstance().room();
  if (room && cannon_.isOwn()) room->onCancleLocking();
  // The look depends on isRaging_, so after rage this brings the usual pictures back.
  cannon_.look.updatePaoDisplay();
}

// The animations remove themselves when their time is up; only a lock that is ended early has to
// take them away.
void CannonModes::removePaoLocking() {
  for (const char* name : kLockAnimations) remove(&cannon_, name);
  completePaoLocking();
}

// Lasts only once the follow timer has stopped: while it runs, followLockedFish() makes a new
// marker at its next tick.
void CannonModes::removeLockDots() {
  if (const auto marker = aimMarker_.lock()) marker->removeSelf();
  aimMarker_.reset();
}

// Rage.

void CannonModes::displayPaoRaging(float seconds) {
  // Set before the redraw, since readRows() picks the raging look by this flag.
  isLocking_ = isRaging_ = true;
  cannon_.look.updatePaoDisplay();
  startFollowing();
  endAfter(seconds);
  using Loop = engine::Skeleton::Loop;
  burn(cannon_, "fire_01", kFire, {}, 2, Loop::asFile);
  if (cannon_.look.barrel()) burn(*cannon_.look.barrel(), "fire_02", kBarrelFire, {}, -1, Loop::asFile);
  const Vec2 middle{cannon_.size().width / 2, cannon_.size().height / 2};
  const float height = static_cast<float>(cannon_.look.row().cannon_offsetY) + 70;
  // placeParts() doesn't move these words, so they get their place here, 70 above the middle of
  // the barrel at rest.
  burn(cannon_, "rage", kRageWords, middle + Vec2{0, height}, 10, Loop::once)
      .setRotation(cannon_effects::upright(cannon_));
  // Both fires were added at the origin and get their places only now.
  placeParts();
}

// Replaces a child of the same name. The parent holds the new one, so the reference is good only
// as long as it hangs there.
engine::Node& CannonModes::burn(engine::Node& parent, const std::string& skeleton, const std::string& name,
                                Vec2 place, int z, engine::Skeleton::Loop loop) {
  remove(&parent, name.c_str());
  const auto fire = engine::make<engine::Skeleton>(skeleton);
  fire->setName(name);
  fire->setPosition(place);
  fire->play("Animation1", loop);
  parent.add(fire, z);
  return *fire;
}

void CannonModes::completePaoRaging() {
  // Cleared first: completePaoLocking() would otherwise leave the duration timer running and draw
  // the raging look once more.
  isRaging_ = false;
  remove(&cannon_, kFire);
  remove(cannon_.look.barrel(), kBarrelFire);
  remove(&cannon_, kRageWords);
  completePaoLocking();
  cannon_.firing.removeShotEffect();
}

void CannonModes::removePaoRaging() {
  // Rage starts none of these animations itself, but a lock that began before it may have left
  // some.
  for (const char* name : kLockAnimations) remove(&cannon_, name);
  completePaoRaging();
}

// Torpedo.

std::string CannonModes::getTorpedoAniName(int type) {
  return torpedoOf(type).launcher;
}

int CannonModes::getTorpedoShotId(int type) {
  return torpedoOf(type).shot;
}

void CannonModes::displayPaoTorpedo(int type) {
  // Both are set before they are needed: buildLauncher() chooses the figure by the type, and the
  // redraw hides the base and its effects by the mode.
  torpedoMode_ = true;
  torpedoType_ = type;
  MusicMgr::getInstance().playSoundEffet("bullet_setup.ogg");
  setLockedFish(nullptr);
  removeRapidFire();
  if (launcher_.expired()) buildLauncher();
  showGun(false);
  cannon_.look.updatePaoDisplay();
}

void CannonModes::buildLauncher() {
  Room* const room = FishMgr::getInstance().room();
  // The own player can't touch the layer while the launcher rises; launcherIsUp() allows it again
  // after 0.75 seconds.
  if (room && cannon_.isOwn()) room->setTouchEnableLayer(false);
  const auto launcher = std::make_shared<engine::Node>();
  const auto figure = engine::make<engine::Skeleton>(getTorpedoAniName(torpedoType_));
  figure->setName(kLauncherFigure);
  figure->play("Animation1", engine::Skeleton::Loop::once);
  launcher->add(figure, 1);
  if (const auto ring = engine::make<engine::Sprite>(resolved("torpedo_active_rotate.png"))) {
    ring->setVisible(false);
    ring->run(act::sequence({act::wait(kLauncherRises), act::show(), act::forever(act::rotateBy(0.5, 50))}));
    launcher->add(ring);
  }
  launcher->run(act::sequence({act::wait(kLauncherRises), act::call([this] { launcherIsUp(); })}));
  cannon_.add(launcher, 5);
  launcher_ = launcher;
  placeParts();
}

void CannonModes::launcherIsUp() {
  if (engine::Skeleton* const figure = launcherFigure()) figure->play("Animation2");
  // For another player's cannon only the figure goes on to its next animation; touch and picking
  // concern the own one.
  if (!cannon_.isOwn()) return;
  if (Room* const room = FishMgr::getInstance().room()) room->setTouchEnableLayer(true);
  if (FishLayer* const layer = FishMgr::getInstance().fishLayer()) {
    layer->setFishsLockedOnToperdo(true);
    layer->removeFishsLocked();
  }
  markFish(true, false);
}

// The launcher stands in place of the barrel, and its level can't be changed.
// A dragon fight shows no levels.
void CannonModes::showGun(bool show) {
  cannon_.look.barrel()->setVisible(show);
  const bool withLevel = show && !cannon_.isDragonNest();
  // The number also needs a room that shows it, whereas the buttons depend on withLevel alone.
  cannon_.look.setMulitVisibleForNormal(withLevel && FishMgr::getInstance().roomRules().showsMultiple);
  cannon_.buttons.setBtnVisibleForChangeLevel(withLevel);
}

engine::Skeleton* CannonModes::launcherFigure() const {
  const auto launcher = launcher_.lock();
  return launcher ? launcher->child<engine::Skeleton>(kLauncherFigure) : nullptr;
}

// Plays the shot and ends the picking of a target. The launcher and torpedoMode_ stay until
// removePaoTorpedo().
void CannonModes::playShotTorpedo(bool second) {
  if (launcher_.expired()) return;
  if (cannon_.isOwn()) {
    if (FishLayer* const layer = FishMgr::getInstance().fishLayer()) layer->setFishsLockedOnToperdo(false);
    markFish(false, true);
  }
  if (engine::Skeleton* const figure = launcherFigure())
    figure->play(second ? "Animation4" : "Animation3", engine::Skeleton::Loop::once);
  MusicMgr::getInstance().playSoundEffet("bullet_shot.ogg");
}

void CannonModes::removePaoTorpedo() {
  FishMgr& sea = FishMgr::getInstance();
  if (sea.effectLayer()) sea.effectLayer()->tips.removeSkillTips(skills::kFirstTorpedo);
  torpedoMode_ = false;
  torpedoType_ = 0;
  if (cannon_.isOwn() && sea.room() && sea.fishLayer()) {
    // Needed also when the launcher goes before it was up, as launcherIsUp() may not have given
    // the touch back yet.
    sea.room()->setTouchEnableLayer(true);
    sea.fishLayer()->setFishsLockedOnToperdo(false);
    sea.fishLayer()->removeFishsLocked();
    // A lock skill may still be active after the torpedo; then fish stay open for picking,
    // otherwise the marks are cleared.
    const bool picks = sea.room()->isActiveLockedSkill();
    markFish(picks, !picks);
  }
  if (const auto launcher = launcher_.lock()) launcher->removeSelf();
  launcher_.reset();
  // Mode and launcher are gone by now, so the redraw that follows brings back the base and its
  // idle effects.
  showGun(true);
  cannon_.look.updatePaoDisplay();
}

// Rapid fire.

void CannonModes::addRapidFire(float seconds) {
  // A time of 0 or less ends a rapid fire that is running.
  if (seconds <= 0) return removeRapidFire();
  cannon_effects::banner(cannon_, "opencard_word_buff_speedup.png");
  const cannon_effects::Loop picture{"player_speedup2_%d.png", 5, {cannon_.size().width / 2, 25}, 4};
  // If the start with pictures fails, the time runs without them, so that rapid fire still comes
  // to its end.
  if (!rapidFire_.start(picture, seconds, [this] { removeRapidFire(); }))
    rapidFire_.start(seconds, [this] { removeRapidFire(); });
}

// The base picture, and with it the cannon's size, changes with its look.
void CannonModes::placeParts() {
  const float middle = cannon_.size().width / 2, height = cannon_.size().height;
  const auto offset = static_cast<float>(cannon_.look.row().cannon_offsetY);
  if (const auto launcher = launcher_.lock()) launcher->setPosition(middle, height / 2 + 28);
  if (engine::Node* const fire = cannon_.child(kFire)) fire->setPosition(middle, offset);
  engine::Sprite* const barrel = cannon_.look.barrel();
  // The parts below hang on the barrel or are placed by it, and before the look is built there is
  // none.
  if (!barrel) return;
  for (const char* name : kLockAnimations)
    if (engine::Node* const animation = cannon_.child(name))
      animation->setPosition(cannon_.look.barrelPlace());
  // The fire hangs on the barrel, which is itself raised by the offset, so the offset is taken off
  // again. With 20, the barrel's centre is 20 above the middle of the base and the fire 20 below
  // that centre, level with the middle again at scale 1 and at rest.
  if (engine::Node* const fire = barrel->child(kBarrelFire))
    fire->setPosition(barrel->size().width / 2, barrel->size().height / 2 - offset);
}
