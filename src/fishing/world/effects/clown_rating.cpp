/*
 * Rates a set of up to four items by how many kinds it has and how many of them repeat, and works
 * out where the items stand in a row. calculatePosByNum gives the points from left to right, and
 * calculatePosIdx tells which of them each item takes, so a caller needs both for the same n.
 */
#include "fishing/world/effects/clown_rating.h"

#include <algorithm>
#include <cstddef>

namespace clown {
namespace {

constexpr int kMost = 4;  // items of a set, and kinds

}  // namespace

Rating calculateClownBossRewardType(const Kinds& kinds) {
  Rating rating;
  for (const std::size_t kind : kinds)
    if (1 <= kind && kind <= kMost) ++rating.counts[kind - 1];
  rating.distinct = static_cast<int>(std::ranges::count_if(rating.counts, [](int n) { return n > 0; }));
  rating.repeated = static_cast<int>(std::ranges::count_if(rating.counts, [](int n) { return n > 1; }));
  return rating;
}

// 1,1,1,2 has two kinds of which one repeats, so it is great; 1,1,2,2 is good. Three kinds, as in
// 1,1,2,3, have no picture.
std::string ratingPicture(const Rating& rating) {
  if (rating.distinct == 1) return "clown_perfect.png";
  if (rating.distinct == 2 && rating.repeated == 2) return "clown_good.png";
  if (rating.distinct == 2 && rating.repeated == 1) return "clown_great.png";
  if (rating.distinct == 4) return "clown_joker.png";
  return "";
}

std::vector<engine::Vec2> calculatePosByNum(int n, float width, engine::Vec2 middle, float scale) {
  std::vector<engine::Vec2> places;
  if (n > kMost) return places;
  for (int i = 0; i < n; ++i)
    places.push_back(
        middle + engine::Vec2{(static_cast<float>(i) - static_cast<float>(n - 1) / 2) * width * scale, 0});
  return places;
}

std::vector<int> calculatePosIdx(int n, const Kinds& kinds) {
  const auto count = static_cast<std::size_t>(std::clamp(n, 0, kMost));
  std::vector<int> row;  // the kinds as they will stand
  // A later item goes in before its equals, or at the end if there are none: 1,2,1,2 becomes
  // 1,1,2,2.
  for (std::size_t i = 0; i < count; ++i)
    row.insert(i < 2 ? row.end() : std::ranges::find(row, kinds[i]), kinds[i]);
  constexpr int kTaken = -1;
  std::vector<int> places(count);
  // Going backwards gives the newest of equal items the leftmost place; marking it taken sends the
  // older one to the next. 1,2,1,2 yields 1,3,0,2.
  for (std::size_t i = count; i-- > 0;) {
    const auto place = std::ranges::find(row, kinds[i]);
    places[i] = static_cast<int>(place - row.begin());
    *place = kTaken;
  }
  return places;
}

}  // namespace clown
