/*
 * Says which members sit at tables, who may apply to the guild, and who of the applicants comes
 * in.
 */
#include "tests/peer/own_guild.h"

#include <algorithm>

namespace peer {

std::vector<OwnGuild::Table> OwnGuild::tables() const {
  std::vector<Table> tables;
  if (members.size() > 1) tables.push_back({26, 2600, {members[1].userId}});
  // Needs four members, as the places 2 and 3 are read; the player himself, at 0, sits at no
  // table.
  if (members.size() > kPlayers) tables.push_back({27, 2700, {members[2].userId, members[3].userId}});
  return tables;
}

bool OwnGuild::canApply(const Other& player) const {
  constexpr std::chrono::weeks kForgotten{1};
  const int id = player.userId;
  const auto sentAway = refused.find(id);
  return !isFull() && accepts(player) &&
         (sentAway == refused.end() || today() - sentAway->second >= kForgotten) &&
         std::ranges::find(members, id, &Member::userId) == members.end() &&
         std::ranges::find(applicants, id) == applicants.end();
}

// Whoever comes in counts as a member before the next is looked at: with one place left, one
// enters and the others go on waiting.
bool OwnGuild::letIn() {
  return std::erase_if(applicants, [this](int id) {
    const Other* const player = otherOf(id);
    const bool comesIn = isOpenToAll && !isFull() && player && accepts(*player);
    if (comesIn) members.push_back({id, 0});
    return comesIn;
  });
}

}  // namespace peer
