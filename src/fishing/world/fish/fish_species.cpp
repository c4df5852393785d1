/*
 * Builds what fish of one id have in common and hands it out through weak references, so that an
 * entry lasts as long as somebody holds it. fishSpecies() makes a FishSpecies of a row; its
 * constructor bounds the picture numbers before it builds the dying animation from them. The
 * swimming pictures wait for the first call of swimming(). trackPoints() keeps the points of
 * tracks in the same way.
 */
#include "fishing/world/fish/fish_species.h"

#include <algorithm>
#include <unordered_map>

#include "core/resource_mgr.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"
#include "engine/lasting.h"

namespace {

// What is in use, by id.
template <class T>
using InUse = std::unordered_map<int, std::weak_ptr<const T>>;

template <class T, class Make>
std::shared_ptr<const T> shared(int id, const Make& make) {
  // The map is picked by T, so a fish and a track of the same id don't meet. A null from make
  // leaves an empty reference, and the next call tries again.
  std::weak_ptr<const T>& known = engine::lasting<InUse<T>>()[id];
  if (auto used = known.lock()) return used;
  auto made = make();
  known = made;
  return made;
}

// A damaged table may name any numbers.
FrameRange bounded(FrameRange range) {
  // -1 stays possible, since swimming() reads a negative first number as no pictures.
  constexpr int kLastPicture = 999;
  return {std::clamp(range.first, -1, kLastPicture), std::clamp(range.last, -1, kLastPicture)};
}

}  // namespace

FishSpecies::FishSpecies(stFishSingleInfo row) : row_(std::move(row)) {
  constexpr double kDyingDelay = 0.15;
  constexpr int kSlowestPictures = 10000;
  row_.IAMGE_FRAME_NUM = bounded(row_.IAMGE_FRAME_NUM);
  row_.DEAD_IAMGE_FRAME_NUM = bounded(row_.DEAD_IAMGE_FRAME_NUM);
  row_.ONE_FRAME_SHOW_TIME = std::min(row_.ONE_FRAME_SHOW_TIME, kSlowestPictures);
  const auto [firstDying, endOfDying] = row_.DEAD_IAMGE_FRAME_NUM;
  // The row's second number lies one past the last picture: 10 and 15 ask for 10 to 14.
  const auto dying = frames({firstDying, endOfDying - 1}, kDyingDelay);
  dying->rounds = 2;
  dying_ = dying;
}

const engine::FramePtr& FishSpecies::swimming(int number) const {
  static const engine::FramePtr kNone;
  const auto [first, last] = row_.IAMGE_FRAME_NUM;
  if (first < 0 || last < first) return kNone;
  if (swimming_.empty()) {
    ResourceMgr& resources = ResourceMgr::getInstance();
    for (int i = first; i <= last; ++i)
      swimming_.push_back(
          engine::pictures::frame(resources.getTexSprName(formatText("%s_%02d.png", row_.FISH_RES, i))));
  }
  const int count = static_cast<int>(swimming_.size());
  // Numbers go round: with first 1 and 12 pictures, 13 gives index 0, while 0 gives -1 and then
  // 11.
  const int index = (number - first) % count;
  return swimming_[static_cast<std::size_t>(index < 0 ? index + count : index)];
}

std::shared_ptr<engine::Animation> FishSpecies::frames(FrameRange range, double delay) const {
  return engine::makeAnimation(row_.FISH_RES + "_%02d.png", range.first, range.last, delay);
}

std::shared_ptr<const FishSpecies> fishSpecies(int fishId) {
  if (!FishData::getInstance().getIsFish(fishId)) return nullptr;
  return shared<FishSpecies>(fishId, [fishId] {
    stFishSingleInfo row;
    FishData::getInstance().parseFishSingleInfo(row, fishId);
    return std::make_shared<const FishSpecies>(std::move(row));
  });
}

TrackPoints trackPoints(int trackId) {
  return shared<std::vector<stFishTrackItem>>(trackId, [trackId] {
    auto points = FishData::getInstance().getFishTrack(trackId);
    return points.empty() ? nullptr : std::make_shared<const std::vector<stFishTrackItem>>(std::move(points));
  });
}
