/*
 * Invents a course for a race whose result is known. Each dog gets its own way of 16 positions,
 * random up to the last one, which depends on its place.
 */
#include "games/arcade/dograce/race_course.h"

#include <algorithm>
#include <cmath>

// The places don't overlap at the end.
RaceCourse::RaceCourse(const DogOrder& order, Random& random) {
  // The spread adds at most 39, so third place ends at 520 to 559 and fourth at 480 to 519.
  constexpr float kEnds[] = {700, 600, 520, 480, 440, 400};
  constexpr int kSpread = 40;
  for (std::size_t place = 0; place < order.size(); ++place)
    ways_[index(order[place])] = createWay(kEnds[place] + static_cast<float>(random.below(kSpread)), random);
}

// Five points at random, no two of them far from each other; between them and to the end it goes steadily.
RaceCourse::Way RaceCourse::createWay(float end, Random& random) {
  constexpr int kBetween = 3, kNarrowest = 80, kWidths = 220, kFarthest = 160;
  constexpr float kLeast = 400;
  Way way{};
  const int width = random.below(kWidths) + kNarrowest;
  const auto draw = [&] { return kLeast + static_cast<float>(random.below(width)); };
  // Draws points 0, 3, 6, 9 and 12; index 15 is the end. Each is drawn again until it differs from
  // the one before by less than 160.
  for (std::size_t point = 0; point + 1 < way.size(); point += kBetween) {
    way[point] = draw();
    while (point > 0 &&
           (way[point] == way[point - kBetween] || std::abs(way[point] - way[point - kBetween]) >= kFarthest))
      way[point] = draw();
  }
  way.back() = end;
  for (std::size_t point = 0; point + 1 < way.size(); point += kBetween) {
    const float from = way[point], to = way[point + kBetween], span = std::abs(to - from);
    std::array<float, 2> parts{};
    std::ranges::generate(parts, [&] { return static_cast<float>(random.below(static_cast<int>(span))); });
    // Sorted, the two points between never turn back: from 500 to 440, parts 10 and 35 give 490
    // and 465.
    std::ranges::sort(parts);
    for (std::size_t i = 0; i < parts.size(); ++i)
      way[point + 1 + i] = from + (to > from ? parts[i] : -parts[i]);
  }
  return way;
}

std::array<int, 2> RaceCourse::leaders(int step) const {
  std::array<int, kDogs> dogs{1, 2, 3, 4, 5, 6};
  std::ranges::stable_sort(dogs, [&](int a, int b) { return at(a, step) > at(b, step); });
  return {dogs[0], dogs[1]};
}
