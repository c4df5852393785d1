// The other players of the world: in guilds, rankings and contests, at desks and card tables.
#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "core/random.h"
#include "tests/peer/luck.h"

namespace peer {

struct Other {
  int userId;
  std::string name;
  std::uint8_t vipLevel;
  std::int16_t headIcon;
  std::int32_t gunLevel, gold;  // at a desk or a table he has what fits there
};

const std::vector<Other>& others();     // 40
const std::vector<Other>& guildFolk();  // some more, who are met in guilds alone
const Other* otherOf(int userId);       // null: nobody of them
// Somebody by chance of this VIP level or above who has none of these names: contests tell their players apart by them.
const Other& otherThan(const std::vector<std::string>& names, Random& chance, int leastVip = 0);

// Their guild that invites the player by a letter, and the place of its leader among them.
inline constexpr struct {
  const char* name;
  std::size_t leader;
} kOldAnchors{"Old Anchors", 0};

struct Ranked {
  const Other* player;
  std::int64_t value;
};
// Who has most comes first. Nobody in it has the name of the player who looks at it.
std::vector<Ranked> ranked(const std::string& ownName, const std::function<double(const Other&)>& valueOf);
// What he has reached there on that day: the strong rather more, and at most his gold.
double reached(const Other& player, List list, Date day = {});

// Some of what they write. Tests let it try the layouts: from then on the second text stands for the first.
void tryLayouts();
const char* written(const char* plain, const char* trying);

}  // namespace peer
