// The selection rooms and their desks.
#include "tests/peer/answers.h"

namespace peer {

void answerRooms(GameServer&, World&) {}

}  // namespace peer
