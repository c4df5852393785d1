/*
 * Puts a group together from sprites of several species on turning disks and moves it as one Fish.
 * initWithTracks() lets the base class set up first, then reads the group's row, adds disks and
 * members and shows their pictures; the hit circle comes last. Later displayFish() changes the
 * members' pictures, and nextTrackState() corrects the scale of groups that stay upright.
 */
#include "fishing/world/fish/group_fish.h"

#include <algorithm>

#include "core/resource_mgr.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

// Lists may be shorter than the group.
template <class Value>
Value entry(const std::vector<Value>& list, std::size_t index, Value otherwise) {
  return index < list.size() ? list[index] : otherwise;
}

float scaleOf(const std::vector<int>& percents, std::size_t index) {
  return static_cast<float>(entry(percents, index, 100)) / 100;
}

}  // namespace

bool GroupFish::initWithTracks(const Born& born) {
  if (!Fish::initWithTracks(born)) return false;
  stFishChildrenInfo group;
  FishData::getInstance().parseFishChildrenInfo(group, born.fishId);
  displayHalo();
  addDisk(group.FISH_BG_1, {}, 1, 1, 0);
  addMembers(group);
  displayFish();

  float radius = 0;
  // The corner furthest from the middle gives the radius: one at (30, 40) makes a circle of 50 in
  // a square of 100.
  for (const Vec2 corner : getControlPosition()) radius = std::max(radius, corner.length());
  setHitSize({2 * radius, 2 * radius}, radius);
  return true;
}

void GroupFish::addMembers(const stFishChildrenInfo& group) {
  constexpr float kTurn = 45;  // degrees in half a second
  // A negative number in the row counts as 0; cast as it is, it would become a huge size.
  const auto count = std::min(group.FISH_TYPE.size(), static_cast<std::size_t>(std::max(group.FISH_NUM, 0)));
  for (std::size_t i = 0; i < count; ++i) {
    const Vec2 place = entry(group.FISH_POS, i, Vec2{});
    addDisk(entry(group.FISH_BG_2, i, 0), place, scaleOf(group.FISH_BG_2_SCALE, i), 2, kTurn);
    addDisk(entry(group.FISH_BG_3, i, 0), place, scaleOf(group.FISH_BG_3_SCALE, i), 2, -kTurn);

    const auto species = fishSpecies(group.FISH_TYPE[i]);
    // The disks of an unknown fish stay, without a sprite on them.
    if (!species) continue;
    const auto sprite = std::make_shared<engine::Sprite>();
    sprite->setPosition(place);
    sprite->setScale(scaleOf(group.FISH_SCALE, i));
    add(sprite, 4);
    members_.push_back({species, sprite});
    constexpr int kUpright = 3;
    keepsUpright_ |= species->row().FISH_LOCK_ANGLE_TYPE == kUpright;
  }
}

void GroupFish::addDisk(int picture, Vec2 place, float scale, int z, float turn) {
  if (picture <= 0) return;
  const auto disk = engine::make<engine::Sprite>(
      ResourceMgr::getInstance().getTexSprName(formatText("fish_com%d.png", picture)));
  if (!disk) return;
  disk->setPosition(place);
  disk->setScale(scale);
  add(disk, z);
  if (turn != 0) disk->run(act::forever(act::rotateBy(0.5, turn)));
}

void GroupFish::nextTrackState(int frame) {
  Fish::nextTrackState(frame);
  // The height is set anew after the base class's step, negative while mirrored; the width stays.
  if (keepsUpright_ && frame >= bornFrame())
    setScale(scaleX(), species().scale() * (isMirroredNow() ? -1.0f : 1.0f));
}

void GroupFish::displayFish() {
  if (isStriking()) return;
  // picture() counts for the whole group and swimming() wraps it to the member's own range, so
  // members with 8 and 12 pictures can share one count.
  for (const auto& [species, sprite] : members_)
    if (const auto& frame = species->swimming(species->row().IAMGE_FRAME_NUM.first + std::max(picture(), 0));
        frame && sprite->frame() != frame)
      sprite->setFrame(frame);
}
