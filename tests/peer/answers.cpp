#include "tests/peer/answers.h"

namespace peer {

void answerEverything(GameServer& server, World& world) {
  answerLogin(server, world);
  answerHall(server, world);
  answerGoods(server, world);
  answerCompetitions(server, world);
  answerDragonNest(server, world);
}

}  // namespace peer
