#include "games/arcade/fruit/luck_run.h"

#include <algorithm>

namespace {

constexpr int kPlaces = 24;

int next(int place, int way) {
  return (place + way + kPlaces) % kPlaces;
}

}  // namespace

LuckRun::Frame LuckRun::frame() {
  ++time_;
  if (luck_.type == FruitLuck::train) return trainFrame();
  if (time_ % 2 != 0) return {};
  place_ = next(place_, found_ % 2 ? 1 : -1);
  if (place_ != luck_.at[found_]) return {.moves = true};
  ++found_;
  return {.moves = true, .hits = true, .ends = isFound()};
}

// It rolls backwards, once round at least half, and then through all its places, one after the other.
LuckRun::Frame LuckRun::trainFrame() {
  constexpr int kFirst = 12, kFast = 2, kSlow = 16;
  if (time_ % (found_ == 0 ? kFast : kSlow) != 0) return {};
  place_ = next(place_, -1);
  const bool hits = ++moves_ > kFirst && std::ranges::count(luck_.at, place_) > 0;
  if (hits) ++found_;
  return {.moves = true, .hits = hits, .ends = isFound() || (found_ > 0 && !hits)};
}
