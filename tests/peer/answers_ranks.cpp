// The rankings of the main hall, and what famous players say there.
#include "tests/peer/answers.h"

namespace peer {

void answerRanks(GameServer&, World&) {}

}  // namespace peer
