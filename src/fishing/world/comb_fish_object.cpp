/*
 * Keeps a group of nest fish together and gives them one common change of course when its frame
 * comes. The spawn record lists who belongs to the group, and members_ holds those that have been
 * added as objects; removal takes a fish out of both. A change is stored by changeTrack and waits
 * until freshChangeTrackState is called with a frame that has reached it.
 */
#include "fishing/world/comb_fish_object.h"

#include <algorithm>
#include <array>
#include <span>
#include <utility>

#include "fishing/world/fish/fish_path.h"
#include "fishing/world/fish_mgr.h"

namespace {

// Before a cannon at the bottom edge, by uid. At the top edge they go down.
constexpr std::array<engine::Vec2, 5> kFormation{{{0, 170}, {-60, 140}, {60, 140}, {-120, 90}, {120, 90}}};

// The count comes from the record, so it is capped at the array's size to keep the span inside it.
std::span<mtDragonSingle> spawnedFish(mtDragonFish& group) {
  return {group.stSingle, std::min<std::size_t>(group.ucNumSingle, std::size(group.stSingle))};
}

}  // namespace

// Null, a fish already held and a fish whose uid is not in the spawn record are ignored.
void CombFishObject::addFishObject(const FishPtr& fish) {
  if (!fish || contains(fish)) return;
  const auto spawned = spawnedFish(spawned_);
  if (std::ranges::find(spawned, fish->uid(), &mtDragonSingle::uiId) != spawned.end())
    members_.push_back(fish);
}

void CombFishObject::removeFishObject(const FishPtr& fish) {
  const auto member = std::ranges::find(members_, fish);
  if (!fish || member == members_.end()) return;
  const auto spawned = spawnedFish(spawned_);
  const auto entry = std::ranges::find(spawned, fish->uid(), &mtDragonSingle::uiId);
  if (entry != spawned.end()) {
    // Order in the record does not matter: the last entry takes the gap and the count shrinks, so
    // 5 entries become 4 without shifting. The swap keeps the removed one just behind the end.
    std::swap(*entry, spawned.back());
    --spawned_.ucNumSingle;
  }
  members_.erase(member);
}

bool CombFishObject::contains(const FishPtr& fish) const {
  return std::ranges::find(members_, fish) != members_.end();
}

FishPtr CombFishObject::getFishObjectById(std::uint32_t uid) const {
  const auto found = std::ranges::find(members_, uid, &FishObject::uid);
  return found == members_.end() ? nullptr : *found;
}

void CombFishObject::changeTrack(const mtSelectTrack& change) {
  change_ = change;
}

void CombFishObject::freshChangeTrackState(int frame) {
  if (!change_ || change_->usFrame > frame) return;
  // Taken out before it is carried out, so it runs once. A change that is noticed late still
  // passes on its own frame, not the current one.
  const mtSelectTrack change = *std::exchange(change_, std::nullopt);
  // A negative target stands for no track but for the cannon of the seat in the record.
  if (change.cTarget < 0) return swimToCannon(change);
  for (const FishPtr& fish : members_) fish->changeTracks(change.cTarget, change.usFrame);
}

void CombFishObject::swimToCannon(const mtSelectTrack& change) {
  constexpr float kUsualSeconds = 16;
  const Room* const room = FishMgr::getInstance().room();
  if (!room) return;
  const engine::Vec2 anchor = room->getPaoPosBySeatID(change.ucSeatId);
  const bool atTop = isTop(room->seats().onScreen(change.ucSeatId));
  const engine::Vec2 start{static_cast<float>(change.sPosX), static_cast<float>(change.sPosY)};
  for (const FishPtr& fish : members_) {
    // The uid picks the place, whatever the order of members_: uid 12 gives 12 % 5 = 2, so {60,
    // 140}, or {60, -140} at the top edge. Uids with the same remainder share a place.
    const engine::Vec2 slot = kFormation[fish->uid() % kFormation.size()];
    const engine::Vec2 target = atTop ? anchor + engine::Vec2{slot.x, -slot.y} : anchor + slot;
    fish->changeTrackToPoint({.target = target,
                              .endAngle = angleTowards(target, anchor),
                              .startFrame = change.usFrame,
                              .seconds = change.sTime == 0 ? kUsualSeconds : static_cast<float>(change.sTime),
                              .start = &start});
  }
}
