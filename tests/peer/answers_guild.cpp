// Guilds: the player's own and those he can join.
#include "tests/peer/answers.h"

namespace peer {

void answerGuilds(GameServer&, World&) {}

}  // namespace peer
