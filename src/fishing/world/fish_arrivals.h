// How fish come into the sea: from the queue when their frame has come, out of an animation after some
// seconds, and the boss that swims through all rooms by a clock of its own.
#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "engine/geometry.h"
#include "fishing/world/fish_clock.h"
#include "fishing/world/fresh_queue.h"
#include "net/protocol/desk_bonus.h"

class FishMgr;
class FishObject;
using FishPtr = std::shared_ptr<FishObject>;

// A fish that an animation brings.
struct stAladinFishItem {
  std::uint32_t uid = 0;
  int fishId = 0;
  int serverBornFrame = 0;  // kept; it is born when the animation has ended
  int trackId = 0;
  std::int64_t queued = 0;  // microseconds
  std::uint8_t delay = 0;   // seconds
  engine::Vec2 place;       // of the animation
};

class FishArrivals {
 public:
  explicit FishArrivals(FishMgr& sea);

  FishNumbers& numbers() { return numbers_; }
  FreshQueue& queue() { return queue_; }

  void addDelayed(const stAladinFishItem& fish) { delayed_.push_back(fish); }
  void serveDelayed();  // the first in line, when its time has come
  void freshFishByFrame(int frame);

  void addGlobalBoss(const mtPtclClownBoss& boss);
  void forgetGlobalBoss() { boss_.reset(); }
  void advanceGlobalBoss(std::int64_t microseconds);

  FishPtr produceFishWithTracks(int fishId, std::span<const mtTrackItem> tracks, int bornFrame,
                                engine::Vec2 offset, bool isGlobalBoss);

  void dropComing();  // the queue and the delayed ones
  void clear();       // the global boss too

 private:
  void announce(FishObject& fish, int bornFrame) const;

  FishMgr& sea_;
  FishNumbers numbers_;
  FreshQueue queue_;
  std::vector<stAladinFishItem> delayed_;
  FishClock bossClock_;
  std::optional<mtPtclClownBoss> boss_;  // until it is born
};
