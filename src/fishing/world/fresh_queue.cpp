/*
 * Turns schedules into single fish that wait in one queue until their frame comes. Timelines and
 * tides give each item a number from the shared counter, and formations are spread into their
 * members, whose uids follow from that number. The order of items and members therefore decides
 * the uids, and both sides must keep the same one. Held-back frames have to be noted before the
 * schedule is queued, because they are looked up while its fish are added.
 */
#include "fishing/world/fresh_queue.h"

#include <algorithm>
#include <limits>
#include <tuple>
#include <utility>

namespace {

constexpr std::uint32_t kMember = 0xffff;  // the half of an uid that numbers the members of a formation

// Clamps first, because converting a float beyond the range of the integer is undefined: 40000
// becomes 32767. Fractions are cut off.
std::int16_t beside(float points) {
  using Limits = std::numeric_limits<std::int16_t>;
  return static_cast<std::int16_t>(std::clamp<float>(points, Limits::min(), Limits::max()));
}

template <class Item>
void removeBefore(std::vector<Item>& schedule, int frame) {
  // An item of exactly this frame stays and can still be born.
  std::erase_if(schedule, [=](const Item& item) { return item.frame < frame; });
}

}  // namespace

mtTrackItem trackOf(int trackId, float x, float y) {
  return {0, static_cast<std::uint16_t>(trackId), beside(x), beside(y)};
}

bool compareNorCfg(const stFishSingleItem& a, const stFishSingleItem& b) {
  return std::tie(a.frame, a.index) < std::tie(b.frame, b.index);
}

bool compareTideCfg(const stFishTideItem& a, const stFishTideItem& b) {
  return std::tie(a.frame, a.index) < std::tie(b.frame, b.index);
}

// Fixes which member of a formation gets which number; `index` decides between equal times.
bool compareGroupCfg(const stFishGroupItem& a, const stFishGroupItem& b) {
  return std::tie(a.frame, a.second, a.index) < std::tie(b.frame, b.second, b.index);
}

bool compareFreshData(const stFishFreshItem& a, const stFishFreshItem& b) {
  return std::tie(a.bornFrame, a.uid) < std::tie(b.bornFrame, b.uid);
}

// Orders by the delayed birth: frame 100 held back by 20 comes after frame 110 without delay.
bool compareFreshDataWithEffFrame(const stFishFreshItem& a, const stFishFreshItem& b) {
  const int bornA = a.bornFrame + a.bornShift, bornB = b.bornFrame + b.bornShift;
  return std::tie(bornA, a.uid) < std::tie(bornB, b.uid);
}

// Schedule frames count from the start: with start 1000 and frame 1200, items before 200 go. Those
// removed draw no number in `setFreshFish`.
void removeFishCfgByFrame(std::vector<stFishSingleItem>& timeline, int startFrame, int frame) {
  removeBefore(timeline, frame - startFrame);
}

void removeTideCfgByFrame(std::vector<stFishTideItem>& tide, int startFrame, int frame) {
  removeBefore(tide, frame - startFrame);
}

void FreshQueue::setFreshFish(std::span<const stFishSingleItem> timeline, int startFrame) {
  if (timeline.empty()) return;
  for (const stFishSingleItem& item : timeline) {
    // Drawn for a formation as well as for a fish, so each item moves the counter by one. A single
    // fish keeps the seed as its uid, with a low half of 0.
    const std::uint32_t seed = numbers_.next();
    const int bornFrame = startFrame + item.frame;
    if (item.fishId == stFishSingleItem::kGroup)
      addFormation(item.trackId, bornFrame, seed);
    else
      addScheduled({.uid = seed, .fishId = item.fishId, .bornFrame = bornFrame}, trackOf(item.trackId, 0, 0));
  }
  std::ranges::sort(fish_, compareFreshDataWithEffFrame);
}

void FreshQueue::setFreshFish(std::span<const stFishTideItem> tide, int startFrame) {
  for (const stFishTideItem& item : tide)
    addFormation(item.groupId, startFrame + item.frame, numbers_.next());
  std::ranges::sort(fish_, compareFreshData);
}

void FreshQueue::addFormation(int formationId, int startFrame, std::uint32_t seed) {
  auto members = tables_.formation(formationId);
  std::ranges::sort(members, compareGroupCfg);
  // The number goes up before use: seed 0x30000 gives 0x30001 to the first member. The low half
  // has room for 65535 members before the next seed is reached.
  for (const stFishGroupItem& member : members)
    addScheduled({.uid = ++seed, .fishId = member.fishId, .bornFrame = startFrame + member.frame},
                 trackOf(member.trackId, member.x, member.y));
}

void FreshQueue::addScheduled(stFishFreshItem fish, const mtTrackItem& track) {
  fish.trackCount = 1;
  fish.tracks[0] = track;
  // Uses up the note for this uid, so the delay is applied to one fish only.
  fish.bornShift = removeEffectFrameFishByUid(fish.uid);
  fish_.push_back(fish);
}

void FreshQueue::add(const stFishFreshItem& fish) {
  fish_.push_back(fish);
  std::ranges::sort(fish_, compareFreshData);
}

std::vector<stFishFreshItem> FreshQueue::takeDue(int frame) {
  const auto later =
      std::ranges::find_if(fish_, [=](const stFishFreshItem& fish) { return fish.bornFrame > frame; });
  // Copied before the erase, which invalidates the iterators. A fish born in exactly this frame is
  // due.
  std::vector<stFishFreshItem> due(fish_.begin(), later);
  fish_.erase(fish_.begin(), later);
  return due;
}

void FreshQueue::removeFreshDataByUid(std::uint32_t uid) {
  // Members start at 1, so a low half of 0 means a seed: 0x30000 removes 0x30001, 0x30002 and so
  // on, or the single fish that has the seed itself.
  if ((uid & kMember) == 0) {
    std::erase_if(fish_, [=](const stFishFreshItem& fish) { return (fish.uid & ~kMember) == uid; });
    return;
  }
  const auto found = std::ranges::find(fish_, uid, &stFishFreshItem::uid);
  if (found != fish_.end()) fish_.erase(found);
}

void FreshQueue::removeFishDataByFrameWithTrack(int frame) {
  const auto swims = std::ranges::find_if(fish_, [&](const stFishFreshItem& fish) {
    // Born at 100, held back by 20, on a track of 300 frames, a fish still swims at 419 and has
    // run out at 420.
    return frame < fish.bornFrame + fish.bornShift + tables_.trackLength(fish.tracks[0].usTrackId);
  });
  fish_.erase(fish_.begin(), swims);
  std::ranges::sort(fish_, compareFreshData);
}

std::int16_t FreshQueue::removeEffectFrameFishByUid(std::uint32_t uid) {
  const auto found = std::ranges::find(effectFrames_, uid, &stEffectFishItem::uid);
  if (found == effectFrames_.end()) return 0;
  const std::int16_t shift = found->bornShift;
  effectFrames_.erase(found);
  return shift;
}
