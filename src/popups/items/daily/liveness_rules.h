// The sums of the daily tasks.
#pragma once

#include <span>

#include "net/protocol/tasks.h"

namespace liveness_rules {

enum TaskState { kUnderWay = 0, kComplete = 1, kClaimed = 2 };

// Those whose reward is ready come first, those that are done last.
bool comesBefore(const mtHallTaskListItem& task, const mtHallTaskListItem& other);

enum class BoxState { locked, ready, claimed };
BoxState stateOf(const mtHallActivityInfo& box, int score);

// How far the bar is filled, in percent. The boxes stand at equal distances, whatever they ask for; their
// conditions rise.
float barPercentage(int score, std::span<const mtHallActivityInfo> boxes);

}  // namespace liveness_rules
