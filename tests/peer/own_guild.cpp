#include "tests/peer/own_guild.h"

namespace peer {

std::vector<OwnGuild::Table> OwnGuild::tables() const {
  std::vector<Table> tables;
  if (members.size() > 1) tables.push_back({26, 2600, {members[1].userId}});
  if (members.size() > kPlayers) tables.push_back({27, 2700, {members[2].userId, members[3].userId}});
  return tables;
}

}  // namespace peer
