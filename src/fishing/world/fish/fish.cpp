/*
 * Moves a fish along its tracks, with the frame number as its clock. initWithTracks looks up the
 * species and builds the path; after that nextTrackState takes the point for a frame, turns and
 * places the fish, and shows it through displayFish. Once a path has no more to give, isDead_ is
 * set. changeTrackToPoint swaps in a straight swim and restarts the clock. Position and rotation
 * also feed the outline, which is worked out only when asked for.
 */
#include "fishing/world/fish/fish.h"

#include <cmath>
#include <numbers>

#include "core/texts.h"
#include "engine/timers.h"
#include "fishing/world/seat_map.h"
#include "fishing/world/shapes.h"

namespace act = engine::act;
using engine::Vec2;

bool Fish::initWithTracks(const Born& born) {
  species_ = fishSpecies(born.fishId);
  // An unknown species fails before anything else is set. Most of the methods below read the
  // species' row, so a fish that failed here must not be used.
  if (!species_) return false;
  fishId_ = born.fishId;
  bornFrame_ = born.bornFrame;
  offset_ = born.offset;
  isShade_ = born.isShade;
  isFlipped_ = born.isFlipped;
  picture_ = row().IAMGE_FRAME_NUM.first;

  std::vector<FishTrack> tracks;
  for (const mtTrackItem& item : born.tracks)
    tracks.push_back({.points = trackPoints(item.usTrackId),
                      .mode = item.ucTrackType,
                      .dx = item.sTrackX,
                      .dy = item.sTrackY});
  // Gives the fish a place before its first nextTrackState. It has to be read here, as `tracks` is
  // moved into the path below.
  if (!tracks.empty() && tracks.front().count() > 0) {
    const stFishTrackItem& first = tracks.front().points->front();
    setPosition(onScreen({first.x, first.y}));
  }
  path_ = FishPath(std::move(tracks), bornFrame_);

  setPassesOpacity(true);
  setPassesColor(true);
  setScale(species_->scale());
  setColor(fullColor());
  setOpacity(fullOpacity());
  return true;
}

void Fish::onEnter() {
  Sprite::onEnter();
  // Replaces the opacity set at birth: the fish fades in over half a second each time it enters.
  setOpacity(0);
  run(act::fadeTo(0.5, fullOpacity()));
}

void Fish::onExit() {
  // Before the base class leaves, while the fish is still in the scene.
  buffs.removeAllBuff();
  Sprite::onExit();
}

Vec2 Fish::onScreen(Vec2 point) const {
  return isFlipped_ ? throughMiddle(point) : point;
}

// On the screen, where the light always comes from the same side.
Vec2 Fish::shadeOffset() const {
  return isShade_ && type_ != kGroup ? Vec2{30, -40} : Vec2{};
}

bool Fish::nextTrackEnable(int frame) {
  // Death is final: the path is not asked again.
  if (isDead_) return false;
  isDead_ = !path_.nextTrackEnable(frame);
  return !isDead_;
}

void Fish::nextTrackState(int frame) {
  stFishTrackItem point;
  // Without a point the fish dies where it is; its place and picture stay as they were.
  if (!path_.trackFreshEnable(frame, point)) {
    isDead_ = true;
    return;
  }
  point_ = point;
  // Counted from birth: with 4 frames per picture and birth at 100, the picture moves on at 100,
  // 104 and 108, and when slow at 100 and 108. It may pass the last one here; showSwimming wraps
  // it.
  if ((frame - bornFrame_) % (framesPerPicture() * (isSlow_ ? 2 : 1)) == 0) ++picture_;
  turn();

  const Vec2 place = Vec2{point.x, point.y} + offset_;
  // A path with a fixed angle is not mirrored. The shade's offset is added last, so mirroring
  // cannot move it to the other side.
  setPosition((path_.isFixedAngle() ? place : onScreen(place)) + shadeOffset());
  buffs.follow();
  displayFish();
}

void Fish::turn() {
  // While it strikes, the fish faces along its attack, and that angle counts as fixed.
  const bool isStriking = attack_.isStriking();
  const FishPose pose = poseOf(row().FISH_LOCK_ANGLE_TYPE, isStriking ? attack_.angle() : point_.angle,
                               isStriking || path_.isFixedAngle(), isFlipped_);
  const float scale = species_->scale();
  if (pose.turns) setRotation(pose.rotation);
  // A mirror value of 0 keeps the present scale. Otherwise it gives the sign: a scale of 0.8 with
  // -1 becomes -0.8.
  setScale(pose.mirrorX ? scale * static_cast<float>(pose.mirrorX) : scaleX(),
           pose.mirrorY ? scale * static_cast<float>(pose.mirrorY) : scaleY());
}

// In a frozen sea, too, it is red for a moment only.
void Fish::hurt() {
  constexpr double kSeconds = 0.35;
  if (isShade_ || buffs.isProtect()) return;
  setColor({234, 71, 24});
  // fullColor() is asked when the time is up, so a change during the flash is not lost.
  engine::once(*this, "flash", kSeconds, [this] { setColor(fullColor()); });
}

void Fish::displayHalo() {
  constexpr double kDelay = 0.15;
  // The table writes "-1" for a fish without a halo.
  if (row().HALO_RES == "-1") return;
  auto shine = engine::makeAnimation(row().HALO_RES + "_%02d.png", row().HALO_FRAME.first,
                                     row().HALO_FRAME.last, kDelay);
  if (shine->steps.empty()) return;
  const auto halo = engine::make<Sprite>(shine->steps.front().frame);
  halo->setPosition(row().HALO_POS);
  halo->run(act::forever(act::animate(std::move(shine))));
  add(halo);
}

void Fish::showSwimming() {
  if (isStriking()) return;
  if (picture_ > row().IAMGE_FRAME_NUM.last) picture_ = row().IAMGE_FRAME_NUM.first;
  const engine::FramePtr& frame = species_->swimming(picture_);
  // A missing picture leaves the last one standing.
  if (!frame) return;
  if (body().frame() != frame) body().setFrame(frame);
  // Every second call that gets this far leaves an image, for fish whose death trigger asks for
  // it. Shades leave none.
  const bool isSecond = picturesShown_++ % 2 == 1;
  if (isSecond && getDeadTrigger() == DeadTrigger::afterimages && !isShade_) leaveAfterimage();
}

void Fish::leaveAfterimage() {
  if (!parent()) return;
  const auto image = engine::make<Sprite>(body().frame());
  image->setPosition(position());
  image->setRotation(rotation());
  image->setScale(scaleX(), scaleY());
  image->setFlip(flipX(), flipY());
  image->setOpacity(opacity());
  // Hung on the parent, so it stays where the fish was while the fish swims on, and below it.
  parent()->add(image, -1);
  image->run(act::sequence({act::fadeOut(0.4), act::removeSelf()}));
}

float Fish::changeTrackToPoint(const Swim& swim) {
  // The present position contains the shade's offset, which nextTrackState adds again, so it is
  // taken off here.
  const Vec2 from = swim.start ? onScreen(*swim.start + offset_) : position() - shadeOffset();
  // Cleared only after `from` has used it; kept, it would be added a second time on the new path.
  offset_ = {};
  bornFrame_ = swim.startFrame;
  float seconds = swim.seconds;
  // 600 units at a speed of 200 take 3 seconds. A speed below 1 is not divided by, and the time
  // stays as given.
  if (seconds <= 0 && swim.speed >= 1) seconds = from.distance(swim.target) / swim.speed;
  return path_.swimTo(from, swim.target, seconds, swim.startFrame, swim.endAngle);
}

void Fish::setHitSize(engine::Size size) {
  // Half the diagonal, so the circle holds the whole rectangle: 300 by 400 gives 250.
  setHitSize(size, 0.5f * std::hypot(size.width, size.height));
}

void Fish::setHitSize(engine::Size size, float radius) {
  hitSize_ = size;
  hitRadius_ = radius;
}

const std::vector<Vec2>& Fish::outline() const {
  // Worked out again only after the fish has moved or turned. The reference handed out changes
  // with the next such call.
  if (outline_.empty() || outlinePlace_ != position() || outlineRotation_ != rotation()) {
    // The table gives it for a fish that looks up.
    constexpr float kRadians = std::numbers::pi_v<float> / 180;
    // At rotation 90 this gives 360 degrees, a full turn; at 0 it gives 450, the same as a quarter
    // turn.
    outline_ = shapes::ratePosByAngle(row().POINT_INFO, position(), (360 - rotation() + 90) * kRadians);
    outlinePlace_ = position();
    outlineRotation_ = rotation();
  }
  return outline_;
}

bool Fish::isBoss() const {
  // Goes by how the fish dies and not by type_, so the answer can differ from the kind that
  // describe() prints.
  const DeadTrigger death = getDeadTrigger();
  return death == DeadTrigger::boss || death == DeadTrigger::quietBoss || death == DeadTrigger::greatBoss ||
         death == DeadTrigger::tideBoss;
}

std::string Fish::describe() const {
  // A multiple of 300 already counts as big, 299 does not.
  constexpr int kBigFish = 300;
  const char* const kind = type_ == kGroup ? "GROUP" : type_ == kBoss ? "BOSS" : "SINGLE";
  return formatText(
      "%s FISH  fishid[%d], name[%s][%s], mulit[%d], getgold[%d], bornframe[%d], tracks[%d], "
      "deadtrigger[%d] ",
      kind, fishId_, row().FISH_NAME, getFishMulti() >= kBigFish ? "BIGFISH" : "SMALLFISH", getFishMulti(),
      getFishMulti(), bornFrame_, path_.count(), static_cast<int>(getDeadTrigger()));
}
