// The challenge rooms with their opening windows and rankings.
#include "tests/peer/answers.h"

namespace peer {

void answerChallenges(GameServer&, World&) {}

}  // namespace peer
