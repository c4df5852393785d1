// The guilds that a player can ask to join, and who is in them.
#pragma once

#include <vector>

#include "net/protocol/guild.h"

namespace peer {

struct OtherGuild {
  mtGUInforItem record{};
  std::vector<int>
      members;  // user ids, the leader first; nobody else of a full one, for nobody ever sees them

  bool isFull() const { return record.ucMemCnt == record.ucMemTotal; }
  bool has(int userId) const;
};

std::vector<OtherGuild> otherGuilds();

}  // namespace peer
