// Letters and what they bring; invitations and their rewards.
#include "tests/peer/answers.h"

namespace peer {

void answerLetters(GameServer&, World&) {}

}  // namespace peer
