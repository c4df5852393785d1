// Which prizes the award pool has reached, and what is missing for those of a level.
#pragma once

#include <cstdint>

#include "net/protocol/desk_replies.h"

namespace pool_rules {

inline constexpr int kLevels = 6;

int reachedLevel(const mtDeskCRLotteryCfg& pool);  // the lowest one is always reached
int nextLevel(int level);                          // the highest one has itself

// What a player who looks at the prizes of a level should know.
enum class Advice { chooseHigher = 1, catchFish = 2, fillPool = 3 };
Advice adviceFor(const mtDeskCRLotteryCfg& pool, int level);

struct Progress {
  std::int64_t has, needed;
  float percent() const;
};
Progress fishCaught(const mtDeskCRLotteryCfg& pool);
Progress goldFor(const mtDeskCRLotteryCfg& pool, int level);

}  // namespace pool_rules
