// The other players of the world: in guilds, rankings and contests.
#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <vector>

namespace peer {

struct Other {
  int userId;
  std::string name;
  std::uint8_t vipLevel;
  std::int16_t headIcon;
  std::int32_t gunLevel;
};

const std::vector<Other>& others();     // 40
const Other& other(std::size_t place);  // counted on from the first after the last
const Other* otherOf(int userId);       // null: nobody of them

// Some of what they write. Tests let it try the layouts: from then on the second text stands for the first.
void tryLayouts();
const char* written(const char* plain, const char* trying);

}  // namespace peer
