// The guilds that a player can ask to join, and who is in them.
#pragma once

#include <vector>

#include "net/protocol/guild.h"

namespace peer {

struct OtherGuild {
  mtGUInforItem record{};
  std::vector<int> members;  // user ids, the leader first; of a full one he alone, for nobody sees the others

  bool isFull() const { return record.ucMemCnt == record.ucMemTotal; }
  bool has(int userId) const;
};

std::vector<OtherGuild> otherGuilds();

}  // namespace peer
