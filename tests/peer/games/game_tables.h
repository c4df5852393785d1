// Carries the tables of the side games on the game server: who hears what. Tests hold on to it to look at
// a table.
#pragma once

#include <map>
#include <memory>
#include <random>
#include <vector>

#include "tests/peer/game_server.h"
#include "tests/peer/games/table.h"

namespace peer {

class GameTables : public std::enable_shared_from_this<GameTables> {
 public:
  GameTables(GameServer& server, World& world) : server_(server), world_(world) {}
  void answer();  // registers what it answers

  static bool serves(int serverType);
  bool isHeard() const;              // by the player, who has asked for something on this connection
  void setSeed(std::uint32_t seed);  // of the tables that open from now on
  void advance(double seconds);      // the server does it, too, as its time passes
  template <class Game, class F>
  auto with(int serverType, F f) {  // while the server waits; the player must have been there
    return server_.whileWaiting([&] { return f(dynamic_cast<Game&>(*seats_.at(serverType).table)); });
  }

 private:
  struct Seat {
    std::unique_ptr<Table> table;
    Client* client = nullptr;  // the connection over which he has come; null: it has ended
  };

  void hear(int serverType, Client& client, const Message& request);
  void lose(const Client& client);
  void endGames();
  std::vector<mtGoodsVal> stakes() const;

  GameServer& server_;
  World& world_;
  std::map<int, Seat> seats_;  // by server type
  int newest_ = 0;             // number of the newest connection that was heard
  std::uint32_t seed_ = std::random_device()();
};

}  // namespace peer
