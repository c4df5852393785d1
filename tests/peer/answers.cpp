#include "tests/peer/answers.h"

namespace peer {

Desks answerEverything(GameServer& server, World& world) {
  answerLogin(server, world);
  answerHall(server, world);
  answerGoods(server, world);
  answerCompetitions(server, world);
  answerDragonNest(server, world);
  const auto fishing = std::make_shared<Fishing>(server, world);
  fishing->answer();
  const auto games = std::make_shared<GameTables>(server, world);
  games->answer();
  return {fishing, games};
}

}  // namespace peer
