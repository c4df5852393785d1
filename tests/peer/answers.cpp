#include "tests/peer/answers.h"

namespace peer {

std::shared_ptr<Fishing> answerEverything(GameServer& server, World& world) {
  answerLogin(server, world);
  answerHall(server, world);
  answerGoods(server, world);
  answerBag(server, world);
  answerCompetitions(server, world);
  answerDragonNest(server, world);
  const auto fishing = std::make_shared<Fishing>(server, world);
  fishing->answer();
  answerShop(server, world);
  answerDaily(server, world);
  return fishing;
}

}  // namespace peer
