// The fish that are still to be born. Those of timelines and tides are not sent by the server: both sides
// number them in the same way, from the tables and one counter.
#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <span>
#include <utility>
#include <vector>

#include "core/tables/track_rows.h"
#include "net/protocol/common.h"

struct stFishFreshItem {
  std::uint32_t uid = 0;
  int fishId = 0;
  int bornFrame = 0;
  int trackCount = 0;  // 1 to 10
  std::array<mtTrackItem, 10> tracks{};
  std::int16_t offsetX = 0, offsetY = 0;  // added to every point of the tracks
  std::uint16_t groupId = 0;              // of the dragon nest, 0: none
  std::int16_t shieldCount = 0;
  std::int16_t bornShift = 0;  // frames by which the fish has been held back by slowing
};

struct stEffectFishItem {
  std::int16_t bornShift = 0;
  std::uint32_t uid = 0;
};

mtTrackItem trackOf(int trackId, float x, float y);  // moved by that

// Who goes before whom.
bool compareNorCfg(const stFishSingleItem& a, const stFishSingleItem& b);
bool compareTideCfg(const stFishTideItem& a, const stFishTideItem& b);
bool compareGroupCfg(const stFishGroupItem& a, const stFishGroupItem& b);
bool compareFreshData(const stFishFreshItem& a, const stFishFreshItem& b);
bool compareFreshDataWithEffFrame(const stFishFreshItem& a, const stFishFreshItem& b);

// What a schedule has already brought by that frame leaves it, when it is taken up again in the middle.
void removeFishCfgByFrame(std::vector<stFishSingleItem>& timeline, int startFrame, int frame);
void removeTideCfgByFrame(std::vector<stFishTideItem>& tide, int startFrame, int frame);

// The seed of a single fish or of a formation, whose members add 1, 2, 3, … to it.
class FishNumbers {
 public:
  std::uint32_t next() { return static_cast<std::uint32_t>(counter_++) << 16; }
  void set(int counter) { counter_ = counter; }

 private:
  int counter_ = 1;
};

class FreshQueue {
 public:
  // What the tables know; tests bring their own.
  struct Tables {
    std::function<std::vector<stFishGroupItem>(int formationId)> formation;
    std::function<int(int trackId)> trackLength;  // in frames
  };
  FreshQueue(FishNumbers& numbers, Tables tables) : numbers_(numbers), tables_(std::move(tables)) {}

  // A whole schedule, in its order, from this frame on.
  void setFreshFish(std::span<const stFishSingleItem> timeline, int startFrame);
  void setFreshFish(std::span<const stFishTideItem> tide, int startFrame);
  void add(const stFishFreshItem& fish);  // one that the server has sent

  std::vector<stFishFreshItem> takeDue(int frame);  // those born by then leave the queue
  void removeFreshDataByUid(std::uint32_t uid);     // low half 0: the whole formation of that seed
  // Those whose first track has run out by then.
  void removeFishDataByFrameWithTrack(int frame);

  // Held-back frames of fish that the next schedule will queue.
  void addEffectFrameFish(const stEffectFishItem& fish) { effectFrames_.push_back(fish); }
  void clearEffectFrameFish() { effectFrames_.clear(); }

  void clear() { fish_.clear(); }  // the held-back frames stay
  const std::vector<stFishFreshItem>& fish() const { return fish_; }

 private:
  std::int16_t removeEffectFrameFishByUid(std::uint32_t uid);  // 0 when none was noted
  void addFormation(int formationId, int startFrame, std::uint32_t seed);
  void addScheduled(stFishFreshItem fish, const mtTrackItem& track);

  FishNumbers& numbers_;
  Tables tables_;
  std::vector<stFishFreshItem> fish_;
  std::vector<stEffectFishItem> effectFrames_;
};
