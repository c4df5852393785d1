// The grand prix: the player's standing, rankings, and the rewards that wait for him.
#include "tests/peer/answers.h"

namespace peer {

void answerPrix(GameServer&, World&) {}

}  // namespace peer
