#include "tests/peer/answers.h"

namespace peer {

void answerEverything(GameServer& server, World& world) {
  answerLogin(server, world);
}

}  // namespace peer
