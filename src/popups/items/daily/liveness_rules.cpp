/*
 * Works out the order of tasks, the state of a box and the filling of the bar from its arguments
 * alone, keeping nothing between calls.
 */
#include "popups/items/daily/liveness_rules.h"

#include <algorithm>
#include <utility>

namespace liveness_rules {

bool comesBefore(const mtHallTaskListItem& task, const mtHallTaskListItem& other) {
  const auto rank = [](const mtHallTaskListItem& one) {
    // False sorts before true, so the states come in the order 1, 0, 2.
    return std::pair{one.ucState != kComplete, one.ucState};
  };
  return rank(task) < rank(other);
}

BoxState stateOf(const mtHallActivityInfo& box, int score) {
  if (box.ucState == 1) return BoxState::claimed;
  return score < box.iCondition ? BoxState::locked : BoxState::ready;
}

float barPercentage(int score, std::span<const mtHallActivityInfo> boxes) {
  constexpr float kFull = 100;
  int largest = 1;
  for (const auto& box : boxes) largest = std::max(largest, box.iCondition);
  if (boxes.empty() || score >= largest) return kFull;
  const auto passed =
      std::ranges::count_if(boxes, [score](const auto& box) { return box.iCondition < score; });
  // A largest condition above the score leaves at least one box uncounted, so this index stays
  // inside the list.
  const size_t next = static_cast<size_t>(passed);
  const float from = next > 0 ? static_cast<float>(boxes[next - 1].iCondition) : 0;
  const float way = static_cast<float>(boxes[next].iCondition) - from;
  const float part = way > 0 ? (static_cast<float>(score) - from) / way : 0;
  // Conditions 20, 50 and 100 with a score of 35: one box passed and half the way to the next, so
  // 100 * 1.5 / 3 = 50.
  return kFull * (static_cast<float>(passed) + part) / static_cast<float>(boxes.size());
}

}  // namespace liveness_rules
