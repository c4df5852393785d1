/*
 * Registers the answers to each group of messages on the server, all working on one World, and
 * returns the two desks that also need the time. The timer function shares their ownership, so
 * they outlast a caller who drops them.
 */
#include "tests/peer/answers.h"

namespace peer {

Desks answerEverything(GameServer& server, World& world) {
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
  answerGuilds(server, world);
  answerPrix(server, world);
  answerChallenges(server, world);
  answerRanks(server, world);
  answerLetters(server, world);
  answerRooms(server, world);
  const auto games = std::make_shared<GameTables>(server, world);
  games->answer();
  server.onTime([fishing, games](double seconds) {
    fishing->advance(seconds);
    games->advance(seconds);
  });
  server.keepInTouch();
  return {fishing, games};
}

}  // namespace peer
